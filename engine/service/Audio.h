#pragma once

#include <memory>
#include <string>
#include <unordered_map>

namespace engine {

class SoundClip;
struct AudioProfile;  // a hint for phones; it changes nothing here

// Plays sounds and music, all of the same kind. Main thread only.
//
// Everything that takes an id is harmless for sounds that are over and for ids that never were.
// What is done to a sound in the frame of its start holds from its first sample on.
class Audio {
public:
    // The game's own. Others are independent of it and of each other.
    static Audio& get();

    Audio() = default;
    ~Audio() { end(); }
    Audio(const Audio&) = delete;
    Audio& operator=(const Audio&) = delete;

    // Returns an id that is never used again, or -1 when the file cannot be played or too many
    // sounds are playing. The volume goes from 0 to 1.
    int play(const std::string& file, bool loop = false, float volume = 1,
             const AudioProfile* profile = nullptr);

    void setVolume(int id, float volume);
    void pause(int id);
    void resume(int id);
    void stop(int id);

    void setVolumeOfAll(float volume);
    void pauseAll();
    void resumeAll();
    void stopAll();

    // A file is read at its first use and kept; it may be dropped while it is playing.
    void preload(const std::string& file) { clip(file); }
    void uncache(const std::string& file);

    // Stops everything and frees everything. The next sound starts it again.
    void end();

private:
    const std::shared_ptr<const SoundClip>& clip(const std::string& file);

    // By full path; null for what cannot be played.
    std::unordered_map<std::string, std::shared_ptr<const SoundClip>> clips_;
};

}  // namespace engine

#pragma once

#include <map>
#include <string>
#include <vector>

#include "zokCore/component/SingletonT.h"

namespace engine {
struct AudioProfile;
}

namespace cc {

// Plays music and effects, each with a switch and a volume of the player's. Paths are files, and
// every missing one is silent.
//
// What goes on while its switch is off plays without a sound, so that switching on only raises it.
class SoundManager : public SingletonT<SoundManager> {
public:
    using Profile = engine::AudioProfile;

    // Of the engine's audio.
    static constexpr int kNoSound = -1;
    static constexpr int kMostPerFrame = 5;

    // Reads which sounds the editors know by number.
    void initWithFile(const std::string& path);

    // --- effects. Volumes are shares of the effect volume.

    // Returns the sound's id, or `kNoSound`. A loop takes the place of the last one of its file.
    int playSound(const std::string& path, bool loop, float volume, const Profile* profile);
    // One of the editors' sounds; any other number is silent.
    void playSound(int index, bool loop);
    void setSoundStop(int audioId);
    void setLoopSoundStop(const std::string& path);
    // Music too.
    void setAllSoundStop();

    // From now on a file is played at most `kMostPerFrame` times in a frame.
    void limitSoundsPerFrame(bool on) { isLimited_ = on; }
    // Counts one more playing in this frame. False when it would be one too many.
    bool isConformToAudioCountPerFrame(const std::string& path);

    // --- music, one at a time. Its volume is a share of the music volume.

    // Music that is on already goes on, unless `force` starts it anew.
    void playMusic(const std::string& path, bool loop, float volume, const Profile* profile,
                   bool force);
    void setMusicStop();
    // Both do nothing while music is switched off.
    void setMusicPause();
    void setMusicResume();

    // --- switches and volumes

    void setMusicCanPlay(bool on);
    void setSoundCanPlay(bool on);
    bool isMusicCanPlay() const { return isMusicOn_; }
    bool isSoundCanPlay() const { return isSoundOn_; }
    // A volume can be changed only while its switch is on. Effects that play keep theirs.
    void setMusicVolume(float volume);
    void setSoundVolume(float volume);
    float getMusicVolume() const { return musicVolume_; }

    // Everything, whatever the switches say.
    void pauseAll();
    void resumeAll();

    // --- files that are read ahead, and dropped

    void preloadSound(const std::string& path);
    void preloadMusic(const std::string& path) { preloadSound(path); }
    void unloadEffect(const std::string& path);
    void preloadAllEditorSound();
    void unloadAllEffectFromEditor();

private:
    std::vector<std::string> editorSounds_;
    bool isSoundOn_ = true;
    bool isMusicOn_ = true;
    float musicVolume_ = 0.3f;
    float soundVolume_ = 0.3f;

    int music_ = kNoSound;
    std::string musicPath_;
    std::map<std::string, int> loops_;  // the last of each file

    bool isLimited_ = false;
    unsigned countedFrame_ = 0;
    std::map<std::string, int> countsInFrame_;
};

}  // namespace cc

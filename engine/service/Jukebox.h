#pragma once

#include <string>

#include "engine/service/Audio.h"

namespace engine {

// A simple player: one music at a time, and effects that share one volume. Independent of the
// game's `Audio` and of the player's switches there. Main thread only.
class Jukebox {
public:
    static Jukebox& get();

    void preloadMusic(const std::string& file) { music_.preload(file); }
    // Replaces the music that is playing.
    void playMusic(const std::string& file, bool loop);
    // Releasing frees the music's data too.
    void stopMusic(bool release);
    void setMusicVolume(float volume);

    void preloadEffect(const std::string& file) { effects_.preload(file); }
    void unloadEffect(const std::string& file) { effects_.uncache(file); }
    // Returns an id, or -1 when the file cannot be played.
    int playEffect(const std::string& file, bool loop);
    void stopEffect(int id) { effects_.stop(id); }
    void setEffectsVolume(float volume);  // of running effects too

    // Stops everything and frees everything. The next sound starts it again, at full volume.
    void end();

private:
    Audio music_;
    Audio effects_;
    std::string musicFile_;
    float musicVolume_ = 1;
    float effectsVolume_ = 1;
};

}  // namespace engine

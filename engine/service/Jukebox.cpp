/*
 * Plays one music and any number of effects through two `Audio` objects, so that stopping or
 * setting the volume of all sounds in one leaves the other alone.
 */
#include "engine/service/Jukebox.h"

namespace engine {

Jukebox& Jukebox::get() {
    static auto* instance = new Jukebox;
    return *instance;
}

void Jukebox::playMusic(const std::string& file, bool loop) {
    stopMusic(false);
    musicFile_ = file;
    music_.play(file, loop, musicVolume_);
}

void Jukebox::stopMusic(bool release) {
    music_.stopAll();
    if (release) music_.uncache(musicFile_);
}

void Jukebox::setMusicVolume(float volume) {
    musicVolume_ = volume;
    music_.setVolumeOfAll(volume);
}

int Jukebox::playEffect(const std::string& file, bool loop) {
    return effects_.play(file, loop, effectsVolume_);
}

void Jukebox::setEffectsVolume(float volume) {
    effectsVolume_ = volume;
    effects_.setVolumeOfAll(volume);
}

void Jukebox::end() {
    music_.end();
    effects_.end();
    // Back to full, because `playMusic` and `playEffect` hand these to the next sound.
    musicVolume_ = effectsVolume_ = 1;
}

}  // namespace engine

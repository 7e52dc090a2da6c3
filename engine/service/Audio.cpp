/*
 * Turns requests for sounds into voices for the shared mixer, and later changes into small
 * functions that the mixer applies to them. Decoded or not, a file's clip is looked up by path in
 * a cache that belongs to one `Audio`.
 */
#include "engine/service/Audio.h"

#include <algorithm>

#include "engine/service/Files.h"
#include "engine/service/Mixer.h"

namespace engine {

namespace {

void stopVoice(Mixer::Voice& voice) {
    voice.over = true;
}

auto changePause(bool paused) {
    return [paused](Mixer::Voice& voice) { voice.paused = paused; };
}

auto changeVolume(float volume) {
    return [volume](Mixer::Voice& voice) { voice.volume = std::clamp(volume, 0.0f, 1.0f); };
}

// A file that is not found keeps its own name, so that it has a key in the cache too.
std::string pathOf(const std::string& file) {
    const std::string path = Files::get().fullPath(file);
    return path.empty() ? file : path;
}

}  // namespace

Audio& Audio::get() {
    // Never deleted, so its destructor does not run when the program exits.
    static auto* instance = new Audio;
    return *instance;
}

int Audio::play(const std::string& file, bool loop, float volume, const AudioProfile*) {
    const auto& sound = clip(file);
    if (!sound) return -1;
    Mixer::Voice voice;
    voice.file = file;
    voice.reader = std::make_unique<SoundReader>(sound, loop);
    // Later changes pass `this` along with the id, which keeps several `Audio` objects apart.
    voice.owner = this;
    voice.loop = loop;
    changeVolume(volume)(voice);
    return Mixer::get().play(std::move(voice));
}

void Audio::setVolume(int id, float volume) {
    Mixer::get().change(this, id, changeVolume(volume));
}

void Audio::pause(int id) {
    Mixer::get().change(this, id, changePause(true));
}

void Audio::resume(int id) {
    Mixer::get().change(this, id, changePause(false));
}

void Audio::stop(int id) {
    Mixer::get().change(this, id, stopVoice);
}

void Audio::setVolumeOfAll(float volume) {
    Mixer::get().changeAll(this, changeVolume(volume));
}

void Audio::pauseAll() {
    Mixer::get().changeAll(this, changePause(true));
}

void Audio::resumeAll() {
    Mixer::get().changeAll(this, changePause(false));
}

void Audio::stopAll() {
    Mixer::get().changeAll(this, stopVoice);
}

// This also forgets a failed load, so the next use tries the file again.
void Audio::uncache(const std::string& file) {
    clips_.erase(pathOf(file));
}

void Audio::end() {
    stopAll();
    clips_.clear();
    Mixer::get().rest();
}

// A null result is stored like a clip, and a file that cannot be played is not loaded anew at each
// call. The reference holds until the entry is erased; other insertions do not move it.
const std::shared_ptr<const SoundClip>& Audio::clip(const std::string& file) {
    const auto [found, isNew] = clips_.try_emplace(pathOf(file));
    if (isNew) found->second = SoundClip::load(found->first);
    return found->second;
}

}  // namespace engine

/*
 * Starts, silences and raises sounds through the engine's audio, which knows them by id. The
 * music's id and the last loop of each file are remembered, so that the switches can reach them
 * later; other effects are forgotten once their id is returned. Effects may pass a count per file
 * and frame before they start, while music does not. All volumes handed to the audio derive from
 * the two kept here.
 */
#include "zokCore/component/SoundManager.h"

#include "engine/base/Lists.h"
#include "engine/scene/Director.h"
#include "engine/service/Audio.h"
#include "zokCore/component/editorData/EditorFile.h"

namespace cc {

namespace {

engine::Audio& audio() {
    return engine::Audio::get();
}

// Pausing would do, but whoever resumes everything shall not make it heard.
void silence(int audioId) {
    audio().setVolume(audioId, 0);
    audio().pause(audioId);
}

void raise(int audioId, float volume) {
    audio().setVolume(audioId, volume);
    audio().resume(audioId);
}

}  // namespace

void SoundManager::initWithFile(const std::string& path) {
    editorSounds_.clear();
    readEditorFile(path, [this](InputStream& in) {
        for (int left = in.ReadJInt16(); left > 0; --left) {
            const std::string name = in.ReadStringUTF8();
            // Tested after the read, so that a name cut off by the end of the file is not listed.
            if (in.ranOut()) break;
            editorSounds_.push_back("sounds/" + name);
        }
        return !in.ranOut();
    });
}

// --- effects

int SoundManager::playSound(const std::string& path, bool loop, float volume,
                            const Profile* profile) {
    // A single effect is dropped while effects are off. A loop goes on to be started, since
    // setSoundCanPlay can raise only what stands in loops_.
    if (path.empty() || (!isSoundOn_ && !loop)) return kNoSound;
    if (loop) setLoopSoundStop(path);

    // The count goes up only while the limit is on, because the test itself counts a playing.
    const bool allowed = !isLimited_ || isConformToAudioCountPerFrame(path);
    const int id = allowed ? audio().play(path, loop, soundVolume_ * volume, profile) : kNoSound;
    if (loop) {
        // Started first and silenced afterwards, because silencing needs the id.
        if (!isSoundOn_) silence(id);
        loops_[path] = id;
    }
    return id;
}

void SoundManager::playSound(int index, bool loop) {
    if (!isSoundOn_ || !engine::hasIndex(editorSounds_, index)) return;
    playSound(editorSounds_[size_t(index)], loop, 1, nullptr);
}

void SoundManager::setSoundStop(int audioId) {
    audio().stop(audioId);
}

void SoundManager::setLoopSoundStop(const std::string& path) {
    const auto found = loops_.find(path);
    // The entry stays in loops_ with its old id until the file is looped again.
    if (found != loops_.end()) audio().stop(found->second);
}

void SoundManager::setAllSoundStop() {
    setMusicStop();
    audio().stopAll();
}

bool SoundManager::isConformToAudioCountPerFrame(const std::string& path) {
    const unsigned frame = engine::Director::get().getTotalFrames();
    // A new frame number empties all the counts, so the map never grows beyond the files asked for
    // in one frame.
    if (frame != countedFrame_) countsInFrame_.clear();
    countedFrame_ = frame;

    int& count = countsInFrame_[path];
    // With a limit of 5, the fifth playing finds a count of 4 and passes; the sixth finds 5 and is
    // refused, leaving the count alone.
    if (count >= kMostPerFrame) return false;
    ++count;
    return true;
}

// --- music

void SoundManager::playMusic(const std::string& path, bool loop, float volume,
                             const Profile* profile, bool force) {
    // The path stays set until setMusicStop, so music that has played to its end without a loop
    // still counts as being on.
    if (path.empty() || (!force && path == musicPath_)) return;
    setMusicStop();
    // Must follow setMusicStop, which empties the path.
    musicPath_ = path;
    // With the switch off the music still starts, at volume 0, and has an id that can be raised
    // later.
    music_ = audio().play(path, loop, isMusicOn_ ? musicVolume_ * volume : 0, profile);
}

void SoundManager::setMusicStop() {
    audio().stop(music_);
    musicPath_.clear();
}

void SoundManager::setMusicPause() {
    if (isMusicOn_) silence(music_);
}

void SoundManager::setMusicResume() {
    if (isMusicOn_) raise(music_, musicVolume_);
}

// --- switches and volumes

void SoundManager::setMusicCanPlay(bool on) {
    if (on == isMusicOn_) return;
    isMusicOn_ = on;
    on ? raise(music_, musicVolume_) : silence(music_);
}

void SoundManager::setSoundCanPlay(bool on) {
    if (on == isSoundOn_) return;
    isSoundOn_ = on;
    // Only loops are touched here; a single effect that is playing runs on to its end.
    for (const auto& [path, id] : loops_) on ? raise(id, soundVolume_) : silence(id);
}

void SoundManager::setMusicVolume(float volume) {
    if (!isMusicOn_) return;
    musicVolume_ = volume;
    audio().setVolume(music_, volume);
}

void SoundManager::setSoundVolume(float volume) {
    if (isSoundOn_) soundVolume_ = volume;
}

void SoundManager::pauseAll() {
    audio().pauseAll();
}

void SoundManager::resumeAll() {
    audio().resumeAll();
}

// --- files

void SoundManager::preloadSound(const std::string& path) {
    if (!path.empty()) audio().preload(path);
}

void SoundManager::unloadEffect(const std::string& path) {
    if (!path.empty()) audio().uncache(path);
}

void SoundManager::preloadAllEditorSound() {
    for (const std::string& path : editorSounds_) preloadSound(path);
}

void SoundManager::unloadAllEffectFromEditor() {
    // Everything is stopped, music included, before the files are dropped from the cache.
    setAllSoundStop();
    for (const std::string& path : editorSounds_) unloadEffect(path);
}

}  // namespace cc

/*
 * Adds up the started voices into stereo floats, for the sound device's thread or for the
 * recorder. `play` puts a voice into `voices_` and posts `startWaiting`, which sets its share and
 * first gain; from then on `mix` has `add` read and fade it. A voice that is over fades out and is
 * erased in the same mix, but stays in the list while recording. The device is opened and closed
 * without holding the mutex, because its callback takes it.
 */
#include "engine/service/Mixer.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"

namespace engine {

namespace {

constexpr int kMostVoices = 64;

bool isOver(const Mixer::Voice& voice) {
    return voice.over;
}

// Leaves what is below the bend as it is, and presses the rest together so that it stays below 1.
// Many loud sounds at once would crackle otherwise.
float soften(float sample) {
    constexpr float kBend = 0.8f, kRoom = 1 - kBend;
    const float above = std::abs(sample) - kBend;
    if (above <= 0) return sample;
    // A sum of 1.2 lies 0.4 above the bend and becomes 0.8 + 0.2 * 0.4 / 0.6, about 0.93.
    return std::copysign(kBend + kRoom * above / (above + kRoom), sample);
}

void logComplaint(const char*, int, const char*, int, const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    log("ALSA: %s", formatTextList(format, arguments).c_str());
    va_end(arguments);
}

// On a machine without a sound card ALSA fills the terminal with its complaints.
void logComplaintsOfAlsa() {
    using Handler = void (*)(const char*, int, const char*, int, const char*, ...);
    void* alsa = SDL_LoadObject("libasound.so.2");
    void* setHandler = alsa ? SDL_LoadFunction(alsa, "snd_lib_error_set_handler") : nullptr;
    // Looked up at run time, so a system without the library skips this. The library stays loaded,
    // because it keeps the pointer to `logComplaint`.
    if (setHandler) reinterpret_cast<int (*)(Handler)>(setHandler)(logComplaint);
}

}  // namespace

Mixer& Mixer::get() {
    static auto* instance = new Mixer;
    return *instance;
}

int Mixer::play(Voice voice) {
    if (!device_ && !recording_) openDevice();
    std::lock_guard<std::mutex> lock(mutex_);
    // Voices that are over can still be in the list, above all while recording, and take no place.
    const auto ended = std::count_if(voices_.begin(), voices_.end(), isOver);
    if (static_cast<int>(voices_.size() - ended) >= kMostVoices) return -1;
    voice.id = ++lastId_;
    voices_.push_back(std::move(voice));
    postToMainThread([] { get().startWaiting(); });
    return lastId_;
}

void Mixer::startWaiting() {
    std::lock_guard<std::mutex> lock(mutex_);
    // All shares are set before any voice is marked as started, because `countTwins` skips started
    // ones. Three twins of volume 0.9 get a share of 1/3 and so a gain of 0.3 each. A paused voice
    // without audible twins counts 0, which `max` turns into 1.
    for (Voice& voice : voices_) {
        if (!voice.started) voice.share = 1 / static_cast<float>(std::max(1, countTwins(voice)));
    }
    for (Voice& voice : voices_) {
        if (voice.started) continue;
        voice.started = true;
        // Starts at the target and not at 0, so that the beginning of a sound is not faded in.
        voice.gain = voice.getTarget();
    }
}

int Mixer::countTwins(const Voice& voice) const {
    const auto count = std::count_if(voices_.begin(), voices_.end(), [&](const Voice& other) {
        return !other.started && other.getTarget() > 0 && other.owner == voice.owner &&
               other.file == voice.file;
    });
    return static_cast<int>(count);
}

void Mixer::changeAll(const void* owner, const std::function<void(Voice&)>& change) {
    // `change` runs under the lock and must not call the mixer again, as the mutex is not
    // recursive.
    std::lock_guard<std::mutex> lock(mutex_);
    for (Voice& voice : voices_) {
        if (voice.owner == owner) change(voice);
    }
}

void Mixer::change(const void* owner, int id, const std::function<void(Voice&)>& change) {
    changeAll(owner, [&](Voice& voice) {
        if (voice.id == id) change(voice);
    });
}

void Mixer::mix(float* samples, size_t frames) {
    std::fill_n(samples, frames * 2, 0.0f);
    std::lock_guard<std::mutex> lock(mutex_);
    buffer_.resize(frames * 2);
    for (Voice& voice : voices_) {
        if (voice.started) add(voice, samples, frames);
    }
    std::transform(samples, samples + frames * 2, samples, soften);
    if (recording_) return;
    voices_.erase(std::remove_if(voices_.begin(), voices_.end(), isOver), voices_.end());
}

void Mixer::add(Voice& voice, float* samples, size_t frames) {
    const bool still = voice.paused || voice.over;
    // A voice that was just paused still has a gain, so it is read once more while it fades to 0.
    // After that its reader stands still until it resumes.
    if (still && voice.gain == 0) return;

    const size_t got = voice.reader->read(buffer_.data(), frames);
    const float target = voice.getTarget();
    const float step = (target - voice.gain) / static_cast<float>(frames);
    for (size_t i = 0; i < got; ++i) {
        voice.gain += step;
        samples[i * 2] += buffer_[i * 2] * voice.gain;
        samples[i * 2 + 1] += buffer_[i * 2 + 1] * voice.gain;
    }
    voice.gain = target;
    if (got == frames) return;
    voice.over = true;
    voice.gain = 0;
}

void Mixer::openDevice() {
    logComplaintsOfAlsa();
    SDL_AudioSpec spec{};
    spec.freq = SoundClip::kRate;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = 1024;
    spec.callback = [](void*, Uint8* bytes, int size) {
        get().mix(reinterpret_cast<float*>(bytes), static_cast<size_t>(size) / (2 * sizeof(float)));
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
        device_ = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    }
    if (!device_) {
        // Sounds still have to pass and to end where nobody can hear them.
        log("no sound device: %s", SDL_GetError());
        SDL_AudioInit("dummy");
        device_ = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    }
    SDL_PauseAudioDevice(device_, 0);
}

void Mixer::closeDevice() {
    // Waits for the device's thread, which may need the lock.
    SDL_CloseAudioDevice(std::exchange(device_, 0));
}

void Mixer::rest() {
    {
        std::lock_guard<std::mutex> lock(mutex_);
        if (!std::all_of(voices_.begin(), voices_.end(), isOver)) return;
    }
    closeDevice();
}

void Mixer::setRecording(bool recording) {
    // Closed first, so that no other thread is in `mix` while the fields change without the lock.
    closeDevice();
    recording_ = recording;
    voices_.clear();
}

}  // namespace engine

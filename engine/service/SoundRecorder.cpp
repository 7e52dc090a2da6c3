/*
 * Takes the place of the sound device by calling `Mixer::mix` itself, once per scheduled update
 * and whenever `listen` is called. While recording, the mixer has no device thread and keeps ended
 * voices, so `sounds` can read the whole list without the lock.
 */
#include "engine/service/SoundRecorder.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Director.h"
#include "engine/scene/Scheduler.h"
#include "engine/service/Mixer.h"

namespace engine {

SoundRecorder::SoundRecorder() {
    Mixer::get().setRecording(true);
    Director::get().getScheduler()->scheduleUpdate({this}, 0, [this](float dt) { listen(dt); });
}

SoundRecorder::~SoundRecorder() {
    Director::get().getScheduler()->unscheduleAll(this);
    Mixer::get().setRecording(false);
}

std::vector<SoundRecorder::Sound> SoundRecorder::sounds() const {
    std::vector<Sound> sounds;
    for (const Mixer::Voice& v : Mixer::get().voices_) {
        sounds.push_back({v.id, v.file, v.loop, v.volume, v.paused, !v.over});
    }
    return sounds;
}

std::vector<float> SoundRecorder::listen(float seconds) {
    constexpr size_t kStep = 735;  // a frame's time
    // Starts what was played just now, without waiting for the posted call.
    Mixer::get().startWaiting();
    std::vector<float> heard(static_cast<size_t>(std::lround(seconds * SoundClip::kRate)) * 2);
    for (size_t done = 0; done < heard.size(); done += kStep * 2) {
        // 0.04 seconds are 1,764 frames, mixed as 735, 735 and 294.
        Mixer::get().mix(&heard[done], std::min(kStep, (heard.size() - done) / 2));
    }
    return heard;
}

}  // namespace engine

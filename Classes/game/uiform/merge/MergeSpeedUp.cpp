/*
 * Drives the speed-up through a start time, a count of videos and a flag in the record. Running
 * out does not clear the flag, so `end` has to be called.
 */
#include "game/uiform/merge/MergeSpeedUp.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "player/WingmanManager.h"

namespace zok {

namespace {

constexpr int kLongestSeconds = 1800;
constexpr float kFactor = 1.6f;

}  // namespace

float MergeSpeedUp::factor() {
    return wingmen().isSpeeding() ? kFactor : 1;
}

bool MergeSpeedUp::takesAnotherVideo() {
    return wingmen().timeRemaining() < kLongestSeconds;
}

void MergeSpeedUp::extend() {
    const engine::KeyValueStore::Hold together;
    WingmanManager& record = wingmen();
    // One may have run out behind the video, before anybody has ended it.
    if (record.timeRemaining() <= 0) {
        // A new run starts from no videos, or those of the last run would lengthen it.
        record.adSpeedTimeCount = 0;
        record.speedReTime = engine::Clock::seconds();
        record.isSpeeding = true;
    }
    record.adSpeedTimeCount += 1;
}

void MergeSpeedUp::cut() {
    // With 2000 seconds remaining 200 are cut, so `secondsLeft` begins at 1800.
    cutSeconds_ = std::max(0, wingmen().timeRemaining() - kLongestSeconds);
}

int MergeSpeedUp::secondsLeft() const {
    return std::max(0, wingmen().timeRemaining() - cutSeconds_);
}

void MergeSpeedUp::end() {
    const engine::KeyValueStore::Hold together;
    wingmen().adSpeedTimeCount = 0;
    wingmen().isSpeeding = false;
}

}  // namespace zok

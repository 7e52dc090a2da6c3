#include "game/uiform/merge/MergeSpeedUp.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "player/WingmanManager.h"

namespace zok {

namespace {

constexpr int kLongestSeconds = 1800;
constexpr float kFactor = 1.6f;

// A clock that was set back makes nothing of a speed-up that is over.
int uncutSeconds() {
    return wingmen().adSpeedTimeCount() > 0 ? wingmen().timeRemaining() : 0;
}

}  // namespace

float MergeSpeedUp::factor() {
    return wingmen().isSpeeding() ? kFactor : 1;
}

bool MergeSpeedUp::takesAnotherVideo() {
    return uncutSeconds() < kLongestSeconds;
}

bool MergeSpeedUp::extend() {
    const engine::KeyValueStore::Hold together;
    WingmanManager& record = wingmen();
    record.adSpeedTimeCount += 1;
    const bool begins = record.adSpeedTimeCount() == 1;
    if (begins) {
        record.speedReTime = engine::Clock::seconds();
        record.isSpeeding = true;
    }
    cutSeconds_ = std::max(0, uncutSeconds() - kLongestSeconds);
    return begins;
}

int MergeSpeedUp::secondsLeft() const {
    return std::max(0, uncutSeconds() - cutSeconds_);
}

void MergeSpeedUp::end() {
    const engine::KeyValueStore::Hold together;
    wingmen().adSpeedTimeCount = 0;
    wingmen().isSpeeding = false;
}

}  // namespace zok

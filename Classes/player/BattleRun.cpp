/*
 * Holds the setters of the battle state that do more than store a value: they call a listener or
 * report to the analytics.
 */
#include "player/BattleRun.h"

#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

void BattleRun::setPropType(int kind, bool selected) {
    constexpr const char* kEvents[] = {"action, power", "action, superpower", "action, life",
                                       "action, bomb", "action, shield"};
    if (kind < 0 || kind >= 5) return;
    propSelected[kind] = selected;
    if (selected) ZokSDK::trackEvent("prop_used", kEvents[kind]);
}

void BattleRun::setCurWave(int wave) {
    curWave = wave;
    curWaveSubCount = 0;
    // Called last, so that the listener finds the new wave with its seconds back at 0.
    if (waveCallback) waveCallback(wave);
}

void BattleRun::setCurPowerWave(int level) {
    curPowerWave = level;
    if (powerWaveCallback) powerWaveCallback(level);
}

}  // namespace zok

/*
 * Keeps a saved set of collected types for each level and, derived from it, the level that each
 * type has reached. Those levels are in memory only: load counts them from the bits, and
 * setAchievementComplete moves both on. After setAchievemetnCompleted alone they are out of date
 * until resetAchievementLevelVec.
 */
#include "player/record/AchievementRecord.h"

#include <algorithm>

#include "core/EngineNames.h"
#include "engine/service/KeyValueStore.h"

namespace zok {

void AchievementRecord::load() {
    SavedRecord::load();
    resetAchievementLevelVec();
}

int AchievementRecord::getAchievementLevel(int type) const {
    return type >= 0 && type < kAchievementCount ? levels_[type] : 0;
}

bool AchievementRecord::getAchievementComplete(int type) const {
    return getAchievementCompleted(getAchievementLevel(type), type);
}

void AchievementRecord::setAchievementComplete(int type) {
    if (type < 0 || type >= kAchievementCount) return;
    // The bit belongs to the level being collected, so it is set before the level goes up.
    setAchievemetnCompleted(levels_[type], type, true);
    levels_[type] = std::min(levels_[type] + 1, kAchievementLevels - 1);
}

void AchievementRecord::resetAchievementLevel() {
    const KeyValueStore::Hold together;
    for (int level = 0; level < kAchievementLevels; ++level) collected_.set(level, {});
    levels_ = {};
}

bool AchievementRecord::getAchievementCompleted(int level, int type) const {
    return hasBit(collected_(level), type);
}

void AchievementRecord::setAchievemetnCompleted(int level, int type, bool collected) {
    setBit(collected_, level, type, collected);
}

void AchievementRecord::resetAchievementLevelVec() {
    for (int type = 0; type < kAchievementCount; ++type) {
        int collected = 0;
        for (int level = 0; level < kAchievementLevels; ++level) {
            // The count equals the next level only if levels are collected in order from 0: bits
            // in 0 and 1 give level 2.
            if (getAchievementCompleted(level, type)) ++collected;
        }
        // With all levels collected the count is one past the last, which would be no valid index.
        levels_[type] = std::min(collected, kAchievementLevels - 1);
    }
}

}  // namespace zok

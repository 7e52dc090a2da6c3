/*
 * Works out progress from the pass bits kept for each level and difficulty, and changes those bits
 * in bulk. The bulk changes keep a `Hold` on the key-value store while they loop, so that their
 * many writes go together.
 */
#include "player/record/LevelRecord.h"

#include <algorithm>

#include "core/Constants.h"
#include "core/EngineNames.h"
#include "engine/service/KeyValueStore.h"

namespace zok {

int LevelRecord::getPassMaxLevelMode(int difficulty) const {
    // Stops at the first gap: with levels 1, 2 and 4 passed, the result is 3.
    int level = 1;
    while (level < kLastLevel && getIsPassLevelMode(level, difficulty)) ++level;
    return level;
}

void LevelRecord::setPassMaxLevelMode(int count, int difficulty) {
    const KeyValueStore::Hold together;
    for (int level = 1; level <= std::min(count, kLastLevel); ++level) {
        setIsPassLevelMode(level, difficulty);
    }
}

void LevelRecord::forgetPassesFrom(int level) {
    const KeyValueStore::Hold together;
    for (int index = level - 1; index < kLastLevel; ++index) {
        if (passed_(index).any()) passed_.set(index, {});
    }
}

void LevelRecord::completeHeroLevelsBelow(int level) {
    const KeyValueStore::Hold together;
    // Writes false as well as true, so completions from `level` upwards are taken back.
    for (int each = 1; each <= kLastHeroLevel; ++each) heroComplete_.set(each - 1, each < level);
}

void LevelRecord::setHighWave(int wave) {
    highWave = std::max(highWave(), wave);
}

void LevelRecord::setEndlessWaveIndex(int index) {
    endlessWaveIndex = index < 0 ? boundedSum(endlessWaveIndex(), 1) : index;
}

}  // namespace zok

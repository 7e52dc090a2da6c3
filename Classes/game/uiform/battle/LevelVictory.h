#pragma once

#include "game/uiform/battle/LevelOutcome.h"

namespace zok {

// What a won level has brought.
struct LevelVictory {
    // Of the battle that can no longer be lost. Stores all of it in one write, the coins as waiting
    // ones.
    static LevelVictory record();

    int getCoins() const { return forEnemies + forBosses + award; }

    LevelOutcome outcome;
    int forEnemies = 0, forBosses = 0, award = 0;  // coins
    bool isFirstClear = false;
    bool wasLesson = false;  // one of the first levels, won for the first time
};

}  // namespace zok

#pragma once

#include "core/Constants.h"

namespace zok {

// How far the player has come, as the level map and the forms around it see it.

// The top level of the map that is shown: the normal one or the hero map.
int progressLevel();
// The highest of both maps, as a number for the player: who has won the last level stays there.
int getShownLevel();
// Whether a switch leads from one map to the other. Early players have none.
bool canSwitchMaps();
// Gives the player the stars of the levels that are passed, whatever was saved.
void recountStars();
// Such a level ends with a boss and has a badge of its own.
constexpr bool isSpecialLevel(int level) {
    return level == 8 || (level >= 12 && level % 8 == 4);
}

// The way from the last star reward to the next. Beyond the last one it stays there, complete.
struct StarProgress {
    static StarProgress at(int stars);

    int reward = 0;  // the next one
    int neededStars = 0;
    float percent = 0;
    int readyCount = 0;  // reached and not taken
};

}  // namespace zok

/*
 * Tells whether a level still has its lesson to give, from flags kept in the player's data, and
 * sets those flags after a win. Level 1 has a flag of its own; levels 2 to 4 go through a tutorial
 * number.
 */
#include "game/layer/TutorialLevels.h"

#include "game/stage/dungeon/DungeonManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

// That of the levels 2 to 4, or else 0. Level 1 has the form "teach".
int tutorialOf(int levelId) {
    constexpr int kTutorials[] = {7, 11, 1};
    // Level 3 gives index 1 and so tutorial 11. The range test keeps levels such as -1, 0 or 5 off
    // the table.
    return levelId >= 2 && levelId <= 4 ? kTutorials[levelId - 2] : 0;
}

}  // namespace

bool isLevelStillTaught(int levelId) {
    if (levelId == 1) return !player().hasShowTeachUI();
    const int tutorial = tutorialOf(levelId);
    return tutorial != 0 && !player().getIsLevelTeached(tutorial);
}

void teachAbout(int wonLevelId) {
    player().setHasShowTeachUI();
    if (const int tutorial = tutorialOf(wonLevelId)) player().setIsLevelTeached(tutorial);
}

bool isBattleALesson() {
    return player().gameMode == GameData::kNormalMode && isLevelStillTaught(currentLevelId());
}

int currentLevelId() {
    return the<DungeonManager>().normalLevelIndex;
}

}  // namespace zok

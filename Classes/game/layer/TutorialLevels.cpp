#include "game/layer/TutorialLevels.h"

#include "game/stage/dungeon/DungeonManager.h"
#include "player/GameData.h"

namespace zok {

bool isLevelStillTaught(int levelId) {
    // Level 1 has the form "teach"; these are the tutorials of the levels 2 to 4.
    constexpr int kTutorials[] = {7, 11, 1};
    if (levelId == 1) return !player().hasShowTeachUI();
    return levelId >= 2 && levelId <= 4 && !player().getIsLevelTeached(kTutorials[levelId - 2]);
}

bool isBattleALesson() {
    return player().gameMode == GameData::kNormalMode && isLevelStillTaught(currentLevelId());
}

int currentLevelId() {
    return the<DungeonManager>().normalLevelIndex;
}

}  // namespace zok

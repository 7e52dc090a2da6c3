#pragma once

#include <algorithm>

#include "core/Constants.h"
#include "player/record/Saved.h"

namespace zok {

// How far the player has come through the levels, in hero mode and in endless battles. Levels and
// hero levels are numbered from 1; difficulties are 0 normal, 1 hard, 2 hell.
class LevelRecord : SavedRecord {
public:
    // The highest one reached; one more than there are when the last is won.
    SavedMasked topLevel{this, "normallevel", 11, 1, kLastLevel + 1};
    void setTopLevel(int level) { topLevel = level; }

    bool getIsPassLevelMode(int level, int difficulty) const {
        return hasBit(passed_(level - 1), difficulty);
    }
    void setIsPassLevelMode(int level, int difficulty) { setBit(passed_, level - 1, difficulty); }
    // The first level that is not passed; the last one when none is left.
    int getPassMaxLevelMode(int difficulty) const;
    // Passes the first `count` levels, as another device has.
    void setPassMaxLevelMode(int count, int difficulty);
    // This level and those above count as never passed.
    void forgetPassesFrom(int level);

    SAVED_SET(bool, isHeroMode, setIsHeroMode, "keyisheromode");
    SAVED_SET(int, heroLevel, setHeroLevel, "keyherolevel", 1);  // the highest one open
    bool getHeroModeComplete(int level) const { return heroComplete_(level - 1); }
    void setHeroModeComplete(int level) { heroComplete_.set(level - 1); }
    // Completes the hero levels below this one, and none else.
    void completeHeroLevelsBelow(int level);
    int highestLevel() const { return std::max<int>(topLevel(), heroLevel()); }

    // The level whose first victory has not been told on the level map, where its stars fly; 0 is
    // none.
    SAVED_SET(int, newStarPending, setNewStarPending, "newstarpending");
    // The levels whose opening is still to be told there.
    SavedBits<32> levelNews{this, "levelnews"};

    Saved<int> highWave{this, "highwave"};
    void setHighWave(int wave);  // a lower one changes nothing
    Saved<int> endlessWaveIndex{this, "endlesswaveindex", 1};
    void setEndlessWaveIndex(int index);  // below 0: the next one
    SAVED_SET(int, endlessBeginLife, setEndlessBeginLife, "EndLessBeginLefe", 3);

    std::string getLevelIndexKey(int index) const { return passed_.key(index); }

protected:
    using SavedRecord::load;

private:
    SavedList<std::bitset<3>> passed_{this, numbered("ispassmode", kLastLevel)};
    SavedBits<kLastHeroLevel> heroComplete_{this, "keycompeletherom"};
};

}  // namespace zok

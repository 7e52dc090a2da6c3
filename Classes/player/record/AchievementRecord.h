#pragma once

#include <array>

#include "core/Constants.h"
#include "player/record/Saved.h"

namespace zok {

// What the player has done in all, and the achievements collected for it. Each type of them has its
// levels, from 0.
class AchievementRecord : SavedRecord {
public:
    SAVED_SUM(accCostCoinCount, setAccCostCoinCount, "acccostcoincount");
    SAVED_SUM(accCostJewelCount, setAccCostJewelCount, "acccostjewelcount");
    SAVED_SUM(accBuyPropCount, setAccBuyPropCount, "accbuypropcount");
    SAVED_COUNT(accBeatEnemyCount, setAccBeatEnemyCount, "accbeatenemycount");
    SAVED_COUNT(accBeatBossCount, setAccBeatBossCount, "accbeatbosscount");
    SAVED_COUNT(accPlayLuckyCount, setAccPlayLuckyCount, "accplayluckycount");
    SAVED_COUNT(accHeroDieCount, setAccHeroDieCount, "accherodiecount");
    void resetAccBeatEnemyCount(int count) { accBeatEnemyCount = count; }
    void resetAccBeatBossCount(int count) { accBeatBossCount = count; }
    void resetAccPlayLuckyCount(int count) { accPlayLuckyCount = count; }
    void resetAccHeroDieCount(int count) { accHeroDieCount = count; }

    // The level that a type has reached, and whether it is collected.
    int getAchievementLevel(int type) const;
    bool getAchievementComplete(int type) const;
    // Collects the level and goes on to the next; the last one stays.
    void setAchievementComplete(int type);

    // Takes over what another device has: reset, set all, then count the levels again.
    void resetAchievementLevel();
    bool getAchievementCompleted(int level, int type) const;
    void setAchievemetnCompleted(int level, int type, bool collected);
    void resetAchievementLevelVec();

    std::string getAchievementTypeKey(int level) const { return collected_.key(level); }

protected:
    void load();

private:
    SavedList<std::bitset<kAchievementCount>> collected_{
        this, numbered("achievementcomplete", kAchievementLevels)};
    std::array<int, kAchievementCount> levels_{};
};

}  // namespace zok

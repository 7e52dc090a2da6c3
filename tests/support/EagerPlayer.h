#pragma once

#include <array>
#include <map>

#include "data/TaskTables.h"
#include "tests/support/AveragePlayer.h"

// An average player who also takes what costs nothing, not even a video: the gift of the day, the
// calendar, the tasks that his levels fulfil, the battle pass and the achievements. While the
// hangar has nothing for jewels, they buy boxes, and he spends those coins like the coins of his
// levels.
class EagerPlayer {
public:
    // The pass pays for enemies shot down.
    enum Source { kLevels, kPass, kAchievements, kGift, kTasks, kCalendar, kSources };
    struct Income {
        int coins = 0, jewels = 0, boxes = 0;
        // In coins, as if all jewels bought boxes.
        int worth() const;
    };

    // Wins his level, takes what that brings, and goes shopping.
    void win();

    int evening() const;         // from 1
    int shareOfBattles() const;  // in percent of all that he got: the levels and the pass

    AveragePlayer average;
    std::array<Income, kSources> income;
    int openedBoxes = 0;

private:
    void beginEvening();
    void endEvening();
    void takePass();
    void takeAchievements();
    void take(Source source, int goods, int amount);
    void openBoxes();

    int passLevel_ = 0;
    std::map<zok::AchievementRewardType, int> achievementLevels_;  // the next of each type
};

#pragma once

#include <string>
#include <vector>

#include "data/TaskTables.h"

// The types of achievements: what each counts, and which level of it the player can collect.
// Reached through `cc::SingletonT`; the levels lie in `zok::AchievementRecord`.
class AchievementManager {
public:
    using Type = zok::AchievementRewardType;

    // What the player has done, by type.
    std::vector<int> getCurAchievementNumber() const;

    // --- the level that a type has reached
    int getLevel(Type type) const;
    int getNumberByThisTaskNeed(Type type) const;  // its target
    bool isGetComlete(Type type) const;            // collected; only the last level stays so
    bool isCompleteWithType(Type type) const;      // reached, and not collected
    void setComplete(Type type);                   // collects it; the caller pays the reward

    int getRewardNumber(Type type) const;  // the same for every level
    std::string getAchievementDescribtion(Type type) const;

    // --- the list, which leaves out those of the merge game
    bool isListed(Type type) const;
    int getAchievementRedPointNum() const;  // levels to collect
    bool checkShowRedPoint() const { return getAchievementRedPointNum() > 0; }
};

/*
 * Holds the rows of the daily tasks, the achievements and the sign-in calendar. A getter finds its
 * row with `at` and copies one field out, so callers hold no references into a table. The three
 * daily sets share one template and differ in the sheet number alone. That still makes them
 * separate types, so code that chooses a set at run time has to branch.
 */
#pragma once

#include <array>
#include <string>

#include "core/Constants.h"
#include "data/RDTable.h"

namespace zok {

struct DailyTaskRow {
    DailyTaskRow() = default;
    // Column 0 holds the target and column 2 the type, although the type is declared first.
    explicit DailyTaskRow(const SheetRow& row)
        : type(row.number(2)),
          target(row.number(0)),
          description(row.text(1)),
          picture(row.picture(3)) {}

    int type = 0;  // the daily counter that it goes by
    int target = 0;
    std::string description;
    cc::AnimationID picture;
};

// A set of daily tasks, one for each slot.
template <int sheet>
class DailyTaskTable : public RDTable<DailyTaskRow, sheet> {
public:
    // `this->` is required in these getters: the base class depends on the template parameter, so
    // a bare `at` would not be looked up in it.
    int getRewardType(int slot) const { return this->at(slot).type; }
    int getRewardNumber(int slot) const { return this->at(slot).target; }
    std::string getRewardDescribtion(int slot) const { return this->at(slot).description; }
};

using RDDailyTaskData_1 = DailyTaskTable<10>;
using RDDailyTaskData_2 = DailyTaskTable<11>;
using RDDailyTaskData_3 = DailyTaskTable<12>;

struct AchievementRow {
    AchievementRow() = default;
    // The columns behind the targets move with the number of levels. With 3 levels the type is in
    // column 0, the targets in 1 to 3, the description in 4 and the reward in 5. A change of
    // `kAchievementLevels` therefore needs a matching sheet.
    explicit AchievementRow(const SheetRow& row)
        : type(row.number(0)),
          description(row.text(kAchievementLevels + 1)),
          reward(row.number(kAchievementLevels + 2)) {
        for (int level = 0; level < kAchievementLevels; ++level) {
            targets[level] = row.number(1 + level);
        }
    }

    // The getters of the table look rows up by the type that they are given and do not compare it
    // with this field, so rows have to stand in the order of the types.
    int type = 0;
    std::array<int, kAchievementLevels> targets{};
    std::string description;
    int reward = 0;
};

// What is counted for the achievements.
using AchievementRewardType = int;

class RDAchievementData : public RDTable<AchievementRow, 13> {
public:
    // 0 outside the levels.
    int getAchievementNumber(AchievementRewardType type, int level) const {
        // The level is tested first, so a level outside the range gives 0 without looking up the
        // type. Levels count from 0 here; `kAchievementLevels` itself is already outside.
        return level >= 0 && level < kAchievementLevels ? at(type).targets[level] : 0;
    }
    std::string getRewardDescribtion(AchievementRewardType type) const {
        return at(type).description;
    }
    // One reward for the type, whatever the level, while the targets differ by level.
    int getRewardNum(AchievementRewardType type) const { return at(type).reward; }
};

struct SignRow {
    SignRow() = default;
    explicit SignRow(const SheetRow& row)
        : picture(row.picture(0)), amount(row.number(1)), description(row.text(2)) {}

    cc::AnimationID picture;
    int amount = 0;
    std::string description;
};

// The days of the sign-in calendar, from 0.
class RDSignData : public RDTable<SignRow, 14> {
public:
    cc::AnimationID getRewardImage(int day) const { return at(day).picture; }
    int getRewardNumber(int day) const { return at(day).amount; }
    std::string getRewardDescription(int day) const { return at(day).description; }
};

}  // namespace zok

#pragma once

#include <string>
#include <vector>

#include "zokCore/component/baseAniplayer/AnimationID.h"

// What a daily task counts: one of the eleven counters of the day; see `zok::DailyRecord`.
using DailyTaskType = int;

// The day of the menu game: six tasks in slots from 0 to 5, and three rewards for doing several of
// them. Reached through `cc::SingletonT`; everything it knows lies in the player's data.
class DailyTaskManager {
public:
    // Begins a new day when the calendar has one, and with it maybe a season of the battle pass.
    // A day that has begun changes nothing, and the answer is false.
    bool initDailyTask();
    // Takes note of what the six tasks count.
    void initCurrentTaskTypeVec();

    // --- a task
    DailyTaskType getTaskType(int slot) const;
    int getTaskCompleteNum(int slot) const;  // the target
    std::string getTaskDescribtion(int slot) const;
    cc::AnimationID getTaskPicture(int slot) const;
    // How far the player is today, by type.
    std::vector<int> getCalculatedDailyNum() const;
    // Whether the slot's target is reached when `type` counts for it.
    bool isCompleteWithType(DailyTaskType type, int slot) const;
    bool canShowRewardButton(int slot) const;

    // --- all of them
    int getCompletedTaskCount() const;  // with their reward taken
    // The rewards for 1, 3 and 5 of them are the steps 0 to 2.
    bool canShowAccButton(int step) const;
    bool checkShowRedPoint() const { return openTasks() > 0; }
    int getCanGetRedPointNum() const;  // rewards of both kinds that the player can take

private:
    int openTasks() const;  // reached, and their reward not taken
    void randomDailyNum();
    void initECODailyNum();

    std::vector<DailyTaskType> currentTaskTypes_;
};

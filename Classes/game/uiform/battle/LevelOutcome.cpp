/*
 * Works out what the end of a battle changes: levels opened, stars, loss counts and statistics.
 * The constructor keeps the level, the mode and the top level as they were, so later steps can
 * still compare with the state before openNextLevel. Reports are posted to the main thread and
 * work on a copy.
 */
#include "game/uiform/battle/LevelOutcome.h"

#include <string>
#include <utility>

#include "core/gameStateM.h"
#include "engine/base/MainThread.h"
#include "extension/io/uiData.h"
#include "extension/io/uiDataTime.h"
#include "extension/io/uiRms.h"
#include "game/layer/GameManager.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "platform/DcUtil.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// Reported once for each player. The row is the slot of `uiData::eventOnce`.
constexpr struct {
    int level;
    const char* event;
    bool onlyInFirstDays;
} kMilestones[] = {
    {3, "level_3", false},         {4, "level_4", false},         {5, "level_5", false},
    {6, "level_6", false},         {10, "level_10", false},       {15, "level_15", false},
    {20, "level_20", false},       {25, "level_25", false},       {30, "level_30", false},
    {15, "level_15_in3day", true}, {20, "level_20_in3day", true}, {25, "level_25_in3day", true},
    {30, "level_30_in3day", true},
};
// The day count is compared inclusively: 2 still earns the events for the first days, 3 does not.
constexpr int kLastOfFirstDays = 2;

// For the statistics service.
constexpr int kHeroLevelOffset = 1000;

// The level map offers an advert after some long battles.
void countBattleOf(int waves) {
    constexpr int kLongBattleWaves = 4;
    if (waves < kLongBattleWaves) return;
    // Set by wins and losses alike, once a battle has at least four waves.
    player().setIsPopRewardAD(true);
    ++player().longBattleCount;
}

// Null for a level that does not exist.
int* findLossCount(size_t level) {
    // Counts are kept by level number alone, so normal and hero runs share them. A negative level
    // turns into a huge unsigned number and gives null too.
    auto& losses = player().levelLoseCount;
    return level < losses.size() ? &losses[level] : nullptr;
}

}  // namespace

LevelOutcome::LevelOutcome()
    : level_(the<DungeonManager>().normalLevelIndex),
      isHeroRun_(player().heroModeActive),
      previousTopLevel_(player().topLevel()) {}

void LevelOutcome::openNextLevel() {
    // Only a win at the frontier of its own mode opens a level: with a top level of 12, winning 12
    // opens 13, while replaying 7 changes nothing and keeps its loss count.
    if (level_ != (isHeroRun_ ? player().heroLevel() : previousTopLevel_)) return;
    isHeroRun_ ? player().setHeroLevel(level_ + 1) : player().setTopLevel(level_ + 1);
    lastResult().level = level_ + 1;
    if (int* losses = findLossCount(level_)) *losses = 0;
}

void LevelOutcome::eventStatistics() const {
    // Captures a copy, because this object may be gone when the task runs.
    engine::postToMainThread([outcome = *this] { outcome.reportVictory(); });
}

bool LevelOutcome::isFirstClear() const {
    // Reads the stored mark, so the answer turns false as soon as addStar has set it.
    return !(isHeroRun_ ? player().getHeroModeComplete(level_)
                        : player().getIsPassLevelMode(level_, 0));
}

bool LevelOutcome::addStar() {
    countBattleOf(the<DungeonManager>().getNormalTotalWave());
    // Asked before the marks below are set. The long battle above is counted for repeated wins as
    // well.
    if (!isFirstClear()) return false;

    GameData& data = player();
    isHeroRun_ ? data.setHeroModeComplete(level_) : data.setIsPassLevelMode(level_, 0);
    // They fly on the normal map, unless the player has come farther on the other one.
    if (!isHeroRun_ && data.heroLevel() <= data.topLevel()) data.setNewStarPending(level_);
    // Callers that need to know about a first clear should keep this result, since isFirstClear no
    // longer tells them.
    return true;
}

bool LevelOutcome::asksForRating() const {
    // Asks at 4, 20, 30, 40 and so on, and compares with the top level from before the win, so it
    // still works after openNextLevel.
    return !player().isRateUs() && level_ == previousTopLevel_ &&
           (level_ == 4 || (level_ > 19 && level_ % 10 == 0));
}

void LevelOutcome::reportVictory() const {
    const int seconds = battleClock().battleSeconds;
    if (isHeroRun_) {
        ZokSDK::trackEvent("hero_level_up", "level, hero_level" + std::to_string(level_));
        // Hero level 5 is sent as 1005, which keeps it apart from normal level 5.
        if (player().topLevel() <= 1) DcUtil::finishLevel(level_ + kHeroLevelOffset, seconds);
        return;
    }
    DcUtil::finishLevel(level_, seconds);
    ZokSDK::trackEvent("level_up", "action, level_" + std::to_string(level_));
    reportMilestones();
}

void LevelOutcome::reportMilestones() const {
    // Goes through all rows, because one level can have two: 15 matches slots 5 and 9. Moving a
    // row would tie its mark to another event.
    for (size_t slot = 0; slot < std::size(kMilestones); ++slot) {
        const auto& milestone = kMilestones[slot];
        if (milestone.level != level_) continue;
        if (milestone.onlyInFirstDays && uiDataTime::installDays > kLastOfFirstDays) continue;
        // Sets the mark and looks at its old value in one step, so only the change from 0 to 1
        // sends the event.
        if (std::exchange(uiData::eventOnce[slot], 1) == 0) ZokSDK::trackEvent(milestone.event);
    }
    uiRms::writeRMS();
}

int LevelOutcome::countLoss() {
    player().winStreak = 0;
    // A defeat counts the wave in which it happened, where a victory counts all waves of the
    // level.
    countBattleOf(player().curWave);
    engine::postToMainThread([outcome = *this] { outcome.reportDefeat(); });
    int* losses = findLossCount(level_);
    // Returns the count with this loss included, or 0 for a level without a counter, which
    // therefore never reaches the support offer.
    return losses ? ++*losses : 0;
}

void LevelOutcome::reportDefeat() const {
    const int seconds = battleClock().battleSeconds;
    if (isHeroRun_) {
        // Same condition and offset as for a hero victory, so both results go under one number.
        if (player().topLevel() <= 1) DcUtil::failLevel(level_ + kHeroLevelOffset, seconds);
        return;
    }
    DcUtil::failLevel(level_, seconds);
    ZokSDK::trackEvent("level_failed", "action, level_" + std::to_string(level_));
}

}  // namespace zok

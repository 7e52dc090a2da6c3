/*
 * Checks what a new day resets, what it keeps and what reaches the store. start() sets the date,
 * loads the tables and the saved player and then calls initDailyTask(), which begins the day if it
 * is a new one. Some tests put each start into a runGame() of its own, where the second run shows
 * what the first has stored.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <random>

#include "core/EngineNames.h"
#include "data/RunDataManager.h"
#include "engine/service/Files.h"
#include "engine/service/KeyValueStore.h"
#include "player/DailyTaskManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/SignInManager.h"
#include "tests/support/Calendar.h"
#include "tests/support/GameRun.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/EditorDataManager.h"

namespace {

DailyTaskManager& tasks() {
    return the<DailyTaskManager>();
}

// The game starts on a day.
void start(int day) {
    // The day may go past 31: AWeekOfDays runs from 28 to 34, over the turn of the year.
    setDate(2024, 12, day);
    engine::Files::get().setAssetFolder(COMPILED_ASSETS);
    the<cc::EditorDataManager>().initGameDataWithFile("gamedata.bin");
    the<zok::RunDataManager>().initDatas();
    player().load();
    tasks().initDailyTask();
}

void reachTarget(int slot) {
    const DailyTaskType type = tasks().getTaskType(slot);
    const int target = tasks().getTaskCompleteNum(slot);
    EXPECT_GT(target, 0);
    EXPECT_FALSE(tasks().canShowRewardButton(slot));
    // Stars are counted through the purse and its save; the other types go straight into the daily
    // number.
    if (type == 5) {
        money().plusStars(target);
        money().save(SAVE_STAR);
    } else {
        player().setDailyNumManager(type, target);
    }
    EXPECT_TRUE(tasks().canShowRewardButton(slot));
}

// The open menu asks in every frame.
TEST(DailyTaskManagerTest, NothingIsStoredWhileADayGoesOn) {
    runGame([] {
        start(28);
        KeyValueStore::get().setInt("changed", 1);
        EXPECT_FALSE(tasks().initDailyTask());
        // A second store on the same file sees what has been written out. The 0 shows that
        // "changed" is still just in memory, so initDailyTask() has saved nothing.
        const KeyValueStore stored(engine::Files::get().writablePath() + "progress.db");
        EXPECT_EQ(stored.getInt("changed", 0), 0);
    });
}

TEST(DailyTaskManagerTest, AWeekOfDays) {
    for (int day = 28; day < 28 + 7; ++day) {
        SCOPED_TRACE(day);
        runGame([day] {
            start(day);
            EXPECT_TRUE(player().dailyRewardPending());
            player().setDailyRewardPending(false);
            EXPECT_EQ(player().intervalDay(), day - 27);
            EXPECT_EQ(player().signInIndex(), day - 28);
            EXPECT_FALSE(player().hasSignInToday());
            EXPECT_EQ(player().chirsShopRefCount(), 3);
            EXPECT_FALSE(player().getBossPlayEvery(98) || player().getPropsRecords(2));
            EXPECT_FALSE(player().removeOneDayAD());
            EXPECT_EQ(tasks().getCompletedTaskCount(), 0);
            EXPECT_EQ(tasks().getCanGetRedPointNum(), 0);

            // From here on the run uses up what a new day has to give back, so that the checks
            // above mean something on the following day.
            player().setRemoveOneDayAD(true);
            the<SignInManager>().signInToday();
            player().setChirsShopRefCount(-2);
            player().setBossPlayEvery(98);
            player().setPropsRecord(2);
            for (int slot = 0; slot < 3; ++slot) reachTarget(slot);
            EXPECT_EQ(tasks().getCanGetRedPointNum(), 3);
            for (int slot = 0; slot < 3; ++slot) player().setDailyTaskComplete(slot);
        });
        runGame([day] {
            start(day);
            EXPECT_FALSE(player().dailyRewardPending()) << "the same day goes on";
            EXPECT_TRUE(player().removeOneDayAD());
            EXPECT_TRUE(player().hasSignInToday());
            EXPECT_FALSE(tasks().checkShowRedPoint());
            // Three tasks are complete, enough for the first two steps.
            EXPECT_TRUE(tasks().canShowAccButton(0) && tasks().canShowAccButton(1));
            EXPECT_FALSE(tasks().canShowAccButton(2)) << "for five tasks";
            player().setAccDailyTaskReward(0);
            EXPECT_FALSE(tasks().canShowAccButton(0));
            for (int slot = 3; slot < 6; ++slot) reachTarget(slot);
            EXPECT_TRUE(tasks().checkShowRedPoint());
            // Three new tasks to collect, and the second step, which is still open; the first has
            // been taken.
            EXPECT_EQ(tasks().getCanGetRedPointNum(), 4);
        });
    }
}

TEST(DailyTaskManagerTest, TheTasksChangeWithTheDayOnly) {
    const auto texts = [] {
        std::string all;
        for (int slot = 0; slot < 6; ++slot) all += tasks().getTaskDescribtion(slot);
        return all;
    };
    start(1);
    for (int day = 2; day < 12; ++day) {
        const std::string yesterday = texts();
        start(day);
        const std::string today = texts();
        EXPECT_NE(today, yesterday);
        start(day);
        EXPECT_EQ(texts(), today);
    }
}

TEST(DailyTaskManagerTest, TheStoreHoldsTheLastDayOnly) {
    const KeyValueStore& store = KeyValueStore::get();
    start(20);
    // The key counts years from 1900 and months from 0, so 20 December 2024 gives 124Y_11M_20D.
    EXPECT_TRUE(store.getBool("124Y_11M_20D_everyDay", false));
    start(21);
    EXPECT_FALSE(store.getBool("124Y_11M_20D_everyDay", false));
    EXPECT_TRUE(store.getBool("124Y_11M_21D_everyDay", false));
    EXPECT_EQ(store.getString("lastrefreshday", ""), "124Y_11M_21D_everyDay");
}

TEST(DailyTaskManagerTest, ADayThatHasBegunComesBackOnlyAfterAWrongDate) {
    start(20);
    // begun is how much intervalDay() must grow. Going from 21 back to 20 and on to 21 begins
    // nothing, 22 does, and so does 15, a whole week back.
    for (const auto& [day, begun] : {std::pair{21, 1}, {20, 0}, {21, 0}, {22, 1}, {15, 1}}) {
        const int before = player().intervalDay();
        start(day);
        EXPECT_EQ(player().intervalDay() - before, begun) << day;
    }
}

TEST(DailyTaskManagerTest, TheMonthOfTheBattlePassBeginsAlsoWithADayThatWasThereBefore) {
    start(30);
    player().killEnemyCount = 70;
    start(32);  // a wrong date
    start(31);
    EXPECT_EQ(player().killEnemyCount(), 70);
    setDate(2024, 12, 32);  // the menu is still open
    // The day was begun before, so the answer is false, yet the date has moved into January and
    // the kills of December must go.
    EXPECT_FALSE(tasks().initDailyTask());
    EXPECT_EQ(player().killEnemyCount(), 0);
}

TEST(DailyTaskManagerTest, TheThreeBoxesComeBackWhenAllAreTaken) {
    start(1);
    player().setDailyThreeBoxLastTime(9);
    for (const int box : {0, 1}) player().setDailyThreeBox(box);
    // Box 2 is still untaken, so the new day keeps the other two as taken; once it is taken, day 3
    // opens the three again and clears the last time.
    start(2);
    EXPECT_EQ(player().getDailyThreeBoxMinUnget(), 2);
    player().setDailyThreeBox(2);
    start(3);
    EXPECT_EQ(player().getDailyThreeBoxMinUnget(), 0);
    EXPECT_EQ(player().dailyThreeBoxLastTime(), 0);
}

TEST(DailyTaskManagerTest, OnlySomeTypesExist) {
    start(1);
    for (const DailyTaskType type : {-1, 11}) EXPECT_FALSE(tasks().isCompleteWithType(type, 99));
    EXPECT_TRUE(tasks().isCompleteWithType(10, 99)) << "nothing is asked for";
    EXPECT_FALSE(tasks().canShowAccButton(3));
}

TEST(DailyTaskManagerTest, AKillLeavesTheWholeNewDayOrNothingOfIt) {
    std::mt19937 random(1);
    for (int day = 1; day <= 30; ++day) {
        runGameAndKillIt(
            [day] {
                setDate(2024, 12, day);
                player().load();
                // Tells the killer that the new day is about to begin. It then waits up to 999
                // microseconds more, so the kill can fall at different points of the work.
                sharedNumber() = day;
                tasks().initDailyTask();
                // Keeps the run alive for the kill if the day is finished first.
                pause();
            },
            [&] {
                while (sharedNumber() != day) usleep(10);
                usleep(random() % 1000);
            });
        runGame([day] {
            player().load();
            const std::string key = "124Y_11M_" + std::to_string(day) + "D_everyDay";
            // A stored key must go with a cleared record 4, a missing key with the record left by
            // the day before. Either mixture would be a day half written. Day 1 has no earlier
            // record.
            const bool begun = KeyValueStore::get().getBool(key, false);
            // The last thing that a new day does is to clear this.
            EXPECT_EQ(player().getPropsRecords(4), !begun && day > 1);
            // Leaves the mark that the next day has to clear.
            player().setPropsRecord(4);
        });
    }
}

}  // namespace

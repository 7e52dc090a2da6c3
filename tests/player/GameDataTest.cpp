/*
 * Takes the player's data through setting, storing and loading, and pins what each setter makes of
 * its argument. In many tests a Player loads the store, setters change it, and a second Player or
 * a second runGame shows what was kept. Setters differ: some replace the value, some add to it,
 * and some take 0 or a negative number as a new start. The battle pass tests set the date before
 * they make a Player, because loading decides which season is running.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <climits>
#include <random>

#include "core/EngineNames.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "player/GameData.h"
#include "tests/support/Calendar.h"
#include "tests/support/GameRun.h"

namespace {

using testing::ElementsAre;

// The player's data as it is after the start of the game.
struct Player : GameData {
    // Making a Player is enough to imitate a restart, since the new object knows just what the
    // store holds. Tests use a temporary Player() for this.
    Player() { load(); }
};

TEST(GameDataTest, ANewPlayerStartsAtTheBeginning) {
    const Player player;
    EXPECT_EQ(player.topLevel(), 1);
    EXPECT_EQ(player.heroLevel(), 1);
    EXPECT_EQ(player.endlessWaveIndex(), 1);
    EXPECT_EQ(player.endlessBeginLife(), 3);
    for (int plane = 0; plane < zok::kPlaneCount; ++plane) {
        EXPECT_EQ(player.planeUnlockStatus(plane), plane == 0) << plane;
        // The limit is 3 for locked planes too, so a limit counts as a sign of an upgrade only
        // when it is above 3.
        EXPECT_EQ(player.levelLimit(plane), 3) << plane;
        EXPECT_EQ(player.powerLevel(plane), 0) << plane;
    }
    EXPECT_EQ(player.findBossIndex(), -1);
    EXPECT_EQ(player.inLineBoxId(), -1);
    EXPECT_EQ(player.planeGiftId(), -1);
    EXPECT_EQ(player.chirsShopRefCount(), 3);
    EXPECT_EQ(player.titanDebrisCount(), 0);
    EXPECT_TRUE(player.music() && player.sound() && player.freeLotteryVideo());
    EXPECT_TRUE(player.firstCompeteBoss() && player.firstOpenBox() && player.isFreeOneAD());
    EXPECT_FALSE(player.hasShowTeachUI() || player.hasSignInToday() || player.freeLotterySpin());
    EXPECT_EQ(player.language(), "");
}

TEST(GameDataTest, EveryKindOfValueOutlivesARestart) {
    runGame([] {
        Player player;
        player.setTopLevel(260);
        // This setter adds its argument, so the two calls leave 700 - 200 = 500, whereas
        // setTopLevel replaces the level. setHallowenCost adds as well: 1.5 + 2.25 gives 3.75,
        // which a float holds exactly.
        player.setTitanDebrisCount(700);
        player.setTitanDebrisCount(-200);
        player.setSound(false);
        player.setLanguage("cn");
        // The quarter of a second shows that the time is kept as a double from end to end. A float
        // could not even hold the whole seconds of such a number.
        player.setOpenBoxTime(1700000000.25);
        player.setHallowenCost(1.5f);
        player.setHallowenCost(2.25f);
        player.setJewelUFOTime(1700000000);
        player.setIsLevelTeached(1);
        player.setIsLevelTeached(210);
        player.setIsPassLevelMode(5, 2);
        player.setFragment(3, 9);
        // Bells are written only when a save asks for them. The 4 go out with SAVE_BELL_ALL; the
        // change after it meets only SAVE_STAR, which leaves the bells in the store alone.
        player.setTotalBellCount(4);
        player.save(SAVE_BELL_ALL);
        player.setTotalBellCount(1);
        player.save(SAVE_STAR);
    });
    runGame([] {
        Player player;
        EXPECT_EQ(player.topLevel(), 260);
        EXPECT_EQ(player.titanDebrisCount(), 500);
        EXPECT_FALSE(player.sound());
        EXPECT_EQ(player.language(), "cn");
        EXPECT_EQ(player.openBoxTime(), 1700000000.25);
        EXPECT_EQ(player.hallowenCost(), 3.75f);
        EXPECT_EQ(player.jewelUFOTime(), 1700000000);
        EXPECT_TRUE(player.getIsLevelTeached(1) && player.getIsLevelTeached(210));
        // The neighbours of the marked levels are checked as well, so that a mark that spills over
        // or lands one place off is noticed.
        EXPECT_FALSE(player.getIsLevelTeached(2) || player.getIsLevelTeached(211));
        EXPECT_TRUE(player.getIsPassLevelMode(5, 2));
        EXPECT_FALSE(player.getIsPassLevelMode(5, 1) || player.getIsPassLevelMode(4, 2));
        EXPECT_EQ(player.getFragment(3), 9);
        EXPECT_EQ(player.totalBellCount(), 4) << "bells that nobody has saved are lost";
    });
}

TEST(GameDataTest, TheFirstRunIsTheOnlyNewOne) {
    runGame([] {
        Player player;
        EXPECT_TRUE(player.hasNewPlayer());
        // hasNewPlayer can be asked repeatedly within a run and gives the same answer.
        // getFirstPopCloudTips is used up by the first question, and the store remembers that in
        // later runs.
        EXPECT_TRUE(player.hasNewPlayer());
        EXPECT_TRUE(player.getFirstPopCloudTips());
        EXPECT_FALSE(player.getFirstPopCloudTips());
    });
    runGame([] {
        Player player;
        EXPECT_FALSE(player.hasNewPlayer());
        EXPECT_FALSE(player.getFirstPopCloudTips());
    });
}

TEST(GameDataTest, MaskedCountersLieInTheStoreWithTheirOffsets) {
    KeyValueStore& store = KeyValueStore::get();
    // A counter is stored as its value plus the offset of its slot, so 8 with offset 5 is read as
    // 3. The empty piece is skipped, which puts 7 into slot 1 and makes 9 - 7 = 2. The unreadable
    // x still takes slot 2, otherwise -4521 would not be found in slot 3.
    store.setString("confusioncoefficient", "5,,7,x,-4521,0,0,0,0,0,0,0,0,0,99,");
    store.setInt("normalboxcount", 8);
    store.setInt("epicboxcount", 9);

    Player player;
    EXPECT_EQ(player.normalBoxCount(), 3);
    EXPECT_EQ(player.epicBoxCount(), 2) << "empty pieces do not count";
    EXPECT_EQ(player.getConfusionCoefficient(3), -4521);
    EXPECT_EQ(player.getConfusionCoefficient(13), 0);

    // Writing a counter also draws a new offset for its slot, which is why the 5 is replaced by
    // one between 1000 and 10999 in size. With a positive offset the sum goes beyond int, and the
    // restart below must still get INT_MAX back.
    player.setNormalBoxCount(INT_MAX);
    const int offset = player.getConfusionCoefficient(0);
    EXPECT_GE(std::abs(offset), 1000);
    EXPECT_LE(std::abs(offset), 10999);
    EXPECT_EQ(player.normalBoxCount(), INT_MAX) << "a counter stops at its end";
    const Player restarted;
    EXPECT_EQ(restarted.normalBoxCount(), INT_MAX);
    // The epic counter was not written, so its stored 9 still needs the old 7. New offsets for all
    // slots would ruin the counters that stay as they are.
    EXPECT_EQ(restarted.epicBoxCount(), 2) << "the other offsets stay";
}

TEST(GameDataTest, AKillLosesNothingThatWasConfirmed) {
    std::atomic<int>& confirmed = sharedNumber();
    // The fixed seed gives the same row of delays each time, though the moment at which a run is
    // stopped still varies.
    std::mt19937 random(1);

    int debris = 0;
    for (int run = 0; run < 30; ++run) {
        const auto collectDebris = [&] {
            Player player;
            while (true) {
                player.setTitanDebrisCount(1);
                // The number is published only after the setter has returned. It is shared with
                // the test outside, so it outlasts the run that is killed.
                confirmed = player.titanDebrisCount();
            }
        };
        // The kill waits until this run has confirmed at least one piece, then up to 999
        // microseconds more, so that it strikes at different points of the loop.
        runGameAndKillIt(collectDebris, [&] {
            while (confirmed == debris) usleep(50);
            usleep(random() % 1000);
        });
        runGame([&] {
            const Player player;
            EXPECT_GE(player.titanDebrisCount(), confirmed);
            // One piece more is allowed: the kill may fall between the write to the store and the
            // confirmation. Two more are impossible, because each piece is confirmed before the
            // next is added.
            EXPECT_LE(player.titanDebrisCount(), confirmed + 1);
            confirmed = player.titanDebrisCount();
        });
        // The next wait compares with this number. If it stayed 0, the wait would be over at once
        // from the second run on, and a run could be killed before it had added anything.
        debris = confirmed;
    }
}

TEST(GameDataTest, WhatTheStoreHoldsMayBeShortLongOrDamaged) {
    KeyValueStore& store = KeyValueStore::get();
    // The words of flags have their highest bit on the left. A short one is taken as it is, of a
    // long one the first five characters count, so 1000011 becomes 10000, and one foreign
    // character turns the whole word into 0. A time that is no number becomes 0 too.
    store.setString("keychirssold", "101");
    store.setString("kyechirsreward", "1000011");
    store.setString("dailytaskcomplete", "11111x");
    store.setString("freespintime", "soon");
    const Player player;
    EXPECT_EQ(player.chirsSold(), 0b101u);
    EXPECT_EQ(player.chirsReward(), 0b10000u);
    EXPECT_EQ(player.isDailyTaskComplete(), 0u);
    EXPECT_EQ(player.lotteryTime(), 0);
}

TEST(GameDataTest, WhatDoesNotExistCannotBeChanged) {
    Player player;
    player.setPowerLevel(99, 5);
    player.setPowerLevel(-1, 5);
    player.setIsPassLevelMode(261, 0);
    player.setIsPassLevelMode(1, 3);
    // The second index ends at 2. In a flat array with three entries a row, (0, 3) would be the
    // place of (1, 0), so that neighbour is checked below.
    player.setBossDiffModeGetJewel(0, 3, 5);
    player.setFragment(4, 5);
    player.setHeroModeComplete(0);
    player.setPropCount(5, 1);
    player.setPropType(5, true);
    player.setDailyNumManager(11, 1);
    EXPECT_EQ(player.powerLevel(99), 0);
    EXPECT_FALSE(player.getIsPassLevelMode(261, 0) || player.getIsPassLevelMode(1, 3));
    EXPECT_EQ(player.getBossDiffModeGetJewel(1, 0), 0);
    EXPECT_EQ(player.getFragment(4), 0);
    EXPECT_FALSE(player.getHeroModeComplete(71) || player.getPropType(5));
    // An unknown daily counter answers -1, which no caller can take for a count of 0.
    EXPECT_EQ(player.getDailyNumManager(11), -1);

    player.setPropCount(2, 6);
    EXPECT_EQ(player.getPropCount(2), 6);
    EXPECT_EQ(player.getPropCount(7), 6) << "the last answer once more";
}

TEST(GameDataTest, CountersAddAndStartAgainAsTheirCallersExpect) {
    Player player;
    player.setPlayNormalCount(3);
    player.setPlayNormalCount(2);
    EXPECT_EQ(player.getDailyNumManager(0), 5);
    // A 0 does not add nothing here, it starts the count again. Code that passes on a computed
    // amount must therefore not call this with 0.
    player.setPlayNormalCount(0);
    EXPECT_EQ(player.getDailyNumManager(0), 0);
    player.setStarCount(9);
    player.setDailyNumManager(5, 7);
    EXPECT_EQ(player.getDailyNumManager(5), 7) << "stars are set";

    player.setShowPasslevelCount(2);
    player.setShowPasslevelCount(2);
    EXPECT_EQ(player.showPasslevelCount(), 4);
    // For this counter a negative number is the sign to start again: 2 + 2 gives 4, and -1 gives 0
    // rather than 3.
    player.setShowPasslevelCount(-1);
    EXPECT_EQ(player.showPasslevelCount(), 0);

    player.setHighWave(9);
    player.setHighWave(4);
    EXPECT_EQ(player.highWave(), 9);
    player.setGameEndCount(true, 4);
    player.setGameEndCount(false, 1);
    EXPECT_EQ(player.gameEndCount(), 5);
    // The second 3 takes the count to 4, not to 6.
    player.setBoxCount(3);
    player.setBoxCount(3);
    EXPECT_EQ(player.boxCount, 4);

    // Here -1 means one step up, so six calls lead from the initial 3 to 9. The 0 below is taken
    // as the new limit itself.
    for (int step = 0; step < 6; ++step) player.setLevelLimit(2, -1);
    EXPECT_EQ(player.levelLimit(2), 9);
    player.setLevelLimit(2, 0);
    EXPECT_EQ(player.levelLimit(2), 0);
}

TEST(GameDataTest, APlaneThatWasUpgradedIsUnlocked) {
    KeyValueStore& store = KeyValueStore::get();
    store.setInt("planelevellimit5", 4);
    store.setInt("planepowerlevel6", 1);
    store.setInt("keyplanedodgelevel7", 1);
    store.setInt("keyplanedAdvanceLevel8", 1);
    Player player;
    // Bit 0 is the first plane, and bits 5 to 7 come from a raised limit, a power level and a
    // dodge level. Plane 8 has only an advance level, and that does not unlock it.
    EXPECT_EQ(player.planeUnlockStatus(), 0b11100001u);
    EXPECT_EQ(store.getString("planeunclockstatus", ""), "") << "nothing was asked for yet";
    player.setPlaneUnclock(1);
    // The stored word includes the unlocks that loading had worked out, not just plane 1. Its last
    // character stands for plane 0.
    EXPECT_THAT(store.getString("planeunclockstatus", ""), testing::EndsWith("00000011100011"));
}

TEST(GameDataTest, EveryUpgradeMakesThePlayerStronger) {
    Player player;
    EXPECT_EQ(player.planeTotalPower(), 2250);
    player.setPlaneUnclock(2);
    EXPECT_EQ(player.planeTotalPower(), 4500);
    player.setPlaneUnclock(3);
    // An unlocked plane brings 2250, but this step brings another 5000 on top. Below, two power
    // levels add 600 and three dodge levels 300.
    EXPECT_EQ(player.planeTotalPower(), 6750 + 5000);
    player.setPowerLevel(0, 2);
    player.setDodgeLevel(0, 3);
    EXPECT_EQ(player.planeTotalPower(), 11750 + 600 + 300);
    player.setAdvanceLevel(9, 1);
    EXPECT_EQ(player.planeTotalPower(), 12650 + 3000) << "advances count while a plane is locked";
}

TEST(GameDataTest, LevelsArePassedByDifficulty) {
    Player player;
    EXPECT_EQ(player.getPassMaxLevelMode(0), 1);
    // The answer is the first level not yet passed, so the gap at 4 hides the victory at 5. Each
    // difficulty has its own row of victories.
    for (const int level : {1, 2, 3, 5}) player.setIsPassLevelMode(level, 0);
    EXPECT_EQ(player.getPassMaxLevelMode(0), 4);
    EXPECT_EQ(player.getPassMaxLevelMode(1), 1);

    // This marks the levels up to 5 as passed, so level 6 is next. With 1000 the row is full, and
    // the answer stays at 260 because there is no level after it.
    player.setPassMaxLevelMode(5, 1);
    EXPECT_EQ(Player().getPassMaxLevelMode(1), 6);
    player.setPassMaxLevelMode(1000, 2);
    EXPECT_EQ(player.getPassMaxLevelMode(2), 260);
}

TEST(GameDataTest, AchievementsGoUpToTheirSixthLevel) {
    Player player;
    // Five completions lead from level 0 to level 5, which is the sixth and last. One more
    // completes that level without raising the number.
    for (int level = 0; level < 5; ++level) {
        EXPECT_EQ(player.getAchievementLevel(6), level);
        EXPECT_FALSE(player.getAchievementComplete(6));
        player.setAchievementComplete(6);
    }
    EXPECT_FALSE(player.getAchievementComplete(6));
    player.setAchievementComplete(6);
    EXPECT_EQ(player.getAchievementLevel(6), 5);
    EXPECT_TRUE(player.getAchievementComplete(6));
    EXPECT_EQ(Player().getAchievementLevel(6), 5);

    // Another device has got to level 2 of type 7.
    player.resetAchievementLevel();
    player.setAchievemetnCompleted(0, 7, true);
    player.setAchievemetnCompleted(1, 7, true);
    // The level is worked out again from the flags: levels 0 and 1 of type 7 are done, so it
    // stands at 2. Type 6 has no flags left after the reset and falls back to 0, also in the
    // store.
    player.resetAchievementLevelVec();
    EXPECT_EQ(player.getAchievementLevel(7), 2);
    const Player restarted;
    EXPECT_EQ(restarted.getAchievementLevel(6), 0);
    EXPECT_EQ(restarted.getAchievementLevel(7), 2);
}

TEST(GameDataTest, BoxSlotsKeepTheirShape) {
    Player player;
    player.setBoxStatus("3-1|0-0|3-4|2-2");
    EXPECT_THAT(player.getOpenedBoxIds(), ElementsAre("3-1", "0-0", "3-4", "2-2"));
    // Only slots whose first number is 3 can be opened, and there are two of them.
    EXPECT_EQ(player.getBoxCanOpenNum(), 2);
    player.setOpenedBoxIds(3, 3, 9);
    // There is no slot 4, and the next call brings a second number of 10, which is out of range.
    // Both must leave the text alone, so slot 0 keeps 3-1.
    player.setOpenedBoxIds(4, 3, 9);
    player.setOpenedBoxIds(0, 3, 10);
    EXPECT_EQ(Player().getBoxStatus(), "3-1|0-0|3-4|3-9");

    for (const char* damaged : {"", "3-1|0-0|3-4", "3-1|0-0|3-4|4-2", "3-1|0-0|3-4|2-2|", "3"}) {
        // The text goes straight into the store here, past the check in the setter, so that
        // loading has to find the damage itself. One bad slot empties all four.
        KeyValueStore::get().setString("boxStatus", damaged);
        EXPECT_EQ(Player().getBoxStatus(), "0-0|0-0|0-0|0-0") << damaged;
        player.setBoxStatus(damaged);
        EXPECT_EQ(player.getBoxCanOpenNum(), 0) << damaged;
    }

    EXPECT_EQ(player.getDailyThreeBoxMinUnget(), 0);
    player.setDailyThreeBox(0);
    player.setDailyThreeBox(2);
    EXPECT_EQ(player.getDailyThreeBoxMinUnget(), 1);
    player.setDailyThreeBox(1);
    // With all three boxes taken, the answer is 3, one past the last index.
    EXPECT_EQ(player.getDailyThreeBoxMinUnget(), 3);
}

TEST(GameDataTest, TheBattlePassBeginsAnewWithTheMonth) {
    setDate(2025, 5, 29);
    Player player;
    EXPECT_EQ(player.battlePassMon(), 5);
    EXPECT_FALSE(player.isBattlePassOpen());
    EXPECT_EQ(player.getBattlePassCanGetNum(), 0);
    player.setBattlePassLevel(3);
    player.setKillEnemyCount(70);
    player.setBattlePassComplete(0);
    player.setBattlePassComplete(1);
    // Each level reached offers two rewards: 3 * 2 - 2 taken leaves 4. Levels beyond the twentieth
    // offer none, so level 25 gives 20 * 2 - 2 = 38.
    EXPECT_EQ(player.getBattlePassCanGetNum(), 4);
    player.setBattlePassLevel(25);
    EXPECT_EQ(player.getBattlePassCanGetNum(), 38);

    setDate(2025, 5, 31);
    EXPECT_EQ(Player().killEnemyCount(), 70);
    setDate(2025, 6, 1);
    const Player june;
    EXPECT_TRUE(june.isBattlePassOpen());
    EXPECT_EQ(june.battlePassLevel(), 0);
    EXPECT_EQ(june.killEnemyCount(), 0);
    EXPECT_FALSE(june.getBattlePassComplete(0));
    EXPECT_EQ(Player().battlePassMon(), 6);
}

TEST(GameDataTest, AWrongDateTakesNothingFromTheBattlePass) {
    struct Start {
        int year, month, kills = 0;
    };
    // In each case the game starts once per entry and adds that entry's kills. A date ahead opens
    // another season, but the earlier one comes back with the date: 70 in June, 3 in July, then
    // June again gives 70. A date behind opens none, so 5 kills made in May count for June and
    // give 75.
    const struct {
        const char* what;
        std::vector<Start> starts;
        int kills;  // that the last one finds
    } cases[] = {
        {"the next month", {{2025, 12, 70}, {2026, 1}}, 0},
        {"the same month of another year", {{2025, 6, 70}, {2026, 6}}, 0},
        {"ahead for a while", {{2025, 6, 70}, {2025, 7}, {2025, 7, 3}, {2025, 6}}, 70},
        {"ahead until that month begins", {{2025, 6, 70}, {2025, 7}, {2025, 6, 5}, {2025, 7}}, 0},
        {"ahead twice", {{2025, 6, 70}, {2026, 6}, {2025, 6, 5}, {2025, 9}, {2025, 6}}, 75},
        {"behind for a while", {{2025, 6, 70}, {2025, 5, 5}, {2025, 5}, {2025, 6}}, 75},
        {"behind, then ahead", {{2025, 6, 70}, {2025, 5}, {2025, 8}, {2024, 1}, {2025, 6}}, 70},
        {"that of the last season, then another",
         {{2025, 5, 30}, {2025, 6, 70}, {2025, 5}, {2025, 7}, {2025, 6}},
         70},
        {"ahead from the beginning", {{2027, 6, 70}, {2025, 6}}, 70},
        {"so, and a month has passed", {{2027, 6, 70}, {2025, 6}, {2025, 7}}, 0},
        {"so, and then another", {{2027, 6, 7}, {2025, 6, 70}, {2025, 8}, {2025, 6}}, 77},
        {"so, until it is right", {{2025, 8, 7}, {2025, 6, 70}, {2025, 7, 1}, {2025, 8}}, 7},
        {"none behind an empty battery", {{2025, 6, 70}, {1970, 1, 5}, {1969, 12}, {2025, 6}}, 75},
        {"none until the next month", {{2025, 6, 70}, {1970, 1}, {2025, 7}}, 0},
        {"none from the beginning", {{1970, 1, 70}, {2025, 6}}, 70},
    };
    KeyValueStore& store = KeyValueStore::get();
    for (const auto& each : cases) {
        // The store outlives a case, so the season has to be removed by hand. Otherwise the dates
        // of the case before would decide how this one begins.
        for (const char* key : {"Year", "Mon", "EarlierMon", "KillEnemy", "Complete", "Ended0",
                                "Ended1", "Ended2", "Ended3"}) {
            store.remove(std::string("battlePass") + key);
        }
        for (const auto& [year, month, kills] : each.starts) {
            // The date must be set before the Player is made, since loading compares it with the
            // stored season.
            setDate(year, month, 3);
            Player player;
            player.setKillEnemyCount(kills);
            player.setBattlePassLevel(player.killEnemyCount() / 10);
            if (kills > 0) player.setBattlePassComplete(0);
        }
        const Player player;
        EXPECT_EQ(player.killEnemyCount(), each.kills) << each.what;
        EXPECT_EQ(player.battlePassLevel(), each.kills / 10) << each.what;
        EXPECT_EQ(player.getBattlePassComplete(0), each.kills > 0) << each.what;
    }
}

// Earlier versions have stored no year.
TEST(GameDataTest, AnOldSaveKeepsItsSeasonOfTheBattlePass) {
    // Without a year only the stored month itself keeps the 70 kills. Even the month before counts
    // as another season, unlike a date that falls behind a stored year.
    const struct { int month, kills; } cases[] = {{8, 70}, {7, 0}, {9, 0}};
    KeyValueStore& store = KeyValueStore::get();
    for (const auto& [month, kills] : cases) {
        store.remove("battlePassYear");
        store.setInt("battlePassMon", 8);
        store.setInt("battlePassKillEnemy", 70);
        setDate(2025, month, 3);
        EXPECT_EQ(Player().killEnemyCount(), kills) << month;
    }
}

TEST(GameDataTest, NothingWaitsForAMomentThatLiesAhead) {
    constexpr int kNow = 1700000000;
    engine::Clock::set(kNow + 0.5);
    Player player;
    player.setNormalBoxTime(kNow + 86400);
    player.setOpenBoxTime(kNow + 86400);
    player.setDailyThreeBoxLastTime(kNow);
    EXPECT_EQ(player.getNormalBoxRemianTime(), 0);
    EXPECT_EQ(player.openBoxTime.passed(), 0);
    engine::Clock::set(kNow + 60);
    const Player later;
    // The time was cut down to the clock before the clock moved on; a cut while loading would give
    // kNow + 60. The box time keeps whole seconds, the other one its half second as well.
    EXPECT_EQ(later.normalBoxTime(), kNow);
    EXPECT_EQ(later.openBoxTime(), kNow + 0.5);
    EXPECT_EQ(player.dailyThreeBoxLastTime.passed(), 60);
}

TEST(GameDataTest, OffersAndSpinsFollowTheClock) {
    constexpr int kNow = 1700000000;
    Player player;
    player.setLotteryTime(kNow);
    player.setWatchVideo(false);
    player.setAthenaTime(kNow);
    engine::Clock::set(kNow + 1799);
    EXPECT_EQ(player.getLotteyTime(), 1799);
    EXPECT_FALSE(player.freeLotteryVideo());
    // The free video returns after exactly half an hour, 1800 seconds, and not a second earlier.
    engine::Clock::set(kNow + 1800);
    EXPECT_EQ(player.getLotteyTime(), 1800);
    EXPECT_TRUE(player.freeLotteryVideo());

    engine::Clock::set(kNow + 47 * 3600);
    EXPECT_EQ(player.getAthenaT(), "01:00:00");
    player.setPlaneGiftTime();
    engine::Clock::set(kNow + 48 * 3600);
    EXPECT_EQ(player.getAthenaT(), "");
    // The gift was started at hour 47 and has 3600 seconds left at hour 48, so it lasts two hours.
    // The other offer ends after 48 hours with an empty text, not with 00:00:00.
    EXPECT_EQ(player.getRemainGiftTime(), 3600);
}

TEST(GameDataTest, TheBattleHearsOfWaves) {
    GameData data;
    std::vector<int> heard;
    // No callback is set yet, so a wave without a listener has to be harmless, and this one is not
    // heard later either.
    data.setCurWave(1);
    data.waveCallback = [&](int wave) { heard.push_back(wave); };
    data.powerWaveCallback = [&](int level) { heard.push_back(100 + level); };
    data.curWaveSubCount = 7;
    data.setCurWave(2);
    data.setCurPowerWave(9);
    EXPECT_THAT(heard, ElementsAre(2, 109));
    EXPECT_EQ(data.curWaveSubCount, 0);
}

}  // namespace

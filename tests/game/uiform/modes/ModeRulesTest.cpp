/*
 * Checks the rules of the endless mode's boxes and runs, the battle pass levels, the star rewards
 * and the boss fights, without opening a form. Box tests store the slots as text, restore them and
 * then tick at chosen times, since a box changes its state only when the rules are called. The
 * other tests compare plain calculations at their limits or read back what a win or a run has
 * granted.
 */
#include <gtest/gtest.h>

#include <climits>
#include <set>

#include "data/RDBattlePassData.h"
#include "data/StageTables.h"
#include "engine/base/Clock.h"
#include "game/uiform/map/MapProgress.h"
#include "game/uiform/modes/BossRules.h"
#include "game/uiform/modes/EndlessBoxes.h"
#include "game/uiform/modes/EndlessRun.h"
#include "game/uiform/modes/FormBattlePassUI.h"
#include "player/GameData.h"
#include "tests/support/LoadedPlayer.h"

namespace zok {
namespace {

using Boxes = EndlessBoxes;
using Table = std::initializer_list<std::pair<int, int>>;

constexpr double kStart = 1700000000;
constexpr int kHour = 3600;

class ModeRulesTest : public testing::Test {
protected:
    void SetUp() override {
        engine::Clock::set(kStart);
        loadPlayerWithTables();
    }

    // Bronze (0) takes one hour, silver (1) three.
    static void storeBoxes(const char* slots, int queued) {
        // A slot reads as state and kind: 0 is empty, 1 closed, 2 counting down and 3 ready to
        // open. The second argument is the slot that is next in line, or -1 for none.
        player().setBoxStatus(slots);
        player().setInLineBoxId(queued);
        Boxes::restore();
        Boxes::tick();
    }
    static void tickAt(int seconds) {
        engine::Clock::set(kStart + seconds);
        Boxes::tick();
    }
};

// The bronze box ends at 3600 seconds, and at that very second it still counts. The tick at 4200
// comes 600 seconds late, so the silver box has already used those and shows three hours less ten
// minutes.
TEST_F(ModeRulesTest, AQueuedBoxCountsFromTheEndOfTheOneBefore) {
    storeBoxes("0-0|2-0|1-1|1-0", 2);
    EXPECT_EQ(player().boxCount, 3);
    tickAt(kHour);
    EXPECT_EQ(Boxes::getUnlocking(), 1) << "0 seconds still count";
    tickAt(kHour + 600);
    EXPECT_EQ(player().getBoxStatus(), "0-0|3-0|2-1|1-0");
    EXPECT_EQ(Boxes::getClockText(Boxes::getSecondsLeft()), "02:50:00");
    EXPECT_EQ(player().inLineBoxId(), -1);
    tickAt(4 * kHour + 1);
    EXPECT_EQ(player().getBoxStatus(), "0-0|3-0|3-1|1-0");
    EXPECT_EQ(player().openBoxTime(), 0);
}

// With no box counting, a queued one starts at once, whether it is queued now or was restored that
// way. A mark left on an empty slot must not pass to the box placed there later.
TEST_F(ModeRulesTest, ABoxNeverQueuesBehindNothing) {
    storeBoxes("3-0|1-1|1-0|0-0", -1);
    Boxes::queue(2);
    EXPECT_EQ(player().getBoxStatus(), "3-0|1-1|2-0|0-0");
    EXPECT_EQ(player().inLineBoxId(), -1);

    storeBoxes("3-0|1-1|1-0|0-0", 1);
    EXPECT_EQ(Boxes::getUnlocking(), 1);

    storeBoxes("2-0|0-0|0-0|0-0", 1);
    ASSERT_TRUE(Boxes::place(1));
    EXPECT_EQ(Boxes::getQueued(), -1) << "the mark was that of a box that has gone";
}

TEST_F(ModeRulesTest, FullSlotsTakeNoBoxUntilOneIsOpened) {
    storeBoxes("1-1|2-0|1-1|3-0", 2);
    EXPECT_FALSE(Boxes::place(3));
    Boxes::takeOut(2);
    EXPECT_EQ(player().boxCount, 3);
    EXPECT_TRUE(Boxes::place(3));
    EXPECT_EQ(player().getBoxStatus(), "1-1|2-0|1-3|3-0");
    EXPECT_EQ(Boxes::getQueued(), -1);
}

TEST_F(ModeRulesTest, TheFirstRunEarnsABoxHoweverShortItWas) {
    storeBoxes("0-0|0-0|0-0|0-0", -1);
    // The cast gives both entries the type int, which the list needs. Box 0 is the bronze one of
    // the first run; the second run without a wave earns none.
    for (const int box : {0, int(Boxes::kNone)}) {
        player().curWave = 0;
        EXPECT_EQ(EndlessRun::record().box, box);
    }
    EXPECT_EQ(player().getBoxStatus(), "1-0|0-0|0-0|0-0");
}

TEST_F(ModeRulesTest, AVideoSavesNoMoreThanIsLeft) {
    storeBoxes("2-0|1-1|0-0|0-0", 1);
    tickAt(40 * 60);
    // Bronze has 20 minutes left and all of them are skipped, so silver starts at minute 40 and
    // has lost one second at the next tick.
    Boxes::speedUp(Boxes::getSecondsLeft());
    tickAt(40 * 60 + 1);
    EXPECT_EQ(Boxes::getSecondsLeft(), 3 * kHour - 1);
}

TEST_F(ModeRulesTest, PricesCoinsAndLevels) {
    // Every started quarter of an hour costs one: 170 minutes are 11.3 quarters and cost 12.
    for (auto [seconds, price] : Table{{-1, 0}, {1, 1}, {900, 1}, {901, 2}, {170 * 60, 12}}) {
        EXPECT_EQ(Boxes::getPrice(seconds), price) << seconds;
    }
    EXPECT_EQ(Boxes::getHoursText(90), "1.5");
    for (auto [waves, coins] : Table{{0, 0}, {1, 16}, {10, 192}, {100, 19801}, {900, INT_MAX}}) {
        EXPECT_EQ(EndlessRun::getCoinsFor(waves), coins) << waves;
    }
    for (auto [level, boss] : Table{{7, -1}, {8, 0}, {11, 0}, {12, 1}, {19, 1}, {20, 2}}) {
        EXPECT_EQ(getHighestOpenBoss(level), boss) << level;
    }
    for (auto [kills, level] : Table{{39, 0}, {40, 1}, {112, 1}, {113, 2}, {99999, 20}}) {
        EXPECT_EQ(FormBattlePassUI::getLevelFor(kills), level) << kills;
    }
    // The first rewards need 21, 36 and 42 stars.
    EXPECT_NEAR(StarProgress::at(14).percent, 66.7, 0.1);
    // Progress is measured from the reward before: (37 - 36) / (42 - 36) is a sixth. The 14 stars
    // above count from zero, 14 / 21.
    EXPECT_NEAR(StarProgress::at(37).percent, 16.7, 0.1);
}

TEST_F(ModeRulesTest, TheBossWithAWaitingRewardIsShownFirst) {
    player().setHeroLevel(36);
    EXPECT_EQ(findBossToShow(), 4);
    player().setIsPassBossMode(1, 0);
    player().setIsPassBossMode(2, 2);
    player().setIsPassBossMode(3, 2);
    // Bosses 2 and 3 both have a reward waiting, and the lower one goes first. Once both are
    // taken, boss 1 is shown, not the highest open one as at the start.
    EXPECT_EQ(findBossToShow(), 2);
    player().setIsGetBossReward(2);
    player().setIsGetBossReward(3);
    EXPECT_EQ(findBossToShow(), 1);
}

TEST_F(ModeRulesTest, ABossPaysMostOnceAndRunsOutOfJewels) {
    EXPECT_EQ(getBossJewelChance(5, 1), 50);
    EXPECT_EQ(getBossJewelChance(13, 2), 80);
    EXPECT_EQ(settleBossWin(2, 1).coins, 2000);
    EXPECT_EQ(settleBossWin(2, 1).coins, 100);

    const int coresBefore = player().getFragment(3);
    int jewels = 0, cores = 0;
    std::set<int> draws;
    for (int win = 0; win < 80; ++win) {
        const BossLoot loot = settleBossWin(2, 2);
        EXPECT_EQ(loot.coins, win == 0 ? 3000 : 150);
        jewels += loot.jewels;
        cores += loot.cores;
        draws.insert(loot.cores);
    }
    // However many wins follow, this boss gives two jewels in this mode, and then the chance drops
    // to zero.
    EXPECT_EQ(jewels, 2);
    EXPECT_EQ(getBossJewelChance(2, 2), 0);
    EXPECT_EQ(draws, (std::set{1, 2, 3}));
    EXPECT_EQ(player().getFragment(3), coresBefore + cores);
    EXPECT_EQ(player().diffModeBossDieCount(2), 1);
}

}  // namespace
}  // namespace zok

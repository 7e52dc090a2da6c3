#include <gtest/gtest.h>

#include "data/StageTables.h"
#include "player/GameData.h"
#include "tests/support/AveragePlayer.h"
#include "tests/support/EagerPlayer.h"
#include "tests/support/LoadedPlayer.h"

namespace {

// Less would never warn anybody, and whoever lacks more than 1000 fires at half strength.
TEST(EconomyTest, EveryLevelNeedsALittleLessPowerThanAnAveragePlayerHas) {
    loadPlayerWithTables();
    for (AveragePlayer average; average.level <= 260; average.win()) {
        average.lendPlanes();
        const float power = float(player().planeTotalPower());
        const zok::NormalData& level = the<zok::RDNormalData>().at(average.level);
        EXPECT_GT(float(level.attack), 0.5f * power) << average.level;
        EXPECT_LT(float(level.attack), 0.85f * power) << average.level;
        EXPECT_LE(float(level.degree), power) << average.level << " hard";
        EXPECT_LE(float(level.mapId), power) << average.level << " hell";
    }
}

// With a smaller share nobody would have to look at a price.
TEST(EconomyTest, TheNeededPowerTakesATenthOfAllCoinsAndNeverMoreThanThereAre) {
    loadPlayerWithTables();
    AveragePlayer thrifty;
    while (thrifty.level < 260) {
        thrifty.winAndSave();
        EXPECT_GE(thrifty.coins.left(), 0) << thrifty.level;
    }
    EXPECT_GT(thrifty.coins.spent, thrifty.coins.earned / 10);
}

TEST(EconomyTest, ThereIsAlwaysAnUpgradeToSaveFor) {
    loadPlayerWithTables();
    for (EagerPlayer eager; eager.average.level <= 260; eager.win()) {
        EXPECT_TRUE(eager.average.findNext(0)) << eager.average.level;
    }
    AveragePlayer rich;
    rich.dial = 5;
    for (; rich.level <= 260; rich.win()) EXPECT_TRUE(rich.findNext(0)) << rich.level << " rich";
}

// The first gifts come at once, so it takes them some levels.
TEST(EconomyTest, BattlesPayMoreThanAllElseInTheFirstEvening) {
    loadPlayerWithTables();
    EagerPlayer eager;
    while (eager.average.level <= 10) eager.win();
    for (; eager.evening() == 1; eager.win()) {
        EXPECT_GT(eager.shareOfBattles(), 50) << eager.average.level;
    }
}

}  // namespace

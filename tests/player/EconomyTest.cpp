#include <gtest/gtest.h>

#include "data/StageTables.h"
#include "data/TaskTables.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/support/AveragePlayer.h"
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

TEST(EconomyTest, TheNextUpgradeIsNeverMoreThanEightLevelsAway) {
    loadPlayerWithTables();
    for (AveragePlayer average; average.level <= 260; average.win()) {
        EXPECT_LT(average.coins.left(), 8 * ECOManager::getFirstAwardCoin(average.level))
            << average.level;
    }
}

// Ten jewels buy a box, and that holds 5,000 coins or less.
TEST(EconomyTest, LevelsPayMoreThanTheAchievementsOfTheFirstEvening) {
    loadPlayerWithTables();
    const AveragePlayer average = AveragePlayer::at(12);
    const int levels = average.level - 1;
    const std::pair<int, int> counts[] = {{0, levels},
                                          {1, levels},
                                          {2, levels},
                                          {3, average.stars()},
                                          {4, int(average.planes.count()) - 1},
                                          {6, average.coins.spent},
                                          {11, 70 * levels}};
    const auto& achievements = the<zok::RDAchievementData>();
    int jewels = 0;
    for (const auto& [type, count] : counts) {
        for (int step = 0; step < 6; ++step) {
            if (count >= achievements.getAchievementNumber(type, step)) {
                jewels += achievements.getRewardNum(type);
            }
        }
    }
    EXPECT_GT(jewels, 0);
    EXPECT_LT(500 * jewels, average.coins.earned);
}

}  // namespace

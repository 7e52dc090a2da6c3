/*
 * Ends battles without playing them. A LevelOutcome is made without arguments, so endOf() first
 * writes the level and the map into the shared player and dungeon manager; win() then takes the
 * steps of a victory in order and tells whether a star was given. The coin wheel's fields are
 * checked separately, from bare angles.
 */
#include <gtest/gtest.h>

#include "core/gameStateM.h"
#include "extension/io/uiData.h"
#include "extension/io/uiDataTime.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/battle/CoinWheel.h"
#include "game/uiform/battle/LevelOutcome.h"
#include "player/GameData.h"
#include "tests/support/Battle.h"

using zok::LevelOutcome;

namespace {

class LevelOutcomeTest : public Battle {
protected:
    LevelOutcome endOf(int level, bool isHeroRun = false) {
        player().heroModeActive = isHeroRun;
        // Cleared so that a pending star seen afterwards can only come from this outcome.
        player().setNewStarPending(0);
        the<zok::DungeonManager>().normalLevelIndex = level;
        return {};
    }
    // Whether it gives a star.
    bool win(int level, bool isHeroRun = false) {
        LevelOutcome outcome = endOf(level, isHeroRun);
        outcome.openNextLevel();
        outcome.eventStatistics();
        const bool star = outcome.addStar();
        passFrames(1);
        return star;
    }
};

TEST_F(LevelOutcomeTest, OnlyAFirstClearOpensTheNextLevelOfItsOwnMap) {
    player().setTopLevel(15);
    player().setHeroLevel(7);
    player().levelLoseCount[15] = 3;

    EXPECT_TRUE(win(15));
    EXPECT_EQ(player().newStarPending(), 15);
    EXPECT_EQ(zok::lastResult().level, 16);
    EXPECT_EQ(player().levelLoseCount[15], 0);

    EXPECT_TRUE(win(7, true));
    EXPECT_EQ(player().newStarPending(), 0) << "the normal map is ahead";
    EXPECT_FALSE(player().getIsPassLevelMode(7, 0));

    // The same levels again: 15 now lies below the top of 16 and 7 below 8, so neither map moves
    // on.
    EXPECT_FALSE(win(15));
    EXPECT_FALSE(win(7, true));
    EXPECT_EQ(player().topLevel(), 16);
    EXPECT_EQ(player().heroLevel(), 8);
}

TEST_F(LevelOutcomeTest, EarlyMilestonesCountInTheFirstThreeDays) {
    uiDataTime::installDays = 2;
    win(15);
    win(10, true);
    // A count of 2 still falls within the three days, 3 does not, so level 20 must add no slot.
    uiDataTime::installDays = 3;
    win(20);

    std::vector<int> slots;
    for (int slot = 0; slot < 20; ++slot) {
        if (uiData::eventOnce[slot]) slots.push_back(slot);
    }
    EXPECT_EQ(slots, (std::vector{5, 6, 9}));
}

TEST_F(LevelOutcomeTest, TheRatingIsAskedAfterSomeFirstClears) {
    const struct {
        int level, top;
        bool asks;
    } cases[] = {{4, 4, true},    {4, 5, false},    {10, 10, false}, {20, 20, true},
                 {25, 25, false}, {130, 130, true}, {30, 44, false}};
    // The level must be the highest reached, as 4 of 4 is and 4 of 5 is not, and it must also be
    // one of the chosen ones: 10 and 25 stay silent even then.
    for (const auto& [level, top, asks] : cases) {
        player().setTopLevel(top);
        EXPECT_EQ(endOf(level).asksForRating(), asks) << level << " of " << top;
    }
    player().setTopLevel(20);
    player().setIsRateUs();
    EXPECT_FALSE(endOf(20).asksForRating());
}

// countLoss() returns the running number of losses, so the second one at level 260 gives 2.
TEST_F(LevelOutcomeTest, ALossFromTheFourthWaveOnIsALongBattle) {
    player().winStreak = 6;
    player().curWave = 3;
    EXPECT_EQ(endOf(260).countLoss(), 1);
    EXPECT_EQ(player().longBattleCount, 0);
    player().curWave = 4;
    EXPECT_EQ(endOf(260).countLoss(), 2);
    EXPECT_EQ(player().longBattleCount, 1);
    EXPECT_EQ(player().winStreak, 0);
}

TEST(CoinWheelTest, TheCursorsAngleChoosesTheField) {
    const struct {
        float degrees;
        int segment, multiplier;
    } cases[] = {{-42, 0, 2}, {-35, 0, 2},  {-34.9f, 1, 3}, {-20, 0, 1}, {-5, 2, 2},
                 {0, 3, 5},   {4.1f, 4, 2}, {16, 0, 1},     {26, 5, 4},  {42, 6, 2}};
    // The edges are exact: -35 still belongs to field 0, -34.9 to field 1. Between fields, as at
    // -20 and 16, the segment is 0 as well, and only the multiplier of 1 tells this from the real
    // field 0.
    for (const auto& [degrees, segment, multiplier] : cases) {
        const auto field = zok::CoinWheel::getFieldAt(degrees);
        EXPECT_EQ(field.segment, segment) << degrees;
        EXPECT_EQ(field.multiplier, multiplier) << degrees;
    }
}

}  // namespace

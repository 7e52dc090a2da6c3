/*
 * Opens the recommendation pop-up for a prepared player and checks the power it prints and the
 * plane it hands on to the hangar. Each case sets the player's state first and then opens the form
 * anew.
 */
#include <gtest/gtest.h>

#include "data/StageTables.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "player/GameData.h"
#include "tests/support/GameForms.h"
#include "zokCore/component/ui/UICustomBase.h"

using namespace zok;

namespace {

using RecommendationTest = GameForms;

TEST_F(RecommendationTest, ThePowerIsThatOfTheChosenDifficulty) {
    constexpr int kLevel = 37;
    the<DungeonManager>().normalLevelIndex = kLevel;
    const auto& levels = the<RDNormalData>();
    const int powers[] = {levels.getAttack(kLevel), levels.getDegree(kLevel),
                          levels.getMapID(kLevel)};
    // The three values must rise strictly, or a form that reads the wrong column could pass by an
    // equal number.
    ASSERT_TRUE(powers[0] < powers[1] && powers[1] < powers[2]);
    for (int difficulty = 0; difficulty < 3; ++difficulty) {
        player().levelDifficulty = difficulty;
        popUp("recommend");
        EXPECT_EQ(textOf("tb5"), std::to_string(powers[difficulty]));
        forms().removePopUpForm();
    }
}

// The player can pay for no upgrade, and plane 3 is the first that is for sale.
TEST_F(RecommendationTest, ALockedPlaneThatFliesAlreadyIsPassedOver) {
    // Flying plane 0 leads to 3. Once 3 itself is flown, though still locked, the next one is
    // named, 4.
    for (const auto& [flying, recommended] : {std::pair{0, 3}, {3, 4}}) {
        player().setCurPlaneShipIndex(flying);
        popUp("recommend");
        tap("or5");
        EXPECT_EQ(player().hangarPlaneId, recommended);
        removeAllPopUps();
        frames(2);
    }
}

}  // namespace

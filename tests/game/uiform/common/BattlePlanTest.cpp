/*
 * Follows what a battle's preparation takes from the player: an entry fee, a prop and a piece of a
 * plane wait in escrow until the battle begins or is given up. The fixture stocks the player and
 * notes the amounts; holdEverything() puts one of each in escrow, and loadAgain() reloads the
 * saved state, which returns what was still held. Other tests check that the plan restores the
 * mode and the level when its form is left.
 */
#include "engine/service/KeyValueStore.h"
#include "game/layer/GameManager.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/common/BattlePlan.h"
#include "player/ECOManager.h"
#include "player/Escrow.h"
#include "player/GameData.h"
#include "tests/support/GameForms.h"

using namespace zok;

namespace {

class BattlePlans : public GameForms {
protected:
    BattlePlans() {
        money().plusCoin(3000);
        player().addPlaneShipCount(5, 2);
        // A recognisable level, so that a test can tell whether leaving a preparation restored it.
        the<DungeonManager>().normalLevelIndex = 7;
        coins = money().getCoin();
        bombs = player().getPropCount(GameData::kBombProp);
    }

    static void holdEverything() {
        battlePlan().prepare(BattleChoice::rankedMatch(), 1000);
        // setPropCount adds to the count, so -1 takes one bomb. The escrow has to be told of it
        // separately, whereas takePiece() below removes the piece itself.
        player().setPropCount(GameData::kBombProp, -1);
        escrow().addProp(GameData::kBombProp);
        escrow().takePiece(5);
        player().setCurPlaneShipIndex(5);
    }
    static void expectOwned(int coins, int bombs, int pieces) {
        EXPECT_EQ(money().getCoin(), coins);
        EXPECT_EQ(player().getPropCount(GameData::kBombProp), bombs);
        EXPECT_EQ(player().planeShipCount(5), pieces);
    }
    // As after a kill and a new start.
    static void loadAgain() {
        player().load();
        escrow().load();
    }

    int coins = 0;
    int bombs = 0;
};

TEST_F(BattlePlans, WhatIsHeldComesBackOnceUnlessTheBattleBegins) {
    holdEverything();
    expectOwned(coins - 1000, bombs - 1, 1);
    loadAgain();
    expectOwned(coins, bombs, 2);
    // A second load must find the escrow empty, or the goods would be paid back twice.
    loadAgain();
    expectOwned(coins, bombs, 2);

    removeAllPopUps();
    holdEverything();
    battleClock().battleSeconds = 90;
    // Beginning spends the fee and the piece for good, while the bomb returns to the player's
    // count. Later loads therefore change nothing.
    battlePlan().begin();
    EXPECT_EQ(battleClock().battleSeconds, 0);
    expectOwned(coins - 1000, bombs, 1);
    loadAgain();
    expectOwned(coins - 1000, bombs, 1);
}

TEST_F(BattlePlans, APreparationLeadsOnOnceAndNothingHoldsUpTheNext) {
    EXPECT_FALSE(battlePlan().takeOff()) << "without one";
    // The second turn proves that a preparation whose battle never came does not block a new one.
    for (int i = 0; i < 2; ++i) {
        battlePlan().prepare(BattleChoice::level(3));
        EXPECT_TRUE(forms().isPopUpFormExit("gamein"));
        EXPECT_TRUE(battlePlan().takeOff());
        EXPECT_FALSE(battlePlan().takeOff()) << "twice";
        // The forms go, and no battle comes.
        removeAllPopUps();
        frames(2);
    }
    battlePlan().abandon();
    EXPECT_FALSE(battlePlan().takeOff()) << "when it has been left";
}

TEST_F(BattlePlans, TheDaysFightWithABossIsSpentWhenTheBattleBegins) {
    // Three slots belong to each first number, so boss(2, 1) has slot 7. Preparing leaves it
    // unmarked; begin() marks it.
    constexpr int kFight = 3 * 2 + 1;
    battlePlan().prepare(BattleChoice::boss(2, 1));
    tap("bt11");
    EXPECT_FALSE(player().getBossPlayEvery(kFight));
    battlePlan().begin();
    EXPECT_TRUE(player().getBossPlayEvery(kFight));
}

TEST_F(BattlePlans, AStakeOfJewelsComesBackAsJewels) {
    money().plusJewel(25);
    const int jewels = money().getJewel();
    // The fee is no coins and ten jewels. The escrow must keep the two apart, since the coins have
    // to be unchanged after the load.
    escrow().takeFee(0, 10);
    EXPECT_EQ(money().getJewel(), jewels - 10);
    loadAgain();
    EXPECT_EQ(money().getJewel(), jewels);
    expectOwned(coins, bombs, 2);
}

TEST_F(BattlePlans, APieceThatIsReplacedComesBack) {
    player().addPlaneShipCount(6, 1);
    escrow().takePiece(5);
    // The escrow holds one piece at a time: taking 6 hands 5 back, which has two again.
    escrow().takePiece(6);
    EXPECT_EQ(player().planeShipCount(5), 2);
    EXPECT_EQ(player().planeShipCount(6), 0);
}

TEST_F(BattlePlans, APreparationThatIsLeftLeavesNoTrace) {
    const BattleChoice choices[] = {BattleChoice::level(3), BattleChoice::boss(2, 1),
                                    BattleChoice::endless(), BattleChoice::rankedMatch()};
    for (const BattleChoice& choice : choices) {
        battlePlan().prepare(choice);
        EXPECT_EQ(player().gameMode, choice.mode);
        removeAllPopUps();
        frames(2);
        EXPECT_EQ(player().gameMode, GameData::kNormalMode);
        EXPECT_EQ(the<DungeonManager>().normalLevelIndex, 7);
        EXPECT_FALSE(player().returnToEvents);
    }
}

TEST_F(BattlePlans, ATrialFlightOutOfAPreparationGivesBackWhatItHeld) {
    holdEverything();
    battlePlan().skipPreparation(BattleChoice::level(0), 1);
    // Checked before any frame passes, since the goods have to be back as soon as the flight is
    // chosen.
    expectOwned(coins, bombs, 2);

    // The form leaves with the scene, after the choice of the flight.
    removeAllPopUps();
    frames(2);
    EXPECT_EQ(player().gameMode, GameData::kNormalMode);
    // The departing form must not restore the old level 7 over the flight's own level 0.
    EXPECT_EQ(the<DungeonManager>().normalLevelIndex, 0);
    EXPECT_EQ(player().battleLifeCount, 1);
}

TEST_F(BattlePlans, TheSupportKeepsUnusedButtonsAndNothingElseOfTheLostAttempt) {
    // Leftovers of the lost attempt: a life count that must become 1, and two chosen props, of
    // which the bomb survives and the power does not.
    player().battleLifeCount = -1;
    player().propSelected = {true, false, false, true, false};
    battlePlan().repeatWithSupport(9);
    EXPECT_EQ(player().battleLifeCount, 1);
    EXPECT_FALSE(player().getPropType(GameData::kPowerProp));
    EXPECT_TRUE(player().getPropType(GameData::kBombProp));
}

}  // namespace

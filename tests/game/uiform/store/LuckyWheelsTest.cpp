/*
 * Tests the lucky wheels in two layers. The plain tests check the choice of a row and the
 * arithmetic of a spin, without any form. The others open a whole wheel over a battle: open()
 * keeps it in wheel, a broadcast stands for a watched video, waitForPrize() runs frames until the
 * prize form is on top, and highestCell() finds the cell under the pointer. That way the prize
 * recorded for the player can be compared with the one the wheel has stopped on.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <set>

#include "core/gameStateM.h"
#include "engine/base/Clock.h"
#include "game/uiform/common/NamedEvents.h"
#include "game/uiform/store/FormLottery1UI.h"
#include "game/uiform/store/FormLotteryUI.h"
#include "player/ECOManager.h"
#include "tests/support/Battle.h"
#include "tests/support/Finger.h"
#include "tests/support/ShownForms.h"

using namespace zok;

namespace {

TEST(WheelSpinTest, ARollDrawsTheFirstRowWhoseWeightsReachIt) {
    std::vector<LotteryReward> prizes(15);
    // The weights add up to 30 at row 0, 60 at row 2 and 90 at row 13. A roll equal to a sum still
    // belongs to that row, so 30 gives row 0 and 31 gives row 2. Rows without weight are passed
    // over, and 91 finds none, though row 14 has a weight.
    for (const int row : {0, 2, 13, 14}) prizes[row].rewardProbability = 30;
    // The fifteenth row is not on the wheel.
    for (const auto& [roll, row] :
         {std::pair{1, 0}, {30, 0}, {31, 2}, {60, 2}, {90, 13}, {91, -1}}) {
        EXPECT_EQ(findWheelRow(prizes, roll), row) << roll;
    }
}

TEST(WheelSpinTest, ItBrakesOverTwoAndAHalfToThreeAndAHalfTurns) {
    // 90.9 - 449.9 is one degree more than 90 - 450, yet the way is 911 and not 1271. Both end at
    // the same place, so a whole turn is dropped at this seam. Half a turn of difference, as in
    // the third case, takes 180 from 1270.
    EXPECT_EQ(WheelSpin::getFinalAngelByLotteryRewardType(90.9f, 449.9f), 911);
    EXPECT_EQ(WheelSpin::getFinalAngelByLotteryRewardType(90, 450), 1270);
    EXPECT_EQ(WheelSpin::getFinalAngelByLotteryRewardType(270, 450), 1090);
}

TEST(WheelSpinTest, EverySlotComesToRestJustLeftOfTheTop) {
    for (int slot = 0; slot < 14; ++slot) {
        SCOPED_TRACE(slot);
        WheelSpin spin(WheelSpin::getSlotAngle(slot));
        float rotation = 0, topSpeed = 0;
        int frames = 0, fastestFrame = 0;
        // The limit of 1000 ends the loop if a spin never stops; the checks on the frames below
        // then fail.
        while (!spin.hasStopped() && ++frames < 1000) {
            rotation = spin.turn(rotation);
            // Equal speeds are skipped too, so fastestFrame is the first frame at top speed, where
            // the braking begins.
            if (spin.getSpeed() <= topSpeed) continue;
            topSpeed = spin.getSpeed();
            fastestFrame = frames;
        }
        EXPECT_EQ(fastestFrame, 70);
        EXPECT_NEAR(frames - fastestFrame, 205, 36);
        // It stops out of a slow roll and not at speed 0.
        EXPECT_NEAR(spin.getSpeed(), 0.65, 0.12);
        // Slots are 360 / 14, about 25.7 degrees, apart. The remainder lies between -180 and 180,
        // so a rest at 359 degrees counts as -1, and whole turns do not matter. Accepted is -3.5
        // to -0.5.
        EXPECT_NEAR(std::remainder(rotation + slot * 360 / 14.0, 360), -2, 1.5);
    }
}

// With the game's own layouts and tables, over a battle. There is no host: a video's reward is
// its broadcast.
class LuckyWheelsTest : public Battle {
protected:
    // The sortie has to stand before the form opens over it. The 15 frames leave time for the
    // opening.
    void open(const char* name, const Sortie& sortie = Sortie::level(20)) {
        startEmpty(sortie);
        draw();
        wheel = popUp(name);
        frames(15);
        draw(false);
    }
    static void tap(const char* button) {
        draw();
        frames(15);
        Finger().tap(forms().getTopPopUpForm()->findChildByName(button)->convertToWorldSpace({}));
        frames(3);
        draw(false);
    }
    static void waitForPrize() {
        // A failed ASSERT leaves just this helper; the calling test goes on.
        ASSERT_TRUE(waitUntil([] { return topFormName() == "getitem"; }, 400));
    }

    // Reads the cells from the last child of "or1" at each call, so callers get those of the
    // present wheel. The pointers are borrowed from the form.
    std::vector<Node*> cells() const {
        std::vector<Node*> all;
        for (const auto& cell :
             wheel->findChildByName("or1")->getChildren().back()->getChildren()) {
            all.push_back(cell.get());
        }
        return all;
    }
    // Compares heights in world space, because a cell's own position does not change when its
    // parent turns. Needs at least one cell.
    Node* highestCell() const {
        const std::vector<Node*> all = cells();
        return *std::max_element(all.begin(), all.end(), [](Node* a, Node* b) {
            return a->convertToWorldSpace({}).y < b->convertToWorldSpace({}).y;
        });
    }

    cc::UIBase* wheel = nullptr;
};

TEST_F(LuckyWheelsTest, TheTablesFollowTheLevels) {
    const auto *home0 = &the<RDLotteryData>().records(), *home1 = &the<RDLotteryData_2>().records(),
               *home2 = &the<RDLotteryData_3>().records(),
               *home3 = &the<RDLotteryData_4>().records();
    // The levels are the edges of each range: up to 19, 20 to 39, 40 to 100, and from 101. Tables
    // are compared by address, so two with equal rows would still be told apart.
    for (const auto& [level, table] : {std::pair{19, home3},
                                       {20, home2},
                                       {39, home2},
                                       {40, home1},
                                       {100, home1},
                                       {101, home0}}) {
        EXPECT_EQ(&FormLotteryUI::getPrizes(level), table) << level;
    }
    const auto *won0 = &the<RDLotteryData_5>().records(), *won1 = &the<RDLotteryData_6>().records(),
               *won2 = &the<RDLotteryData_7>().records();
    for (const auto& [level, table] : {std::pair{15, won0}, {16, won1}, {70, won1}, {71, won2}}) {
        EXPECT_EQ(&FormLottery1UI::getPrizes(level), table) << level;
    }
}

TEST_F(LuckyWheelsTest, TheHomeWheelGrantsWhatStopsUnderThePointer) {
    // In the order of the prizes' types, from 2 on.
    const auto owned = [] {
        std::vector<int> counts;
        // The index is the type less 2: plane 1 is type 2, plane 12 is type 13, and the props
        // follow as 14 to 18 in the order 0, 1, 4, 3, 2.
        for (int plane = 1; plane <= 12; ++plane) counts.push_back(player().planeShipCount(plane));
        for (const int prop : {0, 1, 4, 3, 2}) counts.push_back(player().getPropCount(prop));
        return counts;
    };
    open("luckybox");
    std::set<int> types;
    for (int spin = 0; spin < 40; ++spin) {
        std::vector<int> expected = owned();
        broadcast("RewardAD_FreeLottery");
        frames(2);
        // Kept from right after the broadcast, but compared later, when the prize's type and
        // amount are known.
        const std::vector<int> granted = owned();
        waitForPrize();
        const int type = player().lastBoughtKind, amount = player().lastBoughtValue;
        expected.at(type - 2) += amount;
        EXPECT_EQ(granted, expected) << "before the wheel stands still";
        EXPECT_EQ(owned(), expected);
        ASSERT_EQ(cells().size(), 14u);
        EXPECT_EQ(labelText("tb15", highestCell()), "+" + std::to_string(amount));
        types.insert(type);
        // The form is removed without a tap on its button, so the event that readies the wheel for
        // the next spin is sent by hand.
        forms().removePopUpForm();
        sendEvent("refreshLottery");
        frames(2);
    }
    // Guards against a draw that gives the same few prizes each time, with which the checks above
    // would still pass.
    EXPECT_GT(types.size(), 4u);
    EXPECT_EQ(player().accPlayLuckyCount(), 40);
}

TEST_F(LuckyWheelsTest, AVideosRewardThatComesDuringASpinIsNotLost) {
    player().setMainLotteryCount(13);
    open("luckybox");
    tap("or4");
    broadcast("RewardAD_FreeLottery");
    frames(2);
    // 13 less the ten for the tapped spin, and one more for each of the two spins, makes 5.
    EXPECT_EQ(player().mainLotteryCount(), 5) << "both are granted at once";
    for (int prize = 0; prize < 2; ++prize) {
        waitForPrize();
        tap("bt1");
    }
    // As many frames as waitForPrize() allows, to show that no third prize follows.
    frames(400);
    EXPECT_EQ(topFormName(), "luckybox");
    EXPECT_EQ(labelText("tb4", wheel), "5/10");
}

TEST_F(LuckyWheelsTest, TheHomeWheelCountsDownToItsNextVideo) {
    startEmpty(Sortie::level(20));
    player().setWatchVideo(false);
    // 610 seconds of the half hour have passed, so 1190 are left, which is 19:50.
    player().lotteryTime = engine::Clock::seconds() - 610;
    wheel = popUp("luckybox");
    EXPECT_EQ(labelText("tb12", wheel), "19:50");
    // 730.5 seconds have now passed and 1069.5 are left, shown rounded down as 17:49. The half
    // second keeps the result off the edge between two values.
    engine::Clock::set(engine::Clock::seconds() + 120.5);
    frames(60);
    EXPECT_EQ(labelText("tb12", wheel), "17:49");
}

TEST_F(LuckyWheelsTest, AfterALevelThePrizesAreBankedAndTheTenthBringsJewels) {
    player().setFirstShowWinL();
    // Makes the coming spin the tenth.
    player().setWinLotteryCount(9);
    open("luckybox1");
    // Noted before the spin, since the prize is checked as a difference in the temporary purses.
    const int coins = money().getTempCoinNum(), jewels = money().getTempJewelNum();
    broadcast("RewardAD_winLottery");
    waitForPrize();
    const int amount = player().lastBoughtValue;
    const bool isCoins = player().lastBoughtKind == 0;
    EXPECT_EQ(labelText("tb1", highestCell()), std::to_string(amount));

    tap("bt1");
    EXPECT_EQ(topFormName(), "getrichang");
    EXPECT_THAT(player().pendingRewardValue, testing::AnyOf(1, 2));
    EXPECT_EQ(money().getTempCoinNum() - coins, isCoins ? amount : 0);
    // The tenth spin's jewels come on top of the prize. If that is jewels as well, the two add up:
    // 3 and 2 would make 5.
    EXPECT_EQ(money().getTempJewelNum() - jewels,
              (isCoins ? 0 : amount) + player().pendingRewardValue);
    EXPECT_EQ(labelText("tb13", wheel), "0/10");
    EXPECT_EQ(player().winLotteryCount(), 0);
}

TEST_F(LuckyWheelsTest, OnlyALevelsWheelTellsTheMapOfTheReturn) {
    for (const bool isLevel : {false, true}) {
        open("luckybox1", isLevel ? Sortie::level(20) : Sortie::endless());
        tap("or46");
        EXPECT_EQ(GameLayer::getCurrent(), nullptr);
        // Compares two truths, so after an endless battle the mark has to be a different one.
        EXPECT_EQ(lastResult().returnMark == gameStateM::kFromBattle, isLevel);
    }
}

}  // namespace

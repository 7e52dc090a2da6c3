/*
 * Plays the rules of the plane merging game on a loaded player, without opening a form. A test
 * parks planes of given levels, sets the clock by hand, calls the merge, speed-up or draw
 * functions and reads slots, coins and counters back from the player or the key-value store. These
 * functions share that state, so a test sets what it depends on before it calls them.
 */
#include <gtest/gtest.h>

#include "data/WingmanTables.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/merge/LuckyDraw.h"
#include "game/uiform/merge/MergeGame.h"
#include "game/uiform/merge/MergeSpeedUp.h"
#include "player/WingmanManager.h"
#include "tests/support/LoadedPlayer.h"

namespace {

using namespace zok;

constexpr int kNow = 1800000000;

class MergeGameTest : public testing::Test {
protected:
    MergeGameTest() {
        engine::Clock::set(kNow);
        loadPlayerWithTables();
    }

    // The other slots are empty.
    static void parkOnly(const std::vector<int>& levels) {
        auto& slots = wingmen().parkingAirId.unsaved();
        // Filling comes first because the copy only writes as many slots as there are levels. More
        // levels than slots would run past the end.
        slots.fill(merge::kEmpty);
        std::copy(levels.begin(), levels.end(), slots.begin());
        wingmen().parkingIsRun = wingmen().parkingIsRun.first();
    }
};

// Expected are the level, the slot that keeps the plane and the slot that is freed. In the first
// case 9 has no partner, so the 7s in slots 2 and 5 win over the pair of 3s, and the third 7
// stays. Two planes of 35, the top level, do not merge, nor do two gifts, which are level 0.
TEST_F(MergeGameTest, TheHighestLevelWithAPartnerMerges) {
    const std::pair<std::vector<int>, std::vector<int>> cases[] = {
        {{9, -1, 7, 3, 3, 7, -1, -1, -1, 7}, {7, 2, 5}},
        {{35, 35, 2, 34, 2}, {2, 2, 4}},
        {{5, 34, 34}, {34, 1, 2}},
        {{0, 0, 4, 5}, {}},
        {{35, 35}, {}},
        {{}, {}},
    };
    for (const auto& [parked, wanted] : cases) {
        parkOnly(parked);
        const auto pair = merge::findPair();
        const auto found =
            pair ? std::vector{pair->level, pair->kept, pair->freed} : std::vector<int>();
        EXPECT_EQ(found, wanted) << testing::PrintToString(parked);
    }
    parkOnly({35, 34});
    EXPECT_FALSE(merge::hasTwoOfTopLevel());
    parkOnly({35, 34, 35});
    EXPECT_TRUE(merge::hasTwoOfTopLevel());
}

// Two planes of level 7 make an 8, which is no news to a best of 8: no coins, no video. Two of
// level 4 raise a best of 4 to 5 and pay the unlock coins, but a video is first offered in the
// case that reaches 6.
TEST_F(MergeGameTest, OnlyAMergeOfTheBestLevelRaisesIt) {
    const struct {
        int best, level, newBest;
        bool offersVideo;
    } cases[] = {{8, 7, 8, false}, {4, 4, 5, false}, {5, 5, 6, true}, {34, 34, 35, true}};
    for (const auto& each : cases) {
        wingmen().bestAirId = each.best;
        wingmen().isCanWatchAD = false;
        wingmen().wingmanCoin = "0";
        parkOnly({each.level, each.level});
        const bool isNew = each.newBest != each.best;
        EXPECT_EQ(merge::join(*merge::findPair()), isNew);
        EXPECT_EQ(wingmen().bestAirId(), each.newBest);
        EXPECT_EQ(wingmen().wingmanCoin(), isNew ? wingmen().getUnlcokCoin().toStr() : "0");
        EXPECT_EQ(wingmen().isCanWatchAD(), each.offersVideo) << each.best;
    }
}

TEST_F(MergeGameTest, AGiftBlocksASaleAndASoldPlaneLands) {
    parkOnly({});
    EXPECT_FALSE(merge::sellLowest());
    parkOnly({4, 0, 6});
    EXPECT_FALSE(merge::sellLowest());
    EXPECT_EQ(wingmen().wingmanCoin(), "1000");

    // With all three flying, the sale takes the later of the two level 4 planes, slot 2, and adds
    // 878 to the 1000. The income left is that of slots 0 and 1, so the sold plane no longer
    // flies.
    parkOnly({4, 6, 4});
    while (merge::launchBest()) continue;
    EXPECT_EQ(merge::sellLowest(), 2);
    EXPECT_EQ(wingmen().wingmanCoin(), "1878");
    EXPECT_EQ(merge::incomePerSecond(), 57 + 288);
}

// Five hours away are cut to one, and a stored time that lies ahead of the clock pays nothing. 121
// seconds pay for two flights of level 1 but not for one. The second call must find nothing owed,
// and the 7 coins show that the payment is added to the balance.
TEST_F(MergeGameTest, TimeAwayIsPaidOnceWithinItsLimits) {
    const struct {
        std::vector<int> flying;
        int away, paid;
    } cases[] = {{{1, 1}, 121, 121}, {{1}, 121, 0}, {{3}, 5 * 3600, 3600}, {{3}, -50, 0}};
    for (const auto& each : cases) {
        parkOnly(each.flying);
        while (merge::launchBest()) continue;
        wingmen().wingmanCoin = "7";
        wingmen().setOnlineTime(kNow - each.away);
        EXPECT_EQ(merge::payTimeAway(), each.paid) << each.away;
        EXPECT_EQ(merge::payTimeAway(), 0) << each.away;
        EXPECT_EQ(wingmen().wingmanCoin(), (merge::incomePerSecond() * each.paid + 7).toStr());
    }
}

TEST_F(MergeGameTest, OnlyAPaymentForFlightsEndsTheTimeThatIsOwed) {
    parkOnly({3});
    wingmen().setOnlineTime(kNow - 1000);
    merge::launchBest();
    EXPECT_EQ(merge::payTimeAway(), 0) << "nothing has flown before";

    // Buying, coin rain, a draw and another launch all happen before the payment, and none of them
    // may restart the span that began at kNow.
    engine::Clock::set(kNow + 1000);
    merge::buy(1);
    merge::grantCoinRain();
    lucky::draw(lucky::Draws::kOne);
    merge::launchBest();
    EXPECT_EQ(merge::payTimeAway(), 1000);
}

TEST_F(MergeGameTest, TheBestPlanesTakeOverTheFlights) {
    parkOnly({3, 9, 4, 9});
    wingmen().parkingIsRun = {true, false, true};
    // Slots 0 and 2 were flying with levels 3 and 4. Two flights remain, but the two planes of
    // level 9 take them over.
    EXPECT_EQ(merge::relaunch(), (std::vector{1, 3}));
    EXPECT_EQ(engine::KeyValueStore::get().getString("parkingisrun", ""),
              "0,1,0,1,0,0,0,0,0,0,0,0,0,0,0,");
    // A slot that has lost its plane flies none.
    parkOnly({});
    wingmen().parkingIsRun = {true};
    EXPECT_TRUE(merge::relaunch().empty());
    EXPECT_EQ(merge::runningAirPlaneCount(), 0);
}

TEST_F(MergeGameTest, WhatFindsNoSlotWaitsForOne) {
    wingmen().bestAirId = 9;  // yellow gifts bring level 6
    parkOnly(std::vector<int>(merge::kSlots, 35));
    merge::shopQuickBuy(4);
    merge::shopQuickBuy(4);
    merge::grantKingBox();
    wingmen().save(SAVE_PARKING_IDS);
    loadPlayerWithTables();
    merge::parkWaiting();
    // The grid is still full after the reload, so nothing could land. The sale among equal levels
    // frees the last slot, and the first waiting plane takes it.
    EXPECT_EQ(merge::levelAt(14), 35);
    merge::sellLowest();
    merge::parkWaiting();
    EXPECT_EQ(merge::levelAt(14), 4);

    // The gift counts until it is a plane.
    wingmen().parkingAirId.unsaved()[3] = merge::kEmpty;
    wingmen().parkingAirId.unsaved()[5] = merge::kEmpty;
    // The second waiting plane goes to slot 3. The gifts of the king box are not placed by this
    // call, which is why slot 5 is still free for the next line.
    merge::parkWaiting();
    EXPECT_EQ(merge::park(merge::kGift), 5);
    EXPECT_EQ(merge::unopenedKingGifts(), 4);
    merge::unwrapGift(5, true);
    EXPECT_EQ(merge::unopenedKingGifts(), 3);
    EXPECT_EQ(merge::levelAt(3), 4);
    EXPECT_EQ(merge::levelAt(5), 6);
}

// One video is worth 150 seconds, so twelve give exactly 1800 and a thirteenth is refused. One
// second later 1799 are left, another video is taken and the stored time reaches 1949. Cutting
// lowers only what this one object shows; a new object still reads the full time.
TEST_F(MergeGameTest, ASpeedUpNeverShowsMoreThanHalfAnHour) {
    for (int video = 1; video <= 12; ++video) MergeSpeedUp::extend();
    EXPECT_EQ(engine::KeyValueStore::get().getString("speedretime", ""), std::to_string(kNow));
    EXPECT_FALSE(MergeSpeedUp::takesAnotherVideo());

    engine::Clock::set(kNow + 1);
    EXPECT_TRUE(MergeSpeedUp::takesAnotherVideo());
    MergeSpeedUp::extend();
    MergeSpeedUp speedUp;
    speedUp.cut();
    EXPECT_EQ(speedUp.secondsLeft(), 1800);
    EXPECT_EQ(MergeSpeedUp().secondsLeft(), 1949);

    MergeSpeedUp::end();
    engine::Clock::set(kNow - 5000);
    EXPECT_EQ(speedUp.secondsLeft(), 0);
    EXPECT_TRUE(MergeSpeedUp::takesAnotherVideo());
}

// At 149 seconds one second is left, and 1 + 150 gives 151. That runs out exactly at 300, so the
// next video starts from zero.
TEST_F(MergeGameTest, ASpeedUpThatRanOutBehindTheVideoBeginsAnew) {
    MergeSpeedUp::extend();
    engine::Clock::set(kNow + 149);
    MergeSpeedUp::extend();
    EXPECT_EQ(MergeSpeedUp().secondsLeft(), 151);
    engine::Clock::set(kNow + 300);
    MergeSpeedUp::extend();
    EXPECT_EQ(MergeSpeedUp().secondsLeft(), 150);
}

TEST_F(MergeGameTest, ADrawHasGrantedWhatItsFormWillShow) {
    wingmen().bestAirId = 9;
    int speedUps = 0, kingBoxes = 0;
    for (int second = 0; second < 20; ++second) {
        engine::Clock::set(kNow + second);
        const bign price = lucky::getPrice(lucky::Draws::kTen);
        // The balance is exactly the price, so what is stored after the draw can only be the coins
        // that were won. The price rises with every draw and is therefore asked for anew in each
        // round.
        wingmen().wingmanCoin = price.toStr();
        lucky::draw(lucky::Draws::kTen);
        EXPECT_GT(lucky::getPrice(lucky::Draws::kTen), price);

        bign coins;
        const std::vector<lucky::Prize> prizes = lucky::takePrizes(lucky::Draws::kTen);
        ASSERT_EQ(prizes.size(), 10u);
        for (const lucky::Prize& prize : prizes) {
            coins += prize.coins;
            speedUps += prize.reward && prize.reward->rewardType == lucky::kSpeedUp;
            kingBoxes += prize.reward && prize.reward->rewardType == lucky::kKingBox;
        }
        EXPECT_EQ(engine::KeyValueStore::get().getString("wingmancoin", ""), coins.toStr());
    }
    // Without at least one prize of each kind the two comparisons below would prove nothing. A
    // king box counts as four gifts.
    EXPECT_GT(speedUps, 0);
    EXPECT_GT(kingBoxes, 0);
    EXPECT_EQ(wingmen().adSpeedTimeCount(), speedUps);
    EXPECT_EQ(merge::unopenedKingGifts(), 4 * kingBoxes);
}

TEST_F(MergeGameTest, TheShopSellsEveryPlaneThatAVideoOffers) {
    for (int best = 6; best <= kMergeLevels; ++best) {
        wingmen().bestAirId = best;
        EXPECT_GE(wingmen().ADBuyAirID(best), 1);
        EXPECT_LE(wingmen().ADBuyAirID(best), wingmen().getShopCanBuyAirplaneID());
    }
}

// A roll belongs to the first slot whose running sum reaches it. At single draw 3 a roll of 14
// still fits the first slot's 14, and 15 falls to the second. From draw 4 the sums are 10 and 20,
// so 14 is the second slot; from draw 50 they are 6 and 12, so it is the third. Ten draws move on
// at 5 instead.
TEST_F(MergeGameTest, TheWeightsOfADrawMoveOnWithTheDraws) {
    // The first slot weighs 14, 10 and 6, the second 13, 10 and 6.
    const struct {
        lucky::Weights weights;
        int roll, slot;
    } cases[] = {
        {lucky::weightsOfSingleDraw(3), 14, 0},  {lucky::weightsOfSingleDraw(3), 15, 1},
        {lucky::weightsOfSingleDraw(4), 14, 1},  {lucky::weightsOfSingleDraw(49), 14, 1},
        {lucky::weightsOfSingleDraw(50), 14, 2}, {lucky::weightsOfTenDraw(1), 14, 1},
        {lucky::weightsOfTenDraw(4), 14, 1},     {lucky::weightsOfTenDraw(5), 14, 2},
        {lucky::weightsOfTenDraw(5), 99, 11},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(lucky::randomInt_To_RewardType(each.roll, each.weights), each.slot)
            << &each - cases;
    }
}

TEST_F(MergeGameTest, CardsCountForAnUpgradeOnlyWhileThereIsOne) {
    using Gain = lucky::WingmanGain;
    // The step from level 2 takes 12 cards.
    wingmen().setWingmanLevelLimit(2, 2);
    // The 30 cards that bring a new wingman are not put towards the upgrade, otherwise the 11 that
    // follow would already be enough. 11 + 1 then makes the 12. At level 11 no step is left, so
    // even 5000 remain mere cards.
    EXPECT_EQ(lucky::grantWingman(2, 30), Gain::kNew);
    EXPECT_EQ(lucky::grantWingman(2, 11), Gain::kCards);
    EXPECT_EQ(lucky::grantWingman(2, 1), Gain::kCardsForUpgrade);
    wingmen().setWingmanLevelLimit(2, 11);
    EXPECT_EQ(lucky::grantWingman(2, 5000), Gain::kCards);
}

}  // namespace

/*
 * Reports payments straight to onPaymentResult, with status 0 for a paid one, and compares the
 * player's goods before and after. The fixture takes the seller's place: its callback notes each
 * bill it is told of and the goods owned at that moment, which shows whether goods come before the
 * news or after it. Further tests count how often buy() turns to the host, and which offers a paid
 * bill ends.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/scene/Director.h"
#include "fightServer/PVEDataManager.h"
#include "game/uiform/store/Purchases.h"
#include "player/GameData.h"
#include "tests/support/LoadedPlayer.h"
#include "tests/support/OwnedGoods.h"
#include "tests/support/Stage.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UIBase.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

using testing::ElementsAre;
using testing::IsEmpty;
using zok::onPaymentResult;

namespace {

using Goods = GoodsCounts;

class PurchasesTest : public Stage {
protected:
    PurchasesTest() {
        loadPlayerWithTables();
        // The player has one callback at a time, so a test that wants no seller sets it to
        // nullptr.
        player().payResultCallback = [this](int bill) {
            told.push_back(bill);
            ownedWhenTold = ownedGoods();
        };
    }

    Goods gainsOf(int bill, int status = 0) {
        // Cleared for each report, so told holds what this one has caused. ownedWhenTold keeps its
        // old value if nobody is told.
        told.clear();
        const Goods before = ownedGoods();
        onPaymentResult(status, bill);
        return goodsSince(before);
    }

    std::vector<int> told;
    Goods ownedWhenTold;
};

TEST_F(PurchasesTest, EveryBillGrantsItsGoodsAndThenTellsTheSeller) {
    // Shared by bills 2 and 35, as cargo is by 5 and 36: the same goods are sold under two bills.
    const Goods props{{"fire", 10}, {"full-fire", 10}, {"bomb", 10}, {"shield", 10}};
    const Goods cargo{{"debris", 5}, {"box", 20}, {"epic-box", 10}};
    // clang-format off
    const std::map<int, Goods> bills{
        {1, {{"coins", 20000}, {"life", 5}}},
        {2, props},
        {3, {{"plane-1", 1}, {"plane-2", 1}, {"plane-3", 1}, {"plane-5", 1}, {"coins", 100000}}},
        {4, {{"plane-1", 5}, {"plane-7", 5}, {"plane-8", 5}, {"full-fire", 5}}},
        {5, cargo},
        {6, {{"coins", 200000}, {"life", 50}, {"jewels", 400}}},
        {7, {{"coins", 100000}}}, {8, {{"jewels", 200}}},
        {9, {{"coins", 40000}}}, {10, {{"jewels", 80}}},
        {11, {{"coins", 10000}}}, {12, {{"jewels", 20}}},
        {13, {{"coins", 5000}}}, {14, {{"jewels", 10}}},
        {27, {{"coins", 100000}, {"jewels", 200}}},
        {29, {{"coins", 25000}, {"life", 10}}},
        {30, {{"coins", 40000}, {"fire", 10}, {"full-fire", 10}, {"bomb", 10}, {"shield", 10}}},
        {31, {{"coins", 300000}, {"jewels", 500}}},
        {33, {{"coins", 500000}}},
        {34, {{"reminder", 1}}},
        {35, props},
        {36, cargo},
        {37, {{"coins", 50000}, {"jewels", 50}, {"fire", 5}, {"full-fire", 5}, {"life", 5},
              {"bomb", 5}, {"shield", 5}, {"box", 1}, {"epic-box", 1}}},
    };
    // clang-format on
    for (const auto& [bill, goods] : bills) {
        SCOPED_TRACE(bill);
        EXPECT_EQ(gainsOf(bill), goods);
        EXPECT_THAT(told, ElementsAre(bill));
        // Nothing is added after the seller has been told, so a form may show the new amounts from
        // within its callback.
        EXPECT_EQ(ownedWhenTold, ownedGoods());
    }
    // Numbers below, between and above the known bills. They bring no goods, and the seller hears
    // nothing of them.
    for (const int bill : {-1, 0, 15, 28, 32, 99}) {
        EXPECT_THAT(gainsOf(bill), IsEmpty()) << bill;
        EXPECT_THAT(told, IsEmpty()) << bill;
    }
}

TEST_F(PurchasesTest, AReportThatComesAgainBringsNothing) {
    const Goods jewels{{"jewels", 200}};
    const auto gainsOfPayment = [&](const char* number) {
        // Stands for the number that the host gives with the next report of bill 8.
        ZokSDK::paymentNumbers_[8] = number;
        return gainsOf(8);
    };
    EXPECT_EQ(gainsOfPayment("a"), jewels);
    EXPECT_EQ(gainsOfPayment("b"), jewels);
    // "b" has come in between, so it is not enough to remember the latest number.
    EXPECT_THAT(gainsOfPayment("a"), IsEmpty());
    EXPECT_THAT(told, IsEmpty());
    // An older host has no numbers, and a store may have none for a payment.
    EXPECT_EQ(gainsOf(8), jewels);
    // Brings goods because each report uses up its number. If "a" were still there, this would
    // count as a repeat.
    EXPECT_EQ(gainsOf(8), jewels);
    EXPECT_EQ(gainsOfPayment(""), jewels);
    EXPECT_EQ(gainsOfPayment(""), jewels);
    // A report that is not paid takes its number along.
    ZokSDK::paymentNumbers_[8] = "a";
    EXPECT_THAT(gainsOf(8, 1), IsEmpty());
    EXPECT_EQ(gainsOf(8), jewels);
}

TEST_F(PurchasesTest, ABillIsPaidOnceUntilTheHostHasReported) {
    const engine::LogCapture log;
    // There is no host to take them.
    const auto payments = [&] { return log.count("error to get methodInfo"); };
    zok::buy(3);
    // Held back, as the first payment is still out.
    zok::buy(3);
    EXPECT_EQ(payments(), 1);
    // Bills wait separately: 3 being out does not stop 4.
    zok::buy(4);
    EXPECT_EQ(payments(), 2);
    // The error names no bill, yet 3 can be paid again after it.
    zok::onPaymentError("");
    zok::buy(3);
    EXPECT_EQ(payments(), 3);
}

TEST_F(PurchasesTest, ASilentStoreIsAskedAgainAfterAMinute) {
    const engine::LogCapture log;
    // Steps the time first and then tries to buy. The result is the total since the test began, so
    // an unchanged number means that this attempt was held back.
    const auto paymentsAfter = [&](float seconds) {
        engine::Director::get().step(seconds);
        zok::buy(3);
        return log.count("error to get methodInfo");
    };
    EXPECT_EQ(paymentsAfter(0), 1);
    EXPECT_EQ(paymentsAfter(59), 1);
    // 59 and 2 make 61 seconds since the first payment, which is past the minute.
    EXPECT_EQ(paymentsAfter(2), 2);
    // The first refusal may be that of the first payment.
    onPaymentResult(1, 3);
    // Two payments are out by now, so one refusal leaves the other open. The second refusal frees
    // the bill.
    EXPECT_EQ(paymentsAfter(1), 2);
    onPaymentResult(1, 3);
    EXPECT_EQ(paymentsAfter(1), 3);
    // Who has his goods may buy more.
    EXPECT_EQ(paymentsAfter(61), 4);
    // Again two payments are out, but a paid report frees the bill at once, unlike a single
    // refusal. The other payment still brings its goods when its report comes, as the last line
    // shows.
    EXPECT_EQ(gainsOf(3)["coins"], 100000);
    EXPECT_EQ(paymentsAfter(1), 5);
    EXPECT_EQ(gainsOf(3)["coins"], 100000);
}

TEST_F(PurchasesTest, WhatWasOnOfferForATimeEndsWithItsBill) {
    // Every bill ends this one, too.
    player().setGift099One();
    player().legendaryPack.begin();
    rankedPvp().supplyPack.begin();
    // Runs what the two beginnings may have queued, so that the redraws counted below come from
    // the bills.
    engine::runMainThreadQueue();
    // The offers have to end even with no form there to be told.
    player().payResultCallback = nullptr;
    cc::UIBase screen;
    std::vector<std::string> redrawn;
    for (const char* offers : {"tPackG", "supplyPackG"}) {
        forms().registerUIRefreshFunctionWithName(offers, &screen,
                                                  [&, offers] { redrawn.push_back(offers); });
    }
    gainsOf(36);
    EXPECT_FALSE(player().legendaryPack.isOn());
    EXPECT_TRUE(rankedPvp().supplyPack.isOn());
    // The redraw goes through the main thread's queue and has not happened before this call.
    engine::runMainThreadQueue();
    EXPECT_THAT(redrawn, ElementsAre("tPackG"));
    gainsOf(35);
    EXPECT_FALSE(rankedPvp().supplyPack.isOn());
    engine::runMainThreadQueue();
    EXPECT_THAT(redrawn, ElementsAre("tPackG", "supplyPackG"));
    // The functions refer to locals of this test, so they have to go before it returns.
    forms().removeUIRefreshByNameFunction(&screen);
}

TEST_F(PurchasesTest, OnlyAPaidBillEndsTheOfferForFirstBuyers) {
    EXPECT_THAT(gainsOf(3, 1), IsEmpty());
    EXPECT_THAT(told, IsEmpty());
    EXPECT_TRUE(player().gift099One());
    // Bill 50 brings no goods and still ends the offer, so the paid status decides and not the
    // grant.
    EXPECT_THAT(gainsOf(50), IsEmpty());
    EXPECT_FALSE(player().gift099One());
}

TEST_F(PurchasesTest, TheNewcomersPackHasFlightsOnlyForOwnersOfThePlane) {
    const Goods before = ownedGoods();
    EXPECT_EQ(gainsOf(100), (Goods{{"coins", 10000}, {"jewels", 10}}));
    // Bill 100 is told to the seller as 1, and before the goods are there, the other way round
    // from the bills above.
    EXPECT_THAT(told, ElementsAre(1));
    EXPECT_EQ(ownedWhenTold, before);
    EXPECT_TRUE(player().isBuyNewerGift());

    player().setPlaneUnclock(3);
    // The goods do not depend on a seller being there. Once plane 3 is owned, ten of its flights
    // come with the same coins and jewels.
    player().payResultCallback = nullptr;
    EXPECT_EQ(gainsOf(100), (Goods{{"coins", 10000}, {"jewels", 10}, {"plane-3", 10}}));
}

}  // namespace

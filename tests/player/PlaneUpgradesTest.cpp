/*
 * Checks which upgrades can be paid and what they bring, against small tables with round prices
 * that the fixture writes itself. The constructor fills and loads a workbook, sets up the tables
 * from it and then loads the player, so tests start with the tables ready. Each test puts coins,
 * jewels, debris or fragments into the shared player, purse and wingmen and asks whether an
 * upgrade is offered. Raising a level directly costs nothing here, so the stock changes only where
 * a test changes it.
 */
#include <gtest/gtest.h>

#include "data/RDAirIDData.h"
#include "data/RDBattlePassData.h"
#include "data/RunDataManager.h"
#include "data/WingmanTables.h"
#include "game/uiform/hangar/PlaneStat.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "tests/support/Workbook.h"
#include "zokCore/component/SingletonT.h"

namespace {

// Every plane costs the same: fire 100 coins a level, power 50 debris, dodge 7 jewels; an advance
// takes 5 fragments of kind 0 and gives 2 damage. Wingmen cost 5 pieces and 100 coins, then 10 and
// 200.
class PlaneUpgradesTest : public testing::Test {
protected:
    PlaneUpgradesTest() {
        constexpr int kText = Workbook::kText, kInteger = Workbook::kInteger;
        const std::string fires = "100/100/100/100/100/100/100/100/100";
        const std::string powers = "50/50/50/50/50/50/50/50/50/50";
        const std::string fragments = "5/5/5/5/5/5/5/5/5/5", damages = "2/2/2/2/2/2/2/2/2/2";
        Workbook book;
        auto& planes =
            book.sheet(8, {kInteger, kText, kInteger, kInteger, kInteger, kText, kText, kText,
                           kText, kText, kText, kText, kText, kInteger, kInteger, kText});
        for (int plane = 0; plane < zok::kPlaneCount; ++plane) {
            // No cap from the first level on.
            planes.row(
                {0, "", 0, 0, 0, "0", fires, "2", powers, "1", "7", fragments, damages, 0, 0, "0"},
                {{48, 0, 1, 0}, {48, 1, 1, 0}});
        }
        auto& escorts = book.sheet(15, {kInteger, kText, kInteger, kText, kText});
        for (int wingman = 0; wingman < 10; ++wingman) {
            escorts.row({0, "", 0, "5/10", "100/200"});
        }
        auto& pass = book.sheet(47, {kInteger, kInteger, kInteger, kInteger, kInteger, kInteger});
        // Level 0 asks for 10 enemies and each later one for one more, up to 29 in the last row.
        // Unequal steps let a sum over the wrong rows show.
        for (int level = 0; level < 20; ++level) pass.row({0, 10 + level, 0, 0, 0, 0});
        book.load();

        the<zok::RunDataManager>().initTables<zok::RDAirIDData, zok::RDWingmanIDData>();
        the<zok::RDBattlePassData>().init();
        data.load();
    }

    // Both references are bound before the constructor's body runs, so the body can already call
    // data.load().
    GameData& data = player();
    ECOManager& purse = money();
};

TEST_F(PlaneUpgradesTest, PowerLetsTheAdvancesCount) {
    data.setAdvanceLevel(0, 5);
    EXPECT_EQ(data.getPlaneBtpsAddDam(0), 10);
    EXPECT_EQ(data.getPlanBtpsnextAddDam(0), 12);
    // This is the sum over the whole table, ten advances of 2, whatever level has been reached. It
    // is 20 even for plane 9, which gains nothing from advances.
    EXPECT_EQ(data.getPlaneBtpsTotalAddDam(0), 20);
    // At power level 0 the five advances add nothing to the attack. With two power levels the same
    // 100 becomes 124.
    EXPECT_EQ(data.getPowerAttack(0, 100), 100);
    data.setPowerLevel(0, 2);
    EXPECT_EQ(data.getPowerAttack(0, 100), 124);

    data.setAdvanceLevel(9, 5);
    EXPECT_EQ(data.getPlaneBtpsAddDam(9), 0);
    EXPECT_EQ(data.getPlaneBtpsTotalAddDam(9), 20);
}

TEST_F(PlaneUpgradesTest, ARedPointShowsWhatCanBePaid) {
    EXPECT_FALSE(data.isPlaneCanshowPoint());
    purse.plusCoin(100);
    EXPECT_TRUE(data.isCanShowPoint()) << "fire";
    // Each means of payment is taken away before the next one is tried, so a red point can have
    // only one cause. Debris needs its own reset, because its setter adds.
    purse.plusCoin(-100);
    data.setTitanDebrisCount(50);
    EXPECT_TRUE(data.isCanShowPoint()) << "power";
    data.resetTitanDebrisCount();
    purse.plusJewel(7);
    // Seven jewels would pay for dodge, but this question leaves dodge out. Only the one about a
    // single plane counts it.
    EXPECT_FALSE(data.isCanShowPoint());
    EXPECT_TRUE(data.isSpecialPlaneShowPoint(0)) << "dodge";
    EXPECT_FALSE(data.isSpecialPlaneShowPoint(1)) << "locked";
    EXPECT_EQ(data.getPlane1FormRedPointNum(), 1);

    // With everything at its highest level, only an advance is left.
    data.setLevelLimit(0, 9);
    data.setPowerLevel(0, 10);
    data.setDodgeLevel(0, 20);
    // With more money than any step costs, only the highest levels can keep the point away.
    purse.plusCoin(1000000);
    data.setTitanDebrisCount(1000000);
    EXPECT_FALSE(data.isPlaneCanshowPoint());
    data.setFragment(0, 5);
    EXPECT_TRUE(data.isPlaneCanAdvance(0));
    EXPECT_TRUE(data.isPlaneCanshowPoint());
    data.setAdvanceLevel(0, 10);
    EXPECT_FALSE(data.isPlaneCanAdvance(0));
}

TEST_F(PlaneUpgradesTest, SomePlanesAreSpecial) {
    data.setFragment(0, 5);
    data.setTitanDebrisCount(50);
    // Gaining from advances and being able to advance are separate rules. Plane 13 cannot be
    // advanced, yet advance levels it already has give damage, and its power is offered although
    // the hangar shows a cap of 0.
    const struct {
        int plane;
        bool gains, advances;
        int cap;  // of its power, in the hangar
    } cases[] = {
        {8, true, true, 10}, {9, false, false, 10}, {12, false, false, 10}, {13, true, false, 0}};
    for (const auto& [plane, gains, advances, cap] : cases) {
        SCOPED_TRACE(plane);
        data.setPlaneUnclock(plane);
        EXPECT_EQ(zok::PlaneStat(zok::PlaneStat::kPower, plane).getCap(), cap);
        EXPECT_TRUE(data.isSpecialPlaneShowPoint(plane)) << "power can be paid";
        // Fire and power are at their top and the fragments are in stock, so the answer depends on
        // the plane alone. Nothing is spent in this loop, and the same stock serves each case.
        data.setLevelLimit(plane, 9);
        data.setPowerLevel(plane, 10);
        EXPECT_EQ(data.isPlaneCanAdvance(plane), advances);
        data.setAdvanceLevel(plane, 5);
        EXPECT_EQ(data.getPlaneBtpsAddDam(plane), gains ? 10 : 0);
    }
}

TEST_F(PlaneUpgradesTest, WingmenNeedTheirFragmentsAndCoins) {
    data.setFragment(3, 10);
    purse.plusCoin(199);
    EXPECT_FALSE(data.isWingManCanUpgrade(2)) << "locked";
    const int power = data.planeTotalPower();
    wingmen().setWingmanUnclock(2);
    wingmen().setWingmanUnclock(9);
    EXPECT_TRUE(data.isWingManCanUpgrade(2));
    // A new wingman pays the first price, 5 pieces and 100 coins. At limit 2 the second one
    // applies, 10 pieces and 200 coins, and 199 coins fall one short. At limit 3 there is no price
    // left.
    wingmen().setWingmanLevelLimit(2, 2);
    EXPECT_EQ(data.planeTotalPower() - power, 246);
    EXPECT_FALSE(data.isWingManCanUpgrade(2)) << "a coin is missing";
    purse.plusCoin(1);
    EXPECT_TRUE(data.isWingManCanUpgrade(2));
    wingmen().setWingmanLevelLimit(2, 3);
    EXPECT_FALSE(data.isWingManCanUpgrade(2)) << "the table ends";
}

TEST_F(PlaneUpgradesTest, AWingmansOwnCardsGoFirst) {
    wingmen().setWingmanUnclock(2);
    purse.plusCoin(100);
    data.setFragment(3, 3);
    wingmen().setWingmanLevelCount(1, 9);
    EXPECT_FALSE(data.isWingManCanUpgrade(2)) << "another's cards";
    wingmen().setWingmanLevelCount(2, 4);
    EXPECT_TRUE(data.isWingManCanUpgrade(2));
    // The 4 own cards go first and the shared fragments give the missing one, so 3 become 2. With
    // 8 own cards the second payment leaves 3 and does not touch the shared 2.
    data.spendWingmanFragments(2, 5);
    EXPECT_EQ(wingmen().wingmanLevelCount(2), 0);
    EXPECT_EQ(data.getFragment(3), 2);
    wingmen().setWingmanLevelCount(2, 8);
    data.spendWingmanFragments(2, 5);
    EXPECT_EQ(wingmen().wingmanLevelCount(2), 3);
    EXPECT_EQ(data.getFragment(3), 2);
}

TEST_F(PlaneUpgradesTest, TheBattlePassAsksForMoreEnemiesEachLevel) {
    EXPECT_EQ(data.getNexttartgetNum(), 10);
    data.setBattlePassLevel(2);
    data.setKillEnemyCount(30);
    // The target adds up all levels so far, 33 in total, and is compared with all kills of the
    // season, so 3 are missing.
    EXPECT_EQ(data.getNexttartgetNum(), 10 + 11 + 12);
    EXPECT_EQ(data.getRestnumOfNextTargerNum(), 3);
    // A level past the end of the table uses the last row, 10 + 19 = 29.
    EXPECT_EQ(data.getTargetNumByLevel(25), 29);
}

}  // namespace

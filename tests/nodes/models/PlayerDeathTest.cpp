/*
 * Hits a plane in simulated battles and checks what each hit costs: a life, a dodge, fire power or
 * the plane itself, and what comes after its death. The tests prepare the player's data, start a
 * sortie with a plane id and a number of lives, and then alternate hits with stretches of frames.
 * The frames matter, because a hit brings protection that swallows the next one for a while.
 */
#include "fightServer/OwnPvpState.h"
#include "nodes/models/PlayerM.h"
#include "player/ECOManager.h"
#include "player/WingmanManager.h"
#include "tests/support/Battle.h"

using namespace zok;

namespace {

class PlayerDeathTest : public Battle {
protected:
    PlayerDeathTest() : Battle(false) { player().setHasShowTeachUI(); }

    static int immuneFrames() {
        // Stepping moves the battle on, so the caller must count the returned frames as passed.
        // The cap of 1000 ends the loop even if the protection doesn't.
        int count = 0;
        for (; plane().isImmune() && count < 1000; ++count) frames();
        return count;
    }
    static int lives() { return player().battleLifeCount; }
};

TEST_F(PlayerDeathTest, AHitCostsALifeAndProtectsForASecond) {
    startEmpty(Sortie::level(5).with(0, 3));
    EXPECT_TRUE(hitPlane());
    EXPECT_FALSE(hitPlane());
    EXPECT_EQ(lives(), 2);
    EXPECT_EQ(immuneFrames(), 60);

    // The 400 frames since the first hit end in the middle of this protection.
    frames(310);
    // The 60 protected frames and 310 more put this hit at frame 370, so its own protection runs
    // until 430 and spans frame 400.
    EXPECT_TRUE(hitPlane());
    EXPECT_EQ(immuneFrames(), 60);
    EXPECT_EQ(lives(), 1);
}

TEST_F(PlayerDeathTest, ADodgeIsFollowedByThreeSecondsWithout) {
    // At three percent for each level, 34 levels make 102 percent, so the plane dodges whenever it
    // may.
    player().dodgeLevel.set(0, 34);
    startEmpty(Sortie::level(5).with(0, 5));
    hitPlane();
    EXPECT_EQ(lives(), 5);
    // One frame short of three seconds, the next hit still can't be dodged and costs a life.
    frames(179);
    hitPlane();
    EXPECT_EQ(lives(), 4);
    // By now 239 frames have passed since the dodge and the protection after the lost life is
    // over, so the plane dodges again and keeps its 4 lives.
    frames(60);
    hitPlane();
    EXPECT_EQ(lives(), 4);

    startEmpty(Sortie::endless().with(0, 5));
    hitPlane();
    EXPECT_EQ(lives(), 4) << "nobody dodges in an endless run";
}

TEST_F(PlayerDeathTest, DodgesThreePercentForEachLevel) {
    player().setDodgeLevel(0, 10);
    startEmpty();
    int dodged = 0;
    // Ten levels give 30 percent, so about 6000 of 20000 tries should succeed; the margin of 150
    // leaves room for chance.
    for (int i = 0; i < 20000; ++i) dodged += plane().isDodgeAtk();
    EXPECT_NEAR(dodged, 6000, 150);
}

TEST_F(PlayerDeathTest, NothingHurtsDuringTheSecondLesson) {
    startEmpty(Sortie::level(2));
    for (int i = 0; i < 3; ++i) {
        // The hit counts and brings its second of protection, hence the 60 frames between the
        // hits, but it doesn't kill. In level 3 a single hit does.
        EXPECT_TRUE(hitPlane());
        frames(60);
    }
    EXPECT_FALSE(plane().hasDie());
    startEmpty(Sortie::level(3));
    hitPlane();
    EXPECT_TRUE(plane().hasDie());
}

TEST_F(PlayerDeathTest, AnEndlessRunHalvesTheFireWithEachLife) {
    startEmpty(Sortie::endless().with(0, 4));
    plane().useSuperPower();
    // Halving drops the remainder: 4, 2, 1 and then 0. Four lives bear four hits, because a plane
    // dies only when the count would fall below 0.
    for (const int level : {4, 2, 1, 0}) {
        EXPECT_TRUE(hitPlane());
        EXPECT_EQ(plane().getFireLevel(), level);
        frames(60);
    }
    EXPECT_FALSE(plane().isSuperMan() || plane().hasDie());
}

TEST_F(PlayerDeathTest, TheLifePropIsFreeOnceADayAndThenCostsOneAtTheFirstHit) {
    // setPropCount adds to the stock, so passing the difference brings it to exactly 5.
    player().setPropCount(GameData::kLifeProp, 5 - player().getPropCount(GameData::kLifeProp));
    // The first sortie uses the free prop and leaves 5, the second takes one and leaves 4. The
    // second hit in each shows that only the first one pays.
    for (const int left : {5, 4}) {
        player().propInUse[GameData::kLifeProp] = true;
        startEmpty(Sortie::level(5).with(0, 3));
        for (int hit = 0; hit < 2; ++hit) {
            hitPlane();
            frames(60);
            EXPECT_EQ(player().getPropCount(GameData::kLifeProp), left);
        }
    }
    EXPECT_EQ(player().getDailyNumManager(4), 2) << "the task counts the free one, too";
}

TEST_F(PlayerDeathTest, DeathLeavesNoWeaponAndRemembersTheOrdinaryFireLevel) {
    player().setTopLevel(20);
    wingmen().setLeftWingmanID(1);
    startEmpty(Sortie::level(5).with(4));
    // The ordinary level is set before the super form, so what is kept for a revival must be 5 and
    // not the level of the super form.
    plane().setFireLevel(4, 5);
    plane().useSuperPower();
    hitPlane();

    EXPECT_TRUE(plane().hasDie());
    EXPECT_FALSE(plane().isVisible() || plane().getMainEmitter() || plane().getLeftWingman());
    EXPECT_EQ(the<PlayerM>().curPlaneId, 4);
    EXPECT_EQ(the<PlayerM>().reviveFireLevel, 5);
    EXPECT_EQ(getOwnPvpState().planeID, 4);
    EXPECT_TRUE(getOwnPvpState().isDie);

    // Whatever still comes, it dies once.
    plane().pickBuff(Player::kFireBuff, 0);
    plane().designerSprit(10);
    frames(400);
    // The sortie began without a spare life, so the fatal hit took the count from 0 to -1, where
    // it stays.
    EXPECT_EQ(lives(), -1);
    EXPECT_EQ(player().accHeroDieCount(), 1);
    EXPECT_FALSE(plane().getMainEmitter());
}

TEST_F(PlayerDeathTest, WhatFollowsTheExplosion) {
    finishTutorials();
    struct Case {
        Sortie sortie;
        const char* form;  // null: a new plane comes
        int lives;
    };
    const auto check = [this](const Case& c) {
        SCOPED_TRACE(testing::Message() << "mode " << c.sortie.mode << " number " << c.sortie.index
                                        << " difficulty " << c.sortie.difficulty);
        startEmpty(c.sortie);
        hitPlane();
        frames(30);
        EXPECT_FALSE(layer().hasEnded());
        // After 30 frames the explosion is still under way. After 160 either a new plane flies, or
        // the layer has ended and asked for its form.
        frames(130);
        EXPECT_EQ(plane().hasDie(), c.form != nullptr);
        EXPECT_EQ(layer().hasEnded(), c.form != nullptr);
        EXPECT_TRUE(!c.form || wasAskedFor(c.form));
        EXPECT_EQ(lives(), c.lives);
    };
    // The order counts, since the player's data lasts from case to case: the first boss run brings
    // a new plane, the same run again asks for "saveme".
    const Case cases[] = {
        {Sortie::level(1), nullptr, 1},        {Sortie::level(2, 1), nullptr, 0},
        {Sortie::level(2, 2), "saveme", -1},   {Sortie::level(3), "saveme", -1},
        {Sortie::boss(0), nullptr, 0},         {Sortie::boss(0), "saveme", -1},
        {Sortie::endless(), "endleswin1", -1}, {Sortie::activity(), "sdj_js", -1},
        {Sortie::ranked(), "pvp_end", -1},
    };
    for (const Case& c : cases) check(c);

    // These marks stay in the player's data, so they come after the table. With the second one
    // set, level 1 no longer brings a new plane as it did there.
    player().setIsPassLevelMode(1, 0);
    check({Sortie::level(2), nullptr, 1});
    player().setIsPassLevelMode(2, 0);
    check({Sortie::level(1), "saveme", -1});
}

TEST_F(PlayerDeathTest, AnEndlessRunIsStoredBeforeItsPlaneHasExploded) {
    startEmpty(Sortie::endless());
    player().setCurWave(7);
    hitPlane();
    EXPECT_EQ(player().highWave(), 7);
    // The coins are noted while the explosion still has to play, so the end of the run can be
    // shown to add none a second time.
    const int coins = money().getTempCoinNum();
    EXPECT_GT(coins, 0);
    ASSERT_TRUE(waitUntil([] { return layer().hasEnded(); }, 200));
    EXPECT_EQ(money().getTempCoinNum(), coins) << "once";
}

TEST_F(PlayerDeathTest, TheRevivedPlaneFliesInUnderAShield) {
    startEmpty();
    // The reference keeps the old plane alive after the layer has let go of it, so its parent can
    // still be asked.
    const RefPtr<Player> old = &plane();
    hitPlane();
    ASSERT_TRUE(waitUntil([] { return layer().hasEnded(); }, 200));

    layer().reviveHero(3, 4);
    EXPECT_FALSE(old->getParent() || layer().hasEnded());
    EXPECT_EQ(plane().getPosition(), Vec2(240, -90));
    EXPECT_EQ(plane().getFireLevel(), 4);
    const int flight = immuneFrames();
    EXPECT_NEAR(flight, 2.3 * 60, 1);
    EXPECT_NEAR(plane().getPositionY(), 160.1, 0.01);

    // The shield counts from the revival and not from the end of the flight. It still holds at
    // frame 298 and is gone at 302, which fits five seconds at 60 frames each.
    frames(298 - flight);
    hitPlane();
    EXPECT_FALSE(plane().hasDie());
    frames(4);
    hitPlane();
    EXPECT_TRUE(plane().hasDie());
}

}  // namespace

/*
 * Tries the plane as a whole in battles that run frame by frame: guns and wingmen, moves by
 * finger, picked-up buffs, the super form, shields, the bomb and sprints. Many tests set the
 * player's data, start a sortie, act on the plane and then count frames until a state changes or
 * shots appear. The shots of the plane and of its wingmen land in one shared list, so tests clear
 * it or silence one side before they ask who fires. Levels and wingmen have to be set before the
 * sortie starts, because the plane is fitted out then.
 */
#include <gmock/gmock.h>

#include "data/StageTables.h"
#include "engine/input/EventDispatcher.h"
#include "game/bullet/BulletManager.h"
#include "game/layer/GameManager.h"
#include "game/stage/Scene.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"
#include "nodes/models/PlayerM.h"
#include "nodes/models/PowerCompare.h"
#include "nodes/models/Wingman.h"
#include "player/WingmanManager.h"
#include "tests/support/Battle.h"
#include "tests/support/Finger.h"
#include "zokCore/component/baseAniplayer/BaseAniPlayer.h"

using namespace zok;

namespace {

class PlayerTest : public Battle {
protected:
    // As the tests below use the numbers, 0 is level flight, 1 and 2 are banks to the left and
    // right, 3 is the change into the super form, 4 that form, 5 its bank to the left and 7 the
    // change back.
    static int modelAction() { return plane().getMainEmitter()->getInnerPlayer()->getActionID(); }
    static size_t shotsInFlight() { return the<AttackManager>().getPlayerAttackers().size(); }
    static void takeWingmen(int left, int right) {
        wingmen().setLeftWingmanID(left);
        wingmen().setRightWingmanID(right);
    }
    // How many frames it goes on holding.
    static int lasts(const std::function<bool()>& holds) {
        // A result of 3000 means that the condition held up to the cap, not that it ended there.
        int count = 0;
        for (; holds() && count < 3000; ++count) frames();
        return count;
    }
};

TEST(PowerCompareTest, PowerChangesTheAttack) {
    struct Case {
        int have, needed, attack;  // of 25
    };
    // Up to two thirds of the needed power halves the attack, 25 / 2 = 12 without the remainder.
    // One point more gives it in full, reaching the need raises it to 27 and twice the need to 32.
    // A need of 0 leaves it unchanged.
    for (const Case& c : {Case{500, 0, 25}, Case{2000, 3000, 12}, Case{2001, 3000, 25},
                          Case{3000, 3000, 27}, Case{5999, 3000, 27}, Case{6000, 3000, 32}}) {
        EXPECT_EQ(scaleAttack(25, comparePower(c.have, c.needed)), c.attack) << c.have;
    }
}

TEST_F(PlayerTest, ListsThePlanes) {
    player().setPlaneUnclock(2);
    player().setPlaneUnclock(5);
    EXPECT_EQ(PlayerM::getUnLockPlane(), (std::vector<int>{0, 2, 5}));
    EXPECT_THAT(PlayerM::getLockPlane(), testing::IsSupersetOf({3, 4, 6, 7, 8, 11, 13}));
    // Planes 1, 9 and 12 are on neither list, so the two lists together don't cover all ids.
    EXPECT_THAT(PlayerM::getLockPlane(), testing::Not(testing::Contains(testing::AnyOf(1, 9, 12))));
}

TEST_F(PlayerTest, GunsGrowWithThePlanesPowerButWingmenDoNot) {
    player().setTopLevel(200);
    player().setPowerLevel(0, 5);
    takeWingmen(0, -1);
    startEmpty(Sortie::level(200, 2));
    // Both expectations below count on a halved attack, so the stage has to ask for far more power
    // than the plane has.
    ASSERT_GE(the<RDNormalData>().getMapID(200), player().planeTotalPower() + 1000);

    plane().pickBuff(Player::kMaxFireBuff, 0);
    BulletEmitter& gun = *plane().getSubEmitter(0);
    // Power level 5 gives a factor of 5 * 0.06 + 1 = 1.3, and the product loses its fraction
    // before it is halved. An attack of 25 would become 32 and then 16; the wingman's is only
    // halved.
    EXPECT_EQ(gun.getBulletAttack(), int((5 * 0.06 + 1) * gun.getAttack()) / 2);
    BulletEmitter& escort = *plane().getLeftWingman()->getSubEmitter(0);
    EXPECT_EQ(escort.getBulletAttack(), escort.getAttack() / 2);
}

TEST_F(PlayerTest, EveryPlaneAndWingmanFiresAtEveryLevel) {
    player().setTopLevel(20);
    for (int id = 0; id < 14; ++id) {
        startEmpty(Sortie::level(20).with(id));
        for (int level = 0; level <= Player::kSuperLevel; ++level) {
            // Without this, shots of the level before could pass for those of the new one.
            the<AttackManager>().clearPlayerBullets();
            plane().setFireLevel(id, level);
            EXPECT_EQ(plane().getRecord()->index, Player::getMainModelId(id, level));
            EXPECT_TRUE(waitUntil([] { return shotsInFlight() > 0; }, 120)) << id << " " << level;
        }
    }
    // The plane's own guns fall silent here, or their shots would be taken for the wingman's.
    plane().pause(0);
    for (int id = 0; id < 10; ++id) {
        for (int level = 1; level <= 10; ++level) {
            wingmen().setWingmanLevelLimit(id, level);
            plane().activeLWingmanEmitter(id);
            the<AttackManager>().clearPlayerBullets();
            // The models of a wingman lie in consecutive groups, one for each level from 1 to 9.
            // Level 10 shares the last, so both 9 and 10 give the first index plus 8.
            EXPECT_EQ(plane().getLeftWingman()->getGroupIndex(),
                      Player::getWingmanModeId(id) + std::min(level, 9) - 1);
            EXPECT_TRUE(waitUntil([] { return shotsInFlight() > 0; }, 180)) << id << " " << level;
        }
    }
}

TEST_F(PlayerTest, FollowsTheFingerInsideTheScreenAndBanks) {
    startEmpty();
    Finger finger;
    finger.press({240, 400});
    // To the right a step of 0.75 is too small to bank and 0.875 is enough. The step of 0 shows
    // that the model levels out in a frame without movement.
    const std::pair<float, int> banks[] = {{0.75f, 0}, {0.875f, 2}, {-3, 1}, {0, 0}, {5, 2}};
    for (const auto& [dx, action] : banks) {
        finger.moveBy({dx, 0});
        frames();
        EXPECT_EQ(modelAction(), action) << dx;
    }
    // The finger goes far beyond the edges, but the plane stops in the corners of the 480 by 854
    // screen.
    finger.moveBy({-900, -900});
    EXPECT_EQ(plane().getPosition(), Vec2(0, 0));
    finger.moveBy({2000, 2000});
    EXPECT_EQ(plane().getPosition(), Vec2(480, 854));

    // Also when the last move and the lift come in one frame.
    finger.moveBy({-5, 0});
    finger.lift();
    frames();
    EXPECT_EQ(modelAction(), 0);
}

TEST_F(PlayerTest, WingmenComeWithTheLevels) {
    struct Case {
        int top, hero, left;
        bool hasLeft, hasRight;
    };
    // Top level 13 or hero level 16 is enough for the left wingman, and 17 of either for the right
    // one. An id of -1 means that none is chosen, so that place stays empty whatever the levels.
    for (const Case& c :
         {Case{12, 1, 3, false, false}, Case{13, 1, 3, true, false}, Case{5, 16, 3, true, false},
          Case{5, 17, 3, true, true}, Case{17, 1, -1, false, true}}) {
        player().setTopLevel(c.top);
        player().setHeroLevel(c.hero);
        takeWingmen(c.left, 4);
        start(Sortie::level(5));
        EXPECT_EQ(plane().getLeftWingman() != nullptr, c.hasLeft) << c.top << " " << c.hero;
        EXPECT_EQ(plane().getRightWingman() != nullptr, c.hasRight) << c.top << " " << c.hero;
    }
}

TEST_F(PlayerTest, WingmenRepeatEachFramesMoveALittleLater) {
    player().setTopLevel(17);
    takeWingmen(0, 1);
    startEmpty();
    const auto leftX = [] { return plane().getLeftWingman()->getPositionX(); };
    plane().onMouseDraged({10, 0});
    plane().onMouseDraged({20, 0});
    frames();
    plane().onMouseDraged({7, 0});
    frames(3);
    // Positions are relative to the plane, with -100 as the left one's place. The plane has moved
    // by 10 + 20 = 30 in one frame and by 7 in the next, so the waiting wingman is at -137. Four
    // frames after each move it follows in one step, first to -107 and then to -100.
    EXPECT_NEAR(leftX(), -137, 0.01);
    frames();
    EXPECT_NEAR(leftX(), -107, 0.01);
    frames();
    EXPECT_NEAR(leftX(), -100, 0.01);
    frames(10);
    EXPECT_NEAR(plane().getRightWingman()->getPositionX(), 100, 0.01);
    EXPECT_NEAR(plane().getRightWingman()->getPositionY(), 0, 0.01);
}

TEST_F(PlayerTest, AScriptSilencesItsGunsAlsoThoseOfALaterFireLevel) {
    startEmpty();
    plane().getEventDispatcher()->sendCustomEvent("scriptPausePlane");
    frames(2);
    // The new fire level comes after the script's event, so its guns were not there to hear it and
    // must still be silent.
    plane().pickBuff(Player::kMaxFireBuff, 0);
    the<AttackManager>().clearPlayerBullets();
    frames(40);
    EXPECT_EQ(shotsInFlight(), 0u);
    plane().getEventDispatcher()->sendCustomEvent("scriptResumePlane");
    frames(40);
    EXPECT_GT(shotsInFlight(), 0u);
}

TEST_F(PlayerTest, AGunWhoseTimeIsUpLeavesItsSlotEmpty) {
    player().setTopLevel(20);
    takeWingmen(0, -1);
    startEmpty(Sortie::level(20));
    BulletEmitterGroup* const owners[] = {&plane(), plane().getLeftWingman()};
    for (BulletEmitterGroup* owner : owners) {
        // A life of 5 has run out within the 7 frames below. The slot then gives null, so whoever
        // walks over the slots has to check each one.
        owner->getSubEmitter(0)->setProp(0, BulletEmitter::kLife, 5, {});
    }
    frames(7);
    for (const BulletEmitterGroup* owner : owners) EXPECT_FALSE(owner->getSubEmitter(0));

    // Both walk over all the slots.
    plane().pause(0);
    hitPlane();
    EXPECT_TRUE(plane().hasDie());
}

TEST_F(PlayerTest, FirePickUpsHeedALimit) {
    player().setLevelLimit(0, 5);
    player().setLevelLimit(3, 7);
    struct Case {
        int level;
        bool trial;
        int reached;
    };
    // Limits count from 1 and fire levels from 0: a limit of 7 lets plane 3 reach 6. At level 29
    // it stops at 4, as the limit of 5 set for plane 0 would have it, and on trial it reaches 8
    // despite its own limit. Nine pick-ups are enough to run into the limit in each case.
    for (const Case& c : {Case{29, false, 4}, Case{30, false, 6}, Case{40, true, 8}}) {
        startEmpty(Sortie::level(c.level).with(3));
        player().flyingTrialPlane = c.trial;
        for (int i = 0; i < 9; ++i) plane().pickBuff(Player::kFireBuff, 0);
        EXPECT_EQ(plane().getFireLevel(), c.reached) << c.level;
        EXPECT_EQ(player().curPowerWave, c.reached + 1);
    }

    // Another plane is no longer the one on trial, and from level 31 on its own limit holds.
    plane().pickBuff(Player::kPlaneBuff, 0);
    EXPECT_EQ(plane().getFireLevel(), 4);
    EXPECT_EQ(the<PlayerM>().curPlaneId, 0);
    startEmpty(Sortie::level(30).with(3));
    plane().setFireLevel(0, 8);
    EXPECT_EQ(plane().getFireLevel(), 8);
}

TEST_F(PlayerTest, TheSuperFormLastsSixSecondsOfBattleAndKeepsWhatWasPickedUp) {
    // The high limit keeps the pick-ups below from being cut off.
    player().setLevelLimit(0, 9);
    startEmpty();
    const size_t children = plane().getChildrenCount();
    plane().useSuperPower();
    EXPECT_EQ(modelAction(), 3);
    // Drawing is on just for this wait, in which the model's animation runs from the change, 3, to
    // the finished form, 4.
    draw();
    EXPECT_TRUE(waitUntil([] { return modelAction() == 4; }, 90));
    draw(false);

    plane().pickBuff(Player::kFireBuff, 0);
    plane().pickBuff(Player::kFireBuff, 0);
    const BulletEmitter* body = plane().getMainEmitter();
    plane().useSuperPower();
    // Neither the pick-ups nor a second use may replace the super form's body, so the pointer
    // stays the same.
    EXPECT_EQ(plane().getMainEmitter(), body);
    battleClock().pauseAllGameAction();
    frames(100);
    battleClock().resumeAllGameAction();
    // All of 6 * 60 = 360 frames are still left after the pause, since the time runs on the battle
    // clock; the form ends in the frame after them.
    EXPECT_EQ(lasts([] { return plane().isSuperMan(); }), 361);
    EXPECT_EQ(plane().getFireLevel(), 4);
    EXPECT_EQ(modelAction(), 7);

    // The aura closes and goes; the unseen timer stays.
    draw();
    EXPECT_TRUE(waitUntil([] { return modelAction() == 0; }, 90));
    frames(15);
    plane().setFireLevel(0, 2);
    EXPECT_EQ(plane().getChildrenCount(), children + 1);
}

TEST_F(PlayerTest, AnotherPlaneDuringTheTransformationFliesAsTheSuperForm) {
    startEmpty();
    plane().useSuperPower();
    plane().pickBuff(Player::kPlaneBuff, 3);
    // The new plane shows the finished form at once instead of going through the change, and the 5
    // below is that form's bank and not the ordinary 1.
    EXPECT_EQ(modelAction(), 4);
    plane().onMouseDraged({-4, 0});
    frames();
    EXPECT_EQ(modelAction(), 5);
}

TEST_F(PlayerTest, TheShieldBeginsAnewAndLeavesNothingBehind) {
    startEmpty();
    const size_t children = plane().getChildrenCount();
    plane().showAccShieldEffect();
    frames(100);
    plane().showAccShieldEffect();
    hitPlane();
    EXPECT_FALSE(plane().hasDie());
    battleClock().pauseAllGameAction();
    frames(50);
    battleClock().resumeAllGameAction();
    // Seven seconds are 420 frames, counted from the second call. Neither the 100 frames of the
    // first shield nor the pause on the battle clock shortens them.
    EXPECT_EQ(lasts([] { return plane().isShielded(); }), 421);
    EXPECT_EQ(plane().getChildrenCount(), children);
    // No shield is left here, and hiding it once more must do no harm.
    plane().hideAccShieldEffect();
}

TEST_F(PlayerTest, PlaneEightRaisesItsShieldEveryThirtySeconds) {
    startEmpty();
    plane().pickBuff(Player::kPlaneBuff, 8);
    EXPECT_EQ(lasts([] { return plane().isShielded(); }), 301);
    // The 30 seconds run from one raising to the next, so the 301 frames under the shield are part
    // of the 1800 and 1499 remain without it.
    EXPECT_NEAR(lasts([] { return !plane().isShielded(); }), 1800 - 301, 1);
    plane().pickBuff(Player::kPlaneBuff, 2);
    // 3000 is the cap of lasts: after the change to plane 2 the shield doesn't come back.
    EXPECT_EQ(lasts([] { return !plane().isShielded(); }), 3000);

    startEmpty(Sortie::level(5).with(8));
    EXPECT_TRUE(plane().isShielded());
}

TEST_F(PlayerTest, TheBombStopsTheBattleAndThenClearsIt) {
    start(Sortie::level(20));
    // With the guns silent, the kills counted below come from the bomb and not from shots.
    plane().pause(0);
    plane().beginImmunity(0);
    const auto& enemies = the<AttackManager>().getEnemyAttackables();
    ASSERT_TRUE(waitUntil([&] { return enemies.size() > 0; }, 900));
    const int kills = player().battleKillCount;

    Director::get().getEventDispatcher()->dispatchKey(engine::key::kBomb, false);
    const Vec2 stageAt = layer().getScene()->getPosition();
    EXPECT_GT(lasts([] { return battleClock().isPaused(); }), 30);
    // The stage may shake during the bomb, but has to end up close to where it was.
    EXPECT_NEAR(layer().getScene()->getPositionY(), stageAt.y, 3);
    // The damage comes a little after the clock runs again: none after four frames, some after
    // eight.
    frames(4);
    EXPECT_EQ(player().battleKillCount, kills);
    frames(4);
    EXPECT_GT(player().battleKillCount, kills);
}

TEST_F(PlayerTest, ASprintEndsByItsFramesOrAtTheSeventhWave) {
    startEmpty();
    plane().designerSprit(90);
    the<AttackManager>().clearPlayerBullets();
    // Resuming the guns during a sprint must not make them fire; they start again only after its
    // end.
    plane().resume(0);
    frames(40);
    EXPECT_NEAR(plane().getPositionY(), 500, 0.01);
    EXPECT_FALSE(hitPlane());
    EXPECT_EQ(shotsInFlight(), 0u);
    // The 40 frames above and these 50 make up the 90 that were asked for.
    EXPECT_EQ(lasts([] { return plane().isSprinting(); }), 50);
    EXPECT_FALSE(plane().isShielded() || plane().isImmune());
    EXPECT_TRUE(waitUntil([] { return shotsInFlight() > 0; }, 40));

    plane().setPositionY(650);
    // The plane is already beyond 500 and must not be pulled back. 1000 frames are more than this
    // part runs, so only the count of waves can end the sprint.
    plane().designerSprit(1000);
    frames(40);
    EXPECT_EQ(plane().getPositionY(), 650);
    for (int wave = 1; wave <= 7; ++wave) {
        plane().nextWava();
        EXPECT_EQ(plane().isSprinting(), wave < 7) << wave;
    }
}

TEST_F(PlayerTest, JewelsScoreInAMatchAndAreCountedElsewhere) {
    startEmpty();
    const size_t children = plane().getChildrenCount();
    plane().pickJewel(1);
    EXPECT_EQ(player().battleJewelCount, 1);
    frames(120);
    EXPECT_EQ(plane().getChildrenCount(), children) << "the glitter must not pile up";

    startEmpty(Sortie::ranked());
    plane().pickJewel(0);
    plane().pickJewel(1);
    EXPECT_EQ(player().battleScore, 1100);
    EXPECT_EQ(player().battleJewelCount, 0);

    plane().pickBuff(Player::kPvpAttackBuff, 0);
    // The shot is found by its place, last but one in the layer, so it has to be fetched before
    // any frame adds or removes nodes.
    const Node* shot = layer().getChildren()[layer().getChildrenCount() - 2].get();
    frames(62);
    EXPECT_GT(shot->getPositionY(), 400) << "it has flown to a row of the standings";
}

TEST_F(PlayerTest, APreviewOnlyShowsThePlane) {
    player().setTopLevel(20);
    takeWingmen(0, 1);
    // Plane 8 would raise its shield in a battle and two wingmen are chosen, so the absence of
    // both below is due to the preview.
    Player* preview = Player::create(8, true, 0, true);
    Director::get().getRunningScene()->addChild(preview);
    frames(60);
    EXPECT_EQ(shotsInFlight(), 0u);
    EXPECT_FALSE(preview->getLeftWingman() || preview->isShielded());
    EXPECT_EQ(the<PlayerM>().curPlaneId, 0);
    // The group count is one past the last index, so there is no model to build and the result is
    // null.
    EXPECT_FALSE(Player::create(0, true, the<BulletManager>().getGroupCount(), true));
}

}  // namespace

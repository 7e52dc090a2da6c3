/*
 * Follows missiles from the shot to their end: the sideways swing, the chase after a target, and
 * the ways they go out. The tests compare positions with a curve worked out beforehand or with a
 * second missile that has no target. An explosion shows as an entry in marks, which adds up over a
 * test, so the counts at the end cover the missiles fired before.
 */
#include <gmock/gmock.h>

#include "tests/support/FiringRange.h"

using namespace zok;

namespace {

class MissileTest : public FiringRange {
protected:
    static Record missile(int life = 600, int offsetAngle = 0) {
        Record record = gunRecord("missile-ember", 270, 10);
        record.bulletKind = Record::kMissile;
        record.bulletLifeExpr = std::to_string(life);
        record.offsetAngle = static_cast<uint16_t>(offsetAngle);
        return record;
    }
};

TEST_F(MissileTest, WithoutATargetItSwingsOutAndExplodesAboveTheScreen) {
    const struct {
        int life, offsetAngle;
        float swing;
    } cases[] = {{600, 0, 180}, {600, 90, 180}, {600, 180, -180}, {-1, 270, 180}};
    for (const auto& [life, offsetAngle, swing] : cases) {
        SCOPED_TRACE(offsetAngle);
        // 660 to go: 66 frames, and 42 more for the swing.
        Bullet& bullet = fire(missile(life, offsetAngle), Side::kPlayer, {200, 292});
        // Halfway through the 108 frames the missile is 180 to the side and heading straight up,
        // but has climbed just 82.5, an eighth of the 660.
        frames(1 + 54);  // an action only starts in its first frame
        EXPECT_TRUE(isAt(bullet, {200 + swing, 292 + 82.5f}, 0.1f));
        EXPECT_NEAR(bullet.getRotation(), 270, 1);
        frames(53);
        EXPECT_TRUE(flies(bullet));
        frames(2);
        EXPECT_FALSE(flies(bullet));
        EXPECT_TRUE(isAt(marks().back(), {200, 952}));
    }
    EXPECT_EQ(marks().size(), std::size(cases));
}

TEST_F(MissileTest, After42FramesItChasesItsTargetOnTopOfItsCurve) {
    // Fired before there is a dummy, so it stays on the bare curve and serves as the measure for
    // the chasing one.
    Bullet& aimless = fire(missile(), Side::kPlayer, {200, 292});
    // It stands where the aimless missile's curve ends, so both missiles share their path until
    // the chase begins.
    Dummy& prey = addDummy({200, 952});
    Bullet& chasing = fire(missile(), Side::kPlayer, {200, 292});
    frames(41);
    EXPECT_TRUE(isAt(chasing, aimless.getPosition()));

    // From here the chase goes straight to the left.
    prey.setPosition(-100000, chasing.getPositionY());
    frames(5);
    EXPECT_TRUE(isAt(chasing, aimless.getPosition() + Vec2(-50, 0), 1));

    // And keeps that way when the target has died.
    const unsigned holders = prey.getReferenceCount();
    prey.dead = true;
    // A missile still following would now turn right. The count below shows that it has also let
    // go of its reference.
    prey.setPosition(400, 800);
    frames(5);
    EXPECT_TRUE(isAt(chasing, aimless.getPosition() + Vec2(-100, 0), 2));
    EXPECT_EQ(prey.getReferenceCount(), holders - 1);
}

TEST_F(MissileTest, HitsTheNearestEnemyEvenBehindIt) {
    Dummy& far = addDummy({100, 800});
    // About 220 from the missile, against 316 for the other, though it lies below and the shot
    // goes up.
    Dummy& near = addDummy({60, 330});
    Bullet& bullet = fire(missile(), Side::kPlayer, {200, 500});
    ASSERT_TRUE(waitUntil([&] { return !flies(bullet); }, 70));
    EXPECT_THAT(near.hits, testing::ElementsAre(10));
    EXPECT_THAT(far.hits, testing::IsEmpty());
    EXPECT_THAT(the<MissilePoolManager>().getPool().getInUse(), testing::IsEmpty());
}

TEST_F(MissileTest, EndsWithItsLifeOrFarOutsideOrShotDown) {
    Bullet& shortLived = fire(missile(5), Side::kPlayer, {200, 300});
    // Its swing to the right carries it from 700 past 736 in the seventh frame.
    Bullet& stray = fire(missile(), Side::kPlayer, {700, 300});
    frames(5);
    EXPECT_FALSE(flies(shortLived));
    EXPECT_TRUE(flies(stray));
    frames(2);  // 256 beyond the edge, without a mark
    EXPECT_FALSE(flies(stray));
    EXPECT_EQ(marks().size(), 1u);

    for (const int flag : {Record::kShootableWhileDurable, Record::kShootable}) {
        Record frail = missile(10);
        frail.flags = flag;
        Bullet& target = fire(frail, Side::kEnemy, {100, 400});
        fire(gunRecord("pearl-amber", 270, 10), Side::kPlayer, {100, 400});
        // Both bullets are in the same place, so an update of no length is enough for the hit.
        pass().update(0);
        EXPECT_EQ(flies(target), flag == Record::kShootable);
    }
}

}  // namespace

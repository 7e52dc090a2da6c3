/*
 * Checks bullets whose flight changes on the way: by stepped speeds, circling, bounces, hits,
 * waiting or homing. A test fills a record, and often the image info that giveImage ties to it,
 * fires it and compares its place with sums worked out by hand. Record and image have to be set
 * before fire, as later changes don't reach a bullet already in flight. The plane and the dummies,
 * however, are moved between frames to see whether the bullet still reacts.
 */
#include <gmock/gmock.h>

#include "nodes/models/BulletImageInfo.h"
#include "tests/support/FiringRange.h"

using namespace zok;
using testing::IsEmpty;

namespace {

class SpecialBulletTest : public FiringRange {
protected:
    static Record pearl(int angle, float speed, int kind = 0) {
        Record record = gunRecord("pearl-amber", angle, speed);
        record.bulletKind = kind;
        return record;
    }
    // At 5 a frame, which an enemy's bullet makes only once it homes. It has flown 80.75 down and
    // is about to begin.
    Bullet& fireHoming(Vec2 from) {
        Bullet& bullet = fire(pearl(90, 5, Record::kHomingOnPlane), Side::kEnemy, from);
        // Before it homes, an enemy's bullet makes 0.85 of its speed: 19 frames at 4.25 are 80.75,
        // so one fired at 480.75 is now at 400.
        frames(19);
        return bullet;
    }
};

TEST_F(SpecialBulletTest, ItsSpeedStepsTowardsTheEndSpeed) {
    const struct {
        Side side;
        float speed, end, step;
        int every;
        float wayIn10Frames;
    } cases[] = {{Side::kPlayer, 7, 2, -1, 0, 70},
                 {Side::kPlayer, 2, 5, 2, 3, 2 * 2 + 3 * 4 + 5 * 5},
                 {Side::kPlayer, 8, 3, -2, -1, 6 + 4 + 8 * 3},
                 {Side::kPlayer, 4, 2, 1, -1, 95},  // away from it, without bound
                 {Side::kEnemy, 4, 4, 2, 5, 10 * 3.4f},
                 {Side::kEnemy, 4, 6, 2, 5, 4 * 3.4f + 6 * 6}};
    // A step counts in the frame that completes the interval and stops at the end speed: from 2 by
    // 2 in every third frame gives two frames at 2, three at 4 and five at 5. An interval of 0
    // means no steps, and -1 a step in each frame, the first included, so the fourth case adds 5
    // to 14 and gets 95. The last case shows that an enemy's 0.85 is gone after the step: 6 counts
    // in full.
    for (const auto& [side, speed, end, step, every, way] : cases) {
        Record record = pearl(270, speed);
        record.endSpeed = end;
        record.speedStep = step;
        record.speedStepFrames = every;
        Bullet& bullet = fire(record, side, {100, 300});
        frames(10);
        EXPECT_TRUE(isAt(bullet, {100, 300 + way}));
    }
}

TEST_F(SpecialBulletTest, CirclesAboutACentreThatFliesStraight) {
    // After 10 frames it is 50 further, and 2 radians round a circle of 25 that lies ahead of it.
    const Vec2 left(100 - 22.73f, 350 + 35.40f), right(100 + 22.73f, left.y);
    // Directions 0 and 3 go round to the left, 1 and 2 to the right, and 4 doesn't circle at all.
    const Vec2 byDirection[] = {left, right, right, left, {100, 350}};
    for (int direction = 0; direction < 5; ++direction) {
        Record record = pearl(270, 5);
        BulletImageInfo& image = giveImage(record);
        image.circling = true;
        image.circleSpeed = 5;
        image.circleRadius = 25;
        image.circleDirection = direction;
        Bullet& bullet = fire(record, Side::kPlayer, {100, 300});
        frames(9);
        // The bullet has to point along its latest step, so the place before that is needed.
        // Rotation counts clockwise and angle() the other way, hence the minus sign below.
        const Vec2 before = bullet.getPosition();
        frames(1);
        EXPECT_TRUE(isAt(bullet, byDirection[direction])) << direction;
        EXPECT_NEAR(bullet.getRotation(),
                    -engine::toDegrees((bullet.getPosition() - before).angle()), 0.01);
    }
}

TEST_F(SpecialBulletTest, ABounceTurnsItsCirclingRound) {
    Record record = pearl(0, 0);
    BulletImageInfo& image = giveImage(record);
    image.circling = true;
    image.circleSpeed = 5;
    image.circleRadius = 25;
    image.circleDirection = 0;
    image.edgeBounces = 1;
    // It goes 0.2 radians a frame, and meets the edge at 0.4.
    Bullet& bullet = fire(record, Side::kPlayer, {479, 300});
    frames(2);
    EXPECT_TRUE(isAt(bullet, {479 + 1.97f, 300 + 9.74f}));
    // The angle goes back from 0.4 to 0.2 instead of on to 0.6: 25 - 25 * cos 0.2 = 0.50 and 25 *
    // sin 0.2 = 4.97.
    frames(1);
    EXPECT_TRUE(isAt(bullet, {479 + 0.50f, 300 + 4.97f}));
}

TEST_F(SpecialBulletTest, BouncesOffTheEdgesAsOftenAsItMay) {
    Record record = pearl(0, 40);
    giveImage(record).edgeBounces = 2;
    Bullet& bullet = fire(record, Side::kPlayer, {410, 300});
    frames(3);  // it turns at 490
    EXPECT_TRUE(isAt(bullet, {450, 300}));
    frames(13);  // and at -30
    EXPECT_TRUE(isAt(bullet, {10, 300}));
    // From 10 this leads to 450. The next step reaches 490 with both bounces used up, so the
    // bullet goes, without a mark.
    frames(11);
    EXPECT_TRUE(flies(bullet));
    frames(1);
    EXPECT_FALSE(flies(bullet));
    EXPECT_THAT(marks(), IsEmpty());
}

TEST_F(SpecialBulletTest, TheBottomIsOpenUnlessItsImageClosesIt) {
    Record record = pearl(90, 10);
    BulletImageInfo& image = giveImage(record);
    image.edgeBounces = 2;
    Bullet& falling = fire(record, Side::kPlayer, {100, 15});
    // The first bullet is already fired and keeps the open bottom. It falls by way of -15 to -25
    // and is gone, while the second turns at -5 and is back at 15 after four frames.
    image.bottomBounce = true;
    Bullet& bouncing = fire(record, Side::kPlayer, {100, 15});
    frames(3);
    EXPECT_TRUE(flies(falling));
    frames(1);
    EXPECT_FALSE(flies(falling));
    EXPECT_TRUE(isAt(bouncing, {100, 15}));
}

TEST_F(SpecialBulletTest, OnlyTheBurstingKindShowsItsDeathAtTheEdge) {
    // The casts give the list a single type, which a plain 0 beside enum values would not.
    for (const int kind : {0, int(Record::kSlowedByHits), int(Record::kBurstingAtEdge)}) {
        fire(pearl(270, 10, kind), Side::kPlayer, {100, 830});
    }
    // At 850 they are still there; the third frame takes them to 860 and out.
    frames(2);
    EXPECT_EQ(bulletPool().getInUse().size(), 3u);
    frames(1);
    EXPECT_THAT(bulletPool().getInUse(), IsEmpty());
    ASSERT_EQ(marks().size(), 1u);
    EXPECT_TRUE(isAt(marks()[0], {100, 860}));
}

TEST_F(SpecialBulletTest, ReboundsFromATargetButOnlyAPiercingOneSurvivesThat) {
    addDummy({100, 405});
    Record record = pearl(270, 10);
    giveImage(record).hitBounces = 1;
    Bullet& plain = fire(record, Side::kPlayer, {100, 300});
    // Set after the first shot, so the plain bullet flies without it. Both meet the dummy at 380,
    // where the plain one ends.
    record.flags = Record::kPiercing;
    Bullet& piercing = fire(record, Side::kPlayer, {100, 300});
    frames(11);  // eight up, three down
    EXPECT_FALSE(flies(plain));
    EXPECT_TRUE(isAt(piercing, {100, 350}));
}

TEST_F(SpecialBulletTest, ADrillGoesAtAFifthOfItsSpeedWhileItHits) {
    Dummy& dummy = addDummy({100, 405});
    Record drill = pearl(270, 10, Record::kSlowedByHits);
    drill.flags = Record::kPiercing;
    Bullet& bullet = fire(drill, Side::kPlayer, {100, 300});
    // Eight frames lead to 380, where the first hit comes. A hit slows the following step to 2, so
    // 26 steps end at 432, clear of the dummy, and two full ones at 452.
    frames(8 + 26 + 2);
    EXPECT_EQ(dummy.hits.size(), 26u);  // from 380 to 430
    EXPECT_TRUE(isAt(bullet, {100, 452}));
}

TEST_F(SpecialBulletTest, TheWaitingKindHangsUntilATargetComesAndFliesAtWhereThatWas) {
    Bullet& bullet = fire(pearl(270, 5.9f, Record::kLockedLater), Side::kPlayer, {100, 300});
    frames(40);
    // It flies for 19 frames and then hangs for the other 21.
    const Vec2 waiting(100, 300 + 19 * 5.9f);
    EXPECT_TRUE(isAt(bullet, waiting));

    addDummy({400, 800});
    Dummy& nearest = addDummy(waiting + Vec2(120, 160));
    frames(1);
    EXPECT_TRUE(isAt(bullet, waiting));
    EXPECT_NEAR(bullet.getRotation(), 306.87, 0.01);
    // The bullet has turned but not moved yet. Moving the target away now shows that it keeps to
    // the place it locked on.
    nearest.setPosition(20, 20);
    frames(10);  // by whole numbers: at 306 degrees and 5 a frame
    EXPECT_TRUE(isAt(bullet, waiting + Vec2(29.39f, 40.45f)));
}

TEST_F(SpecialBulletTest, AHomingOneTurnsTowardsThePlaneUntilItHasPassedIt) {
    plane().setPosition(240, 200);
    Bullet& bullet = fireHoming({40, 480.75f});
    EXPECT_TRUE(isAt(bullet, {40, 400}));
    frames(1);  // the plane lies at 45 degrees
    // It turns by 8% of the 45 degrees it is off, 3.6 in this frame, and from now on makes the
    // full 5.
    EXPECT_NEAR(bullet.getRotation(), 90 - 45 * 0.08, 0.01);
    EXPECT_TRUE(isAt(bullet, {40.314f, 395.010f}));

    ASSERT_TRUE(waitUntil([&] { return bullet.getPositionY() < 200; }, 100));
    EXPECT_NEAR(bullet.getPositionX(), 240, 12);
    // The rotation is read one frame after the passing. The plane then goes below the bullet,
    // where one still homing would turn after it.
    frames(1);
    const float rotation = bullet.getRotation();
    plane().setPosition(60, 40);
    frames(5);
    EXPECT_EQ(bullet.getRotation(), rotation);
}

TEST_F(SpecialBulletTest, AQuickMoveAtCloseRangeShakesAHomingOneOff) {
    const struct {
        float height, move;
        bool turns;
    } cases[] = {{120, 10, true}, {120, 11, false}, {140, 11, true}, {-30, 5, false}};
    for (const auto& [height, move, turns] : cases) {
        plane().setPosition(240, 200);
        Bullet& bullet = fireHoming({240, 280.75f + height});
        // The plane is straight below, so nothing turns yet, and the bullet has had a frame with
        // the plane in its old place. A jump of 11 shakes it off from 120 above but not from 140,
        // and one of 10 doesn't from 120. At -30 it has already passed the plane.
        frames(1);
        plane().setPosition(240 + move, 200);
        frames(3);
        EXPECT_EQ(bullet.getRotation() < 89.9f, turns) << height << " above, moved by " << move;
    }
}

}  // namespace

/*
 * Tests bullets in flight: what they hit, when they die, what they leave behind and whether they
 * return to their pools unchanged. A test fires a record from a given side, steps the battle by
 * frames and then looks at the dummies' hits, the marks and the pools. Expected numbers follow
 * from the order within a frame: hits are checked where the last frame left a bullet, and it moves
 * on afterwards.
 */
#include <gmock/gmock.h>

#include "engine/particle/ParticleSystem.h"
#include "game/bullet/BulletManager.h"
#include "nodes/models/ParticleLinker.h"
#include "nodes/models/ShapeManager.h"
#include "tests/support/FiringRange.h"

using namespace zok;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The box of a pearl is 12 x 12, that of a lance 64 x 12.
class BulletTest : public FiringRange {
protected:
    // An angle of 270 flies upwards, and a speed of 10 covers 10 points a frame on the player's
    // side.
    static Record pearl(int angle = 270, float speed = 10) {
        return gunRecord("pearl-amber", angle, speed);
    }
    // A bullet that stays where it is fired, so that a test can aim at it. The life is written as
    // text because the record holds an expression.
    static Record mine(int flags, int life) {
        Record record = pearl(90, 0);
        record.flags = flags;
        record.bulletLifeExpr = std::to_string(life);
        return record;
    }
};

TEST_F(BulletTest, HitsTheFirstOfTwoEnemiesOnceAndDiesWhereItTouches) {
    Dummy& first = addDummy({100, 405});
    Dummy& second = addDummy({100, 405});
    Dummy& ally = addDummy({100, 340}, 20, Side::kPlayer);
    Bullet& bullet = fire(pearl(), Side::kPlayer, {100, 300});

    // The eighth check sees the pearl at 370 with its nose at 376, still 9 short of the enemy. By
    // then it has flown through the ally at 340, who must stay unhurt.
    frames(8);
    EXPECT_THAT(first.hits, IsEmpty());
    frames(1);  // its nose is at 386, the enemy's edge at 385
    EXPECT_THAT(first.hits, ElementsAre(10));
    EXPECT_THAT(second.hits, IsEmpty());
    EXPECT_THAT(ally.hits, IsEmpty());
    EXPECT_FALSE(flies(bullet));
    ASSERT_EQ(marks().size(), 1u);
    // Halfway between the nose at 386 and the edge at 385.
    EXPECT_TRUE(isAt(marks()[0], {100, 385.5f}));
    // A spent bullet leaves both the pass and the pool's list of those in use within the same
    // frame.
    EXPECT_TRUE(pass().getPlayerAttackers().empty());
    EXPECT_THAT(bulletPool().getInUse(), IsEmpty());
}

TEST_F(BulletTest, ItsBoxTurnsAndGrowsWithIt) {
    // The reach is half the lance plus 2 for the enemy: 32 + 2 = 34 along it, so 33 hits and 35
    // misses, and 6 + 2 = 8 across, so 9 misses. At a scale of 2, with either sign, the limits are
    // 66 and 14. At 315 degrees it points up to the right, so (22, 22) is hit and (22, -22) is
    // not.
    const struct {
        int angle;
        float scale;
        Vec2 enemy;  // of 4 x 4, seen from the lance
        bool hit;
    } cases[] = {{270, 1, {0, 33}, true},   {270, 1, {0, 35}, false}, {270, 1, {9, 0}, false},
                 {0, 1, {33, 0}, true},     {315, 1, {22, 22}, true}, {315, 1, {22, -22}, false},
                 {270, -2, {13, 65}, true}, {270, 2, {15, 0}, false}};
    for (const auto& [angle, scale, enemy, hit] : cases) {
        Dummy& dummy = addDummy(Vec2(200, 400) + enemy, 2);
        Record lance = gunRecord("lance-amber", angle, 0);
        lance.scaleX = lance.scaleY = scale;
        fire(lance, Side::kPlayer, {200, 400});
        frames(1);
        // The number of hits is compared with a bool, so a lance that hit twice would fail as
        // well.
        EXPECT_EQ(dummy.hits.size(), hit) << angle << " at " << enemy.x << ", " << enemy.y;
        // Dummy and lance are both removed, or the next case would meet them in the same place.
        dummy.dead = true;
        pass().clearPlayerBullets();
    }
}

TEST_F(BulletTest, APiercingOneHurtsByAThirdInEveryFrameAndAHarmlessOneNever) {
    Dummy& dummy = addDummy({100, 405});
    Record piercing = pearl(), harmless = pearl();
    // A third of 10 in whole numbers is 3. The checks at 380, 390 and so on to 430 touch the
    // enemy, which reaches from 385 to 425: six hits.
    piercing.flags = Record::kPiercing;
    harmless.baseAttack = 0;
    Bullet& bullet = fire(piercing, Side::kPlayer, {100, 300});
    // The harmless one flies the same path, so any hit of its own would show up as an extra entry
    // in the list.
    fire(harmless, Side::kPlayer, {100, 300});
    frames(20);
    EXPECT_THAT(dummy.hits, ElementsAre(3, 3, 3, 3, 3, 3));  // from 380 to 430
    EXPECT_TRUE(isAt(bullet, {100, 500}));
    EXPECT_THAT(marks(), IsEmpty());
}

TEST_F(BulletTest, OnlyThePlaneItselfCanFireWeakerThanItsRecord) {
    const Record record = pearl();
    BulletEmitter* ofPlane = BulletEmitter::create(&record, &plane(), true, false, 0, -1);
    BulletEmitter* alone = addGun(layer(), record, Side::kPlayer, {}, false);
    // Hands an attack to the gun and reads what a bullet made from it carries. With 10 in the
    // record, the plane's gun passes on 4, while a gun on its own raises 4 to 10 and keeps 14.
    const auto attackOf = [](BulletEmitter* gun, int attack) {
        gun->setAttack(attack);
        Bullet* bullet = Bullet::create();
        bullet->initWith(nullptr, gun);
        return bullet->getAttack();
    };
    EXPECT_EQ(attackOf(ofPlane, 4), 4);
    EXPECT_EQ(attackOf(alone, 4), 10);
    EXPECT_EQ(attackOf(alone, 14), 14);
    alone->removeFromParent();
}

TEST_F(BulletTest, WhatAHitDoesToABulletThatCanBeShotDown) {
    // Each target is hit once by an attack of 10: 25 becomes 15, 7 stops at 0. A life of -1 is no
    // count and stays, as does that of an ordinary bullet.
    const struct {
        const char* what;
        int flags, life, lifeLeft;
        bool endsInThePass;
    } cases[] = {{"wears down", Record::kShootable, 25, 15, false},
                 {"is shot down", Record::kShootable, 7, 0, true},
                 {"wears out", Record::kShootableWhileDurable, 10, 0, false},
                 {"has no time limit", Record::kShootable, -1, -1, false},
                 {"is an ordinary one", 0, 25, 25, false}};
    for (const auto& [what, flags, life, lifeLeft, endsInThePass] : cases) {
        SCOPED_TRACE(what);
        Bullet& target = fire(mine(flags, life), Side::kEnemy, {100, 400});
        Bullet& shot = fire(pearl(), Side::kPlayer, {100, 395});
        pass().clearAllEnemys();
        EXPECT_EQ(target.getLife(), life) << "a bomb leaves it alone";

        // Runs the hit check without a whole frame, which separates a bullet that ends in the
        // check from one that has merely run out of life.
        pass().update(0);
        EXPECT_EQ(target.getLife(), lifeLeft);
        EXPECT_EQ(flies(target), !endsInThePass);
        // The shot is spent exactly when it took something from the target; otherwise it flies on.
        EXPECT_EQ(flies(shot), lifeLeft == life);
        frames(1);
        // Now the one that wore out to 0 is gone too, a frame later than the one that was shot
        // down.
        EXPECT_EQ(flies(target), lifeLeft != 0);
        pass().clearEnemyBullets();
        pass().clearPlayerBullets();
    }
}

TEST_F(BulletTest, OneThatHasDiedOnAnotherBulletHitsNothingBehindIt) {
    fire(mine(Record::kShootable, 500), Side::kEnemy, {100, 400});
    Dummy& behind = addDummy({100, 400});
    // The pearl overlaps both the mine and the dummy from the start, so this one frame shows that
    // other bullets are checked before enemies.
    fire(pearl(), Side::kPlayer, {100, 395});
    frames(1);
    EXPECT_THAT(behind.hits, IsEmpty());
    EXPECT_EQ(marks().size(), 1u);
}

TEST_F(BulletTest, AtTheEndOfItsLifeItBurstsIntoAGunOfItsOwnSide) {
    // Looks for the first gun in the sample data that fires at all; the loop relies on there being
    // one.
    int splinters = 0;
    while (the<BulletManager>().getEmitter(splinters)->waveCount == 0) ++splinters;
    Record shell = pearl();
    shell.bulletLifeExpr = "6";
    shell.baseAttack = 777;
    shell.bulletDieEffects = {splinters};
    Bullet& bullet = fire(shell, Side::kPlayer, {100, 300});
    frames(5);
    EXPECT_TRUE(flies(bullet));
    frames(1);
    EXPECT_FALSE(flies(bullet));
    // The sixth frame ends its life before it moves again, so five steps of 10 have brought it
    // from 300 to 350.
    EXPECT_TRUE(isAt(marks().at(0), {100, 350}));

    ASSERT_TRUE(waitUntil([] { return !pass().getPlayerAttackers().empty(); }, 200));
    // The odd number 777 proves that the splinters take their attack from the shell: whole, or in
    // whole numbers a third (259) or a fifth (155).
    EXPECT_THAT(pass().getPlayerAttackers().members()[0]->getAttack(),
                testing::AnyOf(777, 777 / 3, 777 / 5));
}

TEST_F(BulletTest, NothingOfItsLastFlightIsLeftWhenItIsFiredAgain) {
    // Sets as much as possible that could stick to the bullet: bounces, blending, colour, an
    // effect and a lock point.
    Record fancy = pearl();
    giveImage(fancy).edgeBounces = 2;
    fancy.flags = Record::kAdditive;
    fancy.color = 0x80FF0000;
    fancy.bulletEffects = {Record::kSpin};
    Bullet& first = fire(fancy, Side::kPlayer, {100, 300});
    first.setLockPoint({400, 300});
    frames(3);
    EXPECT_EQ(first.getBlendFunc(), BlendFunc::kAdditive);
    pass().clearPlayerBullets();

    Bullet& second = fire(pearl(), Side::kEnemy, {100, 800});
    // The rest means something only if the pool has handed out the very same bullet again.
    ASSERT_EQ(&first, &second);
    frames(4);
    // An enemy's bullet flies at 0.85 of its speed: four frames of 8.5 make 34.
    EXPECT_TRUE(isAt(second, {100, 834}));
    EXPECT_EQ(second.getRotation(), 270);
    EXPECT_NE(second.getBlendFunc(), BlendFunc::kAdditive);
    EXPECT_EQ(second.getOpacity(), 255);
    EXPECT_EQ(second.getColor(), Color3B());
    EXPECT_EQ(second.getContentSize(), Size(20, 20));
    frames(3);
    // It leaves the screen, whereas the bounces of its first flight would have kept it in.
    EXPECT_FALSE(flies(second));
}

TEST_F(BulletTest, LinkedEffectsFlyAlongAndAllIsBackInItsPoolAfterTheBattle) {
    // The trail keeps an offset of (3, -9) from its bullet. After two frames the pearl is at (100,
    // 820), hence (103, 811) below.
    const Value link = Value::Object{{"file", "trail"}, {"x", 3}, {"y", -9}};
    const Value links = Value::Object{{"id", -1}, {"particles", Value::Array{link}}};
    the<ParticleLinker>().initWithDictionary(Value::Object{{"bullets", Value::Array{links}}});
    const auto& trails = the<ParticlePoolManager>().getPool("trail");

    fire(pearl(), Side::kPlayer, {100, 800});
    frames(2);
    const RefPtr<ParticleSystem> trail = trails.getInUse().at(0);
    EXPECT_EQ(trail->getParent(), &layer());
    EXPECT_TRUE(isAt(*trail, {103, 811}));
    // The pearl has left the screen by now, and its trail must be off the layer and free for the
    // next one.
    frames(4);
    EXPECT_THAT(trails.getFree(), ElementsAre(trail.get()));
    EXPECT_EQ(trail->getParent(), nullptr);

    Record missile = pearl();
    missile.bulletKind = Record::kMissile;
    const RefPtr<Node> prey = &addDummy({400, 800});
    fire(missile, Side::kPlayer, {100, 300});
    for (int i = 0; i < 301; ++i) fire(pearl(), Side::kEnemy, {100, 300});
    frames(2);
    const RefPtr<ParticleSystem> lastTrail = trails.getInUse().back();
    leaveBattle();
    frames(1);

    // The 301 pearls are free again. The one fired at the start adds none to them, as it had come
    // back before they were fired.
    EXPECT_EQ(bulletPool().getFree().size(), 301u);
    EXPECT_EQ(the<MissilePoolManager>().getPool().getFree().size(), 50u);
    EXPECT_TRUE(pass().getEnemyAttackers().empty());
    // A count of 1 is the reference this test holds itself. More would mean that a pool, the layer
    // or the missile still keeps the node.
    for (const Node* left : std::vector<Node*>{trail.get(), lastTrail.get(), prey.get()}) {
        EXPECT_EQ(left->getReferenceCount(), 1u);
    }
}

}  // namespace

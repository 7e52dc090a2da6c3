/*
 * Checks how attackers, targets and things to collect meet in the manager's pass, which runs once
 * per frame or through a direct update. Simple blocks and dummies stand still at chosen places, so
 * that the hits can be counted exactly. The manager keeps pointers to objects that belong to the
 * tests, and much here is about what happens when its lists change during a pass. The last test
 * takes a real battle to check how an enemy's script is set to a given frame.
 */
#include <gmock/gmock.h>

#include "game/stage/GameObject.h"
#include "game/stage/Monster.h"
#include "tests/support/FiringRange.h"

using namespace zok;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A square of 20 x 20 that hits or is picked up, and never ends by itself.
struct Block final : Attacker {
    explicit Block(Vec2 centre) : place(centre) {}

    void getShapeAndTrans(int, b2PolygonShape& shape, b2Transform& transform) override {
        // The box takes half the width, so 10 makes a side of 20. Without this call the shape
        // stays empty and hits nothing.
        if (hasShape) shape.SetAsBox(10, 10);
        transform.Set({place.x, place.y}, 0);
    }
    void getAABB(int, AABB& box) override {
        box = {{place.x - 10, place.y - 10, 0}, {place.x + 10, place.y + 10, 0}};
    }
    void onShapeCollide() override {
        ++collected;
        // Takes itself off the list while the manager is going through it, so a block is collected
        // only once.
        AttackManager::tryRemoveBuffs(this);
    }
    bool isPlayerGroup() override { return true; }
    bool canAttackMulti() override { return hitsAll; }
    bool onAttackedTarget(Attackable*, const Vec2&, const Vec2&) override { return true; }

    Vec2 place;
    bool hasShape = true;
    bool hitsAll = false;
    int collected = 0;
};

class AttackManagerTest : public FiringRange {
protected:
    void TearDown() override {
        // The blocks lived in the test's body and are gone by now, so the manager has to forget
        // them before the rest is taken down.
        pass().reset();
        FiringRange::TearDown();
    }
    Bullet& hang(Side side, Vec2 place) { return fire(gunRecord("orb-cyan", 90, 0), side, place); }
};

TEST_F(AttackManagerTest, AnAttackerStopsAtItsFirstHitUnlessItHitsAll) {
    Dummy& first = addDummy({100, 400});
    Dummy& second = addDummy({130, 400});  // they only touch
    Block one({100, 400}), all({100, 400}), shapeless({100, 400});
    all.hitsAll = true;
    shapeless.hasShape = false;
    // One block is registered twice but counts once. The first dummy is hit by two blocks, and the
    // second only by the one that hits all.
    for (Block* block : {&one, &all, &all, &shapeless}) pass().regiestAttacker(block);
    frames(1);
    EXPECT_EQ(first.hits.size(), 2u);
    EXPECT_THAT(second.hits, ElementsAre(10000000));

    pass().pauseLoop();
    frames(3);
    EXPECT_EQ(second.hits.size(), 1u);
}

TEST_F(AttackManagerTest, WhatChangesDuringThePassTakesEffectAfterIt) {
    Dummy& dummy = addDummy({100, 400});
    Dummy& other = addDummy({300, 400});
    Block trigger({100, 400}), leaving({300, 400}), coming({300, 400}), undecided({300, 400});
    // The trigger comes first, so its hit changes the lists before the turn of the one that
    // leaves.
    for (Block* block : {&trigger, &leaving}) pass().regiestAttacker(block);
    dummy.whenHit = [&] {
        pass().removeAttacker(&leaving);
        pass().regiestAttacker(&coming);
        pass().removeAttacker(&undecided);
        // Registered after its removal in the same pass, and yet it is not in the list at the end:
        // the removal wins.
        pass().regiestAttacker(&undecided);
        pass().removeAttackable(&dummy);
    };
    frames(1);
    EXPECT_EQ(other.hits.size(), 1u) << "by the one that leaves";
    EXPECT_THAT(pass().getPlayerAttackers().members(), ElementsAre(&trigger, &coming));
    EXPECT_THAT(pass().getEnemyAttackables().members(), ElementsAre(&other));
}

TEST_F(AttackManagerTest, BulletsThatAHitClearsAwayNeitherHitNorDie) {
    Dummy& ally = addDummy({100, 400}, 20, Side::kPlayer);
    ally.whenHit = [] { pass().clearEnemyBullets(); };
    for (int i = 0; i < 3; ++i) hang(Side::kEnemy, {100, 400});
    frames(1);
    // The first bullet's hit clears all three. The other two do no damage, no marks appear and the
    // pool has all its 300 bullets back.
    EXPECT_EQ(ally.hits.size(), 1u);
    EXPECT_THAT(marks(), IsEmpty());
    EXPECT_EQ(bulletPool().getFree().size(), 300u);
    EXPECT_TRUE(pass().getEnemyAttackers().empty());
}

TEST_F(AttackManagerTest, ThePlaneCollectsWhatComesWithin20Once) {
    const Vec2 middle = plane().getPosition();
    // The plane reaches 20 and the block 10, so they meet below 30 on each axis. At 29.9 on both
    // axes the corners still overlap, while 31 is too far.
    Block touching(middle + Vec2(29.9f, -29.9f)), inside(middle), apart(middle + Vec2(0, 31));
    for (Block* drop : {&touching, &inside, &apart}) pass().regiestBuffs(drop);
    frames(3);
    EXPECT_EQ(touching.collected, 1);
    EXPECT_EQ(inside.collected, 1);
    EXPECT_EQ(apart.collected, 0);

    // A plane without hit points collects nothing, even with the block right on top of it.
    plane().getMainEmitter()->setHp(0);
    apart.place = middle;
    pass().update(0);
    EXPECT_EQ(apart.collected, 0);
}

TEST_F(AttackManagerTest, EachClearTakesItsOwnBulletsAndLeavesLasersAndHarmlessOnes) {
    Bullet& ofSeven = hang(Side::kEnemy, {100, 400});
    Bullet& ofEight = hang(Side::kEnemy, {120, 400});
    Bullet& players = hang(Side::kPlayer, {140, 400});
    Record feeble = gunRecord("orb-cyan", 90, 0), laser = gunRecord("laser-cyan", 90, 0);
    feeble.baseAttack = 2;
    feeble.flags = Record::kPiercing;
    laser.bulletKind = Record::kLaser;
    Bullet& harmless = fire(feeble, Side::kEnemy, {160, 400});
    shoot(laser, Side::kEnemy, {400, 700});
    for (Bullet* bullet : {&ofSeven, &players, &harmless}) bullet->setSceneObjectId(7);
    ofEight.setSceneObjectId(8);

    pass().clearEmitterBullets(7);
    // Of the three bullets with the number 7 only the first goes. The player's own and the
    // harmless one stay, and so does the one with the number 8. The laser is not in this list at
    // all.
    EXPECT_THAT(bulletPool().getInUse(), ElementsAre(&ofEight, &players, &harmless));
    pass().clearEnemyBullets(false);
    EXPECT_THAT(bulletPool().getInUse(), ElementsAre(&players, &harmless));
    pass().clearPlayerBullets();
    EXPECT_THAT(bulletPool().getInUse(), ElementsAre(&harmless));
    // The harmless bullet and the laser have outlasted all three clears.
    EXPECT_EQ(pass().getEnemyAttackers().size(), 2u);
    EXPECT_THAT(marks(), IsEmpty());
}

TEST_F(AttackManagerTest, ABombReachesEveryEnemyButASearchOnlyTheLiving) {
    Dummy& far = addDummy({100, 5000});
    Dummy& dead = addDummy({100, 310});
    Dummy& first = addDummy({150, 300});
    addDummy({50, 300});
    Dummy& ally = addDummy({100, 300}, 20, Side::kPlayer);
    dead.dead = true;
    // The dead one would be nearest, at a distance of 10. Two living ones are both 50 away, and
    // the one added first wins.
    EXPECT_EQ(pass().getNearestTarget({100, 300}, true), &first);
    EXPECT_EQ(pass().getNearestTarget({150, 300}, false), &ally);

    pass().clearAllMonster();
    pass().clearAllEnemys();
    // Both calls together bomb each enemy only once, the distant and the dead one too.
    EXPECT_EQ(far.bombs, 1);
    EXPECT_EQ(dead.bombs, 1);
    EXPECT_EQ(ally.bombs, 0);
}

using FormationTest = Battle;

TEST_F(FormationTest, IsBroughtBackInStepOnceAfterSoManyPasses) {
    AttackManager& pass = the<AttackManager>();
    start(Sortie::level(5));
    ASSERT_TRUE(waitUntil([&] { return !pass.getEnemyAttackables().empty(); }, 900));
    auto* enemy = dynamic_cast<Monster*>(pass.getEnemyAttackables().members()[0]);
    ASSERT_TRUE(enemy);
    const auto frame = [&] { return enemy->getProp(0, ScriptHolder::kFrame); };

    pass.setFrameCount(3);
    pass.setTargetFrameCount(700);
    // With a count of 3 the first two passes change nothing and the third sets the script to 700.
    for (int i = 0; i < 2; ++i) pass.update(0);
    EXPECT_LT(frame(), 700);
    pass.update(0);
    EXPECT_EQ(frame(), 700);
    enemy->resetScriptFrame(5);
    // Six more passes would be two further rounds, but the frame stays at 5, since it is set only
    // once.
    for (int i = 0; i < 6; ++i) pass.update(0);
    EXPECT_EQ(frame(), 5);

    // Keeps the enemy alive for the last check, even if the clear takes it out of the scene.
    const RefPtr<Node> held = enemy;
    pass.clearAllMonster();
    EXPECT_TRUE(!enemy->getMainEmitter() || enemy->getMainEmitter()->hasDie());
}

}  // namespace

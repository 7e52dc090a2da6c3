#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "Static/PoolManager.h"
#include "game/bullet/Bullet.h"
#include "nodes/models/AttackManager.h"
#include "tests/support/Battle.h"
#include "tests/support/Guns.h"

// A square that stands still and notes what hits it.
class Dummy : public Node, public zok::Attackable {
public:
    Dummy(Side side, float half) : side_(side), half_(half) {}
    ~Dummy() override { zok::AttackManager::tryRemoveAttackable(this); }

    bool isPlayerGroup() override { return side_ == Side::kPlayer; }
    bool hasDie() override { return dead; }
    float getPosX() override { return getPositionX(); }
    float getPosY() override { return getPositionY(); }
    bool attackBy(zok::Attacker* attacker, const b2PolygonShape& shape,
                  const b2Transform& transform, bool bomb) override;
    Node* getNearestTarget(const Vec2& from, float& distance) override;
    zok::Bounds getHitBounds() override;

    std::vector<int> hits;  // the damage of each
    int bombs = 0;
    bool dead = false;
    std::function<void()> whenHit = [] {};

private:
    b2PolygonShape getShape() const;

    Side side_;
    float half_;
};

// An empty battle whose plane neither fires nor can be hit, for single shots at dummies. In each
// frame the collision pass comes before the bullets move.
class FiringRange : public Battle {
protected:
    using Record = zok::BulletEmitterM;

    FiringRange();

    // Fires at once. Every death of the shot that is shown leaves a mark.
    zok::BulletEmitter& shoot(Record record, Side side, Vec2 from);
    zok::Bullet& fire(const Record& record, Side side, Vec2 from);
    Dummy& addDummy(Vec2 place, float half = 20, Side side = Side::kEnemy);
    // Makes the record wear a bullet image of 20 x 20 that neither circles nor bounces so far.
    static zok::BulletImageInfo& giveImage(Record& record);

    static std::vector<Vec2> marks();
    static bool flies(const zok::Bullet& bullet) { return bullet.getParent() != nullptr; }
    static zok::AttackManager& pass() { return the<zok::AttackManager>(); }
    static const zok::Pool<zok::Bullet>& bulletPool();

private:
    std::deque<Record> records_;
};

testing::AssertionResult isAt(Vec2 actual, Vec2 expected, float tolerance = 0.02f);
inline testing::AssertionResult isAt(const Node& node, Vec2 expected, float tolerance = 0.02f) {
    return isAt(node.getPosition(), expected, tolerance);
}

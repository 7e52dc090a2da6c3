#pragma once

#include "nodes/models/Collision.h"

// What the collision pass asks of the things in a battle. It never owns them.
namespace zok {

class Attackable;
class Targets;

// Something that has collision shapes.
class ShapeDelegate {
public:
    // The numbers of the shapes.
    static constexpr int kAttackShape = 0;
    static constexpr int kBodyShape = 1;
    static constexpr int kPickUpShape = 2;
    static constexpr int kNearMissShape = 3;

    // `shape` comes without vertices, and stays so when there is no such shape.
    virtual void getShapeAndTrans(int index, b2PolygonShape& shape, b2Transform& transform) = 0;
    // Takes no notice of turns, so it need not enclose the polygon.
    virtual void getAABB(int index, AABB& box) = 0;
    // The plane's pick-up box has touched this one's box.
    virtual void onShapeCollide() {}

protected:
    ~ShapeDelegate() = default;
};

// Something that deals damage.
class Attacker : public ShapeDelegate {
public:
    // A near miss of the plane counts once for each attacker.
    virtual bool hasNearAttacked() { return false; }
    virtual void setNearAttacked(bool) {}
    virtual bool isPlayerGroup() { return false; }
    virtual int getAttack() { return 10000000; }
    // Whether it goes on to other targets after a hit.
    virtual bool canAttackMulti() { return false; }
    // Told after each hit; the point is in the world.
    virtual bool onAttackedTarget(Attackable* target, const Vec2& point, const Vec2& normal) = 0;
    // Its turn in the pass: offers its attack shape to the targets, in their order.
    virtual void attackLogic(const Targets& targets);

    // Removals wait for the end of the pass; this tells the pass that one is gone already.
    virtual bool hasLeftPlay() { return false; }
    // Where its search for the nearest target starts: by default the position of its node.
    virtual Vec2 getSearchOrigin();

protected:
    ~Attacker() = default;
};

// Something that takes damage.
class Attackable {
public:
    virtual bool isPlayerGroup() = 0;
    virtual bool canBeAttackBy() { return !hasDie(); }
    virtual bool checkAABB(AABB&) { return true; }
    // Takes the hit if the shape touches it. A bomb comes without an attacker and without vertices.
    virtual bool attackBy(Attacker* /*attacker*/, const b2PolygonShape& /*shape*/,
                          const b2Transform& /*transform*/, bool /*bomb*/) {
        return false;
    }
    virtual void lockedByMissile() {}
    virtual bool hasDie() = 0;
    // Its part that is nearer to `from` than `distance`, which is then lowered; or null.
    virtual Node* getNearestTarget(const Vec2& /*from*/, float& /*distance*/) { return nullptr; }
    // Whether the shape touches a part that can be hit.
    virtual bool hasTarget(const b2PolygonShape*, const b2Transform&) { return false; }
    virtual float getPosY() = 0;
    virtual float getPosX() = 0;

    // Encloses every shape that `attackBy` would test now, near-miss zones too. The pass asks once
    // a frame and after each hit, and spares it the attackers that are elsewhere.
    virtual Bounds getHitBounds() { return Bounds::everywhere(); }

protected:
    ~Attackable() = default;
};

}  // namespace zok

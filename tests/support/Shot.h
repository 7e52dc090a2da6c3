#pragma once

#include "nodes/models/Player.h"

// An attacker without a shape, for a test that deals the hit itself.
struct Shot : zok::Attacker {
    void getShapeAndTrans(int, b2PolygonShape&, b2Transform&) override {}
    void getAABB(int, AABB&) override {}
    bool onAttackedTarget(zok::Attackable*, const Vec2&, const Vec2&) override { return true; }
};

// As an enemy's bullet that touches it. False when the plane refuses the hit.
inline bool shootAt(zok::Player& plane) {
    Shot shot;
    b2PolygonShape box;
    box.SetAsBox(30, 30);
    const b2Transform place({plane.getPositionX(), plane.getPositionY()}, b2Rot(0));
    return plane.attackBy(&shot, box, place, false);
}

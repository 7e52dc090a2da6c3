#pragma once

#include "game/bullet/Bullet.h"

namespace zok {

// Swings out on a curve that ends where the nearest target was at the launch, and explodes there.
// After 0.7 seconds it chases that target as well.
class Missile : public Bullet {
public:
    static Missile* create();
    Missile() : Bullet(kMissile) {}

    void initWith(SpriteFrame* frame, BulletEmitter* emitter) override;
    // The launch, once it has its place and its speed.
    void moveToTarget();
    void update(float) override;
    // Faces the way it has come since the last call.
    void updateRotation(float);
    // One frame of the chase.
    void updateRotationAndPos(float);

    bool attackBy(Attacker* attacker, const b2PolygonShape& shape, const b2Transform& transform,
                  bool bomb) override;
    void recover() override;
    void removeBullet() override;

private:
    void flyCurve(Vec2 way);
    void endCurve();
    void dropTarget();

    RefPtr<Node> target_;
    Attackable* prey_ = nullptr;  // the target, if it is something that can die
    Vec2 previousPosition_;
    bool swingsLeft_ = false;
    bool facesItsWay_ = false;  // until it turns to its target
    bool chases_ = false;       // it had a target at the launch
};

}  // namespace zok

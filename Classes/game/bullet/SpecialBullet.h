#pragma once

#include "game/bullet/Bullet.h"

namespace zok {

class ShapeManager;

// The ordinary bullet. It flies straight, at a speed that may step towards an end speed. Its image
// can make it circle and bounce; its kind can make it home on the plane, wait for a target, slow
// down in what it hits, or explode at the edge of the screen.
class SpecialBullet : public Bullet {
public:
    static SpecialBullet* create();
    SpecialBullet();

    void initWith(SpriteFrame* frame, BulletEmitter* emitter) override;
    void calculateStatics() override;
    void update(float) override;
    bool onAttackedTarget(Attackable* target, const Vec2& point, const Vec2& normal) override;

    // Is thrown back by a surface with this normal, or by a point.
    void doBounceLogicN(const Vec2& normal);
    void doBounceLogic(const Vec2& point) { doBounceLogicN(getPosition() - point); }
    // Goes one frame further round its circle, and gives the way.
    Vec2 doRotateLogic();
    // Turns the node by a share of the shortest way to `target`, and moves it on at this speed.
    void changeRotation(Node* node, float target, float factor) const;
    static Vec2 angleSpeed2CoorSpeed(float angle, float speed);

private:
    void showStill(BulletImageInfo& image) override;
    void takeMovementFrom(const BulletImageInfo& image);
    void setCircleStep(float radians);
    void stepSpeed();
    void move();
    void circle();
    void homeOnPlane();
    bool keepsHoming(Vec2 plane, Vec2 own);
    void lockOnNearestTarget();
    void meetEdges();
    void bounceOffEdges();

    const ShapeManager& screen_;
    int edgeBounces_ = 0;
    int hitBounces_ = 0;
    bool bottomBounce_ = true;

    bool circling_ = false;
    float circleRadius_ = 0;
    float circleSpeed_ = 0;  // points per frame
    int circleSign_ = 1;
    float circleStep_ = 0;  // radians per frame
    float circlePhase_ = 0;
    Vec2 chord_;  // one frame's way at phase 0

    bool firstHomingFrame_ = true;
    bool homing_ = true;
    bool nearPlane_ = false;
    Vec2 lastPlanePos_;
};

}  // namespace zok

/*
 * Moves nodes along a circle, towards a moving node, along with another node, around inside a
 * rectangle or in an endless roll. CircleBy and MoveToTarget run over seconds and get their
 * progress as t. The others work once per step and ignore the time passed, so their speed depends
 * on the frame rate. What has to be known about the node is read when the action starts or afresh
 * in each step.
 */
#include "actions/Movements.h"

#include <algorithm>
#include <cmath>

#include "core/Tools.h"
#include "engine/draw/Sprite.h"
#include "nodes/models/Collision.h"

namespace zok {

CircleBy* CircleBy::create(float seconds, Vec2 centre, float radius, int degrees) {
    auto* circle = engine::autoreleased(new CircleBy);
    if (!circle->initWithDuration(seconds)) return nullptr;
    circle->centre_ = centre;
    circle->radius_ = radius;
    circle->radians_ = static_cast<float>(degrees) * kDegreesToRadians;
    return circle;
}

void CircleBy::startWithTarget(Node* target) {
    ActionInterval::startWithTarget(target);
    // The angle at which the node stands now is where the circle begins. A node to the right of
    // the centre starts at angle 0, and with 90 degrees it is at 45 when t = 0.5.
    const Vec2 spoke = target->getPosition() - centre_;
    startAngle_ = std::atan2(spoke.y, spoke.x);
}

void CircleBy::update(float t) {
    target_->setPosition(centre_ +
                         Tools::angleSpeed2CoorSpeedF(radians_ * t + startAngle_, radius_));
}

// --- MoveToTarget

MoveToTarget* MoveToTarget::create(float seconds, Node* aim) {
    auto* move = engine::autoreleased(new MoveToTarget);
    move->initWithDuration(seconds);
    move->aim_ = aim;
    return move;
}

void MoveToTarget::update(float t) {
    const float left = 1 - lastT_;
    const Vec2 from = target_->getPosition();
    const Vec2 aim = aim_->getPosition();
    // Covers the part of the remaining way that fits the part of the remaining time. With the aim
    // resting at 100, t = 0.25 gives 25; at t = 0.5 a third of the other 75 is added, which gives
    // 50. At t = 1 the part is the whole, so the node lands on the aim wherever it has gone. When
    // no time is left, the division is avoided.
    target_->setPosition(left == 0 ? aim : from + (aim - from) * ((t - lastT_) / left));
    lastT_ = t;
}

// --- FollowThis

FollowThis* FollowThis::create(Node* followed, const Vec2& offset) {
    return engine::autoreleased(new FollowThis(followed, offset));
}

FollowThis::FollowThis(Node* followed, const Vec2& offset) : followed_(followed), offset_(offset) {}

FollowThis::~FollowThis() = default;

bool FollowThis::isDone() const {
    // followed_ holds a reference, so the node can still be asked after it has left its parent.
    return !followed_->getParent();
}

void FollowThis::step(float) {
    if (isDone()) return target_->removeFromParent();
    // The world position is set as a position within the target's parent, so the two match only
    // where that parent's space coincides with the world.
    target_->setPosition(followed_->convertToWorldSpace(Vec2()) + offset_);
}

// --- MoveInRectAction

MoveInRectAction* MoveInRectAction::create(int angle, int speed, const Rect& bounds) {
    auto* move = engine::autoreleased(new MoveInRectAction);
    move->angle_ = angle;
    move->speed_ = speed;
    move->bounds_ = bounds;
    move->onAngleChanged();
    return move;
}

void MoveInRectAction::onAngleChanged() {
    // The velocity is kept between steps, so this has to run after each change of angle or speed.
    velocity_ = Tools::angleSpeed2CoorSpeed(angle_, speed_);
}

void MoveInRectAction::update(float) {
    const auto between = [](float value, float one, float other) {
        // std::clamp needs its limits in order; min and max provide that even for a rectangle of
        // negative size.
        return std::clamp(value, std::min(one, other), std::max(one, other));
    };
    const Vec2 free = target_->getPosition() + velocity_;
    const float x = between(free.x, bounds_.minX(), bounds_.maxX());
    const float y = between(free.y, bounds_.minY(), bounds_.maxY());
    target_->setPosition(x, y);

    // Clamping returns the limit itself, so the exact comparison works. At a side in x, 30 degrees
    // become 150; at one in y they become 330. An angle may turn negative: 210 becomes -30, the
    // same direction as 330. In a corner only x is turned, and y is left to a later update.
    if (x == bounds_.minX() || x == bounds_.maxX()) {
        angle_ = 180 - angle_;
    } else if (y == bounds_.minY() || y == bounds_.maxY()) {
        angle_ = 360 - angle_;
    } else {
        return;
    }
    onAngleChanged();
}

// --- RollAction

RollAction* RollAction::create(float speed) {
    return engine::autoreleased(new RollAction(speed));
}

RollAction::RollAction(float speed) : speed_(speed) {}

RollAction::~RollAction() = default;

void RollAction::startWithTarget(Node* target) {
    Action::startWithTarget(target);
    const auto* sprite = dynamic_cast<Sprite*>(target);
    // Without a twin, step() just moves the node on and never wraps it.
    if (!sprite || !target->getParent()) return;

    twin_ = Sprite::createWithTexture(sprite->getTexture(), sprite->getTextureRect(),
                                      sprite->isTextureRectRotated());
    if (!twin_) return;
    twin_->setPosition(target->getPosition() + Vec2(target->getContentSize().width, 0));
    target->getParent()->addChild(twin_.get());
}

void RollAction::step(float) {
    target_->setPositionX(target_->getPositionX() - speed_);
    if (!twin_) return;
    twin_->setPositionX(twin_->getPositionX() - speed_);

    const float width = target_->getContentSize().width;
    const auto wrap = [&](Node& copy, const Node& other) {
        const float x = copy.getPositionX();
        // For a node placed by its centre, this is when it has left x = 0 behind. With width 100,
        // a copy at -50 goes to the other's x + 100. Placing it by the other one keeps the two
        // exactly one width apart.
        if (speed_ > 0 && x + width <= width / 2) copy.setPositionX(other.getPositionX() + width);
        if (speed_ <= 0 && x - width / 2 >= width) copy.setPositionX(other.getPositionX() - width);
    };
    wrap(*target_, *twin_);
    wrap(*twin_, *target_);
}

}  // namespace zok

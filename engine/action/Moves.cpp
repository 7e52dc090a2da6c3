/*
 * Leads a node along straight lines, jumps and curves. Mover does all the setting of x and y: it
 * notes the start, asks getPoint() for the place on the undisturbed path and adds what others have
 * moved meanwhile. The kinds supply the path and say whether its points count from the start.
 * startWithTarget() must come before each run, as it makes the next update() take a new start.
 */
#include "engine/action/Moves.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Node.h"

namespace engine {

void Mover::startWithTarget(Node* target) {
    ActionInterval::startWithTarget(target);
    moving_ = false;
}

void Mover::update(float t) {
    const Vec2 position = getTarget()->getPosition();
    if (!std::exchange(moving_, true)) {
        start_ = position;
        pushed_ = {};
    } else {
        // If we set x to 10 and find it at 13, others pushed by 3, and every later point shifts by
        // 3.
        pushed_ += position - last_;
    }
    // Points that count from the start get (0, 0) as their start, and the real one is added
    // afterwards. Others get the real start and add nothing.
    const Vec2 origin = countsFromStart() ? start_ : Vec2();
    last_ = origin + getPoint(start_ - origin, t) + pushed_;
    getTarget()->setPosition(last_);
}

// --- straight

MoveTo* MoveTo::create(float seconds, Vec2 end) {
    return autoreleased(new MoveTo(seconds, end));
}

MoveBy* MoveBy::create(float seconds, Vec3 offset) {
    return autoreleased(new MoveBy(seconds, offset));
}

void MoveBy::startWithTarget(Node* target) {
    MoveTo::startWithTarget(target);
    startZ_ = target->getPositionZ();
}

void MoveBy::update(float t) {
    // A move without z leaves it alone, so others may change it meanwhile.
    if (z_ != 0) getTarget()->setPositionZ(startZ_ + z_ * t);
    MoveTo::update(t);
}

// --- jumps

JumpTo* JumpTo::create(float seconds, Vec2 end, float height, int jumps) {
    return autoreleased(new JumpTo(seconds, end, height, jumps));
}

Vec2 JumpTo::getPoint(Vec2 start, float t) const {
    const float jump = t * static_cast<float>(jumps_);
    // The share of the current jump; 4 * f * (1 - f) is 0 at both ends and 1 in the middle. With 2
    // jumps, t = 0.25 is the top of the first.
    const float f = jump - std::floor(jump);
    return start.lerp(end_, t) + Vec2(0, 4 * height_ * f * (1 - f));
}

JumpBy* JumpBy::create(float seconds, Vec2 offset, float height, int jumps) {
    return autoreleased(new JumpBy(seconds, offset, height, jumps));
}

// --- curves

BezierTo* BezierTo::create(float seconds, Vec2 control1, Vec2 control2, Vec2 end) {
    return autoreleased(new BezierTo(seconds, control1, control2, end));
}

Vec2 BezierTo::getPoint(Vec2 start, float t) const {
    const float s = 1 - t;
    return start * (s * s * s) + control1_ * (3 * s * s * t) + control2_ * (3 * s * t * t) +
           end_ * (t * t * t);
}

BezierBy* BezierBy::create(float seconds, Vec2 control1, Vec2 control2, Vec2 end) {
    return autoreleased(new BezierBy(seconds, control1, control2, end));
}

BezierBy* BezierBy::reverse() const {
    // The controls trade places and all points count from the old end: (2, 5), (8, 5), (10, 0)
    // becomes (-2, 5), (-8, 5), (-10, 0).
    return create(getDuration(), control2_ - end_, control1_ - end_, -end_);
}

CardinalSplineTo* CardinalSplineTo::create(float seconds, float tension, std::vector<Vec2> points) {
    if (points.empty()) return nullptr;
    return autoreleased(new CardinalSplineTo(seconds, tension, std::move(points)));
}

Vec2 CardinalSplineTo::getPoint(Vec2, float t) const {
    const int last = static_cast<int>(points_.size()) - 1;
    // Past either end the outermost point stands in for the missing neighbour.
    const auto point = [&](int i) { return points_[static_cast<size_t>(std::clamp(i, 0, last))]; };

    const float place = t * static_cast<float>(last);
    // With 5 points, t = 0.6 is place 2.4: piece 2, share 0.4. At t = 1 the last piece is kept
    // with share 1, which lands on the last point.
    const int i = std::clamp(static_cast<int>(place), 0, std::max(last - 1, 0));
    const float u = place - static_cast<float>(i);
    const float u2 = u * u, u3 = u2 * u;
    const float slack = (1 - tension_) / 2;
    const Vec2 speedHere = (point(i + 1) - point(i - 1)) * slack;
    const Vec2 speedThere = (point(i + 2) - point(i)) * slack;
    return point(i) * (2 * u3 - 3 * u2 + 1) + speedHere * (u3 - 2 * u2 + u) +
           point(i + 1) * (3 * u2 - 2 * u3) + speedThere * (u3 - u2);
}

CardinalSplineBy* CardinalSplineBy::create(float seconds, float tension, std::vector<Vec2> points) {
    if (points.empty()) return nullptr;
    return autoreleased(new CardinalSplineBy(seconds, tension, std::move(points)));
}

CardinalSplineBy* CardinalSplineBy::reverse() const {
    std::vector<Vec2> points(points_.rbegin(), points_.rend());
    // Counts from the old end, so the way back begins at 0: x of 0, 3, 10 becomes 0, -7, -10.
    for (Vec2& point : points) point -= points_.back();
    return create(getDuration(), tension_, std::move(points));
}

}  // namespace engine

/*
 * Scale, rotation and skew run through Tween: it reads the node's value with getValue, settles
 * both ends with getStart and getEnd, and hands each value between them to setValue. The "To"
 * kinds supply reading and writing; their "By" kinds inherit both and work out another end from
 * the start. OrbitCamera does without Tween and computes its angles afresh from t at each update.
 */
#include "engine/action/Transforms.h"

#include "engine/scene/Node.h"

namespace engine {

// --- scale

ScaleTo* ScaleTo::create(float seconds, float x, float y) {
    return autoreleased(new ScaleTo(seconds, {x, y, 1}, Axes::XY));
}

ScaleTo* ScaleTo::create(float seconds, Vec3 factors) {
    return autoreleased(new ScaleTo(seconds, factors, Axes::XYZ));
}

ScaleTo* ScaleTo::createX(float seconds, float x) {
    return autoreleased(new ScaleTo(seconds, {x, 1, 1}, Axes::X));
}

ScaleTo* ScaleTo::clone() const {
    return autoreleased(new ScaleTo(getDuration(), amount_, axes_));
}

Vec3 ScaleTo::getValue() const {
    return {getTarget()->getScaleX(), getTarget()->getScaleY(), getTarget()->getScaleZ()};
}

void ScaleTo::setValue(Vec3 value) {
    // Relies on the order X, XY, XYZ in Axes: each kind writes its own axis and those before it.
    // After createX, y and z are not touched, so their factors of 1 have no effect.
    getTarget()->setScaleX(value.x);
    if (axes_ >= Axes::XY) getTarget()->setScaleY(value.y);
    if (axes_ >= Axes::XYZ) getTarget()->setScaleZ(value.z);
}

ScaleBy* ScaleBy::create(float seconds, float x, float y) {
    return autoreleased(new ScaleBy(seconds, {x, y, 1}, Axes::XY));
}

ScaleBy* ScaleBy::create(float seconds, Vec3 factors) {
    return autoreleased(new ScaleBy(seconds, factors, Axes::XYZ));
}

// Without this override a copy would be a ScaleTo, which ends at the factors themselves.
ScaleBy* ScaleBy::clone() const {
    return autoreleased(new ScaleBy(getDuration(), amount_, axes_));
}

ScaleBy* ScaleBy::reverse() const {
    // A factor is undone by its reciprocal: 2 goes back with 0.5.
    return autoreleased(
        new ScaleBy(getDuration(), {1 / amount_.x, 1 / amount_.y, 1 / amount_.z}, axes_));
}

Vec3 ScaleBy::getEnd(Vec3 start) const {
    return {start.x * amount_.x, start.y * amount_.y, start.z * amount_.z};
}

// --- rotation

RotateTo* RotateTo::create(float seconds, float degrees) {
    return autoreleased(new RotateTo(seconds, {0, 0, degrees}, Axes::Z));
}

RotateTo* RotateTo::create(float seconds, Vec3 degrees) {
    return autoreleased(new RotateTo(seconds, degrees, Axes::XYZ));
}

RotateTo* RotateTo::clone() const {
    return autoreleased(new RotateTo(getDuration(), amount_, axes_));
}

Vec3 RotateTo::getValue() const {
    return getTarget()->getRotation3D();
}

void RotateTo::setValue(Vec3 value) {
    if (axes_ == Axes::Z) {
        getTarget()->setRotation(value.z);
    } else {
        getTarget()->setRotation3D(value);
    }
}

Vec3 RotateTo::getStart(Vec3 value) const {
    // The same direction, written so that it lies at most half a turn from the end.
    const auto nearest = [](float angle, float end) {
        // From 350 to 10 the plain way would be 340 degrees back. The remainder of -340 by 360 is
        // 20, so the start becomes -10 and the node turns 20 forwards.
        return std::abs(end - angle) <= 180 ? angle : end - std::remainder(end - angle, 360.0f);
    };
    return {nearest(value.x, amount_.x), nearest(value.y, amount_.y), nearest(value.z, amount_.z)};
}

RotateBy* RotateBy::create(float seconds, float degrees) {
    return autoreleased(new RotateBy(seconds, {0, 0, degrees}, Axes::Z));
}

RotateBy* RotateBy::create(float seconds, Vec3 degrees) {
    return autoreleased(new RotateBy(seconds, degrees, Axes::XYZ));
}

RotateBy* RotateBy::clone() const {
    return autoreleased(new RotateBy(getDuration(), amount_, axes_));
}

RotateBy* RotateBy::reverse() const {
    return autoreleased(new RotateBy(getDuration(), amount_ * -1, axes_));
}

// --- skew

SkewTo* SkewTo::create(float seconds, float degreesX, float degreesY) {
    return autoreleased(new SkewTo(seconds, {degreesX, degreesY, 0}));
}

Vec3 SkewTo::getValue() const {
    return {getTarget()->getSkewX(), getTarget()->getSkewY(), 0};
}

void SkewTo::setValue(Vec3 value) {
    getTarget()->setSkewX(value.x);
    getTarget()->setSkewY(value.y);
}

SkewBy* SkewBy::create(float seconds, float degreesX, float degreesY) {
    return autoreleased(new SkewBy(seconds, {degreesX, degreesY, 0}));
}

// --- camera

OrbitCamera* OrbitCamera::create(float seconds, Place start, Place change) {
    return autoreleased(new OrbitCamera(seconds, start, change));
}

void OrbitCamera::update(float t) {
    // Sine and cosine share the tilt between the x and y axes: a direction of 0 puts all of it on
    // y, 90 all on x. With angleZ starting at 0 and changing by 90, t = 0.5 gives a tilt of 45.
    // The rotation about z is read and written back.
    const float tilt = start_.angleZ + change_.angleZ * t;
    const float direction = toRadians(start_.angleX + change_.angleX * t);
    getTarget()->setRotation3D(
        {tilt * std::sin(direction), tilt * std::cos(direction), getTarget()->getRotation()});
}

}  // namespace engine

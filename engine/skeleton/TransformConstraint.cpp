/*
 * Makes bones follow a target bone in rotation, place, scale and shear, with a separate share of
 * the mix for each. apply chooses between two ways: blending local poses value by value, or
 * blending world transforms, whose axes are first taken apart into angles and lengths. If relative
 * is set, the target's values are added to the bone's own; otherwise the bone moves towards them.
 */
#include "engine/skeleton/Skeleton.h"

namespace engine::skeleton {

namespace {

float angleOf(Vec2 axis) {
    return toDegrees(axis.angle());
}

Vec2 turned(Vec2 axis, float degrees) {
    return axis.rotated(toRadians(degrees));
}

}  // namespace

// Gives a factor for the present scale, not a new scale. Absolute, with own 2, of 3, added 0 and
// mix 0.5, it is 1.25, which leads to 2.5, halfway. No factor can lift an own scale of 0, so that
// stays.
float TransformConstraint::getScaling(float own, float of, float added, float mix) const {
    if (relative) return 1 + (of - 1 + added) * mix;
    return own == 0 ? 1 : 1 + (of - own + added) * mix / own;
}

void TransformConstraint::follow(Transform& bone, const Transform& target,
                                 const ConstraintPose& mix) const {
    const Vec2 targetX(target.a, target.b), targetY(target.c, target.d);
    // What is added turns the other way beside a mirrored target.
    const float side = targetX.cross(targetY) < 0 ? -1.0f : 1.0f;
    Vec2 axisX(bone.a, bone.b), axisY(bone.c, bone.d), place(bone.tx, bone.ty);

    const float angle = relative ? 0 : angleOf(axisX);
    const float turn = shortWay(angleOf(targetX) + rotation * side - angle) * mix.rotateMix;
    // Both axes turn by the same angle, which keeps the corner between them for the shear step
    // below.
    axisX = turned(axisX, turn);
    axisY = turned(axisY, turn);

    place += (target.apply(Vec2(x, y)) - (relative ? Vec2() : place)) * mix.translateMix;

    const float corner = relative ? 90 : angleOf(axisY) - angleOf(axisX);
    // Relative shear is what the target's corner has beyond a right angle; absolute shear is its
    // difference from the bone's own corner.
    const float shear = angleOf(targetY) - angleOf(targetX) + shearY * side - corner;
    axisY = turned(axisY, shortWay(shear) * mix.shearMix);

    axisX = axisX * getScaling(axisX.length(), targetX.length(), scaleX, mix.scaleMix);
    axisY = axisY * getScaling(axisY.length(), targetY.length(), scaleY, mix.scaleMix);
    bone = {axisX.x, axisX.y, axisY.x, axisY.y, place.x, place.y};
}

void TransformConstraint::follow(BonePose& bone, const BonePose& target,
                                 const ConstraintPose& mix) const {
    const auto blend = [&](float& own, float of, float added, float share) {
        own += (of + added - (relative ? 0 : own)) * share;
    };
    const auto blendAngle = [&](float& own, float of, float added, float share) {
        own += (relative ? of + added : shortWay(of + added - own)) * share;
    };
    blendAngle(bone.rotation, target.rotation, rotation, mix.rotateMix);
    blend(bone.x, target.x, x, mix.translateMix);
    blend(bone.y, target.y, y, mix.translateMix);
    bone.scaleX *= getScaling(bone.scaleX, target.scaleX, scaleX, mix.scaleMix);
    bone.scaleY *= getScaling(bone.scaleY, target.scaleY, scaleY, mix.scaleMix);
    blendAngle(bone.shearY, target.shearY, shearY, mix.shearMix);
}

void TransformConstraint::apply(Skeleton& skeleton, const ConstraintPose& pose) const {
    const Bone& leader = skeleton.getBones()[size_t(target)];
    for (int index : bones) {
        Bone& bone = skeleton.getBones()[size_t(index)];
        if (local) {
            follow(bone.local, leader.local, pose);
            bone.updateWorld();
        } else {
            follow(bone.world, leader.world, pose);
        }
    }
    if (local) return;
    // This waits until the last listed bone has its new world transform, so updateLocal works from
    // final ones, whatever the order of the list.
    for (int index : bones) skeleton.getBones()[size_t(index)].updateLocal();
}

}  // namespace engine::skeleton

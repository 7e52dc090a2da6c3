#include "engine/skeleton/Skeleton.h"

namespace engine::skeleton {

namespace {

// A bone with a negative scale points backwards.
float pointingAngle(const Bone& bone) {
    return bone.local.rotation + bone.local.shearX + (bone.local.scaleX < 0 ? 180 : 0);
}

void turnTo(Bone& bone, float angle, float mix) {
    bone.local.rotation += shortWay(angle - pointingAngle(bone)) * mix;
}

// The way from the bone to a place, as the bone's parent sees it.
Vec2 wayTo(const Bone& bone, Vec2 place) {
    return bone.getParentDirections().inverted().apply(place - bone.getWorldPosition());
}

void stretch(Bone& bone, float factor, bool uniform, float mix) {
    const float scale = 1 + (factor - 1) * mix;
    bone.local.scaleX *= scale;
    if (uniform) bone.local.scaleY *= scale;
}

void pointAt(Bone& bone, Vec2 target, const ConstraintPose& pose, bool uniform) {
    const Vec2 way = wayTo(bone, target);
    if (way == Vec2()) return;
    turnTo(bone, toDegrees(way.angle()), pose.mix);

    const float length = std::abs(bone.data->length * bone.local.scaleX);
    const float distance = way.length();
    const bool resized = distance > length ? pose.stretch != 0 : pose.compress != 0;
    if (resized && length > 0) stretch(bone, distance / length, uniform, pose.mix);
    bone.updateWorld();
}

// Keeps the arm from snapping straight: from `softness` before its full reach on it lags behind
// the target more and more.
float soften(float distance, float reach, float softness) {
    if (distance <= reach - softness) return distance;
    if (distance >= reach + softness) return reach;
    const float left = reach + softness - distance;
    return reach - left * left / (4 * softness);
}

// Bends the lower bone until the hand, its tip, is as far away as the target, and turns the upper
// one until it points there.
void reachFor(Bone& upper, Bone& lower, Vec2 target, const ConstraintPose& pose, bool uniform) {
    // All of this as the upper bone's parent sees it, before the upper bone turns. An uneven scale
    // leads the hand along an ellipse, so the angle is found by halving.
    const Vec2 way = wayTo(upper, target);
    BonePose unturned = upper.local;
    unturned.x = unturned.y = unturned.rotation = 0;
    const Transform upperScale = toTransform(unturned);
    const Vec2 elbow(lower.local.x, lower.local.y);
    const float lowerLength = std::abs(lower.data->length * lower.local.scaleX);
    const auto handAt = [&](float angle) {
        return upperScale.apply(elbow + Vec2(lowerLength, 0).rotated(angle));
    };

    const float straight = elbow.angle();
    const float reach = handAt(straight).length();
    const float distance = soften(way.length(), reach, pose.softness);
    const bool mirrored = upperScale.a * upperScale.d < upperScale.b * upperScale.c;
    const float side = (pose.bendPositive != 0) != mirrored ? 1.0f : -1.0f;
    float angle = straight;
    if (distance < reach) {
        float low = 0, high = kPi;
        for (int step = 0; step < 24; ++step) {
            const float middle = (low + high) / 2;
            angle = straight + side * middle;
            (handAt(angle).length() > distance ? low : high) = middle;
        }
    } else if (pose.stretch != 0 && reach > 0) {
        stretch(upper, way.length() / reach, uniform, pose.mix);
    }

    const float turn = toDegrees(way.angle() - handAt(angle).angle());
    upper.local.rotation += shortWay(turn - upper.local.rotation) * pose.mix;
    if (lowerLength > 0) turnTo(lower, toDegrees(angle), pose.mix);
    upper.updateWorld();
    lower.updateWorld();
}

}  // namespace

void IkConstraint::apply(Skeleton& skeleton, const ConstraintPose& pose) const {
    if (pose.mix == 0) return;
    const auto bone = [&](int index) -> Bone& { return skeleton.getBones()[size_t(index)]; };
    const Vec2 place = bone(target).getWorldPosition();
    if (bones.size() == 1) {
        pointAt(bone(bones[0]), place, pose, uniform);
    } else {
        reachFor(bone(bones[0]), bone(bones[1]), place, pose, uniform);
    }
}

}  // namespace engine::skeleton

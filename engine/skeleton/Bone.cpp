/*
 * Converts between a bone's local values and its world transform, in both directions. takePose
 * starts from the animated pose; after that, a change to local needs updateWorld, and a change to
 * world needs updateLocal. Both read the parent's world without refreshing it, so parents have to
 * be up to date before their children.
 */
#include "engine/skeleton/Bone.h"

namespace engine::skeleton {

namespace {

Vec2 direction(float degrees) {
    return Vec2(1, 0).rotated(toRadians(degrees));
}

float determinant(const Transform& t) {
    return t.a * t.d - t.b * t.c;
}

Transform withoutPlace(Transform t) {
    t.tx = t.ty = 0;
    return t;
}

// Stretches along and across the parent's x axis as the parent does, without turning anything.
Transform stretchOf(const Transform& parent) {
    const Vec2 x(parent.a, parent.b), y(parent.c, parent.d);
    const float along = x.length();
    // Area divided by length leaves out the shear: axes (2, 0) and (1, 3) give 6 / 2 = 3 across.
    // If the x axis has no length, the direction is taken from the y axis.
    const float across = along > 0 ? std::abs(determinant(parent)) / along : y.length();
    const Vec2 axis = along > 0 ? x / along : Vec2(y.y, -y.x).normalized();
    const float mixed = (along - across) * axis.x * axis.y;
    return {along * axis.x * axis.x + across * axis.y * axis.y, mixed, mixed,
            along * axis.y * axis.y + across * axis.x * axis.x, 0,     0};
}

// Right-angled axes of length 1, the first pointing where the parent turns the bone's rotation.
Transform turnOf(const Transform& parent, float rotation, bool reflected) {
    const Vec2 x = withoutPlace(parent).apply(direction(rotation)).normalized();
    // The second axis is a quarter turn from the first, to the other side if the parent mirrors
    // and that is to be kept.
    const float side = reflected && determinant(parent) < 0 ? -1.0f : 1.0f;
    return {x.x, x.y, -x.y * side, x.x * side, 0, 0};
}

}  // namespace

Transform toTransform(const BonePose& p) {
    const Vec2 x = direction(p.rotation + p.shearX);
    // The second axis is this direction turned by 90 degrees, so a shearY of 30 without rotation
    // puts it at 120.
    const Vec2 y = p.shearY == p.shearX ? x : direction(p.rotation + p.shearY);
    return {x.x * p.scaleX, x.y * p.scaleX, -y.y * p.scaleY, y.x * p.scaleY, p.x, p.y};
}

void Bone::takePose() {
    local = pose;
    // Taken anew each time, because updateLocal overwrites it.
    inherit_ = data->inherit;
    updateWorld();
}

Transform Bone::getParentDirections() const {
    if (!parent || inherit_ == Inherit::Nothing) return {};
    return inherit_ == Inherit::Scale ? stretchOf(parent->world) : withoutPlace(parent->world);
}

void Bone::updateWorld() {
    const Transform own = toTransform(local);
    if (!parent) {
        world = own;
        return;
    }
    if (inherit_ == Inherit::All) {
        world = parent->world * own;
        return;
    }
    if (inherit_ == Inherit::Nothing || inherit_ == Inherit::Scale) {
        world = getParentDirections() * own;
    } else {
        BonePose unturned = local;
        // turnOf has used the rotation already; left in, it would count twice.
        unturned.rotation = 0;
        world = turnOf(parent->world, local.rotation, inherit_ == Inherit::RotationAndReflection) *
                toTransform(unturned);
    }
    // What is inherited affects directions alone; the place goes through the whole parent
    // transform in these modes too.
    const Vec2 place = parent->world.apply(Vec2(local.x, local.y));
    world.tx = place.x;
    world.ty = place.y;
}

void Bone::updateLocal() {
    const Transform own = parent ? parent->world.inverted() * world : world;
    const Vec2 x(own.a, own.b);
    // A reflection counts as a negative height.
    const Vec2 y = determinant(own) < 0 ? Vec2(-own.c, -own.d) : Vec2(own.c, own.d);
    local.x = own.tx;
    local.y = own.ty;
    local.rotation = toDegrees(x.angle());
    local.scaleX = x.length();
    local.scaleY = determinant(own) < 0 ? -y.length() : y.length();
    local.shearX = 0;
    local.shearY = shortWay(toDegrees(y.angle() - x.angle()) - 90);
    // The values were found against the whole parent transform, so updateWorld gives the same
    // world back only in this mode.
    inherit_ = Inherit::All;
}

}  // namespace engine::skeleton

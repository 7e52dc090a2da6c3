#pragma once

#include "engine/skeleton/SkeletonData.h"

namespace engine::skeleton {

// One bone of a posed skeleton.
class Bone {
public:
    Bone(const BoneData& data_, Bone* parent_) : data(&data_), parent(parent_) {}

    // As of the last frame, in the node's space, with all constraints. Degrees turn
    // counter-clockwise.
    Vec2 getWorldPosition() const { return {world.tx, world.ty}; }
    float getWorldRotation() const { return toDegrees(std::atan2(world.b, world.a)); }
    float getWorldScaleX() const { return std::hypot(world.a, world.b); }
    float getWorldScaleY() const { return std::hypot(world.c, world.d); }

    const BoneData* data;
    Bone* parent;
    BonePose pose;  // what the animations have set

    // --- while constraints are at work, which leave `pose` alone

    BonePose local;
    Transform world;

    // Starts the frame from the pose.
    void takePose();
    // Finds `world` from `local` and the parent.
    void updateWorld();
    // Finds `local` from `world`, so that the bone follows its parent from where it is now.
    void updateLocal();
    // What the parent does to the bone's directions, for one that inherits its rotation wholly or
    // not at all.
    Transform getParentDirections() const;

private:
    Inherit inherit_ = Inherit::All;
};

// The axes and the place of a bone in its parent.
Transform toTransform(const BonePose& pose);

// The same direction between -180 and 180.
inline float shortWay(float degrees) {
    return std::remainder(degrees, 360.0f);
}

}  // namespace engine::skeleton

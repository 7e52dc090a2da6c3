/*
 * Sets what a timeline changes in a skeleton's pose to its state at a given moment. `apply` finds
 * the last key that has been reached and takes from it either a choice or a row of numbers, which
 * it blends towards the next row along the key's curve. `place` finds where the numbers belong, in
 * the pose and in the setup pose, so `apply` and `reset` need not tell bones from constraints.
 * Numbers replace those in the pose and are not added to them.
 */
#include "engine/skeleton/Animation.h"

#include <numeric>

#include "engine/skeleton/Skeleton.h"

namespace engine::skeleton {

namespace {

// The mix and the softness. The others are switches.
constexpr size_t kBlendedIkValues = 2;

}  // namespace

// What follows these members in their structures belongs to the same timeline.
Timeline::Place Timeline::place(Skeleton& skeleton) const {
    const auto index = size_t(target);
    const auto bone = [&](float BonePose::*member) -> Place {
        Bone& b = skeleton.getBones()[index];
        return {&(b.pose.*member), &(b.data->setup.*member)};
    };
    const auto constraint = [&](float ConstraintPose::*member) -> Place {
        return {&(skeleton.constraintPoses[index].*member),
                &(skeleton.getData()->constraints[index]->setup.*member)};
    };
    switch (kind) {
        case Kind::Rotate:
            return bone(&BonePose::rotation);
        case Kind::Translate:
            return bone(&BonePose::x);
        case Kind::Scale:
            return bone(&BonePose::scaleX);
        case Kind::Shear:
            return bone(&BonePose::shearX);
        case Kind::Color:
        case Kind::TwoColor: {
            Slot& slot = skeleton.getSlots()[index];
            // A timeline of two colours runs on from here into the dark one, four numbers further.
            return {&slot.tint.light.r, &slot.data->setup.light.r};
        }
        case Kind::Deform:
            return {skeleton.deforms[index].data(), skeleton.getData()->deforms[index].data()};
        case Kind::Ik:
            return constraint(&ConstraintPose::mix);
        case Kind::Transform:
        case Kind::PathMix:
            return constraint(&ConstraintPose::rotateMix);
        case Kind::PathPosition:
            return constraint(&ConstraintPose::position);
        case Kind::PathSpacing:
            return constraint(&ConstraintPose::spacing);
        case Kind::Attachment:
        case Kind::DrawOrder:
        case Kind::Event:
            break;
    }
    return {nullptr, nullptr};
}

void Timeline::choose(Skeleton& skeleton, size_t key) const {
    if (kind == Kind::Attachment) {
        skeleton.choose(skeleton.getSlots()[size_t(target)], choices[key]);
    } else {
        // Each key has one number for every slot: with 3 slots, key 2 begins at choice 6.
        const auto first = choices.begin() + std::ptrdiff_t(key * skeleton.drawOrder.size());
        std::copy_n(first, skeleton.drawOrder.size(), skeleton.drawOrder.begin());
    }
}

void Timeline::reset(Skeleton& skeleton) const {
    if (kind == Kind::Attachment) {
        Slot& slot = skeleton.getSlots()[size_t(target)];
        skeleton.choose(slot, slot.data->setupChoice);
    } else if (kind == Kind::DrawOrder) {
        // In the setup pose each slot is drawn at its own number: 0, 1, 2 and so on.
        std::iota(skeleton.drawOrder.begin(), skeleton.drawOrder.end(), 0);
    } else if (kind != Kind::Event) {
        const Place pose = place(skeleton);
        std::copy_n(pose.setup, width, pose.now);
    }
}

void Timeline::apply(Skeleton& skeleton, float time, bool first) const {
    if (kind == Kind::Event) return;
    // The first key later than `time`. With keys at 0, 1 and 2, time 1 gives 2, so the key at 1
    // already holds; of several keys at one time the last counts.
    const auto next = size_t(std::upper_bound(times.begin(), times.end(), time) - times.begin());
    if (next == 0) {
        // Before its first key a timeline says nothing yet.
        if (first) reset(skeleton);
        return;
    }
    const size_t key = next - 1;
    if (kind == Kind::Attachment || kind == Kind::DrawOrder) {
        return choose(skeleton, key);
    }

    // The next key is strictly later than this one, so the divisor is above 0. Between keys at 1
    // and 3, time 1.5 is a share of 0.25. The last key holds from then on.
    const float way =
        next == times.size() ? 0 : curves[key].at((time - times[key]) / (times[next] - times[key]));
    const float* from = values.data() + key * width;
    // Behind the last row there is none to point to; with a share of 0 the same row serves as both
    // ends.
    const float* to = way == 0 ? from : from + width;
    float* now = place(skeleton).now;
    const size_t blended = kind == Kind::Ik ? kBlendedIkValues : width;
    for (size_t i = 0; i < blended; ++i) now[i] = from[i] + (to[i] - from[i]) * way;
    // Switches cannot be blended, so they keep the earlier key's state until the next key is
    // reached.
    std::copy(from + blended, from + width, now + blended);
}

}  // namespace engine::skeleton

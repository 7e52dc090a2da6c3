#pragma once

namespace cc {

// The numbers under which tutorials name the types of their steps.
enum TeachType {
    kTapTeach,
    kDragTeach,
    kWaitTeach,           // for so many frames
    kDimmingActionTeach,  // on the dimming that is there
    kDimmingInTeach,      // likewise, but it makes one if need be
};

void registerUIDefaultTeachType();

}  // namespace cc

#pragma once

#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/skeleton/KeyCurve.h"

namespace engine::skeleton {

class Skeleton;

// Something that an animation reports at a moment. Those of an animation have the values of their
// key; the one that the skeleton data knows by name has the usual ones.
struct Event : Ref {
    std::string name;
    int intValue = 0;
    float floatValue = 0;
    std::string stringValue;
    std::string audioPath;  // the sound that goes with it, if any
    float volume = 1;
    float balance = 0;
};

// What an animation does to one thing over time.
struct Timeline {
    // The game knows these by their numbers.
    enum class Kind {
        Rotate,
        Translate,
        Scale,
        Shear,
        Attachment,
        Color,
        Deform,
        Event,
        DrawOrder,
        Ik,
        Transform,
        PathPosition,
        PathSpacing,
        PathMix,
        TwoColor
    };

    Kind kind = Kind::Event;
    int target = 0;    // the bone, slot, constraint or list of moved vertices
    int slot = -1;     // the slot that it changes, if any
    int property = 0;  // the same for all timelines that change the same thing

    std::vector<float> times;  // of the keys, ascending
    // From each key on.
    std::vector<KeyCurve> curves;
    // So many for each key: the values that the pose gets, not what is added to the setup pose.
    size_t width = 0;
    std::vector<float> values;
    // Attachments: one for each key, as the slot numbers them. Draw orders: all slots for each key.
    std::vector<int> choices;
    std::vector<RefPtr<Event>> events;

    // Changes the pose to that of a moment. `first` says that nothing has changed the same thing in
    // this pose yet: before the first key it then has its place in the setup pose.
    void apply(Skeleton& skeleton, float time, bool first) const;
    // Puts what it changes back to the setup pose.
    void reset(Skeleton& skeleton) const;

private:
    struct Place {
        float* now;
        const float* setup;
    };
    Place place(Skeleton& skeleton) const;
    void choose(Skeleton& skeleton, size_t key) const;
};

struct Animation : Ref {
    std::string name;
    float duration = 0;  // seconds
    std::vector<Timeline> timelines;
};

}  // namespace engine::skeleton

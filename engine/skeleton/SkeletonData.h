#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Lists.h"
#include "engine/skeleton/Animation.h"
#include "engine/skeleton/Attachment.h"
#include "engine/skeleton/Constraint.h"

namespace engine::skeleton {

class Atlas;

// How a bone lies in its parent. Degrees turn counter-clockwise.
struct BonePose {
    float x = 0, y = 0;
    float rotation = 0;
    float scaleX = 1, scaleY = 1;
    float shearX = 0, shearY = 0;
};

// What a bone takes over from its parent, besides the place.
enum class Inherit { All, Nothing, Scale, RotationAndReflection, Rotation };

struct BoneData {
    std::string name;
    int parent = -1;  // comes earlier in the list
    float length = 0;
    BonePose setup;
    Inherit inherit = Inherit::All;
    bool onlyInSkins = false;
};

// Light parts of a picture are multiplied by one colour, dark ones go towards the other.
struct Tint {
    Color4F light;
    Color4F dark{0, 0, 0, 1};
};

enum class SlotBlend { Normal, Additive, Multiply, Screen };

struct SlotData {
    std::string name;
    int bone = 0;
    std::vector<std::string> choices;  // the names of all attachments that it can get
    int setupChoice = -1;
    Tint setup;
    bool twoColored = false;
    SlotBlend blend = SlotBlend::Normal;
};

struct Skin {
    std::string name;
    // By slot, then by the number that the slot gives to the name; null where the skin has none.
    std::vector<std::vector<Attachment*>> attachments;
    // What exists only while the skin is worn.
    std::vector<int> bones;
    std::vector<int> constraints;

    Attachment* find(size_t slot, int choice) const {
        const auto& own = attachments[slot];
        return hasIndex(own, choice) ? own[size_t(choice)] : nullptr;
    }
};

// What a skeleton file holds. Shared by all skeletons that are made from it, and not changed after
// reading.
class SkeletonData : public Ref {
public:
    // Null, with a log line, when the file is missing or holds no skeleton. Smaller faults are
    // logged and left out. Lengths are multiplied by `scale`.
    static SkeletonData* createFromFile(const std::string& file, const Atlas* atlas,
                                        float scale = 1);
    // `name` is for log lines.
    static SkeletonData* createFromText(const std::string& json, const std::string& name,
                                        const Atlas* atlas, float scale = 1);

    // Null or -1 when there is none of that name.
    Animation* findAnimation(const std::string& name) const;
    Event* findEvent(const std::string& name) const;
    const Skin* findSkin(const std::string& name) const;
    int findBone(const std::string& name) const;
    int findSlot(const std::string& name) const;

    std::string name;  // for log lines
    Size size;
    std::vector<BoneData> bones;
    std::vector<SlotData> slots;                           // in the order of drawing
    std::vector<std::unique_ptr<Constraint>> constraints;  // in the order of applying
    std::vector<Skin> skins;                               // the first is "default"
    std::vector<RefPtr<Event>> events;
    std::vector<RefPtr<Animation>> animations;

    std::vector<std::unique_ptr<Attachment>> attachments;  // of all skins
    std::vector<std::vector<float>> deforms;  // zeros, as many as the attachment has coordinates
    int propertyCount = 0;                    // how many things its timelines can change
};

}  // namespace engine::skeleton

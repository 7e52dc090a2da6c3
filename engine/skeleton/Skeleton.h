#pragma once

#include "engine/skeleton/Bone.h"

namespace engine::skeleton {

// One slot of a posed skeleton.
struct Slot {
    const SlotData* data = nullptr;
    int index = 0;
    const Bone* bone = nullptr;
    Tint tint;
    int choice = -1;                         // of the slot's attachment names
    const Attachment* attachment = nullptr;  // null when the skins have none of that name
};

// A skeleton in a pose. Many can share their data.
class Skeleton {
public:
    explicit Skeleton(SkeletonData* data);
    Skeleton(const Skeleton&) = delete;
    Skeleton& operator=(const Skeleton&) = delete;

    SkeletonData* getData() const { return data_.get(); }

    // The root comes first.
    std::vector<Bone>& getBones() { return bones_; }
    std::vector<Slot>& getSlots() { return slots_; }
    // Null when there is none of that name.
    Bone* findBone(const std::string& name);
    Slot* findSlot(const std::string& name);

    // Exchanges all attachments by their names. False for an unknown name, which changes nothing.
    bool setSkin(const std::string& name);
    const Skin* getSkin() const { return skin_; }
    void setToSetupPose();

    // -1 mirrors it.
    void setScaleX(float scale);
    void setScaleY(float scale);
    float getScaleX() const { return scale_.x; }
    float getScaleY() const { return scale_.y; }

    // The time that it has been played for; nothing here goes by it.
    float getTime() const { return float(time_); }
    void addTime(float seconds) { time_ += seconds; }

    // Places the bones, which is due after every change of the pose.
    void updateWorld();
    void updateWorldIfChanged() {
        if (changed_) updateWorld();
    }
    void markChanged() { changed_ = true; }

    // The attachment's vertices where the slot's bone, or its own bones, have them now.
    void getWorldVertices(const Slot& slot, const Attachment& attachment,
                          std::vector<Vec2>& result) const;

    // --- what animations set

    void choose(Slot& slot, int choice);

    std::vector<ConstraintPose> constraintPoses;  // in the order of the data
    std::vector<std::vector<float>> deforms;
    std::vector<int> drawOrder;  // of slots

private:
    const Attachment* findAttachment(const Slot& slot) const;
    // Whether a bone or a constraint exists with the skin of the moment.
    bool isWorn(bool onlyInSkins, const std::vector<int> Skin::*list, size_t index) const;

    RefPtr<SkeletonData> data_;
    std::vector<Bone> bones_;
    std::vector<Slot> slots_;
    const Skin* skin_ = nullptr;
    Vec2 scale_{1, 1};
    double time_ = 0;
    bool changed_ = true;
};

}  // namespace engine::skeleton

/*
 * Keeps the changing state of one skeleton: the poses of bones and constraints, the slots with
 * their attachments, the draw order and the deforms. `setToSetupPose` fills all this from the
 * data, `updateWorld` turns the poses into world transforms, and `getWorldVertices` uses those to
 * place an attachment. After a change of pose, `updateWorld` must therefore run before vertices
 * are asked for. Bones and slots point into the data, whose lists must not change meanwhile.
 */
#include "engine/skeleton/Skeleton.h"

namespace engine::skeleton {

Skeleton::Skeleton(SkeletonData* data) : data_(data) {
    // Children and slots keep pointers to the bones, which would dangle if the list had to grow. A
    // parent is already there when its child is built, because it comes first in the data.
    bones_.reserve(data->bones.size());
    for (const BoneData& bone : data->bones) {
        bones_.emplace_back(bone, bone.parent < 0 ? nullptr : &bones_[size_t(bone.parent)]);
    }
    for (const SlotData& slot : data->slots) {
        slots_.emplace_back();
        slots_.back().data = &slot;
        slots_.back().index = int(slots_.size()) - 1;
        slots_.back().bone = &bones_[size_t(slot.bone)];
    }
    setToSetupPose();
}

Bone* Skeleton::findBone(const std::string& name) {
    const int index = data_->findBone(name);
    return index < 0 ? nullptr : &bones_[size_t(index)];
}

Slot* Skeleton::findSlot(const std::string& name) {
    const int index = data_->findSlot(name);
    return index < 0 ? nullptr : &slots_[size_t(index)];
}

// --- skins

bool Skeleton::isWorn(bool onlyInSkins, const std::vector<int> Skin::*list, size_t index) const {
    if (!onlyInSkins) return true;
    // Without a skin, whatever belongs only to skins is off.
    if (!skin_) return false;
    const std::vector<int>& worn = skin_->*list;
    return std::find(worn.begin(), worn.end(), int(index)) != worn.end();
}

const Attachment* Skeleton::findAttachment(const Slot& slot) const {
    const auto index = size_t(slot.index), bone = size_t(slot.data->bone);
    // A bone that is not worn hides the attachments of its slots.
    if (!isWorn(data_->bones[bone].onlyInSkins, &Skin::bones, bone)) return nullptr;
    const Attachment* own = skin_ ? skin_->find(index, slot.choice) : nullptr;
    // What the skin in use lacks comes from the first skin, so the data must hold at least one.
    return own ? own : data_->skins.front().find(index, slot.choice);
}

void Skeleton::choose(Slot& slot, int choice) {
    slot.choice = choice;
    slot.attachment = findAttachment(slot);
}

bool Skeleton::setSkin(const std::string& name) {
    const Skin* skin = data_->findSkin(name);
    if (!skin) return false;
    skin_ = skin;
    // The choices stay; only the attachments behind them are looked up again. An unknown skin name
    // has returned before and changed nothing.
    for (Slot& slot : slots_) choose(slot, slot.choice);
    changed_ = true;
    return true;
}

// --- pose

void Skeleton::setToSetupPose() {
    for (Bone& bone : bones_) bone.pose = bone.data->setup;
    drawOrder.clear();
    for (Slot& slot : slots_) {
        slot.tint = slot.data->setup;
        choose(slot, slot.data->setupChoice);
        drawOrder.push_back(slot.index);
    }
    constraintPoses.clear();
    // One pose for each constraint at the same position, by which `updateWorld` pairs them.
    for (const auto& constraint : data_->constraints) constraintPoses.push_back(constraint->setup);
    deforms = data_->deforms;
    changed_ = true;
}

void Skeleton::setScaleX(float scale) {
    scale_.x = scale;
    changed_ = true;
}

void Skeleton::setScaleY(float scale) {
    scale_.y = scale;
    changed_ = true;
}

void Skeleton::updateWorld() {
    changed_ = false;
    // Parents come before their children here too, so a bone can build on its parent's new
    // transform.
    for (Bone& bone : bones_) bone.takePose();
    for (size_t i = 0; i < constraintPoses.size(); ++i) {
        const Constraint& constraint = *data_->constraints[i];
        if (!isWorn(constraint.onlyInSkins, &Skin::constraints, i)) continue;
        constraint.apply(*this, constraintPoses[i]);
        // The constraint has moved its own bones; those below them must follow before the next
        // constraint looks at them.
        for (int follower : constraint.followers) bones_[size_t(follower)].updateWorld();
    }
    // Last, so that a mirrored skeleton is the mirror image in every respect.
    if (scale_ == Vec2(1, 1)) return;
    // Multiplied from the left, it scales the finished picture, positions included, and the
    // constraints have worked without it.
    const Transform scale{scale_.x, 0, 0, scale_.y, 0, 0};
    for (Bone& bone : bones_) bone.world = scale * bone.world;
}

void Skeleton::getWorldVertices(const Slot& slot, const Attachment& attachment,
                                std::vector<Vec2>& result) const {
    // An attachment that moves like another takes that one's deform; a negative number means that
    // there is none.
    const int deform = (attachment.movesLike ? attachment.movesLike : &attachment)->deform;
    const float* moved = deform < 0 ? nullptr : deforms[size_t(deform)].data();
    // Steps through the offsets, so it must be called just once for each point and in their order.
    // The offset is added before the bone's transform and turns with the bone.
    const auto next = [&moved](Vec2 point) {
        if (!moved) return point;
        moved += 2;
        return point + Vec2(moved[-2], moved[-1]);
    };
    result.clear();
    if (!attachment.isWeighted()) {
        for (Vec2 vertex : attachment.vertices)
            result.push_back(slot.bone->world.apply(next(vertex)));
        return;
    }
    const Influence* influence = attachment.influences.data();
    // With weights there is an offset for each influence, not for each vertex: counts of 2 and 1
    // use three pairs. The vertex is the weighted sum of where each of its bones would put it.
    for (int count : attachment.influenceCounts) {
        Vec2 place;
        for (; count > 0; --count, ++influence) {
            const Transform& world = bones_[size_t(influence->bone)].world;
            place += world.apply(next(influence->point)) * influence->weight;
        }
        result.push_back(place);
    }
}

}  // namespace engine::skeleton

#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "engine/skeleton/SkeletonNode.h"

namespace cc {

class ClippingNode;

// A skeleton that can carry nodes. What hangs in a slot follows the slot's bone and fades with the
// slot, is drawn right above its picture, and is cut by the skeleton's clipping attachments.
//
// Slots are named by their index, their name or themselves.
class SkeletonAnimation : public engine::SkeletonNode {
public:
    using Slot = engine::skeleton::Slot;

    // See `SkeletonNode`.
    static SkeletonAnimation* createWithData(engine::skeleton::SkeletonData* data,
                                             bool ownsData = false);
    static SkeletonAnimation* createWithJsonFile(const std::string& json, const std::string& atlas,
                                                 float scale = 1);
    ~SkeletonAnimation() override;

    const engine::skeleton::Skin* findSkin(const std::string& name) const;
    engine::skeleton::Event* findEvent(const std::string& name) const;

    // The seconds that the node's own clock has counted.
    float getTime() const;
    // Plays on by so many seconds at once.
    void setTime(float seconds) { update(seconds); }
    // What loops on the track ends after this pass.
    void breakTrack(int track);
    // From now on the track plays the other way, beginning at that end.
    void reverseAnimation(int track);

    // --- nodes in slots. Null for a slot that the skeleton lacks.

    // Whatever is added to this node hangs in the slot. Made at the first call.
    Node* getSlotNode(int slot);
    Node* getSlotNode(const std::string& slot) { return getSlotNode(indexOf(slot)); }
    Node* getSlotNode(const Slot* slot) { return getSlotNode(indexOf(slot)); }
    // Null also when nobody has asked for it yet.
    Node* findSlotNode(int slot) const;
    Node* findSlotNode(const std::string& slot) const { return findSlotNode(indexOf(slot)); }
    Node* findSlotNode(const Slot* slot) const { return findSlotNode(indexOf(slot)); }
    Node* getNodeWithSlot(const std::string& slot) { return getSlotNode(slot); }
    Node* findNodeWithSlot(const Slot* slot) const { return findSlotNode(slot); }
    // Draws what hangs in the slot, at the slot's bone.
    void drowSlotNode(Renderer* renderer, const Transform& transform, uint32_t flags,
                      const Slot& slot);
    void removeSlotNode(int slot);
    void removeSlotNode(const std::string& slot) { removeSlotNode(indexOf(slot)); }
    void removeSlotNode(const Slot* slot) { removeSlotNode(indexOf(slot)); }
    // The parent of the slot's node, which clips it and can stop doing so.
    ClippingNode* getClipNode(int slot);
    ClippingNode* findClipNode(int slot) const;
    // A stencil in the shape of the outline.
    static Node* createStencil(const std::vector<Vec2>& outline);

    // --- for those who make animations

    // Logs the track and the name when two tracks change the same slots: each needs slots above
    // those of the tracks before.
    void checkTrackIndex(int track, const std::string& name) const;
    static int timelineType(const engine::skeleton::Timeline& timeline) {
        return static_cast<int>(timeline.kind);
    }

    void onEnter() override;
    void onExit() override;
    void onEnterTransitionDidFinish() override;
    void onExitTransitionDidStart() override;
    void cleanup() override;
    void setCameraMask(unsigned short mask, bool applyToChildren = true) override;

protected:
    // Events with a sound do not reach the listeners.
    void onNotice(Notice::Type type, TrackEntry* entry, engine::skeleton::Event* event) override;
    void drawAbove(const Slot& slot, Renderer* renderer, const Transform& transform) override;

private:
    int indexOf(const std::string& slot) const { return getData()->findSlot(slot); }
    static int indexOf(const Slot* slot) { return slot ? slot->index : -1; }
    template <class Function>
    void forEachClipNode(Function function);
    void clipStart(const Slot& slot);

    // By slot. They stand in no child list, because they are drawn between the pictures.
    std::vector<RefPtr<ClippingNode>> clipNodes_;
    bool transitionFinished_ = false;
    std::map<std::string, int> sounds_;  // from the file to what plays it
};

}  // namespace cc

#pragma once

#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "engine/base/Ref.h"

namespace cc {

class SkeletonAnimation;

// A node that shows a skeleton, and can hang other nodes into its slots. They are named by their
// slot; without a skeleton or a slot of that name there are none.
class SkeletonHolder {
public:
    // May be null.
    SkeletonAnimation* getSkeleton() const { return skeleton_; }

    // False when it has no place to go to.
    bool addSlotChild(const std::string& slot, Node* node);
    // The one that was added first, or null.
    Node* getSlotChild(const std::string& slot) const;
    std::vector<RefPtr<Node>> getSlotChildren(const std::string& slot) const;
    void removeSlotChild(const std::string& slot, bool cleanup) { shiftSlotChild(slot, cleanup); }
    // Removes the first one and gives it back; it lives to the end of the frame.
    Node* shiftSlotChild(const std::string& slot, bool cleanup);
    void removeSlotAllChildren(const std::string& slot, bool cleanup);

protected:
    ~SkeletonHolder() = default;

    SkeletonAnimation* skeleton_ = nullptr;

private:
    Node* findSlotNode(const std::string& slot) const;
};

}  // namespace cc

/*
 * Adds, finds and removes nodes in a skeleton's slots, where adding goes through getSlotNode and
 * lookups and removals go through findSlotNode, which gives null without a skeleton.
 */
#include "zokCore/component/baseAniplayer/SkeletonHolder.h"

#include "zokCore/component/baseAniplayer/SkeletonAnimation.h"

namespace cc {

Node* SkeletonHolder::findSlotNode(const std::string& slot) const {
    return skeleton_ ? skeleton_->findSlotNode(slot) : nullptr;
}

bool SkeletonHolder::addSlotChild(const std::string& slot, Node* node) {
    Node* parent = skeleton_ && node ? skeleton_->getSlotNode(slot) : nullptr;
    if (parent) parent->addChild(node);
    return parent;
}

Node* SkeletonHolder::getSlotChild(const std::string& slot) const {
    const auto children = getSlotChildren(slot);
    // The copied list lets go of its references on return, so the plain pointer relies on the
    // slot's node still holding the child.
    return children.empty() ? nullptr : children[0].get();
}

std::vector<RefPtr<Node>> SkeletonHolder::getSlotChildren(const std::string& slot) const {
    const Node* parent = findSlotNode(slot);
    return parent ? parent->getChildren() : std::vector<RefPtr<Node>>();
}

Node* SkeletonHolder::shiftSlotChild(const std::string& slot, bool cleanup) {
    // Fetched before the removal, because afterwards the slot would give the next child instead.
    Node* child = getSlotChild(slot);
    if (child) child->removeFromParentAndCleanup(cleanup);
    return child;
}

void SkeletonHolder::removeSlotAllChildren(const std::string& slot, bool cleanup) {
    if (Node* parent = findSlotNode(slot)) parent->removeAllChildren(cleanup);
}

}  // namespace cc

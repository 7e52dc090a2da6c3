/*
 * Draws its children cut by the stencil, or, with stencilEnabled off, skips the clipping base
 * class and visits as a plain Node, which leaves the stencil set.
 */
#include "zokCore/component/baseAniplayer/ClippingNode.h"

namespace cc {

ClippingNode* ClippingNode::create(engine::Node* stencil) {
    auto* node = CreateT::create();
    node->setStencil(stencil);
    return node;
}

void ClippingNode::visit(engine::Renderer* renderer, const engine::Transform& parentTransform,
                         uint32_t parentFlags) {
    if (stencilEnabled) {
        engine::ClippingNode::visit(renderer, parentTransform, parentFlags);
    } else {
        Node::visit(renderer, parentTransform, parentFlags);
    }
}

}  // namespace cc

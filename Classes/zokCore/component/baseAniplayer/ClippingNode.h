#pragma once

#include "engine/draw/ClippingNode.h"
#include "zokCore/component/CreateT.h"

namespace cc {

// A clip that can be switched off: then all of its children can be seen.
class ClippingNode : public CreateT<ClippingNode, engine::ClippingNode> {
public:
    static ClippingNode* create(engine::Node* stencil = nullptr);

    bool stencilEnabled = true;

    void visit(engine::Renderer* renderer, const engine::Transform& parentTransform,
               uint32_t parentFlags) override;
};

}  // namespace cc

#pragma once

#include "engine/draw/GLProgram.h"
#include "engine/scene/Node.h"

namespace engine {

// Shows its children only where a stencil, which is a node with its own tree, shows anything; or,
// inverted, only where it does not. Without a stencil they are drawn in full.
class ClippingNode : public Node {
public:
    static ClippingNode* create(Node* stencil = nullptr);
    ~ClippingNode() override;

    // Works from the next frame on. The stencil runs its actions and updates while this node does.
    void setStencil(Node* stencil);
    Node* getStencil() const { return stencil_.get(); }

    // What of the stencil is above this alpha counts; 1 stands for its whole shape.
    void setAlphaThreshold(float threshold) { alphaThreshold_ = threshold; }
    void setInverted(bool inverted) { inverted_ = inverted; }

    void onEnter() override;
    void onExit() override;
    void cleanup() override;
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags) override;

private:
    // Leaves out what is not above the threshold; null when everything counts.
    GLProgramState* getAlphaTest();

    RefPtr<Node> stencil_;
    RefPtr<GLProgramState> alphaTest_;
    float alphaThreshold_ = 1;
    bool inverted_ = false;
};

// Cuts what its children draw to its own rectangle, the content size.
class ClippingView : public Node {
public:
    static ClippingView* create(Size size);
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags) override;
    bool cutsOff(Vec2 worldPoint) const override;
};

}  // namespace engine

/*
 * Turns clipping into nodes on top of clipToShape and clipToRect. The stencil of a ClippingNode is
 * not among its children, so entering, leaving, cleaning up and visiting are passed on to it by
 * hand. Each visit draws the stencil as the shape and then the node's own tree as the content.
 */
#include "engine/draw/ClippingNode.h"

#include "engine/draw/Clip.h"
#include "engine/draw/Renderer.h"

namespace engine {

namespace {

// Only the discard matters to the clip: a discarded pixel leaves the stencil bit alone, and
// colours are masked off while a shape is drawn.
GLProgram* alphaTestProgram() {
    return GLProgram::getShared("AlphaTest", R"(
uniform float u_threshold;

void main() {
    float alpha = v_color.a * texture2D(u_texture, v_texCoord).a;
    if (alpha <= u_threshold) discard;
    gl_FragColor = vec4(alpha);
}
)");
}

}  // namespace

ClippingNode* ClippingNode::create(Node* stencil) {
    auto* node = autoreleased(new ClippingNode);
    node->setStencil(stencil);
    return node;
}

ClippingNode::~ClippingNode() {
    // Others may still hold the stencil, which must not keep a pointer to a parent that is gone.
    if (stencil_) stencil_->setParent(nullptr);
}

void ClippingNode::setStencil(Node* stencil) {
    if (stencil_ == stencil) return;
    // Holds the old stencil until the end, since the member may have been its last owner.
    const RefPtr<Node> old = std::exchange(stencil_, stencil);
    if (old) {
        if (old->isInRunningTree()) old->onExit();
        old->cleanup();
        old->setParent(nullptr);
    }
    if (!stencil) return;
    stencil->setParent(this);
    if (isInRunningTree()) stencil->onEnter();
}

void ClippingNode::onEnter() {
    Node::onEnter();
    // A stencil that setStencil has already entered must not enter twice.
    if (stencil_ && !stencil_->isInRunningTree()) stencil_->onEnter();
}

void ClippingNode::onExit() {
    Node::onExit();
    if (stencil_ && stencil_->isInRunningTree()) stencil_->onExit();
}

void ClippingNode::cleanup() {
    Node::cleanup();
    if (stencil_) stencil_->cleanup();
}

void ClippingNode::visit(Renderer* renderer, const Transform& parentTransform,
                         uint32_t parentFlags) {
    if (!isVisible()) return;
    // Takes the parent's transform, as Node::visit adds the node's own; the stencil below needs
    // both multiplied.
    const auto drawContent = [&] { Node::visit(renderer, parentTransform, parentFlags); };
    if (!stencil_) return drawContent();

    const auto drawStencil = [&] {
        GLProgramState* before = renderer->setProgramStateForAll(getAlphaTest());
        stencil_->visit(renderer, parentTransform * getNodeToParentTransform(), kTransformChanged);
        renderer->setProgramStateForAll(before);
    };
    clipToShape(renderer, getEffectiveGlobalZOrder(),
                inverted_ ? ClipSide::Outside : ClipSide::Inside, drawStencil, drawContent);
}

GLProgramState* ClippingNode::getAlphaTest() {
    if (alphaThreshold_ >= 1 || !hasGLContext()) return nullptr;
    if (!alphaTest_) alphaTest_ = GLProgramState::create(alphaTestProgram());
    // Set on each visit, so a changed threshold reaches a state that was made earlier.
    alphaTest_->setUniformFloat("u_threshold", alphaThreshold_);
    return alphaTest_.get();
}

ClippingView* ClippingView::create(Size size) {
    auto* view = autoreleased(new ClippingView);
    view->setContentSize(size);
    return view;
}

void ClippingView::visit(Renderer* renderer, const Transform& parentTransform,
                         uint32_t parentFlags) {
    if (!isVisible()) return;
    clipToRect(renderer, getEffectiveGlobalZOrder(), parentTransform * getNodeToParentTransform(),
               Rect({}, getContentSize()),
               [&] { Node::visit(renderer, parentTransform, parentFlags); });
}

bool ClippingView::cutsOff(Vec2 worldPoint) const {
    return !Rect({}, getContentSize()).contains(convertToNodeSpace(worldPoint));
}

}  // namespace engine

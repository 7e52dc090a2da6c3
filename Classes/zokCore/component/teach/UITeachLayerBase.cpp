/*
 * Hands the frame update and three touch callbacks on to the object behind tutorials(), passing
 * this layer along, and counts frames around that call. The constructor ties the touch listener,
 * the update and the inverted clip to the layer. Leaving the scene and being destroyed both end
 * the tutorial through the same check, so whichever comes second finds nothing left to clear.
 */
#include "zokCore/component/teach/UITeachLayerBase.h"

#include "engine/input/EventDispatcher.h"
#include "zokCore/component/baseAniplayer/ClippingNode.h"
#include "zokCore/component/teach/TeachManager.h"

namespace cc {

UITeachLayerBase::UITeachLayerBase()
    : stencilNode_(Node::create()), clipNode_(ClippingNode::create()) {
    setUIElementName("_teach", "_teach");
    touchListener_ = TouchListener::createFor(this);
    touchListener_->setSwallowTouches(true);
    getEventDispatcher()->addListener(touchListener_.get(), this);
    scheduleUpdate();

    addChild(clipNode_);
    clipNode_->setInverted(true);
    clipNode_->setAlphaThreshold(0.5f);
    clipNode_->setStencil(stencilNode_);
}

// Its scene may go without ever having been shown.
UITeachLayerBase::~UITeachLayerBase() {
    endOwnTutorial();
}

void UITeachLayerBase::onExit() {
    CreateT::onExit();
    endOwnTutorial();
}

void UITeachLayerBase::endOwnTutorial() {
    // A layer that goes late must not end a tutorial that already belongs to another layer.
    if (tutorials().teachLayer() == this) tutorials().clear();
}

float UITeachLayerBase::getDataValueByName(const std::string& name) const {
    const auto found = dataValues_.find(name);
    return found == dataValues_.end() ? 0 : found->second;
}

void UITeachLayerBase::changeDataValueByName(const std::string& name, float amount) {
    const auto found = dataValues_.find(name);
    if (found != dataValues_.end()) found->second += amount;
}

void UITeachLayerBase::update(float seconds) {
    // Read before the call below, which may move on to another step: if it goes from 2 to 3,
    // stepFrames_ stays as it is.
    const int step = tutorials().stepIndex();
    tutorials().update(this, seconds);
    ++totalFrames_;
    // A step that has begun just now still has its frame 0 before it.
    if (tutorials().stepIndex() == step) ++stepFrames_;
}

bool UITeachLayerBase::onTouchBegan(Touch* touch, Event* event) {
    return tutorials().doTouchBegan(this, touch, event);
}

void UITeachLayerBase::onTouchMoved(Touch* touch, Event* event) {
    tutorials().doTouchMoved(this, touch, event);
}

void UITeachLayerBase::onTouchEnded(Touch* touch, Event* event) {
    tutorials().doTouchEnded(this, touch, event);
}

}  // namespace cc

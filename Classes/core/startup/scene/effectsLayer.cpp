/*
 * Plays a short animation where a touch begins. init() registers one listener for the layer, whose
 * callback leads to onTouchBegan(); there the mark is made once, then moved and restarted for
 * later touches.
 */
#include "core/startup/scene/effectsLayer.h"

#include "engine/input/EventDispatcher.h"
#include "zokCore/component/baseAniplayer/Spine.h"

effectsLayer* effectsLayer::create() {
    return engine::create<effectsLayer>();
}

bool effectsLayer::init() {
    creatEffcetLayer();
    return true;
}

void effectsLayer::creatEffcetLayer() {
    TouchListener* touches = TouchListener::create();
    touches->onTouchBegan = [this](Touch* touch, Event* event) {
        return onTouchBegan(touch, event);
    };
    getEventDispatcher()->addListener(touches, this);
}

bool effectsLayer::onTouchBegan(Touch* touch, Event*) {
    if (!mark_) {
        mark_ = cc::Spine::create("dianji");
        // mark_ stays null on failure, so the next touch tries again.
        if (!mark_) return false;
        addChild(mark_);
        // Not a frame later, when it may mark another touch already.
        mark_->getSkeleton()->setCompleteListener([this](auto*) { mark_->setVisible(false); });
    }
    mark_->setVisible(true);
    mark_->setAnimation(0, "7", false);
    mark_->setPosition(touch->getLocation());
    return true;
}

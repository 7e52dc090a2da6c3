/*
 * Gives a node touches: it decides whether a finger may take the widget, remembers that finger in
 * `touch_`, and passes each step to the handler and to the widgets above. A touch enters through
 * the listener's four callbacks, and `offerTouch` carries it up the tree until some widget's
 * `followTouch` accepts it. Handlers may disable or remove the widget in the middle of a step, so
 * `touch_` is compared again after calls that can run foreign code.
 */
#include "engine/widget/Widget.h"

#include "engine/draw/Sprite.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"

namespace engine {

SpriteFrame* findPicture(const std::string& name, TextureKind kind) {
    return kind == TextureKind::File ? SpriteFrame::createFromFile(name)
                                     : SpriteFrameCache::get().getSpriteFrameByName(name);
}

void showPicture(Sprite* sprite, SpriteFrame* picture) {
    if (picture) {
        sprite->setSpriteFrame(picture);
    } else {
        sprite->setTexture(nullptr);
    }
}

Widget::Widget() {
    setAnchorPoint({0.5f, 0.5f});
}

void Widget::setTouchEnabled(bool enabled) {
    // The listener is made once, at the first enabling; later calls switch it on and off.
    if (!listener_ && enabled) {
        listener_ = TouchListener::create();
        listener_->setSwallowTouches(swallow_);
        listener_->onTouchBegan = [this](Touch* t, Event* e) { return onTouchBegan(t, e); };
        listener_->onTouchMoved = [this](Touch* t, Event* e) { onTouchMoved(t, e); };
        listener_->onTouchEnded = [this](Touch* t, Event* e) { onTouchEnded(t, e); };
        listener_->onTouchCancelled = [this](Touch* t, Event* e) { onTouchCancelled(t, e); };
        getEventDispatcher()->addListener(listener_.get(), this);
    }
    if (listener_) listener_->setEnabled(enabled);
    if (!enabled) letGo();
}

void Widget::setSwallowTouches(bool swallow) {
    swallow_ = swallow;
    if (listener_) listener_->setSwallowTouches(swallow);
}

void Widget::setEnabled(bool enabled) {
    enabled_ = enabled;
    if (!enabled) letGo();
}

void Widget::onExit() {
    letGo();
    Node::onExit();
}

bool Widget::containsPoint(Vec2 worldPoint) const {
    // The test is made in the widget's own space, so scaling and rotation are accounted for.
    return Rect({}, getContentSize()).contains(convertToNodeSpace(worldPoint));
}

bool Widget::isReachableAt(Vec2 worldPoint) const {
    if (!isVisible() || !isEnabled() || !Director::get().isInPicture(worldPoint)) return false;
    // Scaled to nothing, as many controls are before they grow into view, it is nowhere.
    if (getNodeToWorldTransform().isFlat()) return false;
    for (const Node* above = getParent(); above; above = above->getParent()) {
        const auto* widget = dynamic_cast<const Widget*>(above);
        if (!above->isVisible() || (widget && !widget->isEnabled())) return false;
        if (above->cutsOff(worldPoint)) return false;
    }
    return true;
}

void Widget::letGo() {
    if (!touch_) return;
    // Cleared first, so that `setPressed` sees the widget as released and a nested call returns at
    // once. The local reference keeps the touch alive until it has been offered.
    const RefPtr<Touch> touch = std::exchange(touch_, nullptr);
    setPressed(false);
    offerTouch(this, TouchKind::Cancelled, touch.get());
}

void Widget::offerTouch(Node* from, TouchKind kind, Touch* touch) {
    // The search starts at the node itself, so a view dragged directly is asked before those
    // around it.
    for (Node* node = from; node; node = node->getParent()) {
        auto* widget = dynamic_cast<Widget*>(node);
        if (widget && widget->followTouch(kind, touch)) return;
    }
}

bool Widget::isCarriedAlong(Node* node) {
    for (; node; node = node->getParent()) {
        auto* widget = dynamic_cast<Widget*>(node);
        if (widget && widget->isOnTheMove()) return true;
    }
    return false;
}

// --- touches

bool Widget::onTouchBegan(Touch* touch, Event*) {
    const Vec2 point = touch->getLocation();
    if (touch_ || !containsPoint(point) || !isReachableAt(point)) return false;
    // Widgets that are not pressable, such as scroll views, skip this test; that is how a finger
    // can still catch a view that is moving.
    if (isPressable() && isCarriedAlong(this)) return false;
    touch_ = touch;
    setPressed(true);
    callHandler(handler_, this, TouchEvent::Began);
    // If the handler made the widget let go, the views above are not offered a touch that is
    // already over.
    if (touch_ == touch) offerTouch(this, TouchKind::Began, touch);
    return true;
}

void Widget::onTouchMoved(Touch* touch, Event*) {
    if (touch_ != touch) return;
    callHandler(handler_, this, TouchEvent::Moved);
    if (touch_ == touch) offerTouch(this, TouchKind::Moved, touch);
}

void Widget::onTouchEnded(Touch* touch, Event*) {
    if (touch_ != touch) return;
    // First of all, as a list that the finger has flung is no longer dragged.
    offerTouch(this, TouchKind::Ended, touch);
    // A view that followed the touch may have led to `letGo`; the handler then hears nothing of
    // the end.
    if (touch_ != touch) return;
    // It is not cancelled too: a view further up may still be waiting for its own end of it.
    touch_ = nullptr;
    setPressed(false);
    // With `touch_` empty the base version does nothing, but the call is virtual and lets an
    // override drop what it holds for the finger.
    letGo();
    callHandler(handler_, this,
                containsPoint(touch->getLocation()) ? TouchEvent::Ended : TouchEvent::Cancelled);
}

void Widget::onTouchCancelled(Touch* touch, Event*) {
    if (touch_ != touch) return;
    // Comes before the handler, which thus finds the widget released and may change it freely.
    letGo();
    callHandler(handler_, this, TouchEvent::Cancelled);
}

}  // namespace engine

#include "engine/widget/Widget.h"

#include "engine/draw/Sprite.h"
#include "engine/input/EventDispatcher.h"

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
    return Rect({}, getContentSize()).contains(convertToNodeSpace(worldPoint));
}

bool Widget::isReachableAt(Vec2 worldPoint) const {
    if (!isVisible() || !isEnabled()) return false;
    for (const Node* above = getParent(); above; above = above->getParent()) {
        const auto* widget = dynamic_cast<const Widget*>(above);
        if (!above->isVisible() || (widget && !widget->isEnabled())) return false;
        if (above->cutsOff(worldPoint)) return false;
    }
    return true;
}

void Widget::letGo() {
    if (!touch_) return;
    touch_ = nullptr;
    setPressed(false);
}

// --- touches

bool Widget::onTouchBegan(Touch* touch, Event*) {
    const Vec2 point = touch->getLocation();
    if (touch_ || !containsPoint(point) || !isReachableAt(point)) return false;
    touch_ = touch;
    setPressed(true);
    tell(TouchEvent::Began);
    return true;
}

void Widget::onTouchMoved(Touch* touch, Event*) {
    if (touch == touch_.get()) tell(TouchEvent::Moved);
}

void Widget::onTouchEnded(Touch* touch, Event*) {
    if (touch != touch_.get()) return;
    letGo();
    tell(containsPoint(touch->getLocation()) ? TouchEvent::Ended : TouchEvent::Cancelled);
}

void Widget::onTouchCancelled(Touch* touch, Event*) {
    if (touch != touch_.get()) return;
    letGo();
    tell(TouchEvent::Cancelled);
}

void Widget::tell(TouchEvent event) {
    // A copy runs: the handler may set another one.
    if (const TouchHandler handler = handler_) handler(this, event);
}

}  // namespace engine

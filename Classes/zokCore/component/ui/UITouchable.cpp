#include "zokCore/component/ui/UITouchable.h"

#include <cmath>

#include "engine/input/EventDispatcher.h"
#include "zokCore/component/UIManager.h"

namespace cc {

namespace {

// In design units, to each side. Beyond it a finger has dragged, not clicked.
constexpr float kClickReach = 20;

}  // namespace

void UITouchable::listenToTouches(TouchMode mode, bool swallow) {
    if (mode == kTouchAllAtOnce) return listenToAllTouches();
    touchListener_ = TouchListener::create();
    touchListener_->setSwallowTouches(swallow);
    touchListener_->onTouchBegan = [this](Touch* touch, Event*) { return onTouchBegan(touch); };
    touchListener_->onTouchMoved = [this](Touch* touch, Event*) { onTouchMoved(touch); };
    touchListener_->onTouchEnded = [this](Touch* touch, Event*) { onTouchEnded(touch); };
    touchListener_->onTouchCancelled = [this](Touch* touch, Event*) { onTouchCancelled(touch); };
    getEventDispatcher()->addListener(touchListener_.get(), this);
}

void UITouchable::listenToAllTouches() {
    using Touches = std::vector<Touch*>;
    const auto follow = [this](void (UITouchable::*step)(Touch*), bool isLast) {
        return [this, step, isLast](const Touches& touches, Event*) {
            for (Touch* touch : touches) {
                if (touch->getID() != finger_) continue;
                if (isLast) forgetFinger();
                (this->*step)(touch);
            }
        };
    };
    auto* listener = MultiTouchListener::create();
    listener->onTouchesBegan = [this](const Touches& touches, Event*) {
        for (Touch* touch : touches) {
            if (finger_ == kNoFinger && onTouchBegan(touch)) finger_ = touch->getID();
        }
    };
    listener->onTouchesMoved = follow(&UITouchable::onTouchMoved, false);
    listener->onTouchesEnded = follow(&UITouchable::onTouchEnded, true);
    listener->onTouchesCancelled = follow(&UITouchable::onTouchCancelled, true);
    getEventDispatcher()->addListener(listener, this);
}

void UITouchable::onExit() {
    // The end of the touch will not be heard.
    forgetFinger();
    pressed_ = false;
    CreateT::onExit();
}

bool UITouchable::isTouchedBy(const Touch* touch) const {
    const Vec2 point = touch->getLocation();
    if (!covers(point)) return false;
    for (const Node* above = getParent(); above; above = above->getParent()) {
        if (above->cutsOff(point)) return false;
    }
    return true;
}

bool UITouchable::isClickedBy(const Touch* touch) const {
    if (!isTouchedBy(touch)) return false;
    if (forms().isIgnoreScrollCheck()) return true;
    const Vec2 way = convertToWorldSpace({}) - pressPlace_;
    return std::abs(way.x) < kClickReach && std::abs(way.y) < kClickReach;
}

}  // namespace cc

/*
 * Turns the engine's touch events into four steps that controls fill, and decides what counts as a
 * press or a click. listenToTouches sets up a listener for single touches, or one that follows one
 * finger among several. press stores where the control stood and which pop-up was on top, and
 * isClickedBy compares both at the end. The listener, press and onExit share offered_, the touch
 * that surrounding lists may follow.
 */
#include "zokCore/component/ui/UITouchable.h"

#include <cmath>

#include "engine/base/MainThread.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/widget/Widget.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/teach/TeachManager.h"

using engine::TouchKind;

namespace cc {

namespace {

// In design units, to each side. Beyond it a finger has dragged, not clicked.
constexpr float kClickReach = 20;

}  // namespace

void UITouchable::listenToTouches(TouchMode mode, bool swallow, Node* drawn) {
    if (mode == kTouchAllAtOnce) return listenToAllTouches();
    touchListener_ = TouchListener::create();
    touchListener_->setSwallowTouches(swallow);
    touchListener_->onTouchBegan = [this](Touch* touch, Event*) { return onTouchBegan(touch); };
    // The lists come first, because a click may take the control out of them.
    touchListener_->onTouchMoved = [this](Touch* touch, Event*) {
        offerToLists(TouchKind::Moved, touch);
        onTouchMoved(touch);
    };
    touchListener_->onTouchEnded = [this](Touch* touch, Event*) {
        offerToLists(TouchKind::Ended, touch);
        onTouchEnded(touch);
    };
    touchListener_->onTouchCancelled = [this](Touch* touch, Event*) {
        offerToLists(TouchKind::Cancelled, touch);
        onTouchCancelled(touch);
    };
    getEventDispatcher()->addListener(touchListener_.get(), drawn ? drawn : this);
}

void UITouchable::offerToLists(TouchKind kind, Touch* touch) {
    if (!offered_ || offered_ != touch) return;
    // Cleared before the call, so that a touch that has ended or been cancelled is not offered
    // twice.
    if (kind != TouchKind::Moved) offered_ = nullptr;
    engine::Widget::offerTouch(this, kind, touch);
}

void UITouchable::listenToAllTouches() {
    using Touches = std::vector<Touch*>;
    const auto follow = [this](void (UITouchable::*step)(Touch*), bool isLast) {
        return [this, step, isLast](const Touches& touches, Event*) {
            for (Touch* touch : touches) {
                if (touch->getID() != finger_) continue;
                // The finger is freed before the step, so that the control can take another one
                // from then on.
                if (isLast) forgetFinger();
                (this->*step)(touch);
            }
        };
    };
    auto* listener = MultiTouchListener::create();
    listener->onTouchesBegan = [this](const Touches& touches, Event*) {
        for (Touch* touch : touches) {
            // If touches 3 and 4 come together and 3 is refused, 4 is asked; once one is taken,
            // the rest are skipped.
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
    // The extra reference keeps the touch alive, because offerToLists clears offered_ before it
    // passes the touch on.
    if (const RefPtr<Touch> touch = offered_) offerToLists(TouchKind::Cancelled, touch.get());
    pressed_ = false;
    CreateT::onExit();
}

bool UITouchable::isTouchedBy(const Touch* touch) const {
    const Vec2 point = touch->getLocation();
    if (!covers(point)) return false;
    // Being on the control is not enough: one ancestor that cuts off the point rules it out.
    for (const Node* above = getParent(); above; above = above->getParent()) {
        if (above->cutsOff(point)) return false;
    }
    return true;
}

bool UITouchable::isPressAllowed(const Touch* touch) {
    return touch->getID() == 0 && !pressesBlocked_ && !isRunningEnterOrOutAction() &&
           !engine::Widget::isCarriedAlong(this) && isMeantBy(touch);
}

bool UITouchable::isMeantBy(const Touch* touch) const {
    // A tutorial goes on with the tap that it lets through, and has kept quick ones away itself.
    return Director::get().isInPicture(touch->getLocation()) &&
           (tutorials().isRunning() || forms().quickTaps().mayPress(this));
}

void UITouchable::blockPresses() {
    // The flag is shared by all controls. Calls made before the reset has run post no second one.
    if (std::exchange(pressesBlocked_, true)) return;
    engine::postToMainThread([] { pressesBlocked_ = false; });
}

void UITouchable::press(Touch* touch) {
    pressed_ = true;
    pressPlace_ = convertToWorldSpace({});
    popUpAtPress_ = forms().getTopPopUpForm();
    forms().quickTaps().press(this);
    // One whose end was not heard would hold the lists for ever.
    if (const RefPtr<Touch> before = offered_) offerToLists(TouchKind::Cancelled, before.get());
    // While a tutorial points at something, the lists stand still.
    if (!isSwallowTouches() || forms().areListsFrozen()) return;
    offered_ = touch;
    engine::Widget::offerTouch(this, TouchKind::Began, touch);
}

bool UITouchable::isCovered() const {
    const Node* top = forms().getTopPopUpForm();
    // A pop-up that was already on top at the press does not count. A new one covers the control,
    // unless the walk up finds it among the control's ancestors.
    if (!top || top == popUpAtPress_) return false;
    const Node* above = this;
    while (above && above != top) above = above->getParent();
    return !above;
}

bool UITouchable::isClickedBy(const Touch* touch) const {
    if (!isTouchedBy(touch) || isCovered()) return false;
    if (forms().isIgnoreScrollCheck()) return true;
    const Vec2 way = convertToWorldSpace({}) - pressPlace_;
    // This measures how far the control has moved, not the finger. The axes count separately: 15
    // and 15 is still a click, 20 and 0 is not.
    return std::abs(way.x) < kClickReach && std::abs(way.y) < kClickReach;
}

}  // namespace cc

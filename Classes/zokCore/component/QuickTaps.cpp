#include "zokCore/component/QuickTaps.h"

#include <algorithm>

#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "zokCore/component/ui/UIBase.h"

namespace cc {

namespace {

constexpr int kFirst = -1000;  // among the listeners

// Seconds of 18 and of 60 usual frames, less half a frame: a sum of steps is never exact.
constexpr double kQuick = 17.5 / 60;  // from one tap to the next
constexpr double kDeaf = 59.5 / 60;   // after a change
// About a thumb's width, in design units.
constexpr float kReach = 48;

double now() {
    return Director::get().getTotalSeconds();
}

bool standsIn(const Node* node, const UIBase* popUp) {
    while (node && node != popUp) node = node->getParent();
    return node;
}

}  // namespace

void QuickTaps::listen() {
    EventDispatcher* dispatcher = Director::get().getEventDispatcher();
    dispatcher->removeListener(listener_.get());
    listener_ = TouchListener::create();
    listener_->onTouchBegan = [this](Touch* touch, Event*) {
        beginTouch(touch);
        return true;
    };
    listener_->onTouchEnded = [this](Touch* touch, Event*) { endTouch(touch); };
    listener_->onTouchCancelled = listener_->onTouchEnded;
    dispatcher->addListener(listener_.get(), kFirst);
}

// --- touches

void QuickTaps::beginTouch(const Touch* touch) {
    const Vec2 place = touch->getLocation();
    if (now() - lastMoment_ >= kQuick || place_.distance(place) >= kReach) {
        control_ = nullptr;
        changes_.clear();
    }
    place_ = place;
    finger_ = touch;
}

void QuickTaps::endTouch(const Touch* touch) {
    if (finger_ != touch) return;
    finger_ = nullptr;
    lastMoment_ = now();
}

// --- what changes

void QuickTaps::popUpCame(const UIBase* root) {
    changes_.push_back({root, now()});
}

void QuickTaps::popUpClosed() {
    changes_.push_back({nullptr, now()});
}

// --- presses

bool QuickTaps::mayPress(const UIBase* control) const {
    if (control == control_) return true;
    return std::none_of(changes_.begin(), changes_.end(), [=](const Change& change) {
        return now() - change.moment < kDeaf && (!change.popUp || standsIn(control, change.popUp));
    });
}

void QuickTaps::press(const UIBase* control) {
    if (!control_) control_ = control;
}

void QuickTaps::forget(const UIBase* control) {
    if (control_ == control) control_ = nullptr;
}

}  // namespace cc

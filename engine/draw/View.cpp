/*
 * Fits the design area into the frame and turns finger input into touches for the event
 * dispatcher. Scale and offset come from one fitting step and serve both the viewport and the
 * conversion of finger positions. A finger is either in touches_, with a touch that listeners
 * know, or in restingFingers_, with just its last place; a move after a transition turns the
 * second into the first. Listeners run inside these calls and may change both maps, so entries are
 * added or taken out before sending.
 */
#include "engine/draw/View.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"

namespace engine {

void View::setFrameSize(Size size) {
    // A minimised window reports nothing; the last size then stays.
    if (size.width <= 0 || size.height <= 0) return;
    frame_ = size;
    if (hasDesign_) fitIntoFrame();
}

void View::setDesignResolution(Size size, ResolutionPolicy policy) {
    hasDesign_ = true;
    reported_ = size;
    if (policy == ResolutionPolicy::FixedWidth) {
        // A frame of 1080 by 1920 with width 720 reports the height 1920 * 720 / 1080 = 1280, so
        // both scales are 1.5 and no border is left.
        reported_.height = frame_.height * size.width / frame_.width;
    }
    fitIntoFrame();
}

void View::fitIntoFrame() {
    // 720 by 1280 in a frame of 1000 by 1600 gets the smaller scale, 1.25, and is 900 pixels wide,
    // which leaves 50 on either side.
    scale_ = std::min(frame_.width / reported_.width, frame_.height / reported_.height);
    offset_ = {(frame_.width - reported_.width * scale_) / 2,
               (frame_.height - reported_.height * scale_) / 2};
}

Rect View::getViewportInPixels() const {
    const Size size = getDesignResolution() * scale_;
    const float left = std::round(offset_.x), bottom = std::round(offset_.y);
    // Rounds both edges, not the size: from 10.4 with width 100.3 the right edge is 111 and the
    // width 101, where rounding the width alone would give 100.
    return {left, bottom, std::round(offset_.x + size.width) - left,
            std::round(offset_.y + size.height) - bottom};
}

Vec2 View::frameToView(Vec2 pixel) const {
    return (pixel - offset_) / scale_;
}

Vec2 View::viewToFrame(Vec2 point) const {
    return point * scale_ + offset_;
}

void View::touchBegin(int id, Vec2 pixel) {
    const Vec2 point = viewToWorld(frameToView(pixel));
    // The same finger cannot be down twice: the touch before is lost.
    send(TouchKind::Cancelled, take(id));
    restingFingers_.erase(id);
    if (Director::get().isInTransition()) {
        restingFingers_[id] = point;
        return;
    }
    const auto touch = RefPtr<Touch>::adopt(new Touch(id));
    touch->begin(point);
    start(touch);
}

void View::start(const RefPtr<Touch>& touch) {
    touches_[touch->getID()] = touch;
    send(TouchKind::Began, touch);
}

void View::moveRestingFinger(int id, Vec2 worldPoint) {
    const auto finger = restingFingers_.find(id);
    if (finger == restingFingers_.end()) return;
    if (Director::get().isInTransition()) {
        finger->second = worldPoint;
        return;
    }
    const auto touch = RefPtr<Touch>::adopt(new Touch(id));
    // Begins at the remembered place; touchMove then goes on to send the move to the new one.
    touch->beginLate(finger->second);
    restingFingers_.erase(finger);
    start(touch);
}

void View::touchMove(int id, Vec2 pixel) {
    moveRestingFinger(id, viewToWorld(frameToView(pixel)));
    const auto found = touches_.find(id);
    if (found == touches_.end()) return;
    // Holds its own reference, because a listener may remove the touch from the map while it is
    // being sent.
    const RefPtr<Touch> touch = found->second;
    touch->moveTo(viewToWorld(frameToView(pixel)));
    send(TouchKind::Moved, touch);
}

void View::touchEnd(int id, Vec2 pixel) {
    // Read before the finger is taken out; afterwards getLastTouchFrame would return the old
    // stored number.
    lastTouchFrame_ = getLastTouchFrame();
    restingFingers_.erase(id);
    const RefPtr<Touch> touch = take(id);
    if (!touch) return;
    touch->moveTo(viewToWorld(frameToView(pixel)));
    send(TouchKind::Ended, touch);
}

void View::restTouches() {
    for (const auto& [id, touch] : touches_) restingFingers_[id] = touch->getLocation();
    // Those of this moment, because whoever hears of it may begin new ones.
    for (const auto& [id, touch] : std::exchange(touches_, {})) send(TouchKind::Cancelled, touch);
}

void View::loseFocus() {
    hasFocus_ = false;
    lastTouchFrame_ = getLastTouchFrame();
    restTouches();
    // restTouches has just put the fingers here; dropping them keeps their later moves from
    // beginning late touches.
    restingFingers_.clear();
}

unsigned View::getLastTouchFrame() const {
    const bool isTouched = !touches_.empty() || !restingFingers_.empty();
    return isTouched ? Director::get().getTotalFrames() : lastTouchFrame_;
}

RefPtr<Touch> View::take(int id) {
    const auto found = touches_.find(id);
    if (found == touches_.end()) return nullptr;
    const RefPtr<Touch> touch = found->second;
    touches_.erase(found);
    return touch;
}

void View::send(TouchKind kind, const RefPtr<Touch>& touch) {
    // Null is allowed, so touchBegin can pass on whatever take returns.
    if (touch) Director::get().getEventDispatcher()->dispatchTouch(kind, touch.get());
}

}  // namespace engine

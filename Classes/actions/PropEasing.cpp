/*
 * Changes numbered properties over a count of frames through the PropEasingDelegate that the
 * target node must implement. Both actions look the delegate up and read the present value when
 * they start, then write a new value at each update. PropEasing handles single numbers and
 * BezierEasing handles points, and each fills the unused argument of setProp() with zero.
 */
#include "actions/PropEasing.h"

#include "engine/base/Log.h"
#include "engine/scene/Node.h"

namespace zok {

namespace {

PropEasingDelegate* delegateOf(Node* target) {
    auto* delegate = dynamic_cast<PropEasingDelegate*>(target);
    // For another kind of node the result is null, and the actions check for that before each use.
    ENGINE_ASSERT(delegate, "PropEasing action can only run with PropEasingDelegate.");
    return delegate;
}

float easeInAndOut(float t) {
    const float twice = 2 * t;
    // Two parabolas that meet at 0.5: t = 0.25 gives 0.125, and t = 0.75 gives 0.875.
    return twice < 1 ? twice * twice / 2 : 1 - (2 - twice) * (2 - twice) / 2;
}

}  // namespace

PropEasing* PropEasing::create(int frames, int scriptGroup, int prop, float target, int ease) {
    auto* easing = engine::autoreleased(new PropEasing(frames));
    easing->scriptGroup_ = scriptGroup;
    easing->prop_ = static_cast<short>(prop);
    easing->end_ = target;
    easing->ease_ = ease;
    return easing;
}

void PropEasing::startWithTarget(Node* target) {
    FrameBasedAction::startWithTarget(target);
    delegate_ = delegateOf(target);
    if (delegate_) start_ = delegate_->getProp(scriptGroup_, prop_);
}

void PropEasing::update(float t) {
    if (!delegate_) return;
    const float share = ease_ == kEaseInOut ? easeInAndOut(t) : t;
    delegate_->setProp(scriptGroup_, prop_, start_ + share * (end_ - start_), Vec2());
}

// --- BezierEasing

BezierEasing* BezierEasing::create(int frames, int scriptGroup, int prop, int,
                                   _BezierEaseConfig config) {
    auto* easing = engine::autoreleased(new BezierEasing(frames));
    easing->scriptGroup_ = scriptGroup;
    easing->prop_ = static_cast<short>(prop);
    easing->config_ = config;
    return easing;
}

float BezierEasing::bezierat(float a, float b, float c, float d, float t) {
    const float s = 1 - t;
    // A cubic Bezier curve in one dimension: a at t = 0, d at t = 1, with b and c pulling in
    // between. For 0, 0, 100, 100 and t = 0.5 it gives 50.
    return s * s * s * a + 3 * t * s * s * b + 3 * t * t * s * c + t * t * t * d;
}

void BezierEasing::startWithTarget(Node* target) {
    FrameBasedAction::startWithTarget(target);
    delegate_ = delegateOf(target);
    if (!delegate_) return;
    base_ = last_ = delegate_->getPropVec(scriptGroup_, prop_);
    // The curve is stored relative to the start, so its first point is 0 and base_ alone decides
    // where it lies.
    curve_ = {config_.end - base_, config_.control1 - base_, config_.control2 - base_};
}

void BezierEasing::update(float t) {
    if (!delegate_) return;
    // Whatever the property differs by from the last value written here was done by others, and it
    // shifts the base. If 10 was written and 15 is found, the rest of the curve lies 5 further on.
    // So last_ must hold exactly what is passed to setProp().
    base_ += delegate_->getPropVec(scriptGroup_, prop_) - last_;
    last_ = base_ + Vec2(bezierat(0, curve_.control1.x, curve_.control2.x, curve_.end.x, t),
                         bezierat(0, curve_.control1.y, curve_.control2.y, curve_.end.y, t));
    delegate_->setProp(scriptGroup_, prop_, 0, last_);
}

}  // namespace zok

/*
 * Drives actions by a count of frames: step() ignores the time that has passed, moves the count on
 * by one and hands its share of the whole length to update(). Subclasses read that share or the
 * count itself. Both ways of driving, step() and advanceTo(), set the count before update() needs
 * it.
 */
#include "actions/FrameBasedAction.h"

#include <algorithm>
#include <limits>

#include "core/Constants.h"
#include "core/HLProgressTimer.h"
#include "engine/action/Instants.h"
#include "engine/draw/ProgressTimer.h"

namespace zok {

bool FrameBasedAction::initWithDuration(int frames) {
    frame_ = 0;
    frames_ = frames;
    firstTick_ = true;
    setDuration(static_cast<float>(frames) / kFramesPerSecond);
    return true;
}

void FrameBasedAction::startWithTarget(Node* target) {
    Action::startWithTarget(target);
    frame_ = 0;
    firstTick_ = true;
}

void FrameBasedAction::step(float) {
    // The first step stays at frame 0, so an action of 4 frames gets t = 0, 0.25, 0.5, 0.75 and 1.
    // For a length below 1, epsilon avoids 0 / 0, and min() caps what follows at 1.
    frame_ = std::exchange(firstTick_, false) ? 0 : frame_ + 1;
    const float length =
        frames_ < 1 ? std::numeric_limits<float>::epsilon() : static_cast<float>(frames_);
    update(std::min(static_cast<float>(frame_) / length, 1.0f));
}

void FrameBasedAction::advanceTo(double seconds) {
    firstTick_ = false;
    // The small addition keeps rounding from losing a frame: 2.9999 would be cut to 2, but becomes
    // 3. A later step() goes on from here, as firstTick_ is off.
    frame_ = static_cast<int>(seconds * kFramesPerSecond + 0.001);
    FiniteTimeAction::advanceTo(seconds);
}

// --- ShakeScreen

ShakeScreen* ShakeScreen::create(int frames, int interval, int amplitude) {
    return engine::autoreleased(new ShakeScreen(frames, interval, amplitude));
}

void ShakeScreen::stop() {
    // The action may end in mid-swing, so the node is put back to rest.
    if (target_) target_->setPositionX(0);
    FrameBasedAction::stop();
}

void ShakeScreen::update(float) {
    constexpr int kSwing[] = {0, 1, 0, -1};
    // With interval 2 and amplitude 5, x is 0 in frames 0 and 1, 5 in 2 and 3, 0 in 4 and 5, and
    // -5 in 6 and 7; then & 3 starts over. An interval of 0 keeps the node at 0.
    const int phase = interval_ > 0 ? frame_ / interval_ : 0;
    target_->setPositionX(static_cast<float>(amplitude_ * kSwing[phase & 3]));
}

// --- FBProgressFromTo

FBProgressFromTo* FBProgressFromTo::create(int frames, float from, float to, CallFunc* onDone) {
    return engine::autoreleased(new FBProgressFromTo(frames, from, to, onDone));
}

FBProgressFromTo::FBProgressFromTo(int frames, float from, float to, CallFunc* onDone)
    : FrameBasedAction(frames), to_(to), from_(from), onDone_(onDone) {}

FBProgressFromTo::~FBProgressFromTo() = default;

void FBProgressFromTo::update(float t) {
    const float percentage = from_ + (to_ - from_) * t;
    if (auto* timer = dynamic_cast<ProgressTimer*>(target_)) {
        timer->setPercentage(percentage);
    } else if (auto* bar = dynamic_cast<HLProgressTimer*>(target_)) {
        bar->setPercentage(percentage);
    }
    // The count already stands at the last frame during the last update, so the callback runs
    // after the final percentage is set.
    if (isDone() && onDone_) onDone_->execute();
}

}  // namespace zok

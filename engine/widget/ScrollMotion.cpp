#include "engine/widget/ScrollMotion.h"

namespace engine {

namespace {

constexpr float kMeasuredTime = 0.1f;

}  // namespace

void DragSpeed::clear() {
    frames_.clear();
    way_ = {};
}

void DragSpeed::endFrame(float seconds) {
    frames_.push_back({way_, seconds});
    way_ = {};
    float measured = 0;
    for (const Frame& frame : frames_) measured += frame.seconds;
    while (measured - frames_.front().seconds >= kMeasuredTime) {
        measured -= frames_.front().seconds;
        frames_.pop_front();
    }
}

Vec2 DragSpeed::get() const {
    Vec2 way;
    float seconds = 0;
    for (const Frame& frame : frames_) {
        way += frame.way;
        seconds += frame.seconds;
    }
    return seconds > 0 ? way / seconds : Vec2();
}

AutoScroll::AutoScroll(Vec2 from, Vec2 to, float seconds, bool attenuated)
    : from_(from), to_(to), last_(from), seconds_(seconds), attenuated_(attenuated) {}

Vec2 AutoScroll::advance(Vec2 place, float seconds) {
    from_ += place - last_;
    to_ += place - last_;
    elapsed_ += seconds;
    const float left = isOver() ? 0 : 1 - elapsed_ / seconds_;
    last_ = from_.lerp(to_, attenuated_ ? 1 - left * left : 1 - left);
    return last_;
}

}  // namespace engine

#include "engine/app/FramePace.h"

#include <chrono>
#include <thread>

namespace engine {

namespace {

constexpr double kLongestStep = 0.2;

double now() {
    using namespace std::chrono;
    return duration<double>(steady_clock::now().time_since_epoch()).count();
}

}  // namespace

float FramePace::waitForFrame(double interval) {
    if (!running_) lastFrame_ = due_ = now();
    std::this_thread::sleep_for(std::chrono::duration<double>(due_ - now()));

    const double time = now();
    const double step = time - lastFrame_;
    const bool ordinary = !running_ || step > kLongestStep;
    running_ = true;
    lastFrame_ = time;
    // Counted from when this frame was due, so that small delays do not add up.
    if (time - due_ > interval) due_ = time;
    due_ += interval;
    return ordinary ? 1 / 60.0f : float(step);
}

}  // namespace engine

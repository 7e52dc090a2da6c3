#pragma once

#include <chrono>
#include <functional>
#include <thread>

#include "engine/scene/Director.h"

// Steps frames until `holds`, for what other threads and servers answer in their own time. False
// when that takes more than `seconds` of real time.
inline bool stepUntil(const std::function<bool()>& holds, double seconds = 20) {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::duration<double>(seconds);
    while (!holds()) {
        if (Clock::now() > end) return false;
        engine::Director::get().step(1 / 60.0f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

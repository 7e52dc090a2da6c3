#pragma once

#include <algorithm>
#include <climits>
#include <cmath>
#include <cstdint>

// Conversions that stop at the ends of their type, where a plain cast is undefined.
namespace engine {

// Without its fraction.
constexpr int toBoundedInt(double value) {
    return static_cast<int>(std::clamp<double>(value, INT_MIN, INT_MAX));
}

inline uint8_t toNearestByte(float value) {
    return static_cast<uint8_t>(std::lround(std::clamp(value, 0.0f, 255.0f)));
}

}  // namespace engine

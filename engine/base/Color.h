#pragma once

#include <algorithm>
#include <cstdint>

namespace engine {

struct Color3B {
    uint8_t r = 255, g = 255, b = 255;

    constexpr Color3B() = default;
    constexpr Color3B(uint8_t r_, uint8_t g_, uint8_t b_) : r(r_), g(g_), b(b_) {}

    constexpr bool operator==(Color3B o) const { return r == o.r && g == o.g && b == o.b; }
    constexpr bool operator!=(Color3B o) const { return !(*this == o); }
};

struct Color4B {
    uint8_t r = 255, g = 255, b = 255, a = 255;

    constexpr Color4B() = default;
    constexpr Color4B(uint8_t r_, uint8_t g_, uint8_t b_, uint8_t a_)
        : r(r_), g(g_), b(b_), a(a_) {}
    constexpr explicit Color4B(Color3B c, uint8_t a_ = 255) : r(c.r), g(c.g), b(c.b), a(a_) {}

    constexpr Color3B rgb() const { return {r, g, b}; }
    constexpr bool operator==(Color4B o) const {
        return r == o.r && g == o.g && b == o.b && a == o.a;
    }
    constexpr bool operator!=(Color4B o) const { return !(*this == o); }
};

struct Color4F {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Color4F() = default;
    constexpr Color4F(float r_, float g_, float b_, float a_) : r(r_), g(g_), b(b_), a(a_) {}
    constexpr explicit Color4F(Color4B c)
        : r(c.r / 255.0f), g(c.g / 255.0f), b(c.b / 255.0f), a(c.a / 255.0f) {}
};

// The nearest colour in bytes; strengths beyond 0 and 1 count as these.
constexpr Color4B toBytes(Color4F c) {
    const auto byte = [](float strength) {
        return uint8_t(std::clamp(strength, 0.0f, 1.0f) * 255 + 0.5f);
    };
    return {byte(c.r), byte(c.g), byte(c.b), byte(c.a)};
}

// From 0xAARRGGBB, as the editors store colours.
constexpr Color4B fromArgb(uint32_t argb) {
    return {uint8_t(argb >> 16), uint8_t(argb >> 8), uint8_t(argb), uint8_t(argb >> 24)};
}

// What is left of a channel behind another one: 255 changes nothing.
constexpr uint8_t share(uint8_t own, uint8_t other) {
    return uint8_t(own * other / 255);
}
constexpr Color3B share(Color3B own, Color3B other) {
    return {share(own.r, other.r), share(own.g, other.g), share(own.b, other.b)};
}
constexpr Color4B premultiplied(Color3B color, uint8_t alpha) {
    return Color4B(share(color, {alpha, alpha, alpha}), alpha);
}

}  // namespace engine

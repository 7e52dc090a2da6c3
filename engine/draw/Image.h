#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// A decoded picture: 8 bits each of red, green, blue, alpha, the top row first.
struct Image {
    // No GL that the game meets takes more, and a damaged header may promise anything.
    static constexpr int kLargestSide = 8192;

    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;
    bool premultiplied = false;

    bool empty() const { return pixels.empty(); }
    void premultiply();

    // From RGBA, the top row first.
    static Image copy(const void* rgba, int width, int height, bool premultiplied = false);
    // PNG or JPEG, told apart by content; premultiplied. An empty picture when it is neither, or
    // when its head announces a longer side.
    static Image decode(const void* data, size_t size, int largestSide = kLargestSide);
    static Image load(const std::string& file);
    // For a file whose colours are multiplied by their alpha already.
    static Image loadPremultiplied(const std::string& file);
    bool savePng(const std::string& path) const;
};

}  // namespace engine

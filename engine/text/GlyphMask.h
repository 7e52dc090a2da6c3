#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

// The shape of a glyph: how much of each pixel it covers, the top row first.
struct GlyphMask {
    int width = 0;
    int height = 0;
    int left = 0;  // from the pen to the first column
    int top = 0;   // from the baseline up to the upper edge
    std::vector<uint8_t> coverage;

    GlyphMask() = default;
    GlyphMask(int left_, int top_, int width_, int height_)
        : width(width_),
          height(height_),
          left(left_),
          top(top_),
          coverage(size_t(width_) * size_t(height_)) {}

    // Adds another shape; what lies outside this one's edges is cut off.
    void unite(const uint8_t* rows, int pitch, int otherLeft, int otherTop, int otherWidth,
               int otherHeight);
    // Grows by the radius and fades out towards it.
    GlyphMask blurred(float radius) const;
};

}  // namespace engine

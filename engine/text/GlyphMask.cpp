/*
 * Adds up and softens the coverage masks of glyphs. Positions are measured from the pen and the
 * baseline, so unite can lay one shape over another of a different size. The blur first copies the
 * mask into a larger one through unite, then runs the weights from bell along its rows and after
 * that along its columns.
 */
#include "engine/text/GlyphMask.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"

namespace engine {

namespace {

// One half of a bell curve that ends at the radius; the whole sums up to 1.
std::vector<float> bell(float radius) {
    // For a radius of 2 the reach is 2 and the deviation 1. The raw weights 1, 0.61 and 0.14 sum
    // to 2.48, the outer ones counted for both sides, and end as 0.40, 0.24 and 0.05.
    const int reach = int(std::ceil(radius));
    const float deviation = radius / 2;
    std::vector<float> weights(size_t(reach) + 1);
    float sum = 0;
    for (int i = 0; i <= reach; ++i) {
        weights[size_t(i)] = std::exp(-float(i * i) / (2 * deviation * deviation));
        sum += weights[size_t(i)] * (i == 0 ? 1 : 2);
    }
    for (float& weight : weights) weight /= sum;
    return weights;
}

// Along a row or a column of `count` pixels that lie `step` apart.
void blurLine(const float* from, float* to, int count, int step,
              const std::vector<float>& weights) {
    const int reach = int(weights.size()) - 1;
    for (int i = 0; i < count; ++i) {
        float sum = 0;
        for (int j = std::max(0, i - reach); j <= std::min(count - 1, i + reach); ++j) {
            sum += from[j * step] * weights[size_t(std::abs(i - j))];
        }
        to[i * step] = sum;
    }
}

}  // namespace

void GlyphMask::unite(const uint8_t* rows, int pitch, int otherLeft, int otherTop, int otherWidth,
                      int otherHeight) {
    // Tops count upwards but rows downwards, so the subtraction is turned round: with a top of 10
    // here and 8 there, the other's first row lands in row 2.
    const int x = otherLeft - left, y = top - otherTop;
    for (int row = std::max(0, -y); row < std::min(otherHeight, height - y); ++row) {
        for (int column = std::max(0, -x); column < std::min(otherWidth, width - x); ++column) {
            uint8_t& pixel = coverage[size_t(row + y) * size_t(width) + size_t(column + x)];
            // Two shapes that meet in a pixel fill it together.
            pixel = uint8_t(std::min(255, pixel + rows[row * pitch + column]));
        }
    }
}

GlyphMask GlyphMask::blurred(float radius) const {
    constexpr float kWidestBlur = 128;  // pixels
    // The negated comparison turns NaN away as well.
    if (!(radius <= kWidestBlur)) {
        log("a blur of %g pixels is too wide to paint", double(radius));
        return *this;
    }
    const std::vector<float> weights = bell(radius);
    const int reach = int(weights.size()) - 1;
    GlyphMask result(left - reach, top + reach, width + 2 * reach, height + 2 * reach);
    result.unite(coverage.data(), width, left, top, width, height);

    // Floats carry the values between the two passes, so that they are rounded once, at the end.
    std::vector<float> sharp(result.coverage.begin(), result.coverage.end());
    std::vector<float> rows(sharp.size());
    for (int y = 0; y < result.height; ++y) {
        const int start = y * result.width;
        blurLine(&sharp[size_t(start)], &rows[size_t(start)], result.width, 1, weights);
    }
    for (int x = 0; x < result.width; ++x) {
        blurLine(&rows[size_t(x)], &sharp[size_t(x)], result.height, result.width, weights);
    }
    std::transform(sharp.begin(), sharp.end(), result.coverage.begin(),
                   [](float value) { return uint8_t(value + 0.5f); });
    return result;
}

}  // namespace engine

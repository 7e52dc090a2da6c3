/*
 * Maps rectangles, inverts maps and lays them out for shaders. A turn can make any corner the
 * outermost, so a rectangle is mapped by all four.
 */
#include "engine/base/Geometry.h"

namespace engine {

Rect Transform::apply(const Rect& r) const {
    const Vec2 corners[] = {apply(Vec2(r.minX(), r.minY())), apply(Vec2(r.maxX(), r.minY())),
                            apply(Vec2(r.minX(), r.maxY())), apply(Vec2(r.maxX(), r.maxY()))};
    Vec2 low = corners[0], high = corners[0];
    for (Vec2 p : corners) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return {low, {high.x - low.x, high.y - low.y}};
}

// The shift is undone after the inverse scale: a = d = 2 with tx = 6 gives a = 0.5 and tx = -3.
Transform Transform::inverted() const {
    if (isFlat()) return {};
    const float f = 1 / (a * d - b * c);
    return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
}

void Transform::toMatrix(float out[16]) const {
    const float columns[16] = {a, b, 0, 0, c, d, 0, 0, 0, 0, 1, 0, tx, ty, 0, 1};
    std::copy(columns, columns + 16, out);
}

}  // namespace engine

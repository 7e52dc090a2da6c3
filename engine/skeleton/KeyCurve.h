#pragma once

#include "engine/base/Geometry.h"

namespace engine::skeleton {

// How a value goes from one key to the next: in a straight line, in one jump at the next key, or
// along a curve.
class KeyCurve {
public:
    KeyCurve() = default;
    static KeyCurve jump();
    // A cubic Bezier curve from (0, 0) to (1, 1), x being the share of time and y that of the way.
    static KeyCurve bezier(Vec2 firstHandle, Vec2 secondHandle);

    // The share of the way after the given share of time. May swing past 0 and 1 on its way.
    float at(float time) const;

private:
    enum class Kind { Straight, Jump, Bezier };

    // One coordinate of the curve, as a cubic without a constant part.
    struct Cubic {
        float a = 0, b = 0, c = 1;
        float at(float t) const { return ((a * t + b) * t + c) * t; }
        float slope(float t) const { return (3 * a * t + 2 * b) * t + c; }
    };
    static Cubic cubic(float first, float second);

    Kind kind_ = Kind::Straight;
    Cubic x_, y_;
};

}  // namespace engine::skeleton

/*
 * Tells how far a value has come between two keys after a share of the time. For a curve, `at`
 * first solves the cubic of x for the parameter that belongs to the time, then puts it into the
 * cubic of y.
 */
#include "engine/skeleton/KeyCurve.h"

namespace engine::skeleton {

KeyCurve::Cubic KeyCurve::cubic(float first, float second) {
    // The three factors add up to 1, so the cubic ends at 1. Handles 0.25 and 0.75 give c = 0.75,
    // b = 0.75, a = -0.5, and 0.5 at the middle.
    const float c = 3 * first, b = 3 * (second - first) - c;
    return {1 - c - b, b, c};
}

KeyCurve KeyCurve::jump() {
    KeyCurve curve;
    curve.kind_ = Kind::Jump;
    return curve;
}

KeyCurve KeyCurve::bezier(Vec2 firstHandle, Vec2 secondHandle) {
    KeyCurve curve;
    curve.kind_ = Kind::Bezier;
    // Handles outside would let time run backwards.
    curve.x_ = cubic(std::clamp(firstHandle.x, 0.0f, 1.0f), std::clamp(secondHandle.x, 0.0f, 1.0f));
    // Not clamped, so that the value may overshoot.
    curve.y_ = cubic(firstHandle.y, secondHandle.y);
    return curve;
}

float KeyCurve::at(float time) const {
    if (kind_ == Kind::Straight) return time;
    if (kind_ == Kind::Jump) return time < 1 ? 0.0f : 1.0f;

    // Newton's steps, kept between two bounds because the curve may be steep.
    float low = 0, high = 1, t = time;
    for (int step = 0; step < 20; ++step) {
        const float error = x_.at(t) - time;
        if (std::abs(error) < 1e-5f) break;
        (error > 0 ? high : low) = t;
        // A slope of 0 makes this infinite; the check below then fails and the bounds are halved
        // instead.
        const float next = t - error / x_.slope(t);
        t = next > low && next < high ? next : (low + high) / 2;
    }
    return y_.at(t);
}

}  // namespace engine::skeleton

/*
 * Bends the share of time that an action is given, so that it runs at an uneven pace. The table
 * holds one "in" function for each curve, and ease() gets the other paces from it by mirroring.
 * Ease::update passes the bent share to the inner action, which needs to know nothing of it. The
 * same table translates the numbers of the three lists into a curve and a pace.
 */
#include "engine/action/Ease.h"

#include <cmath>

#include "engine/base/Geometry.h"

namespace engine {

namespace {

// Unrolls to a product, as in t * t * t * 1 for power<3>; the case for 0 ends the recursion.
template <int exponent>
float power(float t) {
    return t * power<exponent - 1>(t);
}
template <>
float power<0>(float) {
    return 1;
}

// Below 0 until t reaches swing / (swing + 1), about 0.63 for 1.70158, and 1 at 1.
float back(float t, float swing) {
    return t * t * ((swing + 1) * t - swing);
}
float backIn(float t) {
    return back(t, 1.70158f);
}
// ease() halves this result, so the swing is stronger: it dips to about -0.2, which leaves the
// same -0.1 as backIn.
float backInHalf(float t) {
    return back(t, 2.5949f);
}

// A row of parabolas of equal steepness; `end` and `middle` count in units of 1 / 2.75. At t =
// 0.5, which is 1.375 units, the second hop applies: 0.125 squared + 0.75 = 0.765625.
float bounceOut(float t) {
    constexpr float kSteepness = 7.5625f, kUnit = 1 / 2.75f;
    struct Hop {
        float end, middle, height;
    };
    constexpr Hop kHops[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}};
    for (const Hop& hop : kHops) {
        if (t < hop.end * kUnit) return kSteepness * power<2>(t - hop.middle * kUnit) + hop.height;
    }
    return kSteepness * power<2>(t - 2.625f * kUnit) + 0.984375f;
}
float bounceIn(float t) {
    return 1 - bounceOut(1 - t);
}

float circularIn(float t) {
    return 1 - std::sqrt(1 - t * t);
}
// About 0.001 at 0, not 0; ease() answers for the ends itself, so this does not show.
float exponentialIn(float t) {
    return std::exp2(10 * (t - 1));
}
// The quarter period shifts the wave so that the sine is -1 at t = 1, which makes the result 1.
float elasticIn(float t) {
    constexpr float kPeriod = 0.3f;
    return -exponentialIn(t) * std::sin((t - 1 - kPeriod / 4) * 2 * kPi / kPeriod);
}
float sineIn(float t) {
    return 1 - std::cos(t * kPi / 2);
}

struct Numbers {
    int in, out, inOut;
};
// Matches nothing, because create() turns negative numbers away first.
constexpr Numbers kNone = {-1, -1, -1};

// Everything about a curve; the rows stand in the order of `Curve`.
struct Row {
    Curve curve;
    float (*in)(float);      // the others follow from it
    float (*inHalf)(float);  // for the first half of "in and out"
    Numbers numbers[3];      // by `EaseList`
};
// ease() uses the curve as an index, so a row out of order would give another curve. The lists
// differ: 1 is Back "in" for Path but Back "out" for Form.
constexpr Row kCurves[] = {
    {Curve::Back, backIn, backInHalf, {{31, 32, 33}, {1, 3, 2}, {0, 1, 2}}},
    {Curve::Bounce, bounceIn, bounceIn, {{28, 29, 30}, {4, 6, 5}, {3, 4, 5}}},
    {Curve::Circular, circularIn, circularIn, {kNone, {7, 9, 8}, {6, 7, 8}}},
    {Curve::Cubic, power<3>, power<3>, {kNone, {10, 12, 11}, {9, 10, 11}}},
    {Curve::Elastic, elasticIn, elasticIn, {{34, 35, 36}, {13, 15, 14}, {12, 13, 14}}},
    {Curve::Exponential, exponentialIn, exponentialIn, {{37, 38, 39}, {16, 18, 17}, {15, 16, 17}}},
    {Curve::Quadratic, power<2>, power<2>, {kNone, {19, 21, 20}, {18, 19, 20}}},
    {Curve::Quartic, power<4>, power<4>, {kNone, {22, 24, 23}, {21, 22, 23}}},
    {Curve::Quintic, power<5>, power<5>, {kNone, {25, 27, 26}, {24, 25, 26}}},
    {Curve::Sine, sineIn, sineIn, {{40, 41, 42}, {28, 30, 29}, {27, 28, 29}}},
};

}  // namespace

float ease(Curve curve, Pace pace, float t) {
    // Outside, where an easing further up may lead, the movement just goes on.
    if (t <= 0 || t >= 1) return t;
    const Row& row = kCurves[static_cast<int>(curve)];
    switch (pace) {
        case Pace::In:
            return row.in(t);
        case Pace::Out:
            return 1 - row.in(1 - t);
        case Pace::InOut:
            break;
    }
    // Two half-size copies, the second one turned round: Quadratic gives 0.125 at 0.25 and 0.875
    // at 0.75.
    return t < 0.5f ? row.inHalf(2 * t) / 2 : 1 - row.inHalf(2 - 2 * t) / 2;
}

float ease(float rate, Pace pace, float t) {
    if (t <= 0 || t >= 1) return t;
    switch (pace) {
        case Pace::In:
            return std::pow(t, rate);
        case Pace::Out:
            // The inverse power, not the mirror image used for curves: with rate 2, a t of 0.25
            // gives 0.5.
            return std::pow(t, 1 / rate);
        case Pace::InOut:
            break;
    }
    return t < 0.5f ? std::pow(2 * t, rate) / 2 : 1 - std::pow(2 - 2 * t, rate) / 2;
}

Ease* Ease::create(FiniteTimeAction* inner, Shape shape) {
    if (!inner) return nullptr;
    auto* result = new Ease(inner->getDuration());
    result->inner_ = inner;
    result->shape_ = shape;
    return autoreleased(result);
}

Ease* Ease::in(FiniteTimeAction* inner, Curve curve) {
    return create(inner, {Pace::In, curve});
}
Ease* Ease::out(FiniteTimeAction* inner, Curve curve) {
    return create(inner, {Pace::Out, curve});
}
Ease* Ease::inOut(FiniteTimeAction* inner, Curve curve) {
    return create(inner, {Pace::InOut, curve});
}
Ease* Ease::in(FiniteTimeAction* inner, float rate) {
    // The empty curve is ignored as long as the rate is not 0.
    return create(inner, {Pace::In, {}, rate});
}
Ease* Ease::out(FiniteTimeAction* inner, float rate) {
    return create(inner, {Pace::Out, {}, rate});
}
Ease* Ease::inOut(FiniteTimeAction* inner, float rate) {
    return create(inner, {Pace::InOut, {}, rate});
}

Ease* Ease::create(FiniteTimeAction* inner, EaseList list, int number) {
    if (number < 0) return nullptr;
    for (const Row& row : kCurves) {
        const Numbers& numbers = row.numbers[static_cast<int>(list)];
        if (number == numbers.in) return in(inner, row.curve);
        if (number == numbers.out) return out(inner, row.curve);
        if (number == numbers.inOut) return inOut(inner, row.curve);
    }
    return nullptr;
}

void Ease::startWithTarget(Node* target) {
    ActionInterval::startWithTarget(target);
    inner_->startWithTarget(target);
}

void Ease::stop() {
    inner_->stop();
    ActionInterval::stop();
}

void Ease::update(float t) {
    inner_->update(shape_.rate != 0 ? ease(shape_.rate, shape_.pace, t)
                                    : ease(shape_.curve, shape_.pace, t));
}

Ease* Ease::reverse() const {
    Shape shape = shape_;
    // Backwards in time, a slow start becomes a slow end, so In and Out trade places; InOut is its
    // own mirror image.
    if (shape.pace != Pace::InOut) shape.pace = shape.pace == Pace::In ? Pace::Out : Pace::In;
    return create(inner_->reverse(), shape);
}

}  // namespace engine

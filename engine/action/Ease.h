#pragma once

#include "engine/action/Action.h"

namespace engine {

// How a movement gathers and loses speed. Some of them swing past the ends.
enum class Curve {
    Back,
    Bounce,
    Circular,
    Cubic,
    Elastic,
    Exponential,
    Quadratic,
    Quartic,
    Quintic,
    Sine
};

// Which end of the movement the curve shapes.
enum class Pace { In, Out, InOut };

// Where a movement is at the share `t` of its time; exactly 0 at 0 and 1 at 1.
float ease(Curve curve, Pace pace, float t);
// The same for the curve t ^ rate.
float ease(float rate, Pace pace, float t);

// The lists that number the same curves, each in its own order.
enum class EaseList {
    ActionFile,  // types of action records, 28 to 42
    Path,        // 1 to 30
    Form         // 0 to 29
};

// Lets an action run at an uneven pace. Without an action all of these give null.
class Ease : public ActionInterval {
public:
    static Ease* in(FiniteTimeAction* inner, Curve curve);
    static Ease* out(FiniteTimeAction* inner, Curve curve);
    static Ease* inOut(FiniteTimeAction* inner, Curve curve);
    static Ease* in(FiniteTimeAction* inner, float rate);
    static Ease* out(FiniteTimeAction* inner, float rate);
    static Ease* inOut(FiniteTimeAction* inner, float rate);
    // Null for a number that the list does not have.
    static Ease* create(FiniteTimeAction* inner, EaseList list, int number);

    void startWithTarget(Node* target) override;
    void stop() override;
    void update(float t) override;
    Ease* clone() const override { return create(inner_->clone(), shape_); }
    // The way back, which begins as this one ends.
    Ease* reverse() const override;

private:
    struct Shape {
        Pace pace;
        Curve curve;
        float rate = 0;  // when not 0, it takes the place of the curve
    };
    static Ease* create(FiniteTimeAction* inner, Shape shape);
    explicit Ease(float seconds) : ActionInterval(seconds) {}

    RefPtr<FiniteTimeAction> inner_;
    Shape shape_;
};

}  // namespace engine

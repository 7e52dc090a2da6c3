#pragma once

#include "engine/action/Action.h"
#include "engine/base/Geometry.h"

namespace engine {

// Leads a value of a node, of up to three parts, evenly from what it is at the first step to an
// end. Everything goes through the node's own setters.
class Tween : public ActionInterval {
public:
    void startWithTarget(Node* target) override;
    void update(float t) override;

protected:
    // `amount` is the end itself for the kinds named "To", and what is added for their "By".
    Tween(float seconds, Vec3 amount) : ActionInterval(seconds), amount_(amount) {}

    virtual Vec3 getValue() const = 0;
    virtual void setValue(Vec3 value) = 0;
    // Where to begin, for values that can be said in several ways.
    virtual Vec3 getStart(Vec3 value) const { return value; }
    virtual Vec3 getEnd(Vec3) const { return amount_; }

    Vec3 amount_;

private:
    bool running_ = false;
    Vec3 start_;
    Vec3 end_;
};

}  // namespace engine

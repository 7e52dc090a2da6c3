#include "engine/action/Action.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace engine {

namespace {

// Sums of 1/60 s meet their duration within this.
constexpr double kTimeTolerance = 0.0001;

}  // namespace

Action* Action::clone() const {
    ENGINE_ASSERT(false, "this action cannot be copied");
    return nullptr;
}

Action* Action::reverse() const {
    ENGINE_ASSERT(false, "this action cannot be reversed");
    return nullptr;
}

FiniteTimeAction* FiniteTimeAction::clone() const {
    Action::clone();
    return nullptr;
}

FiniteTimeAction* FiniteTimeAction::reverse() const {
    Action::reverse();
    return nullptr;
}

bool ActionInterval::initWithDuration(float seconds) {
    setDuration(seconds);
    return true;
}

void ActionInterval::startWithTarget(Node* target) {
    FiniteTimeAction::startWithTarget(target);
    elapsed_ = 0;
    firstStep_ = true;
    done_ = false;
}

void ActionInterval::step(float dt) {
    if (firstStep_) {
        firstStep_ = false;
    } else {
        elapsed_ += dt;
    }
    done_ = elapsed_ + kTimeTolerance >= getDuration();
    update(done_ ? 1.0f : static_cast<float>(std::max(elapsed_, 0.0) / getDuration()));
}

bool ActionInterval::isDone() const {
    return done_;
}

ActionInterval* ActionInterval::clone() const {
    Action::clone();
    return nullptr;
}

ActionInterval* ActionInterval::reverse() const {
    Action::reverse();
    return nullptr;
}

void ActionInstant::startWithTarget(Node* target) {
    FiniteTimeAction::startWithTarget(target);
    done_ = false;
}

void ActionInstant::step(float) {
    done_ = true;
    update(1);
}

ActionInstant* ActionInstant::clone() const {
    Action::clone();
    return nullptr;
}

ActionInstant* ActionInstant::reverse() const {
    Action::reverse();
    return nullptr;
}

}  // namespace engine

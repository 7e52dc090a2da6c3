#include "engine/action/Action.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"

namespace engine {

Action* Action::clone() const {
    ENGINE_ASSERT(false, "this action cannot be copied");
    return nullptr;
}

Action* Action::reverse() const {
    ENGINE_ASSERT(false, "this action cannot be reversed");
    return nullptr;
}

void FiniteTimeAction::advanceTo(double seconds) {
    const bool atEnd =
        duration_ <= kTimeTolerance || std::abs(seconds - duration_) <= kTimeTolerance;
    update(atEnd ? 1.0f : static_cast<float>(seconds / duration_));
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
    advanceTo(done_ ? getDuration() : std::max(elapsed_, 0.0));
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
    if (done_) return;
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

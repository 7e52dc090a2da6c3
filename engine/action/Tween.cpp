/*
 * Fixes start and end at the first update after each start, then sets the value between them by t.
 */
#include "engine/action/Tween.h"

#include <utility>

namespace engine {

void Tween::startWithTarget(Node* target) {
    ActionInterval::startWithTarget(target);
    running_ = false;
}

void Tween::update(float t) {
    if (!std::exchange(running_, true)) {
        start_ = getStart(getValue());
        end_ = getEnd(start_);
    }
    setValue(start_.lerp(end_, t));
}

}  // namespace engine

#include "zokCore/component/ui/uiProgressFromTo.h"

#include "zokCore/component/ui/UIProgressBar.h"

uiProgressFromTo* uiProgressFromTo::create(float seconds, float from, float to) {
    auto* action = engine::autoreleased(new uiProgressFromTo);
    action->initWithDuration(seconds, from, to);
    return action;
}

bool uiProgressFromTo::initWithDuration(float seconds, float from, float to) {
    from_ = from;
    to_ = to;
    return initWithDuration(seconds);
}

void uiProgressFromTo::update(float t) {
    if (auto* bar = dynamic_cast<cc::UIProgressBar*>(getTarget())) {
        bar->setPercent(from_ + (to_ - from_) * t, false);
    }
}

#pragma once

#include "engine/action/Action.h"

// Leads a `cc::UIProgressBar` from one percentage to another; its trail follows at its own pace.
// Any other target stays as it is.
class uiProgressFromTo : public engine::ActionInterval {
public:
    static uiProgressFromTo* create(float seconds, float from, float to);
    using ActionInterval::initWithDuration;
    bool initWithDuration(float seconds, float from, float to);

    void update(float t) override;
    uiProgressFromTo* clone() const override { return create(getDuration(), from_, to_); }
    uiProgressFromTo* reverse() const override { return create(getDuration(), to_, from_); }

private:
    float from_ = 0;
    float to_ = 0;
};

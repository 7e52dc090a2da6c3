#pragma once

#include <optional>

#include "zokCore/component/ui/UIBase.h"

namespace zok {

// Quick taps on one place are a run, and go on as they have begun: who spends coins tap by tap, or
// taps his way through prizes, does not mean to buy with jewels next. Half a second without a tap
// ends the run.
class TapRun {
public:
    // The form that is tapped.
    explicit TapRun(cc::UIBase* form) : form_(form) {}

    // Counts a tap that would spend this, in numbers of the caller's own from 0 on. False when the
    // run has begun otherwise.
    bool mayGoOnWith(int spent);
    // The last tap on a pop-up begins a run that spends nothing. Null is none.
    void beginAfter(cc::UIBase* popUp);

private:
    void prolong();

    cc::UIBase* form_;
    std::optional<int> spent_;
    int taps_ = 0;
};

}  // namespace zok

#pragma once

#include <vector>

#include "core/EngineNames.h"
#include "engine/input/Event.h"

namespace cc {

class UIBase;

// Keeps a quick finger from pressing what it has not seen. Quick taps on one place are a run, and
// mean what lay there when the first one came: none of them presses anything on a pop-up that has
// come since, or what a closed one has uncovered. A second later everything answers again.
class QuickTaps {
public:
    // Hears of all touches from now on, before the controls do.
    void listen();

    void popUpCame(const UIBase* root);
    void popUpClosed();

    // Whether the finger that came down last may press the control. The one that its run has begun
    // with always answers.
    bool mayPress(const UIBase* control) const;
    void press(const UIBase* control);
    void forget(const UIBase* control);

private:
    struct Change {
        const UIBase* popUp;  // that has come; null for one that has closed
        double moment;
    };

    void beginTouch(const Touch* touch);
    void endTouch(const Touch* touch);

    RefPtr<TouchListener> listener_;

    // Of the run.
    Vec2 place_;                       // of its last tap
    const Touch* finger_ = nullptr;    // while it is down
    double lastMoment_ = 0;            // at which it was
    const UIBase* control_ = nullptr;  // that was pressed first
    std::vector<Change> changes_;      // since the first tap
};

}  // namespace cc

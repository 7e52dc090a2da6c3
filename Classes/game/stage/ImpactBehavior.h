#pragma once

#include "core/EngineNames.h"
#include "engine/base/Ref.h"

namespace zok {

class Monster;
struct Imapct;

// How a monster throws itself at the plane and comes back. A member of that monster.
class ImpactBehavior {
public:
    enum Kind {
        kOnce = 1,    // and again whenever it is hit at rest
        kOnTimer,     // from the first hit on
        kWithPauses,  // unprovoked; one dive for each pause of its record, all at the same place
    };

    explicit ImpactBehavior(Monster* owner);
    ~ImpactBehavior();

    // Starts it, unless it has started or has no record.
    void doLogic();
    void moveToPlayer();

private:
    void startTimer();

    Monster* owner_;
    const Imapct* record_;
    int kind_;
    bool started_ = false;
    RefPtr<Scheduler> timerScheduler_;  // null without a timer
};

}  // namespace zok

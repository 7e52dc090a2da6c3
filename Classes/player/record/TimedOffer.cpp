/*
 * Runs an offer from a saved start time without any timer: its end is noticed when somebody asks
 * for the seconds left.
 */
#include "player/record/TimedOffer.h"

#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "zokCore/component/UIManager.h"

namespace zok {

void TimedOffer::begin() {
    const engine::KeyValueStore::Hold together;
    start_ = engine::Clock::seconds();
    on_ = true;
    forms().callUIRefreshFunctionsWithName(refresh_, true);
}

void TimedOffer::end() {
    if (!on_()) return;
    on_ = false;
    forms().callUIRefreshFunctionsWithName(refresh_, true);
}

int TimedOffer::secondsLeft() {
    if (!on_()) return 0;
    // A 2-hour offer has 7200 seconds: after 7000 there are 200 left, at 7200 it ends.
    const int left = seconds_ - start_.passed();
    if (left > 0) return left;
    end();
    return 0;
}

}  // namespace zok

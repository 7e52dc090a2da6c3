#include "core/MyTimer.h"

#include "core/EngineNames.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scheduler.h"

namespace {

constexpr const char* kKey = "zoktimer";

Scheduler& scheduler() {
    return *engine::Director::get().getScheduler();
}

}  // namespace

void MyTimer::openUpdate() {
    scheduler().schedule(
        {this}, kKey, [this](float elapsed) { executeOneStep(elapsed); }, 1);
    // Last, since a timer without time ends here.
    executeOneStep(0);
}

void MyTimer::closeUpdate() {
    scheduler().unschedule(this, kKey);
}

void MyTimer::executeOneStep(float elapsed) {
    secondsLeft -= elapsed;
    // Copies, because the timer may be gone before its function returns.
    if (secondsLeft > 0) {
        if (const auto step = onStep) step(secondsLeft);
    } else {
        closeUpdate();
        if (const auto end = onEnd) end();
    }
}

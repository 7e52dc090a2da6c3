/*
 * Remembers what the first tap of a run spends and refuses later taps that would spend something
 * else. Every tap, a refused one too, starts the pause anew.
 */
#include "game/uiform/common/TapRun.h"

namespace zok {

namespace {

constexpr float kPause = 0.5f;
// Differs from the callers' numbers, which begin at 0, so each of their taps is refused until the
// run ends.
constexpr int kNothing = -1;

}  // namespace

bool TapRun::mayGoOnWith(int spent) {
    if (!spent_) spent_ = spent;
    prolong();
    return spent_ == spent;
}

void TapRun::beginAfter(cc::UIBase* popUp) {
    if (!popUp) return;
    popUp->exiting += form_->whileAlive([this](cc::UIBase*) {
        spent_ = kNothing;
        prolong();
    });
}

void TapRun::prolong() {
    form_->after(kPause, [this, tap = ++taps_] {
        // Only the newest timer may end the run: after taps 1 and 2, the timer of tap 1 finds
        // taps_ at 2 and does nothing.
        if (tap == taps_) spent_.reset();
    });
}

}  // namespace zok

#pragma once

#include <functional>

#include "game/uiform/common/VideoOffer.h"

namespace zok {

// The coins of a result. They were paid with the result itself; a multiplier or a video adds what
// is missing to the higher amount. The player takes them once, as they are or doubled, and that
// ends every offer.
//
// It is a member of its form. When they are taken from the tip "adstixing", the refresh without a
// name follows.
class CoinReward {
public:
    // `doubledEvent` tells the analytics that a video has doubled them.
    CoinReward(cc::UIBase* form, const char* doubledEvent)
        : form_(form), doubledEvent_(doubledEvent) {}

    void begin(int coins);
    void multiply(int factor) { raiseTo(coins_ * factor); }
    int getCoins() const { return coins_; }
    // Stops at the largest integer.
    int getDoubled() const;

    // --- what the form may add

    std::function<void()> whenTaken;    // in whatever way
    std::function<void()> whenDoubled;  // after `whenTaken`
    std::function<void()> beforeTip;

    // The button opens the tip, or starts the video for a player who knows that already.
    void offerDouble(const VideoOffer::Controls& controls, const char* videoParameters);
    // A video of this kind doubles them, whoever has started it.
    void doubleFor(MovieType kind);
    // Takes the button away; a video that is running still doubles them.
    void withdrawDouble() { video_.withdraw(); }

    // False when they have been taken before.
    bool take();
    bool isTaken() const { return isTaken_; }

private:
    void raiseTo(int coins);
    void showTip();
    void takeDoubled();

    cc::UIBase* const form_;
    const char* const doubledEvent_;
    VideoOffer video_;
    int coins_ = 0;  // all of them are paid
    bool isTaken_ = false;
};

}  // namespace zok

#pragma once

#include <functional>

#include "game/uiform/common/VideoOffer.h"

namespace zok {

// The coins of a result. They join the waiting coins exactly once: as they are, from the result or
// from the tip "adstixing", or doubled for a video. The first payment ends every offer.
//
// It is a member of its form. A payment by the tip is followed by the refresh without a name.
class CoinReward {
public:
    // `doubledEvent` tells the analytics of a payment for a video.
    CoinReward(cc::UIBase* form, const char* doubledEvent)
        : form_(form), doubledEvent_(doubledEvent) {}

    int coins = 0;
    // Stops at the largest integer.
    int getDoubled() const;

    // --- what the form may add

    std::function<void()> whenPaid;     // in whatever way
    std::function<void()> whenDoubled;  // after `whenPaid`
    std::function<void()> beforeTip;

    // The button opens the tip, or starts the video for a player who knows that already.
    void offerDouble(const VideoOffer::Controls& controls, const char* videoParameters);
    // A video of this kind pays the double, whoever has started it.
    void doubleFor(MovieType kind);

    // False when it has been paid before.
    bool pay() { return payOnce(coins); }
    bool isPaid() const { return isPaid_; }

private:
    void showTip();
    void payDouble();
    bool payOnce(int amount);

    cc::UIBase* const form_;
    const char* const doubledEvent_;
    VideoOffer video_;
    bool isPaid_ = false;
};

}  // namespace zok

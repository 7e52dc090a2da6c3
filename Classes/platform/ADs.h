#pragma once

#include <string>

#include "platform/MovieType.h"
#include "zokCore/component/SingletonT.h"

namespace cc {
class UIBase;
}

// All that takes the player out of the game for a moment: adverts, payments and the login. It has
// no state; what comes of a call arrives in the slots of `ZokSDK`.
class ADs {
public:
    // The tags under which the host knows the game's adverts.
    static constexpr const char* kVideoTag = "freevideo";
    static constexpr const char* kInterstitialTag = "passlevel";

    // --- adverts

    // In the next frame, whatever the delay.
    static void showAdFull(const std::string& tag, float delay = 0);
    // A video that is watched to its end broadcasts the kind's placement name. Always true.
    static bool showReward_AD(MovieType kind);
    static void closeNativeBanner(const std::string& tag);

    // --- payments and the account

    static void PlayerPay(int billId);
    static void PlayerLogin();
    static void PlayerLoginOut();

    // --- forms

    // The control takes no second tap for a while. Null is harmless.
    static void shieldVideoButton(cc::UIBase* control);
    static void shieldPayButton(cc::UIBase* control);
    // Moves the form up into the room that is kept for a notch, where there is none.
    static void fullScreenUI(cc::UIBase* form);

    // The player comes back, or turns to another window: a battle that is under way is paused.
    static void enterForeground();
};

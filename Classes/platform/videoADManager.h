#pragma once

#include <functional>
#include <string>

#include "platform/MovieType.h"
#include "zokCore/component/SingletonT.h"

namespace cc {
class UIBase;
}

// Tells the forms what they must know of videos for a reward: that one was watched, that one is
// ready, and whether there is a network. Most forms hear it through a `VideoOffer`.
class videoADManager {
public:
    // The refresh name for a video that has become ready.
    static constexpr const char* kVideoLoaded = "uiADloaded";
    enum NetworkState { kOffline = 1, kOnline = 2 };

    // Listens to the host's reports about adverts from now on.
    static void installCallbacks();

    // The refresh name of the kind's reward; empty for what is no kind.
    static std::string getPlacement(MovieType kind);
    // The video was watched: who hears its placement name grants the reward, in the next frame.
    static void getVideoTypeCallBack(MovieType kind);

    // Reports at once, and then every second until it is closed or the form goes.
    static void networkConnectedTimer(const std::string& key, cc::UIBase* form,
                                      std::function<void(bool connected, int state)> callback);
    static void closeUpdate(const std::string& key, cc::UIBase* form);
};

/*
 * Turns the advert SDK's reports into refresh broadcasts for the forms, and polls the network on a
 * form's behalf. A `MovieType` indexes one table, which gives the name to broadcast and, for some
 * kinds, an analytics event. When an interstitial stands in for a video, its closing takes the
 * pending kind from the player's data and goes the same way as a watched video.
 */
#include "platform/videoADManager.h"

#include <iterator>
#include <utility>

#include "player/GameData.h"
#include "zokCore/component/ui/UICustomBase.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace {

constexpr int kInterstitialReport = 1;
constexpr float kPollSeconds = 1;

struct Placement {
    const char* name;
    const char* event = nullptr;  // for the analytics, when the video was watched
};

// By `MovieType`.
constexpr Placement kPlacements[] = {
    {"RewardAD_CoinAD"},
    {"RewardAD_DoubleCoinAD"},
    {"RewardAD_WinLuckWheelAD"},
    {"RewardAD_FreeLottery"},
    {"RewardAD_JewelAD"},
    {"RewardAD_Resurgence"},
    {"RewardAD_Gift", "shop20times_ads"},
    {"RewardAD_wingmanCoin"},
    {"RewardAD_wingmanSpeed", "merge_2speed_ads"},
    {"RewardAD_zhuanqShop"},
    {"RewardAD_kingBox"},
    {"RewardAD_coinRain"},
    {"RewardAD_onlineDouble"},
    {"RewardAD_winLottery"},
    {"RewardAD_removeOneDay"},
    {"RewardAD_pvpShop"},
    {"RewardAD_upgrade"},
    {"RewardAD_JewelAD"},
    {"RewardAD_ChirsShop"},
    {"RewardAD_Excitation"},
    {"RewardAD_VideoSpeed"},
    {"RewardAD_freeNormalBox"},
};
// The row's position is the kind, so a new kind needs its row at the same place. This catches a
// wrong number of rows, but not a wrong order.
static_assert(std::size(kPlacements) == kNoVideo);

const Placement* findPlacement(MovieType kind) {
    return kind >= 0 && kind < kNoVideo ? &kPlacements[kind] : nullptr;
}

}  // namespace

void videoADManager::installCallbacks() {
    ZokSDK::adshowdCallback_ = [](int, const char*) {};
    ZokSDK::adclosedCallback_ = [](int kind, const char*) {
        if (kind != kInterstitialReport ||
            !std::exchange(player().interstitialInsteadOfVideo, false))
            return;
        getVideoTypeCallBack(MovieType(player().pendingVideoKind));
    };
    ZokSDK::onADLoaded_Globle_ = [](int) { broadcastPosted(kVideoLoaded); };
}

std::string videoADManager::getPlacement(MovieType kind) {
    const Placement* placement = findPlacement(kind);
    return placement ? placement->name : "";
}

// Kinds 4 and 17 share a placement name, so a listener cannot tell them apart by it.
void videoADManager::getVideoTypeCallBack(MovieType kind) {
    const Placement* placement = findPlacement(kind);
    if (!placement) return;
    broadcastPosted(placement->name);
    if (placement->event) ZokSDK::trackEvent(placement->event, "");
}

void videoADManager::networkConnectedTimer(const std::string& key, cc::UIBase* form,
                                           std::function<void(bool, int)> callback) {
    if (!callback) return;
    const auto report = [callback = std::move(callback)](float) {
        const bool connected = ZokSDK::isNetworkConnected();
        callback(connected, connected ? kOnline : kOffline);
    };
    // This first report runs inside the call, so whatever the callback touches must be ready by
    // then.
    report(0);
    form->schedule(key, report, kPollSeconds);
}

void videoADManager::closeUpdate(const std::string& key, cc::UIBase* form) {
    form->unschedule(key);
}

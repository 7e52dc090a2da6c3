/*
 * Waits 1.2 seconds, closes, and then starts either an interstitial or the pending kind of video.
 */
#include "game/uiform/ads/FormRewardAdLoadingUI.h"

#include "platform/ADs.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

FormRewardAdLoadingUI::FormRewardAdLoadingUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    after(1.2f, [this] { startAdvert(); });
}

void FormRewardAdLoadingUI::startAdvert() {
    close();
    // Without an interstitial there is no report that would clear this.
    bool& asInterstitial = player().interstitialInsteadOfVideo;
    // This is a reference, so the player's own flag is changed: it stays set only if an
    // interstitial is ready now.
    asInterstitial = asInterstitial && ZokSDK::hasFull(ADs::kInterstitialTag);

    if (asInterstitial) return ADs::showAdFull(ADs::kInterstitialTag);
    ADs::showReward_AD(MovieType(player().pendingVideoKind));
}

}  // namespace zok

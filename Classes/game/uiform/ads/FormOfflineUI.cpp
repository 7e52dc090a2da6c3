/*
 * Shows the stored offline coins and, once the video is rewarded, grants the same amount again in
 * a posted task and closes.
 */
#include "game/uiform/ads/FormOfflineUI.h"

#include "engine/service/KeyValueStore.h"
#include "game/uiform/merge/MergeGame.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

FormOfflineUI::FormOfflineUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    setText("tb1", merge::coinText(wingmen().offlineCoin));
    VideoOffer::onReward(this, kOfflineDoubleVideo, [this] { postTask([this] { payAgain(); }); });
    video_.start(this, {"or4", "or8", "or6", "or7"},
                 {kOfflineDoubleVideo, "action, video_merge_2income_adc"});
    closeOnBackKey();
}

FormOfflineUI::~FormOfflineUI() {
    // Sent from the destructor so that it goes out however the form ends, with or without the
    // second payment.
    broadcastPosted("OfflineReward");
}

void FormOfflineUI::payAgain() {
    const KeyValueStore::Hold together;
    player().setWatchADCount(1);
    merge::grantCoins(wingmen().offlineCoin);
    close();
    ZokSDK::trackEvent("merge_2income_ads", "");
}

}  // namespace zok

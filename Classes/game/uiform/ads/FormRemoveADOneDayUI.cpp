/*
 * Gives a day without adverts once its video offer is rewarded. The handler sets the counter to 0,
 * stores the free day, closes the form and counts the advert.
 */
#include "game/uiform/ads/FormRemoveADOneDayUI.h"

#include "player/GameData.h"

namespace zok {

FormRemoveADOneDayUI::FormRemoveADOneDayUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    onBackKey([this] {
        // The back key does nothing while the form takes no touches.
        if (isTouchEnable()) closeWithOutAction();
    });
    VideoOffer::onReward(this, kDayWithoutAdsVideo, [this] { grantDay(); });
    // How many videos are still to be watched.
    setText("tb1", 1);

    video_.stopsWatchingAtTap = true;
    video_.takesInterstitial = true;
    video_.start(this, {"or3", "or6", "or5", "or7"},
                 {kDayWithoutAdsVideo, "action, video_OneDayAD"});
}

void FormRemoveADOneDayUI::grantDay() {
    if (!findChildByName("tb1")) return;
    setText("tb1", 0);
    player().setRemoveOneDayAD(true);
    close();
    player().setWatchADCount(1);
}

}  // namespace zok

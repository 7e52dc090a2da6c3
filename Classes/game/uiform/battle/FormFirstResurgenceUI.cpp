/*
 * Offers a revive against coins or a video. Both ways end in callBackData, but they count the
 * revive at different moments: the coin path after payment, the video path as soon as the video is
 * started.
 */
#include "game/uiform/battle/FormFirstResurgenceUI.h"

#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

FormFirstResurgenceUI::FormFirstResurgenceUI(Parameters&& parameters) {
    initOffer(std::move(parameters));
    // Level 25 costs 1500 + 250 * (25 / 10) = 2000 coins.
    setText("tb3", getPrice());
    onTapPosted("or2", [this] { reviveForCoins(); });
    video_.whenTapped = [this] { startVideo(); };
    video_.start(this, {"or3", "or9", "or7", "or8"}, {kReviveVideo, "action, video_ResurgenceAD"});
    VideoOffer::onReward(this, kReviveVideo, [this] { reviveForVideo(); });
}

void FormFirstResurgenceUI::reviveForCoins() {
    // Taps are posted, so one may arrive when the form is already closing; it must not charge
    // again.
    if (isClosing() || !money().decideCoin(getPrice(), true)) return;
    money().plusCoin(-getPrice());
    // Coins spent against a boss keep the win streak; a video revive ends it in either case.
    if (!isAgainstBoss_) player().winStreak = 0;
    countRevive();
    callBackData();
}

// It counts as a revive even when the player breaks it off.
void FormFirstResurgenceUI::startVideo() {
    if (isClosing()) return;
    countRevive();
    ZokSDK::trackEvent(isAgainstBoss_ ? "boss_revive_adc" : "revive_adc", "");
    video_.take();
}

void FormFirstResurgenceUI::reviveForVideo() {
    if (isClosing()) return;
    player().winStreak = 0;
    player().setWatchADCount(1);
    callBackData();
    ZokSDK::trackEvent(isAgainstBoss_ ? "boss_revive_ads" : "revive_ads", "");
}

}  // namespace zok

/*
 * Tracks the coins of a result that are already paid and tops them up. A tap on the button leads
 * to the tip or straight to the video; the reward of the video ends in takeDoubled(), which pays
 * the rest and calls take(). The flag isTaken_ closes all these paths after the first one.
 */
#include "game/uiform/common/CoinReward.h"

#include "engine/service/KeyValueStore.h"
#include "game/uiform/common/FormTipsUI.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr const char* kTip = "adstixing";

}  // namespace

void CoinReward::begin(int coins) {
    coins_ = money().lastRewardCoins = coins;
}

// Pays the difference alone: from 300 to 600 adds 300. It is worked out before begin() overwrites
// coins_.
void CoinReward::raiseTo(int coins) {
    money().plusTempCoinNum(coins - coins_);
    begin(coins);
}

int CoinReward::getDoubled() const {
    return boundedSum(coins_, coins_);
}

void CoinReward::offerDouble(const VideoOffer::Controls& controls, const char* videoParameters) {
    video_.whenTapped = [this, button = controls.button] {
        if (isTaken_) return;
        if (player().tips()) return video_.take();
        form_->hide(button);
        showTip();
    };
    video_.start(form_, controls, {kDoubleCoinVideo, videoParameters});
}

void CoinReward::showTip() {
    if (beforeTip) beforeTip();
    auto* tip = popUp<FormTipsUI>(kTip);
    if (!tip) return;
    tip->whenDeclined = form_->whileAlive([this] { take(); });
    // Who leaves it by the back key has decided nothing.
    tip->exiting += form_->whileAlive([this](cc::UIBase*) {
        // Leaving without an answer brings the offer back, since showing the tip has hidden the
        // button.
        if (!isTaken_) video_.renew();
    });
}

void CoinReward::doubleFor(MovieType kind) {
    VideoOffer::onReward(form_, kind, [this] {
        forms().removePopUpFormByName(kTip);
        form_->postTask([this] { takeDoubled(); });
    });
}

void CoinReward::takeDoubled() {
    const KeyValueStore::Hold together;
    // The video was watched, so it counts even if the coins are already taken.
    player().setWatchADCount(1);
    if (isTaken_) return;
    raiseTo(getDoubled());
    take();
    ZokSDK::trackEvent(doubledEvent_, "");
    if (whenDoubled) whenDoubled();
}

bool CoinReward::take() {
    // Sets the flag before the callbacks run, so a nested call returns false.
    if (std::exchange(isTaken_, true)) return false;
    video_.withdraw();
    if (whenTaken) whenTaken();
    return true;
}

}  // namespace zok

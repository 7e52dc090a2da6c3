#include "game/uiform/common/CoinReward.h"

#include "game/uiform/common/FormTipsUI.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr const char* kTip = "adstixing";

}  // namespace

int CoinReward::getDoubled() const {
    return boundedSum(coins, coins);
}

void CoinReward::offerDouble(const VideoOffer::Controls& controls, const char* videoParameters) {
    video_.whenTapped = [this, button = controls.button] {
        if (isPaid_) return;
        if (player().tips()) return video_.take();
        form_->hide(button);
        showTip();
    };
    video_.start(form_, controls, {kDoubleCoinVideo, videoParameters});
}

void CoinReward::showTip() {
    money().lastRewardCoins = coins;
    if (beforeTip) beforeTip();
    if (auto* tip = popUp<FormTipsUI>(kTip)) tip->payCoins = form_->whileAlive([this] { pay(); });
}

void CoinReward::doubleFor(MovieType kind) {
    VideoOffer::onReward(form_, kind, [this] {
        forms().removePopUpFormByName(kTip);
        form_->postTask([this] { payDouble(); });
    });
}

void CoinReward::payDouble() {
    player().setWatchADCount(1);
    if (!payOnce(getDoubled())) return;
    ZokSDK::trackEvent(doubledEvent_, "");
    if (whenDoubled) whenDoubled();
}

bool CoinReward::payOnce(int amount) {
    if (std::exchange(isPaid_, true)) return false;
    video_.withdraw();
    money().lastRewardCoins = amount;
    money().plusTempCoinNum(amount);
    if (whenPaid) whenPaid();
    return true;
}

}  // namespace zok

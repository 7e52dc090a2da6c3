/*
 * Offers a coin reward for one video. The amount is fixed when the form opens, and the reward
 * handler posts grantCoins, which pays it, opens the next form and closes this one.
 */
#include "game/uiform/ads/FormADsUsUI.h"

#include "engine/service/KeyValueStore.h"
#include "game/uiform/map/MapProgress.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kCoinsKind = 0;

// Integer division raises the amount in steps of five levels: level 14 gives 1500 + 50 * 2 = 1600.
int coinsAtLevel(int level) {
    return 1500 + 50 * (level / 5);
}

}  // namespace

FormADsUsUI::FormADsUsUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();
    coins_ = coinsAtLevel(progressLevel());
    setText("tb2", coins_);

    VideoOffer::onReward(this, kCoinVideo, [this] {
        postTask([this] { grantCoins(); });
        video_.stop();
    });
    video_.stopsWatchingAtTap = true;
    video_.start(this, {"or3", "or7", "or6", "or5"}, {kCoinVideo, "action, video_space_adc"});
}

void FormADsUsUI::grantCoins() {
    const KeyValueStore::Hold together;
    player().setWatchADCount(1);
    money().plusTempCoinNum(coins_);
    player().setSccucessItemData(kCoinsKind, coins_);
    popUp("getrichang");
    close();
    ZokSDK::trackEvent("space_ads", "");
}

}  // namespace zok

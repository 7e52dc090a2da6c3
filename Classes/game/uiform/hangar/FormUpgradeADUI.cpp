/*
 * Gives 6000 coins for a video, or 3000 at once and 3000 for the video. Coins are first added as
 * temporary ones by grant(), and settled when the form is left.
 */
#include "game/uiform/hangar/FormUpgradeADUI.h"

#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kAllCoins = 6000, kFreeCoins = 3000;
constexpr int kCoinsItem = 0;  // for "getitem"

}  // namespace

FormUpgradeADUI::FormUpgradeADUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    initUIInfo();
    refreshXBt();
    // The reward arrives through this handler and not from the tap on the button, so the video is
    // paid for in one place.
    VideoOffer::onReward(this, kUpgradeVideo, [this] { rewardVideo(); });
    closeOnBackKey();
}

void FormUpgradeADUI::initUIInfo() {
    onTapPosted("or5", [this] { claimFreeCoins(); });
    video_.start(this, {"or4", "or13", "or7", "or8"},
                 {kUpgradeVideo, "action, video_flyshipbuy_adc"});
}

void FormUpgradeADUI::refreshXBt() {
    show("or10", freeClaimed_);
}

void FormUpgradeADUI::claimFreeCoins() {
    grant(kFreeCoins);
    freeClaimed_ = true;
    refreshXBt();
    hide("or5");
    show("or11");
}

void FormUpgradeADUI::rewardVideo() {
    const engine::KeyValueStore::Hold together;
    player().setWatchADCount(1);
    // Starts the day during which the upgrade page hides its fund.
    player().setUpgradeFundTime(engine::Clock::seconds());
    // After the free 3000, the video adds 6000 - 3000 = 3000, so the total is 6000 either way.
    grant(freeClaimed_ ? kAllCoins - kFreeCoins : kAllCoins);
    close();
    video_.withdraw();
    show("or12");
    ZokSDK::trackEvent("flyshipbuy_ads", "");
}

// For the page below, which sells what the coins are meant for.
void FormUpgradeADUI::onExit() {
    UICustomBase::onExit();
    money().settleAllTemp();
}

void FormUpgradeADUI::grant(int coins) {
    money().plusTempCoinNum(coins);
    player().disposeBuySccucessItemData(kCoinsItem, coins);
    popUp("getitem");
}

}  // namespace zok

/*
 * Runs the wheel that pays coins and jewels after a battle. It opens either with one free spin or
 * with the offer of a video, and each video reward leads to spinForVideo(). The base class draws,
 * grants and spins, and calls back into grant(), countPrize() and showClaimedPrize(). Once the
 * second video spin has been claimed, or on "or46", leave() takes the player out of the battle.
 */
#include "game/uiform/store/FormLottery1UI.h"

#include "core/Tools.h"
#include "engine/base/MainThread.h"
#include "engine/service/KeyValueStore.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/common/SceneChanges.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

enum PrizeType { kCoins, kJewels };
constexpr int kMostVideoSpins = 2;

}  // namespace

FormLottery1UI::FormLottery1UI(Parameters&& parameters) {
    initWith(std::move(parameters));
    registerUiControl();
    buildWheel({"item_lucky", "or2", "or1", "tb1"});
    showWatchCount();
}

FormLottery1UI::~FormLottery1UI() {
    forms().callUIRefreshFunctions(true);
}

void FormLottery1UI::registerUiControl() {
    onTap("or46", [this] {
        close();
        leave();
    });
    VideoOffer::onReward(this, kWinLotteryVideo, [this] {
        hide("or37");
        hide("or35");
        postTask([this] { spinForVideo(); });
    });
    // The free spin needs both its button in the layout and the player's flag. The early return
    // keeps the first video from being offered beside it.
    if (findChildByName("or43") && player().firstShowWinL()) return offerFreeSpin();
    firstVideo_.start(this, {"or4", "or39", "or37", "or35"},
                      {kWinLotteryVideo, "action, video_turntable_level_finish"});
}

void FormLottery1UI::offerFreeSpin() {
    // The flag is changed when the spin is offered, not when it is taken.
    player().setFirstShowWinL();
    show("or43");
    hide("or4");
    hide("or6");
    onTap("or43", [this] {
        theRotation();
        hide("or43");
    });
}

void FormLottery1UI::spinForVideo() {
    // Both offers are withdrawn first. After the first reward videoSpins_ is 1, and the second
    // offer starts; after the second it is 2, and none follows.
    firstVideo_.withdraw();
    secondVideo_.withdraw();
    if (++videoSpins_ < kMostVideoSpins) {
        secondVideo_.keepsButtonAtTap = true;
        secondVideo_.start(this, {"or6", "or39", "or37"},
                           {kWinLotteryVideo, "action, video_watchLotteryAD"});
    }
    const engine::KeyValueStore::Hold together;
    player().setWatchADCount(1);
    theRotation();
    ZokSDK::trackEvent("turntable_level_finish_ads", "");
}

const std::vector<LotteryReward>& FormLottery1UI::getPrizes(int level) {
    // The upper bounds belong to their table: level 15 still uses the first, 16 to 70 the second,
    // and 71 onwards the third.
    if (level <= 15) return the<RDLotteryData_5>().records();
    if (level <= 70) return the<RDLotteryData_6>().records();
    return the<RDLotteryData_7>().records();
}

const std::vector<LotteryReward>& FormLottery1UI::setLotteryType() const {
    return getPrizes(the<DungeonManager>().normalLevelIndex);
}

void FormLottery1UI::grant(int type, int amount) {
    // Other types grant nothing, such as the 19 that stands for no prize.
    if (type == kCoins) money().plusTempCoinNum(amount);
    if (type == kJewels) money().plusTempJewelNum(amount);
}

void FormLottery1UI::countPrize() {
    player().setWinLotteryCount(1);
    if (player().winLotteryCount() < kPrizesForBonus) return;
    // The setter takes a difference: the tenth prize brings the count to 10, and this takes it
    // back to 0. The bonus is granted at once, but its amount waits in bonusJewels_ until the
    // prize has been claimed.
    player().setWinLotteryCount(-kPrizesForBonus);
    bonusJewels_ = Tools::nextValue(2, 1);
    grant(kJewels, bonusJewels_);
}

void FormLottery1UI::showClaimedPrize() {
    showWatchCount();
    refreshWatchCount();
    // The base class may have started a waiting spin just before this call. The battle is then
    // left only after that spin's prize is claimed too.
    if (videoSpins_ >= kMostVideoSpins && !isSpinning()) leave();
}

void FormLottery1UI::showWatchCount() {
    showProgress("tb13", player().winLotteryCount());
}

// Ten prizes have earned a bonus.
void FormLottery1UI::refreshWatchCount() {
    if (bonusJewels_ == 0) return;
    // Setting the amount back to 0 while it is read makes each bonus show only once.
    player().setSccucessItemData(kJewels, std::exchange(bonusJewels_, 0));
    popUp("getrichang");
}

void FormLottery1UI::leave() {
    // Both the button and the last claim can lead here, and the flag lets only the first of them
    // change the scene.
    if (std::exchange(isLeaving_, true)) return;
    const bool wasLevel = player().gameMode == GameData::kNormalMode;
    engine::postToMainThread(wasLevel ? leaveBattleForMap : leaveBattle);
}

}  // namespace zok

#include "game/uiform/battle/FormLose.h"

#include "core/SoundManager.h"
#include "core/gameStateM.h"
#include "engine/base/MainThread.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/common/SceneChanges.h"
#include "game/uiform/common/VideoOffer.h"
#include "game/uiform/hangar/FormUpgradeUI.h"
#include "game/uiform/store/FormShop.h"
#include "platform/ADs.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kLossesForSupport = 4;

}  // namespace

FormLose::FormLose(Parameters&& parameters) {
    initWith(std::move(parameters));
    SoundManager::setMusicPause();
    if (outcome_.countLoss() >= kLossesForSupport) postTask([this] { offerSupport(); });
    onTapPosted("or7", [this] { retry(); });
    onTap("or13", [this] { goHome(); });
    onTapPosted("or11", FormShop::popUpWithBackButton);
    onTapPosted("or2", FormUpgradeUI::popUpWithBackButton);
    payForEnemies();
    offerVideo();
    showRedPoint();
    player().setGameEndCount(false, 1);
}

FormLose::~FormLose() {
    ZokSDK::closeDeliciousIconAd();
}

void FormLose::payForEnemies() {
    if (!findChildByName("tb6") || !findChildByName("tb7")) return;
    const int enemies = player().battleKillCount;
    setText("tb6", enemies);
    setText("tb7", enemies);
    money().plusTempCoinNum(enemies);
}

// Nothing pays for this video, so a layout does well to leave its button out.
void FormLose::offerVideo() {
    UIBase* button = findChildByName("or8");
    if (!button) return;
    button->setVisible(ZokSDK::hasRewardAd(ADs::kVideoTag));
    onTap("or8", [this, button] {
        ADs::shieldVideoButton(button);
        postTask([] { VideoOffer::play({kLoseJewelVideo, "action, video_addJewel800"}); });
    });
}

void FormLose::showRedPoint() {
    show("or10", player().isCanShowPoint());
    onRefresh("UpgradeLoseRedPoing", [this] { hide("or10"); });
}

void FormLose::offerSupport() {
    stopBattle();
    popUp("sssupport");
}

void FormLose::retry() {
    if (isClosing()) return;
    lastResult().level = outcome_.getLevel();
    stopBattle();
    battlePlan().prepare(BattleChoice::level(outcome_.getLevel()));
}

void FormLose::goHome() {
    player().leavingBattle = true;
    close();
    lastResult().level = outcome_.getLevel();
    engine::postToMainThread(leaveBattleForMap);
}

}  // namespace zok

/*
 * Shows the result of a lost level and routes the player onward. The result is taken once, as the
 * form is built, and supplies both the coin labels and the level to retry. Repeated losses also
 * bring up the support form.
 */
#include "game/uiform/battle/FormLose.h"

#include "core/SoundManager.h"
#include "engine/base/MainThread.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/common/SceneChanges.h"
#include "game/uiform/common/VideoOffer.h"
#include "game/uiform/hangar/FormUpgradeUI.h"
#include "game/uiform/store/FormShop.h"
#include "platform/ADs.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// The loss just suffered is already in the count, so the fourth loss without a new first clear is
// enough.
constexpr int kLossesForSupport = 4;

}  // namespace

FormLose::FormLose(Parameters&& parameters) {
    initWith(std::move(parameters));
    SoundManager::setMusicPause();
    for (const char* label : {"tb6", "tb7"}) setText(label, defeat_.enemies);
    // Posted, so that the other form does not open while this one is still being built.
    if (defeat_.losses >= kLossesForSupport) postTask([this] { offerSupport(); });
    onTapPosted("or7", [this] { retry(); });
    onTap("or13", [this] { goHome(); });
    onTapPosted("or11", FormShop::popUpWithBackButton);
    onTapPosted("or2", FormUpgradeUI::popUpWithBackButton);
    offerVideo();
    showRedPoint();
}

FormLose::~FormLose() {
    ZokSDK::closeDeliciousIconAd();
}

// Nothing pays for this video, so a layout does well to leave its button out.
void FormLose::offerVideo() {
    UIBase* button = findChildByName("or8");
    if (!button) return;
    // Checked once, as the form is built: a video that becomes ready later does not bring the
    // button back.
    button->setVisible(ZokSDK::hasRewardAd(ADs::kVideoTag));
    onTap("or8", [this, button] {
        ADs::shieldVideoButton(button);
        postTask([] { VideoOffer::play({kLoseJewelVideo, "action, video_addJewel800"}); });
    });
}

void FormLose::showRedPoint() {
    // The mark is set here once; afterwards the refresh message can only hide it.
    show("or10", player().isCanShowPoint());
    onRefresh("UpgradeLoseRedPoing", [this] { hide("or10"); });
}

void FormLose::offerSupport() {
    stopBattle();
    forms().popUpFormUnasked("sssupport");
}

void FormLose::retry() {
    if (isClosing()) return;
    stopBattle();
    battlePlan().prepare(BattleChoice::level(defeat_.level));
}

void FormLose::goHome() {
    player().leavingBattle = true;
    close();
    // The scene change is posted, so it does not run inside the tap handler of the form it
    // removes.
    engine::postToMainThread(leaveBattleForMap);
}

}  // namespace zok

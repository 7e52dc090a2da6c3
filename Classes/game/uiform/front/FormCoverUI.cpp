/*
 * Begins the player's day, opens the pop-ups that are due and leads to the main menu through the
 * loading scene. Most of this happens once, in the constructor, but fbReward runs again with every
 * refresh and has to bear repetition. The thanks for an update span two releases: the older one
 * leaves a flag in the player data, and the newer one finds it and pays.
 */
#include "game/uiform/front/FormCoverUI.h"

#include "core/Constants.h"
#include "core/SoundManager.h"
#include "core/gameStateM.h"
#include "engine/service/Device.h"
#include "engine/service/KeyValueStore.h"
#include "engine/service/Settings.h"
#include "game/uiform/common/SceneChanges.h"
#include "platform/abManager.h"
#include "player/DailyTaskManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/server/ServerFunction.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// As the remote switch "cur_version" counts.
constexpr int kThisRelease = 31;
constexpr int kUpdateJewels = 5;

void showNews(bool areOn) {
    if (areOn && player().webviewShow() && player().intervalDay() > 1) popUp("web");
}

void enterMenu() {
    player().gameMode = BattleRun::kNormalMode;
    // Puts the active mode back to the one the player has chosen.
    player().heroModeActive = player().isHeroMode();
    // Lessons belong to the level that the last victory has opened.
    lastResult() = {player().topLevel(), gameStateM::kFromTitle};
    goThroughLoadingTo(kMainMenuState);
}

void rewardUpdate() {
    // Lives to the end of the function, so the cleared flag and the added jewels fall under the
    // same hold.
    const KeyValueStore::Hold together;
    player().setRefeshReward(false);
    // Added as waiting jewels, which the main menu later lets fly into the balance.
    money().plusTempJewelNum(kUpdateJewels);
    popUp("gengxin1");
}

}  // namespace

FormCoverUI::FormCoverUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    // The server may answer when the form has already gone, hence whileAlive.
    the<cc::ServerFunction>().getServerTimeRange(whileAlive(showNews));
    the<DailyTaskManager>().initDailyTask();
    SoundManager::playMusic(SoundManager::kTitleMusic);
    onTapPosted("bt2", enterMenu);

    if (player().dailyRewardPending()) popUp("vipzuan");
    fbReward();
    onRefresh([this] { fbReward(); });
    offerUpdate();

    onTapPosted("or33", [] { engine::openAddress(engine::setting(kSocialPageSetting)); });
    show("or36", player().language() == "cn");
}

void FormCoverUI::fbReward() {
    if (!findChildByName("or32")) return;
    const bool isOpen = player().isFirstLoginFB();
    if (ZokSDK::isLogin()) {
        hide("or32");
        // Refreshes come at any time, and each of these forms would pay.
        if (isOpen && !forms().isPopUpFormExit("fb_reward")) popUp("fb_reward");
    } else if (isOpen) {
        show("or32");
    }
}

// Who has been told of a newer release is thanked when that one starts.
void FormCoverUI::offerUpdate() {
    const int newest = remoteSwitches().cur_version;
    // With the switch at 32, release 31 shows the button and sets the flag. Once release 32 runs,
    // the numbers are equal, so it pays and clears the flag, and a later start pays nothing. A
    // switch below this release does neither.
    if (newest > kThisRelease) {
        show("or39");
        player().pvpVersionCurrent = false;
        player().setRefeshReward(true);
    } else if (newest == kThisRelease && player().refreshReward()) {
        rewardUpdate();
    }
    onTapPosted("or39", [this] { postTask(ZokSDK::rate); });
}

}  // namespace zok

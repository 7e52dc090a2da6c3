// The panel over the level map: the battle pass, star rewards, red points, offers and the player.

#include <algorithm>
#include <cstdlib>

#include "core/Tools.h"
#include "data/RDStarRewardData.h"
#include "engine/action/Composites.h"
#include "engine/action/Moves.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/FBRole.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/PlayerNames.h"
#include "fightServer/paraUrlPic.h"
#include "game/uiform/map/FormNormalUI.h"
#include "game/uiform/map/MapProgress.h"
#include "game/uiform/map/OfferCarousel.h"
#include "game/uiform/modes/FormBattlePassUI.h"
#include "player/AchievementManager.h"
#include "player/DailyTaskManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UIButton.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kMergeGameLevel = 10;
// In coins; showRedPoint compares it with what the player owns.
constexpr int kSpinPrice = 2500;
constexpr int kUfoVisits = 5;   // a day
constexpr int kJewelsItem = 1;  // for "getitem"
// 48 hours make 172800 seconds.
constexpr int kPlaneGiftSeconds = 48 * 3600;
constexpr float kRewardIconSize = 100;   // about that of the pictures in the table
constexpr int kPlaneGiftIconDepth = 15;  // between the ground of the button and its timer
constexpr int kCarouselDepth = 1000;

// With all levels passed the stored one stays.
void updatePassLevel() {
    // A level equal to kLevels or above is not stored, so the last valid one remains.
    const int level = FormBattlePassUI::getLevelFor(player().killEnemyCount());
    if (level < FormBattlePassUI::kLevels) player().setBattlePassLevel(level);
}

bool hasTaskReward() {
    // One claimable reward is enough, from the three task buttons, the daily tasks or the
    // achievements.
    const auto& tasks = the<DailyTaskManager>();
    return tasks.canShowAccButton(0) || tasks.canShowAccButton(1) || tasks.canShowAccButton(2) ||
           tasks.checkShowRedPoint() || the<AchievementManager>().checkShowRedPoint();
}

}  // namespace

// --- the battle pass

void FormNormalUI::initUIInfo() {
    showPass();
    onTap("or7", [] {
        if (player().isBattlePassOpen()) popUp("battlepass");
    });
    // The button appears once level 10 is reached.
    show("bt7", player().highestLevel() >= kMergeGameLevel);

    onRefresh("normalRefreshKillNum", [this] { showPassProgress(); });
    onRefresh("mainUiRefreshRedPoint", [this] { showRedPoint(); });
    hide("bt8");
    // With the button hidden and the mark off, popPlaneGift decides in the next frame whether a
    // gift is still running.
    planeGiftShown_ = false;
}

void FormNormalUI::showPass() {
    // The stored level is brought up to date before the controls below are filled from the player
    // data.
    updatePassLevel();
    const bool isOpen = player().isBattlePassOpen();
    for (const char* control : {"tb23", "tb24", "or44"}) show(control, isOpen);
    show("tb7", !isOpen);
    showPassProgress();
}

void FormNormalUI::showPassProgress() {
    const int kills = player().killEnemyCount(), target = player().getNexttartgetNum();
    // The bar takes percent: 30 kills of 120 give 25. A target of 0 is raised to 1 against a
    // division by zero, while the text shows it unchanged.
    setBar("or44", 100.0f * float(kills) / float(std::max(target, 1)));
    setText("tb24", Tools::fraction(kills, target));
}

// --- star rewards

void FormNormalUI::doStarBtnLogic() {
    // The button, its number, the bar and the picture come from this one reading of the star
    // total, so they agree with each other.
    const StarProgress progress = StarProgress::at(money().stars());
    show("or55", progress.readyCount > 0);
    setText("tb32", progress.readyCount);
    setBar("or54", progress.percent);
    setText("tb31", Tools::fraction(money().stars(), progress.neededStars));
    setState("bt9", progress.readyCount > 0 ? 1 : 0);

    UIBase* holder = findChildByName("or56");
    if (!holder) return;
    // This runs again whenever the stars change, so the former picture goes first or they would
    // stack up.
    holder->removeAllChildren();
    const StarReward& reward = the<RDStarRewardData>().getDataById(progress.reward);
    if (auto* icon = cc::AniPlayer::create(toPicture(reward.icon))) {
        // Fits the picture to the width of its holder: 80 wide gives a scale of 0.8.
        icon->setScale(holder->getContentSize().width / kRewardIconSize);
        holder->addChild(icon);
    }
}

// --- red points

void FormNormalUI::showRedPoint() {
    GameData& data = player();
    // An open pass is required as well, so rewards left in a closed one raise no point.
    const bool pass = data.isBattlePassOpen() && data.getBattlePassCanGetNum() > 0;
    show("or48", pass);
    setText("tb35", data.getBattlePassCanGetNum());

    // Sets the button and its point together and hands the condition back, so that it can be
    // counted below.
    const auto mark = [this](const char* button, const char* point, bool on) {
        setState(button, on ? 1 : 0);
        show(point, on);
        return on;
    };
    // Enough coins alone are not enough: the lottery must also be unvisited. A free spin needs
    // neither.
    const bool canSpin = money().getCoin() >= kSpinPrice && data.lotteryUnvisited;
    const bool lottery = mark("bt4", "or42", data.freeLotterySpin() || canSpin);
    setText("tb33", 1);
    const bool tasks = mark("bt5", "or45", hasTaskReward());
    setText("tb34", the<DailyTaskManager>().getCanGetRedPointNum() +
                        the<AchievementManager>().getAchievementRedPointNum());
    // Shown to linked players on odd days, until the settings have been visited.
    const bool social = mark(
        "bt2", "or47", data.isFBLink() && data.settingsUnvisited && data.intervalDay() % 2 != 0);
    const bool stars = StarProgress::at(money().stars()).readyCount > 0;

    // Each condition adds 0 or 1, so a lottery point and a star reward make 2. This counts kinds
    // of news, not the single rewards behind them.
    data.levelMapRedPointCount = pass + lottery + tasks + social + stars;
    data.levelMapRedPoint = data.levelMapRedPointCount > 0;
    // Sent last, so that listeners find the new count and flag in place.
    broadcast("interfaceRedPoint");
}

// Each begins to hop at a moment of its own.
void FormNormalUI::createRedPointAction() {
    for (const char* name : {"or42", "or45", "or47"}) {
        UIBase* point = findChildByName(name);
        if (!point) continue;
        // The timer and the action belong to the point itself, and the callback holds nothing of
        // the form.
        point->after(2 * engine::randomUnit(), [point] {
            // JumpTo aims at a fixed place, so after the first hop the point stays at {30, 31} and
            // bounces 2 high once a second.
            point->runAction(RepeatForever::create(JumpTo::create(1, {30, 31}, 2, 1)));
        });
    }
}

// --- offers

void FormNormalUI::initShowView() {
    // Called again when the offers change, so the old carousel is removed first; without a holder
    // the pointer stays null.
    if (carousel_) std::exchange(carousel_, nullptr)->removeFromParent();
    UIBase* holder = findChildByName("or31");
    if (!holder) return;
    carousel_ = OfferCarousel::create(holder->getContentSize());
    holder->addChild(carousel_, kCarouselDepth);
}

void FormNormalUI::initUFO() {
    const int visits = player().jewelUFOCount();
    // At 4 of 5 visits the UFO is still there, at 5 of 5 it is gone.
    show("or39", visits < kUfoVisits);
    setText("tb22", Tools::fraction(visits, kUfoVisits));
}

void FormNormalUI::grantUfoJewels() {
    // The remainder is 0 or 1, so a visit brings one or two jewels.
    const int jewels = std::rand() % 2 + 1;
    {
        // The block ends the hold before any form opens: the visit, the watched video and the
        // jewels are stored as one.
        const KeyValueStore::Hold together;
        player().setJewelUFOCount(1);
        player().setWatchADCount(1);
        money().plusTempJewelNum(jewels);
    }
    forms().removePopUpFormByName("feidie2");
    // Names the item and its number before the form that presents them is opened.
    player().disposeBuySccucessItemData(kJewelsItem, jewels);
    popUp("getitem");
    // The visit has just been recorded, so the counter is read afresh and the UFO may vanish.
    initUFO();
    ZokSDK::trackEvent("ufo_ads", "");
}

void FormNormalUI::popPlaneGift() {
    const int plane = player().planeGiftId();
    // Runs every frame, but planeGiftShown_ lets the button be built only once for a gift. A plane
    // of -1 means that no gift is running.
    if (!planeGiftShown_ && plane != -1 && !player().getPlaneGiftIsBuy(plane)) showPlaneGift(plane);
    if (!planeGiftShown_) return;

    // The value is subtracted, so it acts as the time already passed: after 3600 seconds 169200
    // are left.
    const double left = kPlaneGiftSeconds - player().getRemainGiftTime();
    // When the time is up the timer disappears, while the button stays until
    // planeGiftRemoveInNormalUI comes.
    show("or49", left >= 0);
    show("or51", left >= 0);
    const int seconds = int(std::clamp<double>(left, 0, kPlaneGiftSeconds));
    // Even the full span fits an int after the multiplication: 172800 * 60 is 10368000.
    setText("tb29", cc::Tools::toTime(seconds * 60, 2));
}

void FormNormalUI::showPlaneGift(int plane) {
    // Set before the button is looked up, so a layout without it is not searched again every
    // frame.
    planeGiftShown_ = true;
    show("bt8");
    onTap("bt8", [] { popUp("feijilibao"); });
    onRefresh("planeGiftRemoveInNormalUI", [this] {
        // Taking the mark back lets the next update show the gift that is stored by then, with its
        // own picture.
        planeGiftShown_ = false;
        hide("bt8");
    });

    // The icon of a former gift would otherwise remain under the new one.
    if (planeGiftIcon_) std::exchange(planeGiftIcon_, nullptr)->removeFromParent();
    UIBase* button = findChildByName("bt8");
    if (!button) return;
    planeGiftIcon_ = Sprite::create(engine::formatText("vfs/zuan3_%d.png", plane));
    if (planeGiftIcon_) button->addChild(planeGiftIcon_, kPlaneGiftIconDepth);
}

// --- the player

void FormNormalUI::showFbInfo() {
    // Without a login the name from the ranked matches stands in, and the portrait is left as it
    // is.
    if (!ZokSDK::isLogin()) return setText("tb1", rankedPvp().userName());

    const FBRole profile(ZokSDK::me().c_str());
    setText("tb1", shortenName(profile.name));
    if (UIBase* portrait = findChildByName("or43")) {
        the<paraUrlPic>().paraPicrl(profile.pictureUrl, portrait, portrait->getLifeToken());
    }
}

// For layouts in which these pairs are buttons.
void FormNormalUI::refreshSmallUI() {
    // The typed search gives null for a control of another kind, so a layout where these are bars
    // or marks is left untouched.
    const auto isButton = [this](const char* name) { return findChildByName<cc::UIButton*>(name); };
    if (isButton("or43") && isButton("or44")) {
        show("or43");
        hide("or44");
    }
    if (isButton("or54") && isButton("or55")) {
        // In such a layout both buttons appear from level 13 on.
        for (const char* name : {"or54", "or55"}) show(name, player().highestLevel() > 12);
    }
}

}  // namespace zok

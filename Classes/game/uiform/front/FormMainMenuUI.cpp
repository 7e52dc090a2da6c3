/*
 * Runs the menu's pages with their red points, keeps the balances current and lets waiting coins
 * and jewels fly into them. onEnter prepares the texts and refresh functions, then the pages,
 * provided the tab group and both plus buttons exist, and after that the map news and the look for
 * a cloud save. A change of page arrives in onPageChanged, which adjusts the top bar, the game
 * mode and the red points. Each frame update checks for a new day, drives the news and starts a
 * flight when none is under way and no pop-up is open.
 */
#include "game/uiform/front/FormMainMenuUI.h"

#include <optional>
#include <utility>

#include "cloud/DataServerManager.h"
#include "core/Constants.h"
#include "core/gameStateM.h"
#include "data/RDMessageBoxData.h"
#include "game/uiform/common/CurrencyFlight.h"
#include "game/uiform/common/Tutorials.h"
#include "game/uiform/front/MapNews.h"
#include "game/uiform/map/FormNormalUI.h"
#include "game/uiform/map/MapProgress.h"
#include "platform/ADs.h"
#include "player/DailyTaskManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"

namespace zok {

namespace {

using Page = FormMainMenuUI::Page;

constexpr int kUpperRightOfTab = 7;
constexpr int kFlightDepth = 100;
// Of coins to the left and jewels to the right, when both fly.
constexpr float kFlightShift = 50;
// So long the stars of a won level take to fly in.
constexpr float kStarFlightSeconds = 3.5f;
// Leads from the hangar back into the third level.
constexpr int kBackOnMapTutorial = 10;
constexpr int kBackOnMapLevel = 3;

// The number in a tab's red point; nothing when it has none.
std::optional<int> findRedPoint(Page page) {
    // Whether a point shows and what number it bears are separate: a shown point may have the
    // count 0, while an empty optional hides it.
    const auto when = [](bool shown, int count) {
        return shown ? std::optional(count) : std::nullopt;
    };
    const GameData& data = player();
    switch (page) {
        case Page::kShopPage:
            return when(data.shopRedPoint, data.shopRedPointCount);
        case Page::kHangarPage:
            return when(data.isPlaneCanshowPoint(), data.getPlane1FormRedPointNum());
        case Page::kMapPage:
            return when(data.levelMapRedPoint, data.levelMapRedPointCount);
        case Page::kEventsPage:
            return when(data.getBoxCanOpenNum() >= 1, data.getBoxCanOpenNum());
        default:
            return std::nullopt;
    }
}

void explainLock(int page) {
    // Repeated taps on a locked tab do nothing while this pop-up is open.
    if (forms().isPopUpFormExit("tan_tips1")) return;
    the<RDMessageBoxData>().popUpMessageBox(
        page == Page::kEventsPage ? MessageBoxId::ReachLevel10 : MessageBoxId::PageOpensSoon);
}

void offerCloudSave() {
    the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::CloudSaveFound, {},
                                            [] { popUp("cloud"); });
}

}  // namespace

FormMainMenuUI::FormMainMenuUI(Parameters&& parameters) {
    // First: the pages show what the day resets.
    the<DailyTaskManager>().initDailyTask();
    initWith(std::move(parameters));
}

void FormMainMenuUI::onEnter() {
    CreateT::onEnter();
    initUIInfo();
    if (UIBase* topBar = findChildByName("or7")) ADs::fullScreenUI(topBar);
    mapNews().begin();
    cloudSave().lookOnce();
    scheduleUpdate();
}

void FormMainMenuUI::initUIInfo() {
    setText("tb2", getShownLevel());
    showBalances();
    tabs_ = findChildByName<cc::UIDynamicCheckBoxGroup*>("or5");
    if (tabs_ && findChildByName("bt1") && findChildByName("bt2")) setUpPages();
    // These two may be registered even when there is no tab group, since turnTo checks for it.
    onRefresh("jumpToPlaneForm", [this] { turnTo(kHangarPage); });
    onRefresh("jumpToEventsForm", [this] { turnTo(kEventsPage); });
}

void FormMainMenuUI::showBalances() {
    const Task showStars = [this] { setText("tb6", money().stars()); };
    keepCurrent({"updateCoinUI"}, [this] { setText("tb3", money().getCoin()); });
    keepCurrent({"updateJewelUI"}, [this] { setText("tb4", money().getJewel()); });
    keepCurrent({"updateStarsUI"}, showStars);
    // The number is written twice: at once, and again after 3.5 seconds, when stars that were
    // still flying have arrived.
    onRefresh("updateDelayAddStarUI", [this, showStars] {
        showStars();
        after(kStarFlightSeconds, showStars);
    });
}

// --- pages

void FormMainMenuUI::setUpPages() {
    // Reads the game mode before the callback below is installed, because arriving on the map page
    // sets the mode back to normal. The turn to the events page is only posted, and so comes after
    // the rest of this setup.
    returnToLastMode();
    tabs_->setPageChangedCallback([this](int page) { onPageChanged(page); });
    for (const char* plus : {"bt1", "bt2"}) {
        onTap(plus, [this] {
            // On the closed page the top bar is hidden, and a plus button must not lead away from
            // there.
            if (isShown("or7")) turnTo(kShopPage);
        });
    }
    // The wish is cleared as it is read, so it holds for one opening of the menu only.
    if (std::exchange(player().returnToEvents, false)) turnTo(kEventsPage);
    addRedPoints();
    onRefresh("interfaceRedPoint", [this] { refreshRedPoints(); });
    gateEvents();
}

void FormMainMenuUI::returnToLastMode() {
    // The name is kept as a bare pointer until the posted task runs, so it has to be a string
    // literal or live as long. Null turns the page and opens nothing.
    const auto toEvents = [this](const char* form) {
        postTask([this, form] {
            turnTo(kEventsPage);
            if (form) MapNews::openUnasked([form] { popUp(form); });
        });
    };
    // After a battle of another mode the menu stays on the page it starts with.
    switch (player().gameMode) {
        case BattleRun::kBossMode:
            return toEvents("boss");
        case BattleRun::kPvpMode:
            return toEvents("newpvpzjm");
        case BattleRun::kEndlessMode:
            return toEvents(nullptr);
    }
}

void FormMainMenuUI::turnTo(Page page) {
    if (tabs_) tabs_->setCurLayerIndex(page);
}

void FormMainMenuUI::onPageChanged(int page) {
    show("or7", page != kClosedPage);
    if (page == kHangarPage) {
        showRedPoint(kHangarPage);
        broadcastPosted("advanceRefresh");
    } else if (page == kClosedPage) {
        if (player().getFirstPopCloudTips()) offerCloudSave();
    } else if (page == kMapPage) {
        // Whoever looks at the map is back in the normal mode, and a later return to the menu no
        // longer leads to the events page.
        player().gameMode = BattleRun::kNormalMode;
        broadcastPosted("mainUiRefreshRedPoint");
        showRedPoint(kMapPage);
        teachWayBack();
    }
}

void FormMainMenuUI::teachWayBack() {
    // The lesson that sends the player to the hangar is still to come.
    if (MapNews::owesLesson()) return;
    // All has to hold at once: the last result is of level 3, level 3 is still the player's top
    // level, and the tutorial is unseen. With a top level of 4 nothing is shown.
    if (lastResult().level != kBackOnMapLevel || player().topLevel() != kBackOnMapLevel ||
        player().getIsLevelTeached(kBackOnMapTutorial)) {
        return;
    }
    // The level has to be in view first; the tutorial itself is only posted and starts later.
    broadcast(FormNormalUI::kShowCurrentLevel);
    showTutorialOnce(kBackOnMapTutorial);
}

cc::UIDynamicCheckBoxGroup* FormMainMenuUI::findTabs() {
    // Null when the running form is not this menu, and also when the menu has found no tab group,
    // so callers have to check.
    const auto* menu = cc::UIManager::as<FormMainMenuUI*>(forms().getRunningForm(0));
    return menu ? menu->tabs_ : nullptr;
}

FormNormalUI* FormMainMenuUI::findMap() const {
    return tabs_ ? tabs_->getFormById<FormNormalUI*>(kMapPage) : nullptr;
}

bool FormMainMenuUI::isMapInFront() const {
    return tabs_ && tabs_->getCurLayerIndex() == kMapPage;
}

bool FormMainMenuUI::areStarsFlying() const {
    const FormNormalUI* map = findMap();
    return map && map->areStarsFlying();
}

void FormMainMenuUI::gateEvents() {
    // Looked at only while the pages are set up: a player who reaches kEventsLevel later finds the
    // tab open when the menu is next built. The callback below answers for tabs that remain
    // locked.
    if (player().highestLevel() >= kEventsLevel) tabs_->removeControlUnOpen(kEventsPage);
    tabs_->setLockedTabCallback(explainLock);
}

// --- red points; each has the number of its tab for a tag

void FormMainMenuUI::addRedPoints() {
    // Every tab gets a point, also one for which findRedPoint has no number, so that showing and
    // hiding need no special case.
    for (int page = 0; page < kPageCount; ++page) {
        auto* point = forms().createUIControlByName<UIBase*>("interface", "or20", true);
        tabs_->setNodeTipIcon(point, page, page, kUpperRightOfTab);
    }
    showRedPoint(kHangarPage);
    broadcastPosted("mainUiRefreshRedPoint");
    showRedPoint(kMapPage);
}

void FormMainMenuUI::showRedPoint(Page page) {
    const std::optional<int> count = findRedPoint(page);
    // The point is hidden or shown first, and its number is written only when there is one. A
    // hidden point keeps its old text, which is replaced before it matters again.
    tabs_->showNodeTipIcon(page, page, count.has_value());
    UIBase* point = tabs_->getTipIcon(page, page);
    if (point && count) point->setText("tb7", *count);
}

void FormMainMenuUI::refreshRedPoints() {
    for (const Page page : {kShopPage, kHangarPage, kMapPage, kEventsPage}) showRedPoint(page);
}

// --- waiting coins and jewels

void FormMainMenuUI::update(float seconds) {
    // Midnight may come while the menu is open, or while the game rests in the background.
    if (the<DailyTaskManager>().initDailyTask()) mapNews().beginDay();
    mapNews().update(seconds, *this);
    // Waiting amounts are not lost while a pop-up is open; they are looked at again each frame and
    // fly once it has closed.
    if (flyRunning_ || forms().isPopUpFormExit()) return;
    if (money().getTempCoinNum() <= 0 && money().getTempJewelNum() <= 0) return;
    // Set before the flight starts. The waiting amounts stay above 0 until the landing, so without
    // the flag each frame would start another flight.
    flyRunning_ = true;
    showFlyEffec();
}

// What is gained while they fly arrives with them.
void FormMainMenuUI::showFlyEffec() {
    UIBase* topBar = findChildByName("or7");
    const UIBase* coins = findChildByName("or11");
    const UIBase* jewels = findChildByName("or12");
    if (!topBar || !coins || !jewels) return;

    // Makes the task for the landing. It calls the given ECOManager method only then, so the
    // balance does not run ahead of the picture, and clears the flag so that update can start the
    // next flight.
    const auto commit = [this](void (ECOManager::*takeOver)()) {
        return [this, takeOver] {
            (money().*takeOver)();
            flyRunning_ = false;
        };
    };
    // Both are read before either flight starts, so each is set up knowing whether the other flies
    // too.
    const bool hasCoins = money().getTempCoinNum() > 0, hasJewels = money().getTempJewelNum() > 0;
    const bool flyBoth = hasCoins && hasJewels;
    // A single currency flies without a shift. When both do, coins get -50 and jewels 50, which
    // keeps the two swarms apart.
    const float shift = flyBoth ? kFlightShift : 0;
    if (hasCoins) {
        CurrencyFlight{CurrencyFlight::kCoins,
                       topBar,
                       kFlightDepth,
                       coins->getPosition(),
                       commit(&ECOManager::resetTempCoinNum),
                       -shift}
            .start();
    }
    if (hasJewels) {
        CurrencyFlight{CurrencyFlight::kJewels,
                       topBar,
                       kFlightDepth,
                       jewels->getPosition(),
                       commit(&ECOManager::resetTempJewelNum),
                       shift,
                       flyBoth}
            .start();
    }
}

}  // namespace zok

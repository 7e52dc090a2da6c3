/*
 * Decides frame by frame what the main menu may open by itself. update() measures how long nothing
 * has gone on. A lesson asked for through letPass() comes without that wait; after it come the
 * answers held back by a tutorial, then the companion of the pop-up in front, then the first row
 * of kRows that is due and has room. Much of what is owed is kept as flags in the player's data,
 * which bringLevel() sets and the opening functions clear. begin() has to run when a menu comes,
 * because the rows' earliest times count from there.
 */
#include "game/uiform/front/MapNews.h"

#include <algorithm>
#include <utility>

#include "cloud/DataServerManager.h"
#include "data/RDMessageBoxData.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "game/uiform/common/FormModeTips.h"
#include "game/uiform/common/Tutorials.h"
#include "game/uiform/front/FormMainMenuUI.h"
#include "game/uiform/map/FormNormalUI.h"
#include "game/uiform/map/LevelItem.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"

namespace zok {

static bool isMapFree(const FormMainMenuUI& menu) {
    return menu.isMapInFront() && !forms().isPopUpFormExit();
}

// The rows stand in the order in which their turns come.
struct MapNews::Row {
    // Asked again in quiet frames, so it must not change anything.
    bool (*isDue)();
    // Has to settle what isDue asks about. A row that stayed due would take each turn and starve
    // those below it.
    void (*open)();
    // After the menu has come. A row that is due but early holds back those below it.
    float (*earliest)() = nullptr;
    // Most come on the map, where nothing else is open.
    bool (*hasRoom)(const FormMainMenuUI&) = isMapFree;
    // How long the pop-up that has just been opened ignores touches.
    float deafSeconds = kDeafSeconds;
};

namespace {

// So long nothing may have gone on: what a tap or a closed pop-up leads to comes a frame later.
constexpr float kQuiet = 0.5f;
constexpr float kPanelRest = 0.5f;

// Tutorial 0 cannot stand in kLessons, where findLesson() uses 0 for none. introduceHeroMap()
// therefore runs it directly.
constexpr int kPropsTutorial = 2, kHeroMapTutorial = 0, kNextLevelTutorial = 3;
constexpr int kGiftedProps = 5;  // of each kind
// kSignInAbove is an exclusive bound: the sign-in comes from level 5 on.
constexpr int kPreparedLevel = 4, kSignInAbove = 4, kFirstPropsLevel = 5, kNewcomerLevel = 6,
              kMatchesLevel = 21, kValuePackLevel = 22, kHeroMapLevel = 31;

// A pop-up that is already closing does not count, so nothing is opened over one that is about to
// vanish.
bool isInFront(const std::string& popUp) {
    const cc::UIBase* top = forms().getTopPopUpForm();
    return top && top->getFormName() == popUp && !top->isClosing();
}

// --- what a level brings, once

template <MessageBoxId message>
void showMessage() {
    the<RDMessageBoxData>().popUpMessageBox(message);
}

void prepareNewLevel() {
    // If the player has already got beyond level 4, nothing opens, but tellLevelNews() has still
    // cleared the flag.
    if (player().topLevel() == kPreparedLevel) LevelItem::prepareBattle(kPreparedLevel);
}

constexpr struct {
    int level;
    void (*tell)();
} kLevelNews[] = {{kPreparedLevel, prepareNewLevel},
                  {kFirstPropsLevel, showMessage<MessageBoxId::PropsAtLevel5>},
                  {10, showMessage<MessageBoxId::MergeGameOpen>},
                  {17, showMessage<MessageBoxId::SecondWingOpen>}};

bool hasLevelNews() {
    return std::any_of(std::begin(kLevelNews), std::end(kLevelNews),
                       [](const auto& news) { return player().levelNews(news.level); });
}

// The gate of bringLevel(): a level missing here never gets its flag, and a row that waits for
// that flag would not come. At present it lets 4, 5, 6, 10, 17, 21, 22 and 31 through.
bool bringsNews(int level) {
    return level == kNewcomerLevel || level == kMatchesLevel || level == kValuePackLevel ||
           level == kHeroMapLevel ||
           std::any_of(std::begin(kLevelNews), std::end(kLevelNews),
                       [level](const auto& news) { return news.level == level; });
}

void tellLevelNews() {
    for (const auto& [level, tell] : kLevelNews) {
        if (!player().levelNews(level)) continue;
        // Cleared before telling, and one piece of news per call. If 5 and 10 are both owed, 5 is
        // told now and 10 in a later turn.
        player().levelNews.set(level, false);
        return tell();
    }
}

// Its lesson goes on below the tips, and is owed like any other until its first step is taken.
void introduceHeroMap() {
    if (auto* tips = popUp<FormModeTips>("plan_tips")) tips->showInfo(true);
    tutorials().runTeachByIndex(kHeroMapTutorial,
                                [] { player().levelNews.set(kHeroMapLevel, false); });
}

// --- lessons on the map. Those of the levels 2 to 4 go on in the preparation.

constexpr struct {
    int level, tutorial;
} kLessons[] = {{2, kNextLevelTutorial}, {3, 8}, {8, 12}, {13, 14}};

// 0 when there is none.
int findLesson() {
    if (player().heroModeActive) return 0;
    for (const auto& [level, tutorial] : kLessons) {
        // A lesson is due only while its level is the top one. With top level 3 this gives
        // tutorial 8 until it has been taught; at 4 it gives 0, even if 8 was missed.
        if (level == player().topLevel() && !player().getIsLevelTeached(tutorial)) return tutorial;
    }
    return 0;
}

void teach() {
    broadcast(FormNormalUI::kShowCurrentLevel);
    showTutorialOnce(findLesson());
}

// --- gifts

bool isPlaneGiftDue() {
    // A negative id means that there is no gift.
    const int plane = player().planeGiftId();
    return plane >= 0 && !player().getPlaneGiftIsPop(plane) && !player().getPlaneGiftIsBuy(plane);
}

void showPlaneGift() {
    // Marked before it opens, so that isPlaneGiftDue() turns false even if the player just closes
    // it.
    player().setPlaneGiftIsPop(player().planeGiftId());
    popUp("feijilibao");
}

void showWingmanGift() {
    wingmen().setIsPopWQZengForm(false);
    popUp("wq_zeng");
}

// --- the cloud save

// The panel in which the player logs in may lie below, with the notice that he has.
bool hasRoomForQuestion(const FormMainMenuUI&) {
    // There is room on an empty screen, over the log-in panel, or over the notice while that panel
    // lies below it. The notice alone is not enough.
    return !forms().isPopUpFormExit() || isInFront("cloud") ||
           (isInFront("tan_tips1") && forms().isPopUpFormExit("cloud"));
}

void askAboutCloudSave() {
    cloudSave().askWhichToKeep();
    cc::UIBase* question = forms().findPopUp("cloud_xz");
    if (!question) return;
    // The tap that closes the question could also hit the panel beneath it, so the panel rests for
    // half a second.
    question->exiting += [](cc::UIBase*) {
        if (cc::UIBase* panel = forms().findPopUp("cloud")) panel->ignoreTouches(kPanelRest);
    };
}

// --- the day's sign-in, and tips

bool signUI() {
    const GameData& data = player();
    return !data.skipSignInPopup && !data.firstHasShowToday() && !data.hasSignInToday() &&
           data.highestLevel() > kSignInAbove;
}

void showSignIn() {
    popUp("signin");
    // Set when the form is shown, not when the player signs in, so a declined form does not come
    // back through this row.
    player().setFirstHasShowToday(true);
}

bool oldUserShowPvpTips() {
    // Two ways lead here, the mark of an old user beyond level 21 and the news of level 21.
    // announceMatches() clears both, so the tip does not come twice.
    return (player().highestLevel() > kMatchesLevel && player().isOldUserShowPvp()) ||
           player().levelNews(kMatchesLevel);
}

void announceMatches() {
    player().setIsOldUserShowPvp(false);
    player().levelNews.set(kMatchesLevel, false);
    popUp("pvptanban");
}

bool haveBoxTips() {
    return mapNews().hasNewBoxes();
}

// --- offers

// The plane of a trial flight, unless it is one that is not for sale.
bool tryPlaneBuy() {
    constexpr int kNotForSale[] = {1, 2, 9, 10, 11, 12};
    const int plane = player().showcasePlaneId;
    return player().showcaseOfferPending && isPlane(plane) && !player().planeUnlockStatus(plane) &&
           std::count(std::begin(kNotForSale), std::end(kNotForSale), plane) == 0;
}

// With level 6, and then once in a run on every other day.
bool porpSubscription() {
    const GameData& data = player();
    // Only odd day counts qualify: 1 and 3 do, 2 does not. The news of level 6 works on any day.
    const bool isItsDay = data.newbieOfferPending && data.intervalDay() % 2 != 0;
    return !data.isBuyNewerGift() && data.highestLevel() >= kNewcomerLevel &&
           (isItsDay || data.levelNews(kNewcomerLevel));
}

void offerPlane() {
    player().showcaseOfferPending = false;
    popUp("dazhe399");
}

void offerNewcomerPack() {
    player().newbieOfferPending = false;
    player().levelNews.set(kNewcomerLevel, false);
    popUp("newplayer");
}

void offerValuePack() {
    player().levelNews.set(kValuePackLevel, false);
    player().valuePackFromMap = true;
    popUp("valuepack");
}

void offerVideo() {
    player().videoOfferPending = false;
    player().setIsPopRewardAD(false);
    popUp("ads");
}

}  // namespace

const MapNews::Row MapNews::kRows[] = {
    {[] { return findLesson() != 0; }, teach},
    {hasLevelNews, tellLevelNews},
    {[] { return player().levelNews(kHeroMapLevel); }, introduceHeroMap},
    {isPlaneGiftDue, showPlaneGift},
    {[] { return wingmen().isPopWQZengForm; }, showWingmanGift},

    {[] { return cloudSave().hasQuestion(); }, askAboutCloudSave, nullptr, hasRoomForQuestion, 1},
    {[] { return player().dailyRewardPending(); }, [] { popUp("vipzuan"); }},
    {signUI, showSignIn, [] { return player().signInCheckSoon ? 0.2f : 1.5f; }},
    {oldUserShowPvpTips, announceMatches},
    {haveBoxTips, [] { mapNews().remindOfBoxes(); }},

    {tryPlaneBuy, offerPlane},
    {porpSubscription, offerNewcomerPack, [] { return 2.0f; }},
    {[] { return player().levelNews(kValuePackLevel); }, offerValuePack},
    {[] { return player().videoOfferPending; }, offerVideo},
};

// --- whose turn it is

void MapNews::begin() {
    menuSeconds_ = quietSeconds_ = 0;
    // A snapshot: boxes that arrive while this menu is open do not count for hasNewBoxes() until
    // the next begin().
    boxesAtBegin_ = player().boxesReceived;
}

void MapNews::update(float seconds, const FormMainMenuUI& menu) {
    const Director& director = Director::get();
    const unsigned framesSinceTouch =
        director.getTotalFrames() - director.getView()->getLastTouchFrame();
    // A companion whose pop-up has gone is dropped here, before a later pop-up of the same name
    // could pick it up.
    if (companion_ && !forms().isPopUpFormExit(companion_->popUp)) companion_.reset();
    // Must come before topPopUp_ is overwritten. The old pointer may refer to a form that is gone,
    // so it is compared and not dereferenced. A closed pop-up restarts the quiet; an opened one
    // does not.
    const bool hasClosed = topPopUp_ && !forms().isPopUp(topPopUp_);
    topPopUp_ = forms().getTopPopUpForm();
    menuSeconds_ += seconds;
    quietSeconds_ += seconds;
    if (framesSinceTouch <= 1 || hasClosed || tutorials().isRunning() || menu.areStarsFlying() ||
        director.isSceneChanging()) {
        // The next 0.5 s are counted from here. After beginDay() the count starts at -1 and needs
        // 1.5 s, unless something resets it to 0 first.
        quietSeconds_ = 0;
    }
    // Stands before the quiet check, since the tap that asked for the lesson has just broken the
    // quiet. The request is used up even if the map is not free; the lesson then comes through the
    // first row.
    if (std::exchange(isLessonAskedFor_, false) && isMapFree(menu)) return teach();
    if (quietSeconds_ < kQuiet) return;

    if (!answers_.empty()) {
        // The list is emptied before the first call, because an opened form may call answer()
        // again and would otherwise change the list during the loop.
        for (const auto& open : std::exchange(answers_, {})) openUnasked(open);
        return;
    }
    if (companion_ && isInFront(companion_->popUp)) {
        // Taken out before opening, so that a companion registered by the new pop-up is not wiped.
        const Companion next = *std::exchange(companion_, {});
        return openUnasked([&next] { popUp(next.news); }, next.deafSeconds);
    }
    for (const Row& row : kRows) {
        if (!row.isDue() || !row.hasRoom(menu)) continue;
        // Returns whether it opens or is still too early, so at most one row is served in a frame.
        if (!row.earliest || menuSeconds_ >= row.earliest()) openUnasked(row.open, row.deafSeconds);
        return;
    }
}

void MapNews::openUnasked(const std::function<void()>& open, float deafSeconds) {
    const cc::UIBase* before = forms().getTopPopUpForm();
    open();
    cc::UIBase* opened = forms().getTopPopUpForm();
    // Only a pop-up that has newly come to the top is made deaf. If open() brought none, the one
    // already there keeps its touches.
    if (opened && opened != before) opened->ignoreTouches(deafSeconds);
}

// --- what others tell it

void MapNews::bringLevel(int level) {
    if (!bringsNews(level)) return;
    if (level == kFirstPropsLevel) {
        // Whoever has had this tutorial gets neither the props nor the news of level 5.
        if (player().getIsLevelTeached(kPropsTutorial)) return;
        for (int kind = 0; kind <= GameData::kShieldProp; ++kind) {
            player().setPropCount(kind, kGiftedProps);
        }
        player().setIsPopedEndTeachTip(true);
    }
    player().levelNews.set(level);
}

bool MapNews::owesLesson() {
    const int lesson = findLesson();
    // That one only asks to go on.
    return lesson != 0 && lesson != kNextLevelTutorial;
}

bool MapNews::letPass(int level) {
    // Only noted here; the next update() starts the lesson, provided the map is free.
    isLessonAskedFor_ = owesLesson();
    if (isLessonAskedFor_) return false;
    if (level == kPreparedLevel) player().levelNews.set(kPreparedLevel, false);
    // With top level 2 and tutorial 3 untaught, going on to level 2 does what the lesson asks for,
    // so it counts as taught. Replaying level 1 leaves it owed.
    if (level == player().topLevel() && findLesson() == kNextLevelTutorial) {
        player().setIsLevelTeached(kNextLevelTutorial);
    }
    return true;
}

void MapNews::answer(std::function<void()> open) {
    // Held until update() finds the tutorial over and half a second of quiet. Otherwise it opens
    // within this call and without a deaf time.
    if (tutorials().isRunning()) return answers_.push_back(std::move(open));
    open();
}

void MapNews::openOver(const std::string& popUp, const std::string& news, float deafSeconds) {
    // There is one place: a second call replaces a companion that still waits.
    companion_ = {popUp, news, deafSeconds};
}

void MapNews::remindOfBoxes() {
    boxesTold_ = player().boxesReceived;
    popUp("boxtip");
}

bool MapNews::hasNewBoxes() const {
    const bool hasBox = player().normalBoxCount() > 0 || player().epicBoxCount() > 0;
    // boxesTold_ starts at -1, so the first reminder comes even with 0 boxes received in this run.
    // If it is told at 2, a menu that begins with 2 stays silent and one that begins with 3
    // reminds again.
    return hasBox && boxesAtBegin_ > boxesTold_;
}

}  // namespace zok

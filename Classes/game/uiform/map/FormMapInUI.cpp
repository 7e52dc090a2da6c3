/*
 * Sets up the preparation form, keeps its ticks, plane and wingmen in step with the player's data,
 * and turns a start into the form that comes next. The constructor clears the last choice, reads
 * mode and level, then builds the form from them; later events redraw single parts. Each change of
 * a tick goes through setCheckStatus, which stores it in props_ and redraws the slot. The battle
 * plan's stage decides what may happen: start and leave act only while it is preparing, and
 * leadOnTo moves it on before closing, so that onExit can tell a take-off from a retreat.
 */
#include "game/uiform/map/FormMapInUI.h"

#include <algorithm>
#include <iterator>

#include "core/Constants.h"
#include "core/gameStateM.h"
#include "data/RDAirIDData.h"
#include "data/StageTables.h"
#include "fightServer/PVEDataManager.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/common/NamedEvents.h"
#include "game/uiform/common/Tutorials.h"
#include "game/uiform/hangar/FormUpgradeUI.h"
#include "game/uiform/map/PlaneShipLook.h"
#include "nodes/models/PlayerM.h"
#include "player/ECOManager.h"
#include "player/Escrow.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/ui/UICheckBox.h"
#include "zokCore/component/ui/UILabelBase.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

using cc::controlName;

namespace {

// A slot is a position in kKinds, not the kind itself. Some control numbers below count by slot,
// others by kind, so the two must not be mixed up.
constexpr int kSlotCount = int(PropChoice::kKinds.size());
constexpr const char* kSpentLabels[] = {"tb22", "tb24", "tb25", "tb26", "tb23"};
static_assert(std::size(kSpentLabels) == kSlotCount);
constexpr int kPropsTickedAbove = 5;  // the level
constexpr int kPlaneShipTag = 888, kPlaneShipDepth = 10;
constexpr int kWingmanDepth = 100;

// Left, then right, as in wingmen_. The level is the highest one the player must have reached: at
// 13 the left slot is open and the right one still locked.
constexpr struct {
    const char* open;
    const char* locked;
    int level;
} kWingmanSlots[] = {{"bt12", "bt14", 13}, {"bt13", "bt15", 17}};

// Each teaches a prop, and counts as seen only when its level is won.
constexpr struct {
    int level, tutorial, prop;
} kLessons[] = {
    {2, 7, GameData::kShieldProp}, {3, 11, GameData::kBombProp}, {4, 1, GameData::kSuperPowerProp}};

// The labels that name each mode but the normal one.
constexpr struct {
    int mode;
    const char* label;
} kModeLabels[] = {{GameData::kBossMode, "tb33"},
                   {GameData::kEndlessMode, "tb13"},
                   {GameData::kEndlessMode, "tb14"},
                   {GameData::kPvpMode, "tb32"},
                   {GameData::kActivityMode, "tb34"}};

std::string boxOf(int slot) {
    return controlName("bt", 6 + PropChoice::kKinds[slot]);
}

void tick(cc::UIBase* form, const std::string& name, bool checked) {
    if (auto* box = form->findChildByName<cc::UICheckBox*>(name)) box->setChecked(checked);
}

// The first that the player's stars have just opened, or 0.
int findPlaneToRemindOf() {
    // The stars must equal the threshold exactly: a plane that opens at 30 is found with 30 stars,
    // but no longer with 31. Planes already unlocked or reminded of are passed over.
    for (int plane = 3; plane < kPlaneCount; ++plane) {
        if (plane != 10 && money().stars() == the<RDAirIDData>().getUnlockStars(plane) &&
            !player().planeUnlockStatus(plane) && !player().planeRemind(plane)) {
            return plane;
        }
    }
    return 0;
}

// Whether there is a locked plane to suggest, other than the one that flies anyway.
bool hasPlaneToRecommend() {
    const std::vector<int> locked = PlayerM::getLockPlane();
    if (locked.empty() || locked[0] == 9 || locked[0] == 10 || locked[0] == 13) return false;
    // With only plane 4 locked and flying on a ticket, nothing is left to suggest; with 4 and 5
    // locked, 5 is.
    return locked[0] != player().curPlaneShipIndex || locked.size() > 1;
}

// On the plane that flies. One that flies for a ticket may not be the player's: then on his first.
void openHangar() {
    const int plane = player().curPlaneShipIndex;
    FormUpgradeUI::popUpOnPlane(player().planeUnlockStatus(plane) ? plane : 0);
}

}  // namespace

FormMapInUI::FormMapInUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    GameData& data = player();
    for (const int kind : {GameData::kShieldProp, GameData::kBombProp, GameData::kSuperPowerProp}) {
        data.setPropType(kind, false);
    }
    data.resetIsPropUse();
    data.battleLifeCount = 0;
    data.setCurPlaneShipIndex(0);
    // Read before initUIStatus, which chooses labels, coins and recommended power by them.
    mode_ = data.gameMode;
    levelId_ = the<DungeonManager>().normalLevelIndex;

    initUIStatus();
    showChoosePlaneShip();
    onBackKey([this] {
        if (tutorials().isRunning()) return;
        leave();
        closeWithOutAction();
    });
    onRefresh("refershPropC", [this] {
        refreshPropCount();
        forms().removePopUpFormByName("buyitem");
    });
    onRefresh("MapinUpgradeCount", [this] { refundProps(); });
    // A new day gives each prop for free again.
    onRefresh([this] { refreshPropCount(); });
}

void FormMapInUI::initUIStatus() {
    initPropCheckBox();
    showStarAndCoin();
    showWingman();
    showCurMode();

    onTap("bt1", leave);
    onTap("bt11", [this] { start(); });
    // Undoes the choice of a plane: its piece goes back from escrow and plane 0 flies again.
    onTapPosted("bt2", [this] {
        removePlaneShip();
        escrow().returnPiece();
        player().setCurPlaneShipIndex(0);
    });
    onEvent(this, "showPlaneShip", [this] { postTask([this] { showChoosePlaneShip(); }); });
    onEvent(this, "changePower", [this] { recommendPower(); });
    onRefresh("wingmanShow", [this] { postTask([this] { refreshWingman(); }); });
    onRefresh("UpgradeAfterRemind", [this] {
        hide("or19");
        allowTaps("or20", false);
    });
    startTutorials();
}

// --- the battle that is to come

void FormMapInUI::showStarAndCoin() {
    show("or29");
    setText("tb10", money().getAwardCoin(levelId_, 0));
}

void FormMapInUI::showCurMode() {
    show("or2");
    setText("tb2", levelId_);
    if (mode_ == GameData::kNormalMode) {
        remindOfPlane();
        return recommendPower();
    }
    // Hides again what was shown above for a normal level, such as its number and coins.
    for (const char* name : {"or29", "tb1", "tb2", "tb18", "or31", "or20", "or55"}) hide(name);
    // Goes through all rows, as the endless mode has two labels.
    for (const auto& [mode, label] : kModeLabels) show(label, mode == mode_);
}

void FormMapInUI::remindOfPlane() {
    remindedPlaneId_ = findPlaneToRemindOf();
    show("or19", remindedPlaneId_ != 0);
    allowTaps("or20", remindedPlaneId_ != 0);
    if (remindedPlaneId_ == 0) return;

    // Marked as soon as it is shown, so findPlaneToRemindOf won't return this plane again. The
    // member keeps the number for the tap.
    player().setPlaneRemind(remindedPlaneId_);
    onTapPosted("or20", [this] {
        player().hangarJumpPending = true;
        player().hangarJumpPlaneId = remindedPlaneId_;
        FormUpgradeUI::popUpOnPlane(remindedPlaneId_);
    });
}

void FormMapInUI::recommendPower() {
    const int recommended = the<RDNormalData>().getAttack(levelId_);
    // Equal power is enough: 500 against 500 shows "tb17", 499 shows "tb19". playNormalMode reads
    // the result at the start, so it has to be reckoned anew whenever the power changes.
    powerBelowRecommended_ = player().planeTotalPower() < recommended;
    show("tb17", !powerBelowRecommended_);
    show("tb19", powerBelowRecommended_);
    setText(powerBelowRecommended_ ? "tb19" : "tb17", recommended);
}

void FormMapInUI::startTutorials() {
    constexpr int kPropsTutorial = 2;
    if (player().isPopEndTeachTip()) {
        showTutorialOnce(kPropsTutorial);
        player().setIsPopedEndTeachTip(!player().getIsLevelTeached(kPropsTutorial));
    }
    for (const auto& [level, tutorial, prop] : kLessons) {
        const bool isNext =
            levelId_ == level && lastResult().level == level && player().topLevel() == level;
        // A lesson about a prop that has to be paid for would lead the player into a purchase.
        if (isNext && PropChoice::costsNothing(prop)) showTutorialUntilMarked(tutorial);
    }
}

// --- the plane and its wingmen

void FormMapInUI::showChoosePlaneShip() {
    // Takes away both the old picture and one still waiting, so that quick changes leave a single
    // plane in the slot.
    removePlaneShip();
    scheduleOnce(
        "plane ship",
        [this, plane = player().curPlaneShipIndex](float) {
            // Looked up when the delay is over, and again in removePlaneShip, which finds the
            // picture by its tag.
            UIBase* slot = findChildByName("bt2");
            Node* look = PlaneShipLook::create(plane);
            if (slot && look) slot->addChild(look, kPlaneShipDepth, kPlaneShipTag);
        },
        0.15f);
}

void FormMapInUI::removePlaneShip() {
    unschedule("plane ship");
    UIBase* slot = findChildByName("bt2");
    if (Node* look = slot ? slot->getChildByTag(kPlaneShipTag) : nullptr) look->removeFromParent();
}

void FormMapInUI::showWingman() {
    for (size_t side = 0; side < wingmen_.size(); ++side) {
        const auto& slot = kWingmanSlots[side];
        const bool isOpen = player().highestLevel() >= slot.level;
        show(isOpen ? slot.open : slot.locked);
        UIBase* button = findChildByName(slot.open);
        // The entry in wingmen_ stays null here, and refreshWingman skips it.
        if (!isOpen || !button) continue;

        onTapPosted(slot.open, openHangar);
        wingmen_[side] = cc::AniPlayer::create("liaoji123", 0);
        if (!wingmen_[side]) continue;
        // Hidden until refreshWingman knows whether a wingman has been chosen for this side.
        wingmen_[side]->setVisible(false);
        button->addChild(wingmen_[side], kWingmanDepth);
    }
    refreshWingman();
}

void FormMapInUI::refreshWingman() {
    const int chosen[] = {wingmen().leftWingmanId(), wingmen().rightWingmanId()};
    for (size_t side = 0; side < wingmen_.size(); ++side) {
        if (!wingmen_[side]) continue;
        wingmen_[side]->setVisible(chosen[side] >= 0);
        // The wingman's id is also the number of the action that shows him; a negative id means
        // that none is chosen.
        if (chosen[side] >= 0) wingmen_[side]->getInnerPlayer()->setActionID(chosen[side], false);
    }
}

// --- props

void FormMapInUI::initPropCheckBox() {
    for (int slot = 0; slot < kSlotCount; ++slot) {
        const auto* price = findChildByName<cc::UILabelBase*>(controlName("tb", 43 + slot));
        // The price is read from the label's text, so props_ reckons with what the player sees.
        // Without the label the price keeps its initial value.
        if (price) props_.prices[slot] = cc::Tools::toInt(price->getString());
        onTap(boxOf(slot), [this, slot] { toggleSlot(slot); });
    }
    // A box hears of a tap before it changes.
    if (auto* all = findChildByName<cc::UICheckBox*>("bt16")) {
        onTap("bt16", [this, all] { checkAll(!all->isChecked()); });
    }
    checkWhatCostsNothing();
}

// The start would buy the others, which only the player may ask for.
void FormMapInUI::checkWhatCostsNothing() {
    // At a highest level of 5 all boxes start empty; from 6 on, those that cost nothing are
    // ticked.
    const bool ticksAny = player().highestLevel() > kPropsTickedAbove;
    for (int slot = 0; slot < kSlotCount; ++slot) {
        check(slot, ticksAny && PropChoice::costsNothing(PropChoice::kKinds[slot]));
    }
    const auto& checked = props_.slotChecked;
    tick(this, "bt16", std::all_of(checked.begin(), checked.end(), [](bool on) { return on; }));
}

void FormMapInUI::checkAll(bool checked) {
    for (int slot = 0; slot < kSlotCount; ++slot) check(slot, checked);
}

void FormMapInUI::check(int slot, bool checked) {
    // Needed when code changes the slot. After a tap the box changes by itself, so toggleSlot
    // calls setCheckStatus alone.
    tick(this, boxOf(slot), checked);
    setCheckStatus(slot, checked);
}

// The box for all follows only when the five agree.
void FormMapInUI::toggleSlot(int slot) {
    const bool checked = !props_.slotChecked[slot];
    setCheckStatus(slot, checked);
    // Unticking one of five finds one slot that is off, and "bt16" stays as it is; ticking the
    // last empty one finds five that are on, and ticks it.
    if (std::count(props_.slotChecked.begin(), props_.slotChecked.end(), checked) == kSlotCount) {
        tick(this, "bt16", checked);
    }
}

void FormMapInUI::setCheckStatus(int slot, bool checked) {
    const int kind = PropChoice::kKinds[slot];
    // No record means that the day's free piece is still there; otherwise the spent label takes
    // the place of the free mark.
    const bool isFree = !player().getPropsRecords(kind);
    // Stored before needsBuying is asked about this slot.
    props_.slotChecked[slot] = checked;
    show(controlName("or", 41 + slot), isFree);
    show(kSpentLabels[slot], !isFree);
    show(controlName("or", 50 + slot), props_.needsBuying(slot));
    show(controlName("tb", 3 + kind), !checked);
    setText(controlName("tb", 3 + kind), player().getPropCount(kind));
}

void FormMapInUI::refreshPropCount() {
    // Passes each tick back unchanged, just to redraw counts and marks.
    for (int slot = 0; slot < kSlotCount; ++slot) setCheckStatus(slot, props_.slotChecked[slot]);
}

void FormMapInUI::refundProps() {
    PropChoice::addProsCount();
    refreshPropCount();
}

// --- leaving

void FormMapInUI::start() {
    // After leadOnTo the plan is taking off, so a further tap on the start does nothing.
    if (battlePlan().getStage() != BattlePlan::kPreparing) return;
    // An earlier start may have taken the props and then stopped at "recommend" with the plan
    // still preparing. They go back before the choice is reckoned anew.
    refundProps();
    if (!props_.isAllCanChecked()) {
        // Repeated taps don't stack the form. The plan stays in preparation, so the player can
        // change his ticks and start again.
        if (!forms().isPopUpFormExit("morestar")) popUp("morestar");
        return;
    }
    // Only after the check above, so that a refused start takes nothing.
    props_.take();

    switch (mode_) {
        case GameData::kNormalMode:
            return playNormalMode();
        case GameData::kBossMode:
            leadOnTo("_enter");
            return ZokSDK::trackEvent("event_start", "boss");
        case GameData::kEndlessMode:
            leadOnTo("_enter");
            return ZokSDK::trackEvent("event_start", "war");
        case GameData::kPvpMode:
            leadOnTo("pvp_match");
            // Both are set for the new match whatever the last one has left in them.
            rankedPvp().matchDeathCount = 0;
            rankedPvp().matchRunning = true;
            return ZokSDK::trackEvent("event_start", "pvp");
        case GameData::kActivityMode:
            player().battleJewelCount = 0;
            return leadOnTo("_enter");
    }
}

void FormMapInUI::playNormalMode() {
    if (powerBelowRecommended_ && hasPlaneToRecommend()) {
        // This form stays open beneath, with the plan still preparing and the props already taken.
        popUp("recommend");
    } else {
        leadOnTo("_enter");
    }
}

void FormMapInUI::leadOnTo(const char* form) {
    // Before close, because onExit looks at the stage: if it were still preparing, leave would
    // abandon the battle that is about to begin.
    battlePlan().takeOff();
    close();
    popUp(form);
}

void FormMapInUI::leave() {
    // The check lets the back key, "bt1" and onExit all call this in turn: once the plan has left
    // the preparing stage, further calls do nothing.
    if (battlePlan().getStage() == BattlePlan::kPreparing) battlePlan().abandon();
}

// Also for the buttons that open a form without any code.
void FormMapInUI::runOutAction() {
    // Off before the form moves out, so that no button can start or leave in the meantime.
    setTouchEnable(false);
    UICustomBase::runOutAction();
}

void FormMapInUI::onExit() {
    UICustomBase::onExit();
    // On the way into battle the plan has to live on, and the sign-in refresh below is left out.
    if (battlePlan().getStage() == BattlePlan::kTakingOff) return;
    // The next preparation may be open by now, and has its own plan.
    if (!forms().isPopUpFormExit("gamein")) leave();
    // Reached only when the form goes away without a take-off.
    player().skipSignInPopup = false;
    player().signInCheckSoon = true;
    broadcastPosted("refreshSigninUI");
}

}  // namespace zok

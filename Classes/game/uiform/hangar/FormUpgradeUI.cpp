/*
 * Runs the hangar, where three tabs share one grid of cells for planes, wingmen and materials.
 * current_ remembers the choice of each mode, while the player's hangarPlaneId passes the choice
 * between cells, pages and hangar. Whoever writes it broadcasts "upgradeAfterChoose", and
 * followChoice() then takes it over, scrolls the grid and sets the buttons. A change of tab goes
 * through setCurMode(), which redraws everything and causes the same broadcast. The hangar can
 * exist twice, as a page and as a pop-up, so most broadcasts are filtered by onOwnRefresh().
 */
#include "game/uiform/hangar/FormUpgradeUI.h"

#include "data/RDMessageBoxData.h"
#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/base/Lists.h"
#include "game/uiform/common/NamedEvents.h"
#include "game/uiform/hangar/CycleItem.h"
#include "layers/LayerAdLoading.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/ui/UICheckBox.h"
#include "zokCore/component/ui/UIFlowLayoutPanel.h"
#include "zokCore/component/ui/UIListView.h"

namespace zok {

namespace {

constexpr const char* kForm = "plane1";
constexpr const char* kTabs[kHangarModeCount] = {"bt18", "bt19", "bt20"};
constexpr const char* kUpgradeButton = "bt21";
constexpr const char* kUnlockButton = "bt22";

constexpr int kCellsInRow = 4;
constexpr float kSlideSeconds = 0.3f;
constexpr int kPowerOfNewPlane = 7250;

// There are more planes than wingmen or materials.
int countRows() {
    // With 14 planes this is 14 / 4 + 1 = 4 rows, the last of them half full. With 12 it is also
    // 4, and the last holds nothing but fillers.
    return int(listedItems(kPlaneMode).size()) / kCellsInRow + 1;
}

}  // namespace

void FormUpgradeUI::popUpWithBackButton() {
    if (auto* hangar = popUp<FormUpgradeUI>(kForm)) hangar->showBackBtn();
}

void FormUpgradeUI::popUpOnPlane(int plane) {
    // Must come before the form opens, since initInfoData() reads the plane on entering.
    player().hangarPlaneId = plane;
    popUpWithBackButton();
}

FormUpgradeUI::FormUpgradeUI(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormUpgradeUI::showBackBtn() {
    isPopUp_ = true;
    // It stops all touches, which on the page would keep a swipe from turning the menu.
    show("popUpGround");
    show("bt17");
    hide("or121");
    onTap("bt17", [this] {
        LayerAdLoading::ShowAdLoadingSecondAction(true, nullptr);
        close();
        broadcastPosted("wingmanShow");
    });
}

void FormUpgradeUI::onEnter() {
    HangarForm::onEnter();
    // The controls are built once. A later entry keeps them, but listens again and reads the
    // choice anew.
    if (cells_.empty()) initUI();
    listen();
    initInfoData();
}

void FormUpgradeUI::onExit() {
    // The next hangar begins with the planes, and would take a wingman's number for one of theirs.
    player().hangarPlaneId = current_[kPlaneMode];
    if (forms().isPopUpFormExit("recommend")) broadcastPosted("closeRecommod");
    sendEvent("changePower");
    forms().callUIRefreshFunctions(true);
    broadcastPosted("UpgradeAfterRemind");
    broadcastPosted("UpgradeLoseRedPoing");
    HangarForm::onExit();
}

// --- building

void FormUpgradeUI::initUI() {
    namePlate_ = GradedBox(this, "or80");
    setOpacityOf("tb74", 0);
    decorations_ = {spindeAdd("or125", kRingBehind, kBehindModel, true),
                    spindeAdd("or14", kGlitterInFront, kBeforeModel, true)};
    bindTabs();
    bindWingmanSlots();
    // Both buttons stay bound in all modes, so each handler checks for itself that its page suits
    // the present item.
    onTap(kUpgradeButton, [this] {
        if (mode_ == kWingmanMode || (mode_ == kPlaneMode && isOwned(current()))) openPage();
    });
    onTap(kUnlockButton, [this] {
        if (mode_ == kPlaneMode && !isOwned(current())) openPage();
    });
    buildGrid();
}

void FormUpgradeUI::bindTabs() {
    for (const HangarMode mode : {kPlaneMode, kWingmanMode, kMaterialMode}) {
        auto* tab = findChildByName<cc::UICheckBox*>(kTabs[mode]);
        if (!tab) continue;
        tab->changed += [this, tab, mode](UIBase*) {
            postTask([this, tab, mode] {
                // Looks at the tab when the task runs, so one that is unchecked by then changes
                // nothing.
                if (tab->isChecked()) setCurMode(mode);
            });
        };
    }
}

void FormUpgradeUI::bindWingmanSlots() {
    const auto turnTo = [this](int wingman) {
        // Set before the tab is checked, because the change of mode draws whatever current_ holds.
        current_[kWingmanMode] = keepInGrid(kWingmanMode, wingman);
        checkTab(kWingmanMode);
    };
    onTap("bt1", [turnTo] { turnTo(wingmen().leftWingmanId()); });
    onTap("bt2", [turnTo] { turnTo(wingmen().rightWingmanId()); });
    onTap("or85", [] { the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::LeftWingmanLocked); });
    onTap("or86",
          [] { the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::RightWingmanLocked); });
}

void FormUpgradeUI::buildGrid() {
    auto* list = findChildByName<cc::UIListView*>("or113");
    if (!list) return;

    // An empty row at the end lets the last cells come up into view.
    for (int row = 0; row <= countRows(); ++row) {
        auto* panel = forms().createUIControlByName<cc::UIFlowLayoutPanel*>(kForm, "or118", true);
        if (!panel) return;
        for (int slot = 0; row < countRows() && slot < kCellsInRow; ++slot) {
            const int place = row * kCellsInRow + slot;
            const bool isFiller = !engine::hasIndex(listedItems(kPlaneMode), place);
            // A filler keeps the last row at four columns. It stands for place 0, which exists,
            // and stays out of cells_, so that the index in cells_ equals the place in the list.
            // With 14 planes, places 14 and 15 are fillers.
            CycleItem* cell = CycleItem::create(isFiller ? 0 : place);
            panel->pushBack(cell);
            isFiller ? cell->setInUse(false) : cells_.push_back(cell);
        }
        list->pushBackCustomItem(panel);
    }
    list->forceDoLayout();
}

void FormUpgradeUI::initInfoData() {
    GameData& data = player();
    int plane = data.hangarPlaneId;
    // A pending jump wins over the last choice. Both exchanges clear it, so it works for one
    // entry.
    if (std::exchange(data.hangarJumpPending, false)) {
        plane = std::exchange(data.hangarJumpPlaneId, 0);
    }
    // Wingmen and materials begin with 0 on every entry; only the plane is carried over.
    current_ = {keepInGrid(kPlaneMode, plane), 0, 0};
    setCurMode(mode_);
    broadcastPosted("UpgradeRedPoint");
}

// --- broadcasts

void FormUpgradeUI::listen() {
    onRefresh("advanceRefresh", [this] {
        if (isPopUp_ || !forms().isPopUpFormExit()) setCurMode(mode_);
    });
    onOwnRefresh("UpgradeModeChange", [this] { checkTab(kPlaneMode); });
    onOwnRefresh("UpgradeRedPoint", [this] { showRedPoint(); });
    onOwnRefresh("upgradeAfterChoose", [this] { followChoice(); });
    onOwnRefresh("upgradeAdvancePlane", [this] { changeShowPlan(); });
    onOwnRefresh("upgradeAfterBuy", [this] {
        // It comes after a refused purchase too.
        const int plane = current_[kPlaneMode];
        // If the plane is still locked, the gain is 0: no number floats up, but the cell is
        // redrawn.
        showUnlocked(player().planeUnlockStatus(plane) ? kPowerOfNewPlane : 0, {plane});
    });
    onRefresh(PlaneRecord::kPlaneUnlocked, [this] {
        if (mode_ != kPlaneMode) return;
        for (int plane = 0; plane < kPlaneCount; ++plane) redrawCell(plane);
        showPlaneButton();
    });
    // Two planes at once, so the number shown is 2 * 7250 = 14500.
    onOwnRefresh("UpgradePlane1AndPlane2", [this] { showUnlocked(2 * kPowerOfNewPlane, {1, 2}); });
    onOwnRefresh("upgradeui", [this] {
        refreshUpdate();
        if (mode_ != kMaterialMode) redrawCell(current());
    });
}

// While a pop-up hangar is open, the page below ignores the broadcast; otherwise both would act on
// one event and on the same hangarPlaneId.
void FormUpgradeUI::onOwnRefresh(const std::string& name, Task task) {
    onRefresh(name, [this, task = std::move(task)] {
        if (isPopUp_ || !forms().isPopUpFormExit(kForm)) task();
    });
}

void FormUpgradeUI::showUnlocked(int gain, const std::vector<int>& planes) {
    if (gain > 0) showAddPowerEffect(gain);
    if (mode_ == kPlaneMode) {
        for (const int plane : planes) redrawCell(plane);
    }
    refreshUpdate();
}

// --- choosing

bool FormUpgradeUI::isOwned(int item) const {
    // The same number means different things in different modes, so the answer holds for the
    // present mode only. Materials count as owned.
    if (mode_ == kPlaneMode) return player().planeUnlockStatus(item);
    return mode_ == kMaterialMode || wingmen().wingmanUnlockStatus(item);
}

void FormUpgradeUI::checkTab(HangarMode mode) {
    // The mode is not set here; the tab's own change handler does that.
    if (auto* tab = findChildByName<cc::UICheckBox*>(kTabs[mode])) tab->setChecked(true);
}

void FormUpgradeUI::setCurMode(HangarMode mode) {
    // Comes first, since current(), isOwned() and the refreshes below all go by mode_.
    mode_ = mode;
    for (Node* decoration : decorations_) {
        if (decoration) decoration->setVisible(mode != kMaterialMode);
    }
    show("or105", mode == kPlaneMode);
    show("tb69", mode == kPlaneMode);
    show("tb73", mode == kWingmanMode);
    show("aboutWingmen", mode == kWingmanMode);
    show("aboutMaterials", mode == kMaterialMode);

    if (mode == kPlaneMode) refreshPlane();
    if (mode == kWingmanMode) refreshWingman();
    if (mode == kMaterialMode) refreshMaterial();
    showWingmanUI();
    showRedPoint();
    refreshUpdate();
    changeShowPlan();
}

void FormUpgradeUI::refreshPlane() {
    refreshGrid();
    // Both buttons are made visible here because park() and slideIn() change only place, scale and
    // opacity.
    showActions(true, true);
    setOpacityOf(kUnlockButton, 1);
    // So that the choice which follows lets the right button slide in.
    shownUnlocked_ = !isOwned(current());
}

void FormUpgradeUI::refreshWingman() {
    refreshGrid();
    scrollGrid(0, 0.1f);
}

void FormUpgradeUI::refreshMaterial() {
    refreshGrid();
    scrollGrid(0, 0.1f);
    showActions(false, false);
}

void FormUpgradeUI::refreshGrid() {
    for (int cell = 0; cell < static_cast<int>(cells_.size()); ++cell) {
        // The grid is sized for planes, so a shorter list leaves cells over at its end, and these
        // are hidden.
        cells_[cell]->setInUse(engine::hasIndex(listedItems(mode_), cell));
    }
    for (const int item : listedItems(mode_)) redrawCell(item);
    markCurrentCell();
    // Nobody has tapped, yet the choice is announced: followChoice() then scrolls to it and sets
    // the buttons for the new mode.
    player().hangarPlaneId = current();
    broadcastPosted("upgradeAfterChoose");
}

void FormUpgradeUI::redrawCell(int item) {
    const int cell = cellOf(mode_, item);
    if (!engine::hasIndex(cells_, cell)) return;
    // The mode goes first, because the cell draws its item by it.
    cells_[cell]->setMode(mode_);
    cells_[cell]->setUnlockState();
}

void FormUpgradeUI::markCurrentCell() {
    for (int cell = 0; cell < static_cast<int>(cells_.size()); ++cell) {
        cells_[cell]->setMarked(cell == cellOf(mode_, current()));
    }
}

void FormUpgradeUI::scrollGrid(float percent, float seconds) {
    if (auto* list = findChildByName<cc::UIListView*>("or113")) {
        list->scrollToPercent(percent, seconds, true);
    }
}

void FormUpgradeUI::followChoice() {
    // The number may come from elsewhere, so it is first brought into the present list and written
    // back.
    const int chosen = player().hangarPlaneId = keepInGrid(mode_, player().hangarPlaneId);
    const int previous = std::exchange(current_[mode_], chosen);
    // Whole numbers until the cast, so the scroll goes by rows. Cell 9 among 14 planes is in row
    // 2, and 2 * 100 / 4 gives 50 percent; dividing before multiplying would give 0.
    scrollGrid(static_cast<float>(cellOf(mode_, chosen) / kCellsInRow * 100 / countRows()), 0.5f);
    if (mode_ == kPlaneMode) showPlaneButton();
    // The button was hidden for a wingman not owned, so it slides in when the choice moves on to
    // an owned one.
    if (mode_ == kWingmanMode) showWingmanButton(!isOwned(previous));
    // Scrolling and buttons are done by now, which is all that the broadcast of refreshGrid()
    // needs.
    if (chosen == previous) return;

    markCurrentCell();
    broadcastPosted("UpgradeRedPoint");
    refreshUpdate();
    changeShowPlan();
}

void FormUpgradeUI::openPage() {
    // The other hangar may have written its own choice there.
    player().hangarPlaneId = current();
    if (mode_ == kWingmanMode) return void(popUp("level_t_3"));
    popUp(isOwned(current()) ? "level_t_2" : "level_t_1");
}

// --- the buttons that lead to the pages

void FormUpgradeUI::showPlaneButton() {
    const bool isUnlocked = isOwned(current());
    // Nothing moves between two planes that are both owned or both locked.
    if (std::exchange(shownUnlocked_, isUnlocked) == isUnlocked) return;
    park(isUnlocked ? kUnlockButton : kUpgradeButton);
    slideIn(isUnlocked ? kUpgradeButton : kUnlockButton);
}

void FormUpgradeUI::showWingmanButton(bool slides) {
    showActions(isOwned(current()), false);
    UIBase* button = findChildByName(kUpgradeButton);
    if (!button || !isOwned(current())) return;
    if (slides) return slideIn(kUpgradeButton);

    // A slide may still be under way; it is stopped and the button put at its end state at once.
    button->stopAllActions();
    button->setOpacity(255);
    button->setPosition(button->getDesignPosition());
}

void FormUpgradeUI::showActions(bool upgrade, bool unlock) {
    show("or110", upgrade || unlock);
    show(kUpgradeButton, upgrade);
    show(kUnlockButton, unlock);
}

// Unseen, one width to the right of its place.
void FormUpgradeUI::park(const std::string& name) {
    UIBase* button = findChildByName(name);
    if (!button) return;
    button->stopAllActions();
    button->setScale(1);
    button->setOpacity(1);
    button->setPosition(button->getDesignPosition() + Vec2(button->getContentSize().width, 0));
}

void FormUpgradeUI::slideIn(const std::string& name) {
    UIBase* button = findChildByName(name);
    if (!button) return;
    // Gives the slide its starting point and stops an earlier one, so quick changes of choice do
    // not add up.
    park(name);
    button->runAction(Sequence::create(
        {Spawn::create({FadeIn::create(kSlideSeconds),
                        MoveTo::create(kSlideSeconds, button->getDesignPosition())}),
         CallFunc::create([this] { setTouchEnable(true); })}));
}

// Materials have no red point.
void FormUpgradeUI::showRedPoint() {
    show("or128", (mode_ == kPlaneMode && player().isSpecialPlaneShowPoint(current())) ||
                      (mode_ == kWingmanMode && player().isWingManCanUpgrade(current())));
}

}  // namespace zok

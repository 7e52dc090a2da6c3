#pragma once

#include <array>
#include <vector>

#include "game/uiform/hangar/GradedBox.h"
#include "game/uiform/hangar/HangarForm.h"
#include "game/uiform/hangar/HangarItems.h"

namespace zok {

class CycleItem;

// "plane1": the hangar. One grid lists the planes, the wingmen or the materials; above it the
// chosen one is shown alive, with the buttons that lead to its page.
//
// It is a page of the main menu, and a pop-up of the forms around a battle. Both can be there at
// once and hear the same broadcasts: then the page leaves them to the pop-up.
class FormUpgradeUI : public cc::CreateSimpleT<FormUpgradeUI, HangarForm> {
public:
    // Opens the hangar above all else, on the plane of `GameData::hangarPlaneId` or on this one.
    static void popUpWithBackButton();
    static void popUpOnPlane(int plane);

    explicit FormUpgradeUI(Parameters&& parameters);

    // Makes it the pop-up; every opener calls it at once.
    void showBackBtn();
    void setCurMode(HangarMode mode);

    void onEnter() override;
    void onExit() override;

private:
    // --- building
    void initUI();
    void bindTabs();
    void bindWingmanSlots();
    void initInfoData();
    void buildGrid();

    // --- broadcasts
    void listen();
    // Unless this is the page and the pop-up is open.
    void onOwnRefresh(const std::string& name, Task task);
    void showUnlocked(int gain, const std::vector<int>& planes);

    // --- choosing
    int current() const { return current_[mode_]; }
    bool isOwned(int item) const;
    void checkTab(HangarMode mode);
    void refreshPlane();
    void refreshWingman();
    void refreshMaterial();
    void refreshGrid();
    void redrawCell(int item);
    void markCurrentCell();
    void scrollGrid(float percent, float seconds);
    void followChoice();
    void openPage();

    // --- the buttons that lead to the pages
    void showPlaneButton();
    void showWingmanButton(bool slides);
    void showActions(bool upgrade, bool unlock);
    void park(const std::string& button);
    void slideIn(const std::string& button);
    void showRedPoint();

    // --- what is told about the choice
    void refreshUpdate();
    void showTotalPower();
    void showName();
    std::string getCurrentName() const;
    void showPlaneStats();
    void showSlotLocks();
    void showWingmanUI();
    void showSlot(const std::string& button, int wingman);

    // --- the preview
    void changeShowPlan();
    void showSpineEffect(HangarMode kind, int index);
    Node* createPreview() const;
    void showAddPowerEffect(int amount);

    HangarMode mode_ = kPlaneMode;
    std::array<int, kHangarModeCount> current_{};  // the marked item of each mode
    bool isPopUp_ = false;
    bool shownUnlocked_ = true;  // whether the button that slid in last is the one for upgrades

    std::vector<CycleItem*> cells_;
    std::vector<Node*> decorations_;
    GradedBox namePlate_;
};

}  // namespace zok

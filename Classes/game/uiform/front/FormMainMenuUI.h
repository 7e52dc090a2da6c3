#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace cc {
class UIDynamicCheckBoxGroup;
}

namespace zok {

class FormNormalUI;

// "interface": the main menu. Above its five pages it shows what the player owns, and below them
// their tabs with a red point wherever something waits. Coins and jewels that were won elsewhere
// reach the balance by flying into its top bar.
class FormMainMenuUI : public cc::CreateSimpleT<FormMainMenuUI, cc::UICustomBase> {
public:
    enum Page { kShopPage, kHangarPage, kMapPage, kClosedPage, kEventsPage, kPageCount };

    explicit FormMainMenuUI(Parameters&& parameters);

    // Its tabs, which hold the pages; null while another screen is shown.
    static cc::UIDynamicCheckBoxGroup* findTabs();

    void onEnter() override;
    void update(float) override;

    bool isMapInFront() const;
    // Those of a won level, also while another page is shown.
    bool areStarsFlying() const;

private:
    void initUIInfo();
    void showBalances();
    void setUpPages();
    void returnToLastMode();
    void turnTo(Page page);
    void onPageChanged(int page);
    void teachWayBack();
    FormNormalUI* findMap() const;
    void gateEvents();

    void addRedPoints();
    void showRedPoint(Page page);
    void refreshRedPoints();

    void showFlyEffec();

    cc::UIDynamicCheckBoxGroup* tabs_ = nullptr;  // one of the controls
    bool flyRunning_ = false;
};

}  // namespace zok

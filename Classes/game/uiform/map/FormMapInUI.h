#pragma once

#include <array>

#include "game/uiform/map/PropChoice.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "gamein": the preparation before a battle of any mode. The player chooses props, a plane for this
// one battle and the wingmen; the start takes the props and leads on. Whoever opens it has set the
// game mode and the level.
class FormMapInUI : public cc::CreateSimpleT<FormMapInUI, cc::UICustomBase> {
public:
    explicit FormMapInUI(Parameters&& parameters);

    void runOutAction() override;
    void onExit() override;

private:
    void initUIStatus();
    void showStarAndCoin();
    void showCurMode();
    void remindOfPlane();
    void recommendPower();
    void startTutorials();

    void showChoosePlaneShip();
    void removePlaneShip();
    void showWingman();
    void refreshWingman();

    void initPropCheckBox();
    void checkWhatCostsNothing();
    void checkAll(bool checked);
    void check(int slot, bool checked);
    void toggleSlot(int slot);
    void setCheckStatus(int slot, bool checked);
    void refreshPropCount();
    void refundProps();

    void start();
    void playNormalMode();
    void leadOnTo(const char* form);
    static void leave();

    int mode_ = 0;
    int levelId_ = 0;
    PropChoice props_;
    std::array<cc::AniPlayer*, 2> wingmen_{};  // left and right; null in a locked slot
    int remindedPlaneId_ = 0;
    bool powerBelowRecommended_ = false;
};

}  // namespace zok

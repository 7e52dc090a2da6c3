#pragma once

#include "game/uiform/hangar/HangarForm.h"

namespace zok {

// "level_t_1": the page of a locked plane. With enough stars it can be bought, and anybody may try
// it in a flight.
class FormPlaneBuyUI : public cc::CreateSimpleT<FormPlaneBuyUI, HangarForm> {
public:
    explicit FormPlaneBuyUI(Parameters&& parameters);

    void onEnter() override;
    void onExit() override;

private:
    enum CostType { kCoins = 1, kJewels, kDebris };

    void initUI();
    void intListener();
    void showPlaneClockButtonInfo();
    void showStarsNeeded();
    void showCost();

    // What the two buttons do; they differ in how they refuse.
    void buy();
    void buyWithDebrisButton();
    bool hasEnoughDebris() const;
    void payAndUnlock();

    int plane_ = 0;
    int costType_ = 0;
    int cost_ = 0;
};

}  // namespace zok

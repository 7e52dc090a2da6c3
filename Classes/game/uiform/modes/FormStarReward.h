#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "xxjiangli": the track of rewards that the player's stars open, the dearest at the top.
class FormStarReward : public cc::CreateSimpleT<FormStarReward, cc::UICustomBase> {
public:
    explicit FormStarReward(Parameters&& parameters);

    void onEnter() override;
    void onExit() override;
    void update(float) override;

private:
    void buildList();
    UIBase* createRow(int reward);
    void showLocked(UIBase* row, int reward);
    void showClaimable(UIBase* row);
    void showTaken(UIBase* row);
    void claim(UIBase* row, int reward);
    // Moves the tutorials' target onto the row.
    void markFocus(UIBase* row);
};

}  // namespace zok

#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "selectship": the plane for one battle. A tap uses one of the player's pieces of it, or offers to
// buy one, which is then used at once.
class FormChoosePlanePropUI : public cc::CreateSimpleT<FormChoosePlanePropUI, cc::UICustomBase> {
public:
    explicit FormChoosePlanePropUI(Parameters&& parameters);

private:
    void initUIStatus();
    void showLotteryy();
    void choose(int plane);
    void directUseProp();

    int chosenPlane_ = 0;
};

}  // namespace zok

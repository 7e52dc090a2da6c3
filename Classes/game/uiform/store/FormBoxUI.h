#pragma once

#include "game/uiform/common/TapRun.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "box": the box store. It sells normal and epic boxes, and opens those that the player owns.
class FormBoxUI : public cc::CreateSimpleT<FormBoxUI, cc::UICustomBase> {
public:
    explicit FormBoxUI(Parameters&& parameters);

    void onExit() override;

private:
    void offerLegendaryPack();
    void showBalances();
    void showCounts();
    void showOpenButtons();

    TapRun taps_{this};
};

}  // namespace zok

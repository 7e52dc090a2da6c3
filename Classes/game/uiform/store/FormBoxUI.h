#pragma once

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
};

}  // namespace zok

#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "sdj_dh": changes jewels into bells, the money of the season.
class FormJewelCBellUI : public cc::CreateSimpleT<FormJewelCBellUI, cc::UICustomBase> {
public:
    explicit FormJewelCBellUI(Parameters&& parameters);

    void onExit() override;
};

}  // namespace zok

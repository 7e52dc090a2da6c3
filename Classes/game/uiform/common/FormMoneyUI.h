#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "money2": shows the coins of the last result, and pays them with each confirmation.
class FormMoneyUI : public cc::CreateSimpleT<FormMoneyUI, cc::UICustomBase> {
public:
    explicit FormMoneyUI(Parameters&& parameters);
};

}  // namespace zok

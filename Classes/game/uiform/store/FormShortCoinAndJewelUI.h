#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "morestar": coins or jewels are short. It leads to the packs of the shop when the shop asked for
// them, and else to the value pack.
class FormShortCoinAndJewelUI
    : public cc::CreateSimpleT<FormShortCoinAndJewelUI, cc::UICustomBase> {
public:
    explicit FormShortCoinAndJewelUI(Parameters&& parameters);

private:
    void leadToMore();
};

}  // namespace zok

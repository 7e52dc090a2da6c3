#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "buyitem": sells one prop or one piece of a plane for coins. The opener names the item and its
// icon in `MenuState`.
class FormPropShopUI : public cc::CreateSimpleT<FormPropShopUI, cc::UICustomBase> {
public:
    // Items up to this one are the props; plane n is item `kLastProp` + n.
    static constexpr int kLastProp = 4;

    explicit FormPropShopUI(Parameters&& parameters);

private:
    void initUIStatus();
    void buy(int item);
    static void getProp(int item);
};

}  // namespace zok

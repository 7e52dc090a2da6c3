#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "50zuannext": asks whether jewels are to complete the current level of the battle pass.
class FormfiftyJewelUI : public cc::CreateSimpleT<FormfiftyJewelUI, cc::UICustomBase> {
public:
    explicit FormfiftyJewelUI(Parameters&& parameters);

private:
    void buyLevel();
};

}  // namespace zok

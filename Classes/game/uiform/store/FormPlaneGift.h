#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "feijilibao": shows the plane for which the player has got enough stars. It sells nothing.
class FormPlaneGift : public cc::CreateSimpleT<FormPlaneGift, cc::UICustomBase> {
public:
    explicit FormPlaneGift(Parameters&& parameters);
};

}  // namespace zok

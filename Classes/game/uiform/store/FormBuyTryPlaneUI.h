#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "dazhe399": after the trial flight of a locked plane, tells where planes are unlocked.
class FormBuyTryPlaneUI : public cc::CreateSimpleT<FormBuyTryPlaneUI, cc::UICustomBase> {
public:
    explicit FormBuyTryPlaneUI(Parameters&& parameters);
};

}  // namespace zok

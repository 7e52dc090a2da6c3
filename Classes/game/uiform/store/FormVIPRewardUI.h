#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "vipzuan": the gift of the day. Opening it grants a box and jewels.
class FormVIPRewardUI : public cc::CreateSimpleT<FormVIPRewardUI, cc::UICustomBase> {
public:
    explicit FormVIPRewardUI(Parameters&& parameters);
};

}  // namespace zok

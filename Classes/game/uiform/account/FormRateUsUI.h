#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "appraise": asks the player to rate the game, which the host then lets him do.
class FormRateUsUI : public cc::CreateSimpleT<FormRateUsUI, cc::UICustomBase> {
public:
    explicit FormRateUsUI(Parameters&& parameters);
};

}  // namespace zok

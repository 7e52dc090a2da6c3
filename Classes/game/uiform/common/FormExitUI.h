#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "quit": asks before the game ends.
class FormExitUI : public cc::CreateSimpleT<FormExitUI, cc::UICustomBase> {
public:
    explicit FormExitUI(Parameters&& parameters);
};

}  // namespace zok

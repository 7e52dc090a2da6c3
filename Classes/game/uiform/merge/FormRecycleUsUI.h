#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "huishou": asks before the lowest plane of the merge game is sold.
class FormRecycleUsUI : public cc::CreateSimpleT<FormRecycleUsUI, cc::UICustomBase> {
public:
    explicit FormRecycleUsUI(Parameters&& parameters);
};

}  // namespace zok

#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "general": grants the boxes of the endless stage that the player has reached, whenever it opens.
// Odd stages give normal boxes and even ones epic boxes.
class FormEndlessRewadeUI : public cc::CreateSimpleT<FormEndlessRewadeUI, cc::UICustomBase> {
public:
    explicit FormEndlessRewadeUI(Parameters&& parameters);
};

}  // namespace zok

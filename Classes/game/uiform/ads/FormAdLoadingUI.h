#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "loading3": a moment of waiting, and nothing after it.
class FormAdLoadingUI : public cc::CreateSimpleT<FormAdLoadingUI, cc::UICustomBase> {
public:
    explicit FormAdLoadingUI(Parameters&& parameters);
};

}  // namespace zok

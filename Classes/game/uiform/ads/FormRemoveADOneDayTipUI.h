#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "doyoulike": tells of the day without adverts.
class FormRemoveADOneDayTipUI
    : public cc::CreateSimpleT<FormRemoveADOneDayTipUI, cc::UICustomBase> {
public:
    explicit FormRemoveADOneDayTipUI(Parameters&& parameters);
};

}  // namespace zok

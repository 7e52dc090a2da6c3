#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "zjiesuo": presents the level that a merge has just reached, and its bonus, which the merge has
// paid.
class FormUnlockNewAirPlaneUI
    : public cc::CreateSimpleT<FormUnlockNewAirPlaneUI, cc::UICustomBase> {
public:
    explicit FormUnlockNewAirPlaneUI(Parameters&& parameters);
};

}  // namespace zok

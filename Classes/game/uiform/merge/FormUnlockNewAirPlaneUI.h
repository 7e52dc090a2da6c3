#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "zjiesuo": presents the level that a merge has just reached. The only way out is to take its
// bonus.
class FormUnlockNewAirPlaneUI
    : public cc::CreateSimpleT<FormUnlockNewAirPlaneUI, cc::UICustomBase> {
public:
    explicit FormUnlockNewAirPlaneUI(Parameters&& parameters);

private:
    void claim();

    bool claimed_ = false;
};

}  // namespace zok

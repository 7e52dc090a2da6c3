#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "plan_tips": tells on the level map how far hero mode is open.
class FormModeTips : public cc::CreateSimpleT<FormModeTips, cc::UICustomBase> {
public:
    explicit FormModeTips(Parameters&& parameters);

    // Shows one of its three texts.
    void showInfo(bool justReached);
};

}  // namespace zok

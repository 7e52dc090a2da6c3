#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "48zi": the advice on healthy play. All of it stands in the layout.
class FormWarningUI : public cc::CreateSimpleT<FormWarningUI, cc::UICustomBase> {
public:
    explicit FormWarningUI(Parameters&& parameters);
};

}  // namespace zok

#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// What a help button opens: eleven forms, each with its text in its layout.
class FormWenHaoUI : public cc::CreateSimpleT<FormWenHaoUI, cc::UICustomBase> {
public:
    explicit FormWenHaoUI(Parameters&& parameters);
};

}  // namespace zok

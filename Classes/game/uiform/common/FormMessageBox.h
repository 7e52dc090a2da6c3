#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "tan_tips1": a notice of one line that fades in, stays, rises and closes itself.
class FormMessageBox : public cc::CreateSimpleT<FormMessageBox, cc::UICustomBase> {
public:
    explicit FormMessageBox(Parameters&& parameters);

    void onInit(const std::string& text);
};

}  // namespace zok

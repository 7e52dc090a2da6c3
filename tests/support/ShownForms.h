#pragma once

#include <string>

#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UILabelBase.h"

// The name of the pop-up on top; empty when there is none.
inline std::string topFormName() {
    return forms().isPopUpFormExit() ? forms().getTopPopUpForm()->getFormName() : "";
}

// What a label below that form or control says.
inline std::string labelText(const char* label, Node* in) {
    return static_cast<cc::UIBase*>(in)->findChildByName<cc::UILabelBase*>(label)->getString();
}

// Without their out actions.
inline void removeAllPopUps() {
    while (forms().isPopUpFormExit()) forms().removePopUpForm();
}

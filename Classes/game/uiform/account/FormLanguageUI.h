#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "language": the choice of one of the four.
class FormLanguageUI : public cc::CreateSimpleT<FormLanguageUI, cc::UICustomBase> {
public:
    explicit FormLanguageUI(Parameters&& parameters);

    // Stores the language and goes back to the title, so that every form is built anew.
    static void switchTo(const std::string& tag);
};

}  // namespace zok

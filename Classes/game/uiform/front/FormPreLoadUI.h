#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "preload": what is seen when the game has loaded, until the logo comes.
class FormPreLoadUI : public cc::CreateSimpleT<FormPreLoadUI, cc::UICustomBase> {
public:
    explicit FormPreLoadUI(Parameters&& parameters) { initWith(std::move(parameters)); }
};

}  // namespace zok

#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "web": the frame of a page of the game's site, which the host lays over the screen. Its address
// is the setting "newsPage".
class FormWebShowUI : public cc::CreateSimpleT<FormWebShowUI, cc::UICustomBase> {
public:
    explicit FormWebShowUI(Parameters&& parameters);

private:
    static void showPage();
};

}  // namespace zok

#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "shop1": the shop, a page of the main menu and a pop-up of other forms.
class FormShop : public cc::CreateSimpleT<FormShop, cc::UICustomBase> {
public:
    // Opens the shop above all else, with its back button.
    static void popUpWithBackButton();

    explicit FormShop(Parameters&& parameters);

    // For the pop-up.
    void showBackBtn();
};

}  // namespace zok

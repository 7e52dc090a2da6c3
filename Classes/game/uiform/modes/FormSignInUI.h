#pragma once

#include <array>

#include "core/Constants.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

class SignItem;

// "signin": the calendar of rewards, one for each day on which the player signs in.
class FormSignInUI : public cc::CreateSimpleT<FormSignInUI, cc::UICustomBase> {
public:
    explicit FormSignInUI(Parameters&& parameters);

private:
    void buildCalendar();
    void showButtons();
    void refresh();
    void signIn();

    std::array<SignItem*, kSignInDays> cells_{};
};

}  // namespace zok

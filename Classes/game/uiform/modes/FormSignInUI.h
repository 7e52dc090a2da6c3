#pragma once

#include <array>

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

class SignItem;

// "signin": the calendar of 28 rewards, one for each day on which the player signs in.
class FormSignInUI : public cc::CreateSimpleT<FormSignInUI, cc::UICustomBase> {
public:
    static constexpr int kDays = 28;

    explicit FormSignInUI(Parameters&& parameters);

private:
    void buildCalendar();
    void showButtons();
    void refresh();
    void signIn();

    std::array<SignItem*, kDays> cells_{};
};

}  // namespace zok

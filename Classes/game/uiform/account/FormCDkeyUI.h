#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "R_code": the player types a code, and the game services say what it is worth.
//
// Two settings serve developers, and are off while they are empty: "developerCode" is a code for a
// large bundle, and "levelCodePrefix" before a number makes that the level reached.
class FormCDkeyUI : public cc::CreateSimpleT<FormCDkeyUI, cc::UICustomBase> {
public:
    explicit FormCDkeyUI(Parameters&& parameters);

    // Grants one reward of a code. A type that does not exist is nothing.
    static void getReward(int type, int count);

private:
    void confirm();
    void submit(const std::string& code);
    void showAnswer(bool ok, bool moved);
};

}  // namespace zok

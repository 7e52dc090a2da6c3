#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "fb_deng": the player's profile, with what he owns and what he has done.
class FormUserInfoUI : public cc::CreateSimpleT<FormUserInfoUI, cc::UICustomBase> {
public:
    explicit FormUserInfoUI(Parameters&& parameters);
    ~FormUserInfoUI() override;

    // Name and picture are those of the social account, or else the name that PVP knows.
    void updateFbBlockInfo(bool loggedIn);

private:
    void showRecords();
    void showFleet();
    void showAccount();
};

}  // namespace zok

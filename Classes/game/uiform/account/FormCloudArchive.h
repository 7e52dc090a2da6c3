#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "cloud": logs in to the social account and out of it. A login compares the progress with the
// account's cloud save, and lets the player upload it once.
class FormCloudArchive : public cc::CreateSimpleT<FormCloudArchive, cc::UICustomBase> {
public:
    explicit FormCloudArchive(Parameters&& parameters);

    void onEnter() override;

private:
    void initUI();
    void fbLogic();
    void logIn();
    void hearLogin(bool ok);
    void logOut();
    void upload();
    // Here, and in the profile if that is open.
    void showAccount(bool loggedIn);

    bool loggingIn_ = false;  // until the answer has come
};

}  // namespace zok

/*
 * Links the social login to the cloud save. Opening the form registers a callback with the SDK
 * and, if the player is already logged in, asks for a login again; the answer goes through
 * hearLogin, which switches the buttons and starts loading the cloud save. The upload button "bt3"
 * stays hidden until a login succeeds, and again after each use.
 */
#include "game/uiform/account/FormCloudArchive.h"

#include <utility>

#include "cloud/DataServerManager.h"
#include "data/RDMessageBoxData.h"
#include "game/uiform/account/FormUserInfoUI.h"
#include "platform/ADs.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kLoginEvent = 1;

}  // namespace

FormCloudArchive::FormCloudArchive(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormCloudArchive::onEnter() {
    UICustomBase::onEnter();
    initUI();
}

void FormCloudArchive::initUI() {
    onTap("bt5", [this] { close(); });
    // The close button above works in any case, but the login needs all three controls.
    if (findChildByName("bt1") && findChildByName("bt3") && findChildByName("bt4")) fbLogic();
}

void FormCloudArchive::fbLogic() {
    hide("bt3");
    ZokSDK::snsCallback_ = whileAlive([this](int event, bool ok, int) {
        // Clearing the flag here lets one request be answered once. Login events that this form
        // did not ask for are dropped.
        if (event == kLoginEvent && std::exchange(loggingIn_, false)) hearLogin(ok);
    });
    // Its answer brings the buttons up to date and loads the cloud save.
    if (ZokSDK::isLogin()) logIn();

    onTapPosted("bt1", [this] { logIn(); });
    onTapPosted("bt4", [this] { logOut(); });
    onTap("bt3", [this] { upload(); });
}

void FormCloudArchive::logIn() {
    if (!std::exchange(loggingIn_, true)) ADs::PlayerLogin();
}

void FormCloudArchive::hearLogin(bool ok) {
    // The buttons stay as they were, and as the flag is already cleared, "bt1" can try again.
    if (!ok) return void(popUp("fb_failed"));
    showAccount(true);
    // The reward form clears this mark only when its jewels are taken, so until then each login
    // offers them again.
    if (player().isFirstLoginFB()) {
        popUp("fb_reward");
    } else {
        the<RDMessageBoxData>().popUpMessageBox(MessageBoxId::LoggedIn);
    }
    cloudSave().followLogin();
    cloudSave().loadingServeData();
}

void FormCloudArchive::logOut() {
    ADs::PlayerLoginOut();
    showAccount(false);
}

void FormCloudArchive::upload() {
    // Hidden before sending, so one login gives one upload, whether or not it succeeds.
    hide("bt3");
    cloudSave().syncLocalToCloud(whileAlive([](bool ok, const std::string&) {
        the<RDMessageBoxData>().popUpMessageBox(ok ? MessageBoxId::Uploaded
                                                   : MessageBoxId::UploadFailed);
    }));
}

void FormCloudArchive::showAccount(bool loggedIn) {
    show("bt1", !loggedIn);
    show("bt4", loggedIn);
    show("bt3", loggedIn);
    auto* profile = forms().getPopUpForm<FormUserInfoUI*>("fb_deng");
    if (profile) profile->updateFbBlockInfo(loggedIn);
}

}  // namespace zok

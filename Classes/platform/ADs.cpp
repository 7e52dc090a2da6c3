/*
 * Passes the game's requests for adverts, payments and the account on to `ZokSDK`, and adjusts the
 * forms and buttons around them. Outcomes don't come back as return values: a reward, for one,
 * arrives through a callback.
 */
#include "platform/ADs.h"

#include "cloud/DataServerManager.h"
#include "engine/base/MainThread.h"
#include "game/uiform/battle/FormGameL.h"
#include "platform/videoADManager.h"
#include "zokCore/component/ui/UICustomBase.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace {

constexpr float kVideoShieldSeconds = 1.6f;
constexpr float kPayShieldSeconds = 0.5f;
constexpr float kNotchHeight = 30;

void shield(cc::UIBase* control, float seconds) {
    if (!control) return;
    control->setEnableUserTouch(false);
    control->after(seconds, [control] { control->setEnableUserTouch(true); });
}

}  // namespace

// The tag is captured by copy, since the caller's string may be gone when the task runs.
void ADs::showAdFull(const std::string& tag, float) {
    engine::postToMainThread([tag] { ZokSDK::showFullAd(tag); });
}

bool ADs::showReward_AD(MovieType kind) {
    // True is returned at once and says nothing of the video; the reward hangs on the callback.
    ZokSDK::showRewardAd(kVideoTag, [kind] { videoADManager::getVideoTypeCallBack(kind); });
    return true;
}

void ADs::closeNativeBanner(const std::string& tag) {
    ZokSDK::closeNativeBanner(tag);
}

void ADs::PlayerPay(int billId) {
    ZokSDK::pay(billId);
}

void ADs::PlayerLogin() {
    ZokSDK::login();
}

void ADs::PlayerLoginOut() {
    ZokSDK::logout();
    zok::cloudSave().logOut();
}

void ADs::shieldVideoButton(cc::UIBase* control) {
    shield(control, kVideoShieldSeconds);
}

void ADs::shieldPayButton(cc::UIBase* control) {
    shield(control, kPayShieldSeconds);
}

// With a notch, the form is neither moved nor is its enter action run from here.
void ADs::fullScreenUI(cc::UIBase* form) {
    if (ZokSDK::hasNotch()) return;
    form->setDesignPosition(form->getDesignPosition() + Vec2(0, kNotchHeight));
    form->runEnterAction();
}

void ADs::enterForeground() {
    auto* hud = forms().getFormByName<zok::FormGameL*>("battle_ui", cc::UIManager::kAnyLayer);
    // Without a battle form there is nothing to pause.
    if (hud) hud->pauseForAbsence();
}

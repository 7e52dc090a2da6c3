#include "player/BackKey.h"

#include "engine/base/MainThread.h"
#include "engine/input/Event.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

void BackKey::registerUIKeyBackFunction(cc::UIBase* form, std::function<void()> handler) {
    uiKeyBackFunctions_[form] = {form->getLifeToken(), std::move(handler)};
    form->exiting += [this](cc::UIBase* leaving) { uiKeyBackFunctions_.erase(leaving); };
}

bool BackKey::isUIKeyBackTarget(const cc::UIBase* form) const {
    return uiKeyBackTargetName == form->getFormName();
}

bool BackKey::isBackKey(int key) {
    return key == engine::key::kBack || key == engine::key::kMenuBack;
}

void BackKey::goBack() {
    if (isUIOutActionRunning) return;
    if (const cc::UIBase* form = forms().getTopPopUpForm()) {
        // It rests for a moment, as the key was meant for what was there before.
        if (!form->isTouchEnable()) return;
        uiKeyBackTargetName = form->getElementName();
        callUIKeyBackFunction();
    } else {
        engine::postToMainThread(ZokSDK::onQuit);
    }
}

void BackKey::callUIKeyBackFunction() {
    engine::postToMainThread([this] {
        // A copy, because handlers open and close forms.
        const auto handlers = uiKeyBackFunctions_;
        for (const auto& [form, handler] : handlers) {
            if (handler.life.expired()) uiKeyBackFunctions_.erase(form);
            if (uiKeyBackFunctions_.count(form)) handler.function();
        }
    });
}

void BackKey::executeUIOutAction(cc::UIBase* form) {
    // It has left already, so nothing would wake the key again.
    if (!form->isRunning()) return;
    isUIOutActionRunning = true;
    form->exiting += [this](cc::UIBase*) { isUIOutActionRunning = false; };
    form->runOutAction();
    // Its out action does not remove it.
    if (form->getFormName() == "signin") {
        forms().removePopUpFormByName("signin");
    }
}

}  // namespace zok

#include "game/uiform/ranked/FormPvpUnlockTipUI.h"

#include "game/uiform/front/FormMainMenuUI.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"

namespace zok {

namespace {

void turnToEvents() {
    cc::UIBase* menu = forms().getFormByName<cc::UIBase*>("interface", cc::UIManager::kAnyLayer);
    auto* tabs = menu ? menu->findChildByName<cc::UIDynamicCheckBoxGroup*>("or5") : nullptr;
    if (tabs) tabs->setCurLayerIndex(FormMainMenuUI::kEventsPage);
}

}  // namespace

FormPvpUnlockTipUI::FormPvpUnlockTipUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    onBackKey([this] {
        if (isTouchEnable()) closeWithOutAction();
    });
    onTapPosted("bt1", [this] {
        close();
        turnToEvents();
        popUp("newpvpzjm");
        popUp("pvp_zhu");
    });
}

}  // namespace zok

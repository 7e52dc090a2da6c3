/*
 * Leads from the tip to the ranked lobby. The button closes the tip, turns the main menu, if there
 * is one, to its events page, and opens the choice of matches before the lobby, so that the lobby
 * comes on top.
 */
#include "game/uiform/ranked/FormPvpUnlockTipUI.h"

#include "game/uiform/front/FormMainMenuUI.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"

namespace zok {

FormPvpUnlockTipUI::FormPvpUnlockTipUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    onBackKey([this] {
        if (isTouchEnable()) closeWithOutAction();
    });
    onTapPosted("bt1", [this] {
        close();
        if (auto* tabs = FormMainMenuUI::findTabs()) {
            tabs->setCurLayerIndex(FormMainMenuUI::kEventsPage);
        }
        popUp("newpvpzjm");
        popUp("pvp_zhu");
    });
}

}  // namespace zok

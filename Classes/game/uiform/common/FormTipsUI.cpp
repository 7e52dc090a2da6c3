/*
 * Joins a check box, a video offer and a refusal that tells its listener and then refreshes the
 * forms.
 */
#include "game/uiform/common/FormTipsUI.h"

#include "player/GameData.h"
#include "zokCore/component/ui/UICheckBox.h"

namespace zok {

FormTipsUI::FormTipsUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    if (auto* neverAgain = findChildByName<cc::UICheckBox*>("or3")) {
        neverAgain->setChecked(true);
        // Matches the box, which starts checked, so that each later change can simply flip the
        // stored value.
        player().setTips(true);
        neverAgain->changed += [](UIBase*) { player().setTips(!player().tips()); };
    }
    onTap("or5", [this] { decline(); });
    video_.start(this, {"or4", "or8", "or7", "or6"},
                 {kDoubleCoinVideo, "action, video_watchWinAD"});
    closeOnBackKey();
}

void FormTipsUI::decline() {
    // Emptied before it runs, so a second tap finds nothing to call.
    if (const Task tell = std::exchange(whenDeclined, nullptr)) tell();
    forms().callUIRefreshFunctions(true);
}

}  // namespace zok

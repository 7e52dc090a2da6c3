/*
 * Shows one reward, with the kind and value that the player data holds while the form is built, so
 * both must be set before it is popped up.
 */
#include "game/uiform/store/FormGetCallBackUI.h"

#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

namespace {

constexpr int kSeasonalKind = -1;

}  // namespace

FormGetCallBackUI::FormGetCallBackUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    addTo("or5", createPicture(player().pendingRewardKind));
    setText("tb2", player().pendingRewardValue);
    onTap("bt1", [this] { close(); });
}

Node* FormGetCallBackUI::createPicture(int kind) {
    // Ordinary kinds are numbers of pictures in one animation; only -1 borrows a control from the
    // form "wsj".
    if (kind != kSeasonalKind) return cc::AniPlayer::create("luky_iocn", kind);

    auto* picture = forms().createUIControlByName<UIBase*>("wsj", "or19", true);
    if (!picture) return nullptr;
    picture->hide("tb8");
    // Drops the place that the control has in its own layout, so that it sits at the origin of
    // "or5".
    picture->setDesignPosition({});
    return picture;
}

}  // namespace zok

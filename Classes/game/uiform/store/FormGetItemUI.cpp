/*
 * Shows the kind and value bought last, read once while the form is built. Its button closes the
 * form and then sends "refreshLottery", on which a lucky wheel goes on to its next draw.
 */
#include "game/uiform/store/FormGetItemUI.h"

#include "game/uiform/common/NamedEvents.h"
#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"

namespace zok {

FormGetItemUI::FormGetItemUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    addTo("or3", cc::AniPlayer::create("luky_iocn", player().lastBoughtKind));
    setText("tb2", player().lastBoughtValue);
    onTap("bt1", [this] {
        close();
        sendEvent("refreshLottery");
    });
}

}  // namespace zok

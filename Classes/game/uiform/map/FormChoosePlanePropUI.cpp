/*
 * Lets the player pick a plane from a table of buttons, count labels, icons and tracked events.
 * choose remembers the plane: with a piece in stock directUseProp runs at once, otherwise
 * "buyitem" opens and the event "changePlaneNum" leads to directUseProp later. chosenPlane_
 * carries the choice over that wait. A choice and the back key both send "showPlaneShip", on which
 * the preparation form draws the plane anew.
 */
#include "game/uiform/map/FormChoosePlanePropUI.h"

#include "core/Constants.h"
#include "game/uiform/common/NamedEvents.h"
#include "game/uiform/map/FormPropShopUI.h"
#include "player/Escrow.h"
#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UIAniBox.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// By plane. The first one flies when nothing is chosen, and has no button.
constexpr struct {
    const char* button;
    const char* count;
    const char* icon;
    const char* event;
} kPlanes[] = {
    {"", "", "", "ares_start"},
    {"or3", "tb2", "or13", "poseidon_start"},
    {"or4", "tb3", "or14", "pan_start"},
    {"or5", "tb4", "or15", "hephaistos_start"},
    {"or6", "tb5", "or16", "theseus_start"},
    {"or7", "tb6", "or17", "hera_start"},
    {"or8", "tb7", "or18", "athena_start"},
    {"or9", "tb8", "or19", "gaea_start"},
    {"or10", "tb9", "or20", "hades_start"},
    {"or11", "tb10", "or21", "titan_start"},
    {"or23", "tb12", "or26", "thanatos_start"},
    {"or24", "tb13", "or27", "zeus_start"},
    {"or25", "tb14", "or28", "apollo_start"},
    {"or26", "tb15", "or29", nullptr},
};
// A plane's number is its index here, so a new plane needs its own row.
static_assert(std::size(kPlanes) == kPlaneCount);

}  // namespace

FormChoosePlanePropUI::FormChoosePlanePropUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    initUIStatus();
    everySecond("lottery", [this] { showLotteryy(); });

    onTap("or30", [] { player().lotteryFromLevelStart = true; });
    onTap("bt1", [] { sendEvent("showPlaneShip"); });
    onBackKey([this] {
        closeWithOutAction();
        sendEvent("showPlaneShip");
    });
    onEvent(this, "changePlaneNum", [this] { postTask([this] { directUseProp(); }); });
    onRefresh("propPlaneC", [this] { initUIStatus(); });
    onRefresh([this] { showLotteryy(); });
}

void FormChoosePlanePropUI::initUIStatus() {
    for (int plane = 1; plane < kPlaneCount; ++plane) {
        setText(kPlanes[plane].count, player().planeShipCount(plane));
        onTapPosted(kPlanes[plane].button, [this, plane] { choose(plane); });
    }
}

void FormChoosePlanePropUI::showLotteryy() {
    player().getLotteyTime();  // the next video may be due
    show("or30", player().freeLotteryVideo() || player().freeLotterySpin());
}

void FormChoosePlanePropUI::choose(int plane) {
    // A posted tap may arrive when an earlier one has already closed the form, and would take a
    // second piece.
    if (isClosing()) return;
    chosenPlane_ = plane;
    if (player().planeShipCount(plane) > 0) return directUseProp();

    const auto* icon = findChildByName<cc::UIAniBox*>(kPlanes[plane].icon);
    const cc::AniPlayer* picture = icon ? icon->getAniPlayer() : nullptr;
    // A copy, since the icon keeps its own picture on this form.
    player().shopItemIcon = picture ? picture->clone(false) : nullptr;
    // Planes follow the props in the shop's numbering: plane 1 is kLastProp + 1.
    player().shopItemIndex = plane + FormPropShopUI::kLastProp;
    popUp("buyitem");
}

void FormChoosePlanePropUI::directUseProp() {
    escrow().takePiece(chosenPlane_);
    player().setCurPlaneShipIndex(chosenPlane_);
    // The last row has no event, so that plane is used without tracking.
    if (const char* event = kPlanes[chosenPlane_].event) ZokSDK::trackEvent(event, "");
    sendEvent("showPlaneShip");
    close();
}

}  // namespace zok

/*
 * Closes on either button, and the second one also leads on to where more can be bought.
 */
#include "game/uiform/store/FormShortCoinAndJewelUI.h"

#include "game/uiform/store/FormShop.h"
#include "player/GameData.h"

namespace zok {

FormShortCoinAndJewelUI::FormShortCoinAndJewelUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    onTapPosted("or3", [this] { close(); });
    onTapPosted("or14", [this] { leadToMore(); });
}

void FormShortCoinAndJewelUI::leadToMore() {
    close();
    // Without both conditions the value pack pops up instead of the shop being told to scroll.
    if (player().shopJewelShortFlag && FormShop::isSeen()) {
        broadcastPosted("ShopScrollToJewel");
    } else {
        popUp("valuepack");
    }
}

}  // namespace zok

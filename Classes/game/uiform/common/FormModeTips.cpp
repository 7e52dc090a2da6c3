/*
 * Picks the text from the hero level and the current mode.
 */
#include "game/uiform/common/FormModeTips.h"

#include "player/GameData.h"

namespace zok {

FormModeTips::FormModeTips(Parameters&& parameters) {
    initWith(std::move(parameters));
    onTap("bt1", [this] { close(); });
}

void FormModeTips::showInfo(bool justReached) {
    constexpr int kFirstLateHeroLevel = 31;
    // Level 31 shows "tb5", but when just reached it shows the text of the mode.
    if (player().heroLevel() >= kFirstLateHeroLevel && !justReached) return show("tb5");
    show(player().heroModeActive ? "tb3" : "tb4");
}

}  // namespace zok

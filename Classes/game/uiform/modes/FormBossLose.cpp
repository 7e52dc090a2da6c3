/*
 * Offers one way out: the tap sets `leavingBattle` before it leaves for the menu.
 */
#include "game/uiform/modes/FormBossLose.h"

#include "player/GameData.h"

namespace zok {

FormBossLose::FormBossLose(Parameters&& parameters) {
    initWith(std::move(parameters));
    initUIStatus();
}

void FormBossLose::initUIStatus() {
    onTap("or4", [this] {
        player().leavingBattle = true;
        leaveForMenu();
    });
}

}  // namespace zok

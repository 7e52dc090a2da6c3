/*
 * Reads the battle's loot once, when the form is built, and fills the labels from it; "or9"
 * appears only when there are jewels.
 */
#include "game/uiform/modes/FormBossWin.h"

#include "game/layer/GameLayer.h"

namespace zok {

FormBossWin::FormBossWin(Parameters&& parameters) {
    initWith(std::move(parameters));
    initUIStatus();
}

void FormBossWin::initUIStatus() {
    const BossLoot loot = GameLayer::getResult<BossLoot>();
    setText("tb9", loot.coins);
    setText("tb7", loot.coins);
    setText("tb8", loot.jewels);
    setText("tb14", loot.cores);
    show("or9", loot.jewels > 0);
    onTap("or2", [this] { leaveForMenu(); });
}

}  // namespace zok

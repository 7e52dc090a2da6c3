#include "game/uiform/modes/FormBossWin.h"

#include "engine/service/KeyValueStore.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/modes/BossRules.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

FormBossWin::FormBossWin(Parameters&& parameters) {
    initWith(std::move(parameters));
    initUIStatus();
    finishBattle();
}

void FormBossWin::initUIStatus() {
    const KeyValueStore::Hold together;
    const BossLoot loot =
        settleBossWin(the<DungeonManager>().bossLevelIndex, player().bossDifficulty);
    if (ZokSDK::isNetworkConnected()) {
        money().plusTempJewelNum(loot.jewels);
        money().plusTempCoinNum(loot.coins);
    }

    setText("tb9", loot.coins);
    setText("tb7", loot.coins);
    setText("tb8", loot.jewels);
    setText("tb14", loot.cores);
    show("or9", loot.jewels > 0);
    onTap("or2", [this] { leaveForMenu(); });
}

}  // namespace zok

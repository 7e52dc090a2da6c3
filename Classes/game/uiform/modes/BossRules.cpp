/*
 * Answers which bosses are open, beaten or worth showing, and settles a win. The queries only read
 * the player's records and the boss table, while settleBossWin() writes to them. It relies on
 * getBossJewelChance() for the jewel and returns the loot for display.
 */
#include "game/uiform/modes/BossRules.h"

#include <algorithm>

#include "core/Constants.h"
#include "core/Tools.h"
#include "data/StageTables.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

int getHighestOpenBoss(int level) {
    if (level > kLastLevel) return kBossCount - 1;
    // Integer division makes the steps: levels 8 to 11 give boss 0, 12 to 19 give 1, and 20 gives
    // 2. Levels below 8 need their own case, as the formula would give 0 for them too.
    return level < 8 ? -1 : (level - 4) / 8;
}

int getHighestOpenBoss() {
    return getHighestOpenBoss(player().highestLevel());
}

bool isBossBeaten(int boss) {
    for (int difficulty = 0; difficulty < kBossDifficulties; ++difficulty) {
        if (player().getIsPassBossMode(boss, difficulty)) return true;
    }
    return false;
}

bool isBossPlayedToday(int boss, int difficulty) {
    // The daily marks lie in one row, three to a boss: boss 2 on hard is number 7.
    return player().getBossPlayEvery(boss * kBossDifficulties + difficulty);
}

int getBossJewelChance(int boss, int difficulty) {
    const int dropped = player().getBossDiffModeGetJewel(boss, difficulty);
    if (dropped >= the<RDBosssData>().getDropNum(boss)) return 0;
    const int base = boss <= 4 ? 20 : boss <= 12 ? 30 : 40;
    // Boss 5 on hard has 30 + 20 = 50 percent; the highest possible value is 80.
    return base + 20 * difficulty;
}

int findBossToShow() {
    const int highest = std::min(getHighestOpenBoss(), kBossCount - 1);
    for (int difficulty = kBossDifficulties - 1; difficulty >= 0; --difficulty) {
        for (int boss = 0; boss < highest; ++boss) {
            if (player().getIsPassBossMode(boss, difficulty) && !player().isGetBossReward(boss)) {
                return boss;
            }
        }
    }
    // This is -1 while no boss is open, so callers have to expect it.
    return highest;
}

BossLoot settleBossWin(int boss, int difficulty) {
    constexpr int kFirstWinCoins = 1000, kLaterWinCoins = 50;
    constexpr int kCoreFragment = 3, kOneMore = -1;
    const engine::KeyValueStore::Hold together;
    // Read before the mark is set below, and separately for each difficulty. A first win on hell
    // brings 3000 coins, a later one 150.
    const bool isFirst = !player().getIsPassBossMode(boss, difficulty);
    if (isFirst) {
        player().setIsPassBossMode(boss, difficulty);
        player().setDiffModeBossDieCount(difficulty);
    }

    BossLoot loot;
    loot.coins = (isFirst ? kFirstWinCoins : kLaterWinCoins) * (difficulty + 1);
    if (Tools::canHappen(getBossJewelChance(boss, difficulty), 100)) {
        loot.jewels = 1;
        player().setBossDiffModeGetJewel(boss, difficulty, kOneMore);
    }
    const BossData& data = the<RDBosssData>().at(boss);
    loot.cores =
        Tools::nextValue(std::max(1, data.coreHightNum - data.coreLowNum), data.coreLowNum);
    player().setFragment(kCoreFragment, loot.cores);
    money().plusTempCoinNum(loot.coins);
    money().plusTempJewelNum(loot.jewels);
    player().setGameEndCount(false, 1);
    return loot;
}

}  // namespace zok

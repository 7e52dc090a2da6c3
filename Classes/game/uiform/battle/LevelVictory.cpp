/*
 * Books a won battle: record() works out the coins, adds them to the temporary balance, unlocks
 * and stars the level, and returns the result. Its order matters, since several steps read state
 * that a later step changes.
 */
#include "game/uiform/battle/LevelVictory.h"

#include "engine/base/MainThread.h"
#include "engine/service/KeyValueStore.h"
#include "game/layer/TutorialLevels.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

LevelVictory LevelVictory::record() {
    constexpr int kCoinsForBoss = 100;
    const engine::KeyValueStore::Hold together;
    LevelVictory victory;
    const int level = victory.outcome.getLevel();
    victory.forEnemies = player().battleKillCount;
    victory.forBosses = kCoinsForBoss * player().bossesKilled;
    // First, because a level that is marked as won has a smaller award.
    victory.award = money().getAwardCoin(level, 0);
    // The sum needs all three parts filled in: 35 for enemies, two bosses and an award of 50 give
    // 35 + 200 + 50 = 285.
    money().plusTempCoinNum(victory.getCoins());

    victory.outcome.openNextLevel();
    victory.isFirstClear = victory.outcome.addStar();
    if (victory.isFirstClear && !player().heroModeActive && level == 25) {
        engine::postToMainThread([] { ZokSDK::trackEvent("normal_first_level_up_25", ""); });
    }
    // Asked before teachAbout, so that it tells how the level stood before this win.
    victory.wasLesson = isLevelStillTaught(level);
    teachAbout(level);
    player().setGameEndCount(false, 1);
    return victory;
}

}  // namespace zok

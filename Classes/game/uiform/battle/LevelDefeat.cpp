/*
 * Settles a lost battle by paying its kills as coins and counting the loss.
 */
#include "game/uiform/battle/LevelDefeat.h"

#include "engine/service/KeyValueStore.h"
#include "game/uiform/battle/LevelOutcome.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

LevelDefeat LevelDefeat::record() {
    const engine::KeyValueStore::Hold together;
    LevelOutcome outcome;
    const int enemies = player().battleKillCount;
    money().plusTempCoinNum(enemies);
    player().setGameEndCount(false, 1);
    // Braces evaluate from left to right; countLoss comes last and includes this defeat.
    return {outcome.getLevel(), enemies, outcome.countLoss()};
}

}  // namespace zok

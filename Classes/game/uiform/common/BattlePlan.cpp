/*
 * Keeps the chosen battle in the player's data, the dungeon manager and the live room, which
 * BattleChoice reads and writes as one value. BattlePlan::prepare saves the old choice, installs
 * the new one and holds the fee; from there either begin() spends the fee and keeps the choice, or
 * abandon() returns the fee and puts the old choice back. The stage tells whether there is a saved
 * choice to restore.
 */
#include "game/uiform/common/BattlePlan.h"

#include <utility>

#include "engine/service/KeyValueStore.h"
#include "fightServer/PVPManager.h"
#include "game/layer/GameManager.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "player/Escrow.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"

namespace zok {

namespace {

// Starts from the current choice, so a field that the caller does not set keeps its value when the
// result is installed. The way back to the events is set for endless battles and cleared for the
// others.
BattleChoice choose(GameData::GameMode mode) {
    BattleChoice choice = BattleChoice::getCurrent();
    choice.mode = mode;
    choice.returnsToEvents = mode == GameData::kEndlessMode;
    return choice;
}

BattleChoice chooseMatch(int kind) {
    BattleChoice choice = choose(GameData::kPvpMode);
    choice.matchKind = kind;
    return choice;
}

}  // namespace

BattleChoice BattleChoice::level(int level) {
    BattleChoice choice = choose(GameData::kNormalMode);
    choice.levelIndex = level;
    return choice;
}

BattleChoice BattleChoice::boss(int boss, int difficulty) {
    BattleChoice choice = choose(GameData::kBossMode);
    choice.bossIndex = boss;
    choice.bossDifficulty = difficulty;
    return choice;
}

BattleChoice BattleChoice::endless() {
    return choose(GameData::kEndlessMode);
}

BattleChoice BattleChoice::rankedMatch() {
    return chooseMatch(PVPManager::kRankedMatch);
}

BattleChoice BattleChoice::liveMatch() {
    return chooseMatch(PVPManager::kLiveMatch);
}

// The values stand in the order of the struct's fields; a new field needs its place here and a
// line in install().
BattleChoice BattleChoice::getCurrent() {
    const GameData& data = player();
    const auto& dungeons = the<DungeonManager>();
    return {data.gameMode,       dungeons.normalLevelIndex, dungeons.bossLevelIndex,
            data.bossDifficulty, liveRoom().pvpKind,        data.returnToEvents};
}

void BattleChoice::install() const {
    GameData& data = player();
    auto& dungeons = the<DungeonManager>();
    data.gameMode = mode;
    dungeons.normalLevelIndex = levelIndex;
    dungeons.bossLevelIndex = bossIndex;
    data.bossDifficulty = bossDifficulty;
    liveRoom().pvpKind = matchKind;
    data.returnToEvents = returnsToEvents;
}

void BattlePlan::prepare(const BattleChoice& choice, int fee) {
    // Not the stage: forms that are taken away without a word would hold it up for good.
    if (forms().isPopUpFormExit("gamein") || forms().isPopUpFormExit("_enter")) return;
    const KeyValueStore::Hold together;
    // Must come before the next steps: it restores an earlier choice, which before_ then saves,
    // and it empties the escrow, which would otherwise give back the new fee too.
    abandon();
    stage_ = kPreparing;
    before_ = BattleChoice::getCurrent();
    choice.install();
    if (fee > 0) escrow().takeFee(fee);
    forms().popUpFormByName("gamein", false);
}

// Succeeds once for each preparation, so a second tap cannot start the battle twice.
bool BattlePlan::takeOff() {
    if (stage_ != kPreparing) return false;
    stage_ = kTakingOff;
    return true;
}

// Leaves the stage at kNoPreparation, so there is no saved choice, and a later abandon() does not
// undo this one.
void BattlePlan::skipPreparation(const BattleChoice& choice, int lives) {
    abandon();
    choice.install();
    GameData& data = player();
    data.propSelected = data.propInUse = {};
    data.battleLifeCount = lives;
    data.setCurPlaneShipIndex(0);
}

void BattlePlan::repeatWithSupport(int plane) {
    abandon();
    GameData& data = player();
    data.setPropType(GameData::kPowerProp, false);
    data.battleLifeCount = 1;
    data.setCurPlaneShipIndex(plane);
}

// Fees go back in any stage. The stage is reset before the choice is restored, so a second call
// leaves the choice alone.
void BattlePlan::abandon() {
    escrow().returnAll();
    if (std::exchange(stage_, kNoPreparation) == kNoPreparation) return;
    before_.install();
    player().setCurPlaneShipIndex(0);
}

void BattlePlan::begin() {
    const KeyValueStore::Hold together;
    escrow().spend();
    battleClock().battleSeconds = 0;
    // Battles that skipped the preparation end here and do not count as a boss fought.
    if (std::exchange(stage_, kNoPreparation) == kNoPreparation) return;
    GameData& data = player();
    if (data.gameMode == GameData::kBossMode) {
        // One slot for each pair of boss and difficulty: boss 4 at difficulty 2 gives 2 + 3 * 4 =
        // 14. Slots stay distinct while the difficulty is 0 to 2.
        data.setBossPlayEvery(data.bossDifficulty + 3 * the<DungeonManager>().bossLevelIndex);
    }
}

}  // namespace zok

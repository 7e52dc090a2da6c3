/*
 * Shows the planes taking off and then starts the battle of the chosen mode. The constructor
 * clears what the last battle left and flies the player's plane; when its flight is over,
 * beginGame picks the mode, which sets kills, lives and props in the shared player data and
 * changes to the game state. That data must be ready before the change of state, so each mode
 * makes it its last step. Opponents fly for show only and carry no task.
 */
#include "game/uiform/map/FormPlaneEnterUI.h"

#include "Static/PoolManager.h"
#include "core/GameState.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "fightServer/PVEDataManager.h"
#include "game/layer/GameLayer.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/common/SceneChanges.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "zokCore/component/GameStateManager.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"

namespace zok {

namespace {

constexpr int kTakeOffAction = 171;
constexpr float kPlaneScale = 0.35f;
constexpr int kPlaneWithSpareLife = 11;
// Opponents take the places from this number upwards.
constexpr int kFirstOpponentPlace = 3;

void clearKills() {
    player().battleKillCount = player().bossesKilled = 0;
}

void useLifeProp() {
    // The prop is turned into one life and switched off at once, so it cannot count twice.
    if (!player().getPropType(GameData::kLifeProp)) return;
    ++player().battleLifeCount;
    player().setPropType(GameData::kLifeProp, false);
}

void addLives(int ofMode) {
    useLifeProp();
    // Adds to what is there. With 1 from the mode, a life prop in use and a status of 1 for plane
    // 11, the battle gains 3 lives, whichever plane is flown.
    player().battleLifeCount += ofMode + player().planeUnlockStatus(kPlaneWithSpareLife);
}

void showBattleWithoutLevel() {
    // An index of -1 says that no level of the map is being played.
    the<DungeonManager>().normalLevelIndex = -1;
    the<cc::GameStateManager>().setGameState(kGameState, false, nullptr);
}

}  // namespace

FormPlaneEnterUI::FormPlaneEnterUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    player().propInUse = player().propSelected;
    clearData();
    // Has to come before takeOff, which reads the index for the plane it shows.
    if (GameLayer::isPvpMode()) player().setCurPlaneShipIndex(0);

    takeOff("or2", player().curPlaneShipIndex, beginGame);
    if (player().gameMode == GameData::kPvpMode) showOpponents();
}

void FormPlaneEnterUI::clearData() {
    cleanUpAfterBattle();
}

void FormPlaneEnterUI::takeOff(const std::string& place, int plane, Task whenGone) {
    UIBase* holder = findChildByName(place);
    // Without the place the task is dropped too, so for or2 the battle would not begin.
    if (!holder) return;
    if (Player* look = Player::create(plane, true, 0, true)) {
        look->setScale(kPlaneScale);
        holder->addChild(look);
    }

    std::vector<FiniteTimeAction*> steps;
    if (auto* flight = the<cc::KodoActionDataManager>().getGameActionBy(kTakeOffAction)) {
        // It is the holder that flies, with the plane as its child. If the action is missing, the
        // task is the only step and runs straight away.
        steps.push_back(flight);
    }
    if (whenGone) steps.push_back(CallFunc::create(std::move(whenGone)));
    if (!steps.empty()) holder->runAction(Sequence::create(steps));
}

void FormPlaneEnterUI::showOpponents() {
    // A live match has a single opponent, shown with plane 0 like the player's own.
    if (GameLayer::isPvpMode()) {
        return takeOff(cc::controlName("or", kFirstOpponentPlace), 0, nullptr);
    }

    const auto& opponents = rankedPvp().matchOpponents;
    // Stops at the shorter of the two, the opponents found or the places there are.
    for (size_t i = 0; i < std::min(opponents.size(), PVEDataManager::kOpponents); ++i) {
        takeOff(cc::controlName("or", kFirstOpponentPlace + int(i)), opponents[i]->planeID,
                nullptr);
    }
}

// --- the battle of each mode

void FormPlaneEnterUI::beginGame() {
    // A mode without a case here starts nothing.
    switch (player().gameMode) {
        case GameData::kNormalMode:
            return normalMode();
        case GameData::kBossMode:
            return bossMode();
        case GameData::kEndlessMode:
            return endlessMode();
        case GameData::kPvpMode:
            return pvpMode();
        case GameData::kActivityMode:
            return activityMode();
    }
}

void FormPlaneEnterUI::normalMode() {
    GameData& data = player();
    clearKills();
    data.setPlayNormalCount(1);
    // As an unsigned number an index of -1 becomes huge and fails the range test below, so no
    // entry is touched.
    const auto level = size_t(the<DungeonManager>().normalLevelIndex);
    if (level < data.levelVideoReviveCount.size()) data.levelVideoReviveCount[level] = 0;
    // The hero map grants no life of its own; a life prop and plane 11 still count there.
    addLives(data.heroModeActive ? 0 : 1);
    goThroughLoadingTo(kGameState);
}

void FormPlaneEnterUI::bossMode() {
    // The mode adds no lives, so plane 11 brings nothing here; only the life prop does.
    useLifeProp();
    showBattleWithoutLevel();
}

void FormPlaneEnterUI::endlessMode() {
    clearKills();
    player().setPlayEndlessCount(1);
    // The most generous mode, with 3 lives before prop and plane.
    addLives(3);
    showBattleWithoutLevel();
}

// In a live match both fly alike, whatever they own.
void FormPlaneEnterUI::pvpMode() {
    clearKills();
    if (GameLayer::isPvpMode()) {
        // Assigned, not added, so neither a life prop nor plane 11 gives an advantage.
        player().battleLifeCount = 2;
        for (int kind : {GameData::kShieldProp, GameData::kBombProp, GameData::kSuperPowerProp}) {
            // Props chosen beforehand are switched off for the same reason.
            player().setPropType(kind, false);
        }
        player().setCurPlaneShipIndex(0);
    } else {
        addLives(1);
    }
    showBattleWithoutLevel();
}

void FormPlaneEnterUI::activityMode() {
    clearKills();
    addLives(1);
    showBattleWithoutLevel();
}

}  // namespace zok

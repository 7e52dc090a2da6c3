/*
 * Leads out of a battle: the battle layer is destroyed first, then the loading scene is entered,
 * and the new state is set only in the callback handed to it.
 */
#include "game/uiform/common/SceneChanges.h"

#include "core/gameStateM.h"
#include "core/startup/RuntimeConfigManager.h"
#include "game/layer/GameLayer.h"
#include "zokCore/component/GameStateManager.h"

namespace zok {

void goThroughLoadingTo(GameState state) {
    the<RuntimeConfigManager>().enterToNextScene(
        [state] { the<cc::GameStateManager>().setGameState(state, false, nullptr); });
}

void stopBattle() {
    if (GameLayer* battle = GameLayer::getCurrent()) battle->destoryGame();
}

void leaveBattle() {
    stopBattle();
    goThroughLoadingTo(kMainMenuState);
}

void leaveBattleForMap() {
    // Has to be set before the menu is entered, which reads the last result.
    lastResult().returnMark = gameStateM::kFromBattle;
    leaveBattle();
}

}  // namespace zok

/*
 * Pauses the battle's actions from onEnter to onExit; a tap on a button stops the battle and goes
 * through loading into the game state.
 */
#include "game/uiform/map/FormChoose.h"

#include "core/GameState.h"
#include "game/layer/GameManager.h"
#include "game/uiform/common/SceneChanges.h"

namespace zok {

void FormChoose::onEnter() {
    UICustomBase::onEnter();
    battleClock().pauseAllGameAction();
    initUI();
}

void FormChoose::onExit() {
    battleClock().resumeAllGameAction();
    UICustomBase::onExit();
}

void FormChoose::initUI() {
    for (const char* button : {"or4", "or5", "or6"}) onTapPosted(button, [this] { restart(); });
}

void FormChoose::restart() {
    // exchange gives the old value, so only the first tap passes.
    if (std::exchange(restarts_, true)) return;
    stopBattle();
    goThroughLoadingTo(kGameState);
}

}  // namespace zok

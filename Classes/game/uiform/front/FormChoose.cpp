/*
 * Halts the battle clock while the form is in the scene and starts a new battle at a tap on any of
 * three buttons, which all do the same. The pause in onEnter and the resume in onExit have to stay
 * a pair.
 */
#include "game/uiform/front/FormChoose.h"

#include "core/GameState.h"
#include "core/startup/RuntimeConfigManager.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "zokCore/component/GameStateManager.h"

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
    // A second tap, on the same button or another, may come before the scene changes; the flag
    // lets only the first one tear down the battle and start the loading.
    if (std::exchange(restarts_, true)) return;
    if (GameLayer* battle = GameLayer::getCurrent()) battle->destoryGame();
    RuntimeConfigManager::getInstance().enterToNextScene(
        [] { the<cc::GameStateManager>().setGameState(kGameState, false, nullptr); });
}

}  // namespace zok

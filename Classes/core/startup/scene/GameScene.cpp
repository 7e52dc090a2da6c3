/*
 * Runs a battle: the battle form with the game layer added to it, and keys for going back and for
 * the bomb.
 */
#include "core/startup/scene/GameScene.h"

#include "engine/base/Clock.h"
#include "engine/input/Event.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/teach/TeachManager.h"

namespace zok {

bool GameScene::init() {
    if (!initWithForm("battle_ui")) return false;
    addChild(GameLayer::create());
    listenToReleasedKeys([](int key) {
        if (BackKey::isBackKey(key)) return goBack();
        Player* plane = GameLayer::currentPlayer();
        if (key == engine::key::kBomb && plane) plane->useBomb();
    });
    return true;
}

// What lies over the battle closes as it does in the menu.
void GameScene::goBack() {
    // With no pop-up open, back means pause. Otherwise it closes the pop-up, except during a
    // tutorial.
    if (!forms().isPopUpFormExit()) return pauseBattle();
    if (!tutorials().isRunning()) player().goBack();
}

void GameScene::pauseBattle() {
    // The time is noted only if the pause form really opened.
    if (GameLayer::popUpPause()) player().pauseStartTime = double(engine::Clock::seconds());
}

}  // namespace zok

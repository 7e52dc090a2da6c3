#include "core/startup/scene/GameScene.h"

#include "engine/base/Clock.h"
#include "engine/input/Event.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"

namespace zok {

bool GameScene::init() {
    if (!initWithForm("battle_ui")) return false;
    addChild(GameLayer::create());
    listenToReleasedKeys([](int key) {
        if (BackKey::isBackKey(key)) return pauseBattle();
        Player* plane = GameLayer::currentPlayer();
        if (key == engine::key::kBomb && plane) plane->useBomb();
    });
    return true;
}

void GameScene::pauseBattle() {
    if (GameLayer::popUpPause()) player().pauseStartTime = double(engine::Clock::seconds());
}

}  // namespace zok

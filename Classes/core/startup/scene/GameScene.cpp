#include "core/startup/scene/GameScene.h"

#include "engine/base/Clock.h"
#include "player/GameData.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/UIManager.h"

namespace zok {

bool GameScene::init() {
    if (!initWithForm("battle_ui")) return false;
    listenToReleasedKeys([](int key) {
        if (BackKey::isBackKey(key)) pauseBattle();
    });
    return true;
}

void GameScene::pauseBattle() {
    auto& ui = forms();
    auto& data = player();
    // The other players would not wait.
    if (ui.isPopUpFormExit() || data.gameMode == GameData::kPvpMode) return;
    data.pauseStartTime = double(engine::Clock::seconds());
    ui.popUpFormByName("pause", false);
}

}  // namespace zok

/*
 * Sets up what menu scenes share: the battle plan is dropped, then form, touch marks and back key
 * are added.
 */
#include "core/startup/scene/MenuScene.h"

#include "core/startup/scene/effectsLayer.h"
#include "game/uiform/common/BattlePlan.h"
#include "player/GameData.h"

namespace zok {

bool MenuScene::initWithForm(const std::string& name) {
    battlePlan().abandon();
    if (!BaseScene::initWithForm(name)) return false;
    addChild(effectsLayer::create(), effectsLayer::kAboveAll);
    // hearsBackKey() is asked at each release, not once here.
    listenToReleasedKeys([this](int key) {
        if (BackKey::isBackKey(key) && hearsBackKey()) player().goBack();
    });
    return true;
}

}  // namespace zok

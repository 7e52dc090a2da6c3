/*
 * Builds a menu scene from the named form, adds an effects layer above it and hands released back
 * keys to the shared GameData.
 */
#include "core/scene/MenuScene.h"

#include "core/scene/effectsLayer.h"
#include "player/GameData.h"
#include "zokCore/component/SingletonT.h"

namespace zok {

bool MenuScene::initWithForm(const std::string& name) {
    if (!BaseScene::initWithForm(name)) return false;
    addChild(effectsLayer::create(), effectsLayer::kAboveAll);
    listenToReleasedKeys([](int key) {
        if (BackKey::isBackKey(key)) cc::SingletonT<GameData>::getInstance().goBack();
    });
    return true;
}

}  // namespace zok

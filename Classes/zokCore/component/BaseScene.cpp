/*
 * Ties a scene to the shared UI manager in a fixed order: old forms are forgotten, the scene is
 * registered, then its main form runs.
 */
#include "zokCore/component/BaseScene.h"

#include "engine/input/EventDispatcher.h"
#include "zokCore/component/UIManager.h"

namespace cc {

bool BaseScene::init() {
    forms().forgetScene();
    return true;
}

bool BaseScene::initWithForm(const std::string& name) {
    // Named with its class because a derived `init` calls this; a virtual call would recurse.
    if (!BaseScene::init()) return false;
    UIManager& ui = forms();
    ui.initUISystem(this);
    ui.runWithFormByName(name, 0);
    return true;
}

void BaseScene::listenToReleasedKeys(std::function<void(int)> callback) {
    KeyListener* keys = KeyListener::create();
    keys->onKeyReleased = [callback = std::move(callback)](int key, Event*) { callback(key); };
    getEventDispatcher()->addListener(keys, this);
}

}  // namespace cc

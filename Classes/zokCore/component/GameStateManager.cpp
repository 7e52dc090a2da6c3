/*
 * Maps state numbers to factories and hands each newly built scene to the Director, after the
 * wrapper has had it if one applies.
 */
#include "zokCore/component/GameStateManager.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

namespace cc {

void GameStateManager::regiterGameState(int id, Factory factory) {
    // Registering an id again replaces its earlier factory.
    factories_[id] = std::move(factory);
}

bool GameStateManager::setGameState(int id, bool runFirst, const Wrapper& wrap) {
    const auto found = factories_.find(id);
    if (found == factories_.end()) return false;
    Scene* scene = found->second();
    if (!scene) return false;

    Director::get().replaceScene(wrap && !runFirst ? wrap(scene) : scene);
    return true;
}

}  // namespace cc

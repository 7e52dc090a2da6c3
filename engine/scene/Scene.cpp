/*
 * Sets up a window-sized node that is placed by its lower left corner but scales about its centre.
 */
#include "engine/scene/Scene.h"

#include "engine/scene/Director.h"

namespace engine {

Scene* Scene::create() {
    return engine::create<Scene>();
}

Scene::Scene() {
    setIgnoreAnchorPointForPosition(true);
    setAnchorPoint({0.5f, 0.5f});
    setContentSize(Director::get().getWinSize());
}

}  // namespace engine

/*
 * Gives each game state a function that makes its scene, and leads from one scene to the next by
 * way of the loading scene.
 */
#include "core/GameState.h"
#include "core/startup/RuntimeConfigManager.h"
#include "core/startup/scene/CoverScene.h"
#include "core/startup/scene/GameScene.h"
#include "core/startup/scene/LoadingScene.h"
#include "core/startup/scene/LogoScene.h"
#include "core/startup/scene/MainMenuScene.h"
#include "core/startup/scene/PreloadScene.h"
#include "engine/scene/Transition.h"
#include "zokCore/component/GameStateManager.h"

namespace zok {

namespace {

template <class SceneClass>
Scene* fadeInto() {
    // The fade lasts one second. Each scene class gets its own copy of this function, so a plain
    // function pointer is enough to register it.
    return Transition::create(Transition::kFadeThroughBlack, 1, SceneClass::create());
}

}  // namespace

void RuntimeConfigManager::registerScenes() {
    auto& states = cc::GameStateManager::getInstance();
    states.regiterGameState(kPreloadState, fadeInto<PreloadScene>);
    states.regiterGameState(kLogoState, fadeInto<LogoScene>);
    states.regiterGameState(kCoverState, fadeInto<CoverScene>);
    states.regiterGameState(kMainMenuState, fadeInto<MainMenuScene>);
    states.regiterGameState(kGameState, fadeInto<GameScene>);
    states.regiterGameState(kLoadingState, [] { return LoadingScene::create(); });
}

void RuntimeConfigManager::enterToNextScene(std::function<void()> next) {
    // The lambda holds `next` by reference and moves it into the scene, so it must run before this
    // method returns.
    cc::GameStateManager::getInstance().setGameState(kLoadingState, false, [&](Scene* scene) {
        if (auto* loading = dynamic_cast<LoadingScene*>(scene)) loading->next = std::move(next);
        return scene;
    });
}

}  // namespace zok

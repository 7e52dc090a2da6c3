#pragma once

#include <functional>
#include <utility>

#include "zokCore/component/SingletonT.h"
#include "zokCore/component/UIManager.h"

namespace zok {

// Tells the framework at start which classes the game has for its names and numbers.
class RuntimeConfigManager : public cc::SingletonT<RuntimeConfigManager> {
public:
    // Those of `GameState`. All but the loading scene fade in.
    void registerScenes();
    // Shows the loading scene, which calls `next` a moment later: this leads on to another scene.
    void enterToNextScene(std::function<void()> next);

    // All control types and form classes. Once, before any form is made.
    void registerUI();

    // All types of the tutorials' steps.
    void registerTeachType();

    // From now on the form of that name is a `Form`. One class may serve several names.
    template <class Form>
    void registerUI(const char* name) {
        cc::UIManager::getInstance().registUICustomControlCreateFunc(
            name, name, [](cc::CustomControlCreateFuncParameters&& parameters) {
                Form::create(std::move(parameters));
            });
    }
};

}  // namespace zok

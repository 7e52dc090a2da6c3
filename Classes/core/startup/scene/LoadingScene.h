#pragma once

#include <functional>

#include "zokCore/component/BaseScene.h"

namespace zok {

// Stands between the menus and a battle.
class LoadingScene : public cc::CreateT<LoadingScene, cc::BaseScene> {
public:
    // Called a moment after the scene has come; leads on to the next one.
    std::function<void()> next;

    bool init() override { return initWithForm("loading"); }
    void onEnter() override;

private:
    void goOn();
};

}  // namespace zok

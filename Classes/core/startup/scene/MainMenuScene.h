/*
 * Loads the "interface" form as a menu scene that ignores the back key while a tutorial is
 * running.
 */
#pragma once

#include "core/startup/scene/MenuScene.h"
#include "zokCore/component/teach/TeachManager.h"

namespace zok {

class MainMenuScene : public cc::CreateT<MainMenuScene, MenuScene> {
public:
    bool init() override { return initWithForm("interface"); }

private:
    bool hearsBackKey() const override { return !tutorials().isRunning(); }
};

}  // namespace zok

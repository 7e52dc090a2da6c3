#pragma once

#include "core/startup/scene/MenuScene.h"

namespace zok {

class MainMenuScene : public cc::CreateT<MainMenuScene, MenuScene> {
public:
    bool init() override { return initWithForm("interface"); }
};

}  // namespace zok

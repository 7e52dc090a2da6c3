#pragma once

#include "zokCore/component/BaseScene.h"

namespace zok {

// What is still missing is read behind the logo, which then leads on by itself.
class LogoScene : public cc::CreateT<LogoScene, cc::BaseScene> {
public:
    bool init() override { return initWithForm("logo"); }
};

}  // namespace zok

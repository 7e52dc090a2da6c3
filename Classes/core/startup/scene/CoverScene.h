/*
 * Shows the form "cover" and leaves everything else to MenuScene.
 */
#pragma once

#include "core/startup/scene/MenuScene.h"

namespace zok {

// The title.
class CoverScene : public cc::CreateT<CoverScene, MenuScene> {
public:
    bool init() override { return initWithForm("cover"); }
};

}  // namespace zok

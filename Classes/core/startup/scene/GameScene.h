/*
 * Declares the battle scene, whose back key pauses or closes a pop-up.
 */
#pragma once

#include "zokCore/component/BaseScene.h"

namespace zok {

// A battle.
class GameScene : public cc::CreateT<GameScene, cc::BaseScene> {
public:
    bool init() override;

private:
    static void goBack();
    static void pauseBattle();
};

}  // namespace zok

// What the battle makes of the variables that a stage script sets.

#include "core/SoundManager.h"
#include "engine/action/Ease.h"
#include "engine/action/Moves.h"
#include "engine/scene/Director.h"
#include "game/layer/GameLayer.h"
#include "game/map/Map.h"
#include "game/stage/Scene.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/stage/script/ScriptLanguage.h"
#include "game/stage/script/ScriptRunner.h"
#include "nodes/models/Player.h"
#include "zokCore/component/baseAniplayer/Spine.h"

namespace zok {

namespace {

// The plane's own effect comes first, so the shield shows even when the streaks cannot be made.
// The streaks loop at the middle of the window as a child of the layer, so they do not move with
// the plane.
void raiseShield(GameLayer& layer, Player& plane) {
    plane.showAccShieldEffect();
    cc::Spine* streaks = cc::Spine::create("spinetx");
    if (!streaks) return;
    streaks->setAnimation(0, "09", true);
    streaks->setPosition(Director::get().getWinSize().middle());
    layer.addChild(streaks, 0);
}

void actOnLayer(GameLayer& layer, int variable, int value) {
    switch (variable) {
        // A value that is neither banner shows nothing.
        case script::kBanner:
            if (value == script::kStartBanner) layer.announce("battelstart", "battelstart");
            if (value == script::kVictoryBanner) layer.announceVictory();
            return;
        case script::kWarning:
            layer.announce("warning",
                           value == script::kDangerWarning ? "z_danger" : "warning_show");
            return SoundManager::playSound(SoundManager::kWarning);
        case script::kVictory:
            return layer.declareVictory();
        case script::kBeginWaves:
            return the<DungeonManager>().beginWave();
    }
}

void actOnBackdrop(Map& backdrop, int variable, int value) {
    switch (variable) {
        case script::kBackdropSpeed:
            return value == script::kUsualBackdropSpeed
                       ? backdrop.resetSpeed()
                       : backdrop.setSpeed(static_cast<float>(value));
        case script::kShowBackdropItem:
            return backdrop.fadeInMapItem(value);
        case script::kHideBackdropItem:
            return backdrop.hideMapItem(value);
    }
}

void actOnPlane(GameLayer& layer, Player& plane, int variable, int value) {
    switch (variable) {
        case script::kShield:
            // Only 1 raises the shield, and any other value takes it down. Holding fire reads its
            // value the same way.
            return value == 1 ? raiseShield(layer, plane) : plane.hideAccShieldEffect();
        case script::kHoldFire:
            return value == 1 ? plane.pause(0) : plane.resume(0);
        case script::kCentrePlane:
            plane.runAction(Ease::in(MoveTo::create(1, {240, 500}), 3.0f));
            return;
        case script::kSprint:
            return plane.designerSprit(value);
    }
}

}  // namespace

// The switch handles what steers the runner or the scene and needs no battle layer. What is left
// is offered to the plane, the backdrop and the layer in turn, and none of those stops the
// sub-script.
bool ScriptRunner::onSystemVariatesChanged(int variable, short value) {
    GameLayer* layer = GameLayer::getCurrent();
    Player* plane = GameLayer::currentPlayer();
    switch (variable) {
        case script::kFreeze:
            // With a dead plane nothing is frozen or paused, and the sub-script goes on. Otherwise
            // a freeze is also a halt: the fall through sets the pause even when there is no
            // layer.
            if (plane && plane->hasDie()) return false;
            if (layer) layer->pauseAllActions();
            [[fallthrough]];
        case script::kHalt:
            progress_.paused = true;
            return true;
        case script::kNextFrame:
            return true;
        case script::kScrollSpeed:
            // Scripts give the speed in hundredths, so 150 becomes 1.5.
            if (scene_) scene_->setSpeed(value * 0.01f);
            return false;
        case script::kVictory:
            // This case breaks instead of returning, so that the victory still reaches actOnLayer,
            // which declares it. Without a layer only the loop is paused.
            pauseLoop();
            break;
    }
    if (!layer) return false;

    // At most one of them knows the variable.
    if (plane) actOnPlane(*layer, *plane, variable, value);
    if (Map* backdrop = layer->getMap()) actOnBackdrop(*backdrop, variable, value);
    actOnLayer(*layer, variable, value);
    return false;
}

}  // namespace zok

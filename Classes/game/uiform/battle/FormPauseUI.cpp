/*
 * Ties the battle's standstill to the form's stay in the scene: onEnter stops the clock and onExit
 * starts it again. Quitting takes its own path, on which the clock is resumed before the battle is
 * left.
 */
#include "game/uiform/battle/FormPauseUI.h"

#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "game/uiform/common/SceneChanges.h"
#include "game/uiform/common/SoundSwitches.h"
#include "player/GameData.h"

namespace zok {

FormPauseUI::FormPauseUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    bindSoundSwitches(this);
    for (const char* resume : {"bt1", "or7"}) onTap(resume, [this] { close(); });
    onBackKey([this] { close(); });
    if (findChildByName("bt2")) player().skipSignInPopup = false;
    onTapPosted("bt2", [this] { quit(); });
}

void FormPauseUI::onEnter() {
    UICustomBase::onEnter();
    if (GameLayer* battle = GameLayer::getCurrent()) battle->removePauseTime();
    battleClock().pauseAllGameAction();
}

void FormPauseUI::onExit() {
    UICustomBase::onExit();
    // quit has already resumed the clock, and a battle that is being left must not be continued.
    if (isQuitting_) return;
    GameLayer* battle = GameLayer::getCurrent();
    battle ? battle->onPausePopUpClose() : battleClock().resumeAllGameAction();
}

void FormPauseUI::quit() {
    // Set before leaving, because removing the form from the scene runs onExit, which reads it.
    isQuitting_ = true;
    player().leavingBattle = true;
    player().showcaseOfferPending = false;
    battleClock().resumeAllGameAction();
    leaveBattle();
}

}  // namespace zok

// The end of a battle, the revive, and the pauses.
#include <utility>

#include "engine/action/ActionManager.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/base/Clock.h"
#include "engine/base/Lists.h"
#include "engine/draw/View.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scheduler.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/PVPManager.h"
#include "game/layer/BattleHud.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "game/layer/LiveStandings.h"
#include "game/layer/RankedStandings.h"
#include "game/stage/Scene.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/stage/script/ScriptRunner.h"
#include "game/uiform/common/SceneChanges.h"
#include "layers/LayerAdLoading.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// Above this rank a revived plane drops a bomb.
constexpr int kReviveBombRank = 5;
// After a shorter pause by the back key the battle goes on without a countdown.
constexpr double kShortPauseSeconds = 7;

// The form's name is kept as a bare pointer until the interstitial is over, so callers must pass a
// literal or something that lives as long.
void popUpAfterInterstitial(const char* form, int levelId) {
    LayerAdLoading::afterInterstitial(levelId, [form] { forms().popUpFormUnasked(form); });
}

}  // namespace

// --- end and revive

void GameLayer::announceVictory() {
    // With a dead plane only this flag is set, and reviveHero calls the method again. That second
    // call finds a living plane and clears the flag.
    announcementWaits_ = player_ && player_->hasDie();
    if (announcementWaits_) return;
    victoryAnnounced_ = true;
    // The last shots are still in the air.
    if (player_) player_->beginImmunity(Player::kVictoryImmunity);
    hud_->disablePauseButton();
    announce("victory", "victory");
    // The later gameEnd stores again through endInVictory, but finds the result in place and
    // leaves it alone.
    storeResult();
}

void GameLayer::declareVictory() {
    if (player_ && player_->hasDie()) {
        // reviveHero picks this up once a new plane is there. Without any plane at all the victory
        // counts at once.
        victoryWaits_ = true;
    } else {
        gameEnd(true);
    }
}

void GameLayer::gameEnd(bool victory) {
    if (ended_ || live_->isOver()) return;
    // Set before anything else, so that a second call from a script or a late hit returns at the
    // guard above.
    ended_ = true;
    ZokSDK::trackEvent("level_end");
    if (scene_) scene_->stopSpeed();
    the<AttackManager>().pauseLoop();
    victory ? endInVictory() : endInDefeat();
}

void GameLayer::endInVictory() {
    storeResult();
    hud_->disablePauseButton();
    removeTouchEvent();
    // Scripts stop here but not in endInDefeat, because a defeat can still be followed by a
    // revive.
    scriptsAreOver_ = true;
    the<ScriptRunner>().pauseLoop();

    // In a live match the standings take over the end, and the plane does not fly out.
    if (isPvpMode()) {
        if (player_) player_->showEdEffect();
        return live_->pvpGameOver();
    }
    if (player().gameMode == GameData::kPvpMode) {
        // The layer's frame and the standings stop first, so that the points no longer change when
        // the result is read. storeResult has no case for this mode, which is why the result is
        // set here.
        unscheduleUpdate();
        ranked_->stop();
        // Until now the last shots have brought points.
        result_ = ranked::MatchResult::record();
    }
    playerFlyOutOnWin();
}

void GameLayer::storeResult() {
    // An empty variant means that nothing is stored yet. This keeps the boss win from being
    // settled twice, at the banner and again at the end.
    const bool isStored = !std::holds_alternative<std::monostate>(result_);
    if (isStored || levelId_ == 0) return;
    switch (player().gameMode) {
        case GameData::kNormalMode:
            result_ = LevelVictory::record();
            return;
        case GameData::kBossMode:
            result_ = settleBossWin(the<DungeonManager>().bossLevelIndex, player().bossDifficulty);
            return;
        case GameData::kEndlessMode:
            result_ = EndlessRun::record();
    }
}

void GameLayer::playerFlyOutOnWin() {
    if (!player_) return;
    player_->showEdEffect();
    // The plane keeps its x and flies to 100 above the visible height, so with a height of 1000 it
    // ends at 1100. The closing form comes when that second is over.
    const Vec2 beyondTop(player_->getPositionX(), Director::get().getVisibleSize().height + 100);
    player_->runAction(Sequence::create(
        {MoveTo::create(1, beyondTop), CallFunc::create([this] { doGameEndLogic(); })}));
}

void GameLayer::endInDefeat() {
    // The trial flight offers no revive and opens no form; it goes straight out of the battle.
    if (levelId_ == 0) return leaveTrialFlight();
    const GameData& data = player();
    switch (data.gameMode) {
        case GameData::kNormalMode:
            return offerRevive(engine::valueAt(data.levelVideoReviveCount, levelId_));
        case GameData::kBossMode:
            return offerRevive(
                engine::valueAt(data.bossVideoReviveCount, the<DungeonManager>().bossLevelIndex));
        case GameData::kEndlessMode:
            return acceptDefeat();
    }
}

void GameLayer::offerRevive(int revives) {
    // The count picks the form: 0 opens "saveme", 1 opens "savemezuan", and from 2 on the defeat
    // is accepted without an offer.
    if (revives > 1) return acceptDefeat();
    forms().popUpFormUnasked(revives == 0 ? "saveme" : "savemezuan");
}

void GameLayer::acceptDefeat() {
    // Boss and endless runs get their form at once, without an interstitial and without a
    // LevelDefeat in the result.
    if (player().gameMode != GameData::kNormalMode) {
        player().setGameEndCount(false, 1);
        return forms().popUpFormUnasked("bosslose");
    }
    // Recorded before the interstitial, so the result is already in place when "lose" opens.
    result_ = LevelDefeat::record();
    popUpAfterInterstitial("lose", levelId_);
}

void GameLayer::doGameEndLogic() {
    GameData& data = player();
    switch (data.gameMode) {
        case GameData::kNormalMode:
            if (levelId_ == 0) return leaveTrialFlight();
            // Only a level won with a revive count of 0 lengthens the streak.
            if (engine::valueAt(data.levelVideoReviveCount, levelId_) == 0) ++data.winStreak;
            getResult<LevelVictory>().outcome.eventStatistics();
            return popUpAfterInterstitial("win1", levelId_);
        case GameData::kBossMode:
            return forms().popUpFormUnasked("bosswin");
        case GameData::kPvpMode:
            if (!isPvpMode()) return forms().popUpFormUnasked("pvp_end");
            // While the live match is undecided, nothing is shown and the clock keeps running.
            if (!live_->isOver()) return;
            forms().popUpFormUnasked(live_->hasWon() ? "newpvpwin" : "newpvplose");
            return battleClock().pauseAllGameAction();
        case GameData::kActivityMode:
            return forms().popUpFormUnasked("sdj_js");
    }
}

void GameLayer::leaveTrialFlight() {
    leaveBattle();
    player().showcaseOfferPending = true;
}

void GameLayer::reviveHero(int planeId, int fireBonus) {
    // The division drops the remainder, so in an endless run a bonus of 5 becomes 2.
    if (player().gameMode == GameData::kEndlessMode) fireBonus /= 2;
    // If no plane can be added, the battle stays ended and a waiting victory goes on waiting.
    if (!addPlane(planeId, fireBonus, kPlaneHeight)) return;
    // This must come before the waiting victory below, since gameEnd does nothing while the battle
    // counts as ended.
    ended_ = false;
    player_->showNewRestoreEffect();
    if (rankedPvp().pvpRank() > kReviveBombRank) player_->useBomb();
    if (announcementWaits_) announceVictory();
    // The flag is cleared before the end begins, so a later revive cannot win the same battle
    // again. The banner has its turn first.
    if (std::exchange(victoryWaits_, false)) gameEnd(true);
}

void GameLayer::destoryGame() {
    // From here on gameEnd returns at once, so a late victory or defeat opens no form while the
    // battle is being left.
    ended_ = scriptsAreOver_ = true;
    scene_ = nullptr;
    player_ = nullptr;
    // Only the pointers are forgotten here; the parents themselves are children of the layer.
    bulletParents_.clear();
    the<AttackManager>().pauseLoop();
    the<ScriptRunner>().pauseLoop();
    liveRoom().users.clear();
    liveRoom().userIds.clear();
}

// --- the pause form

bool GameLayer::canBePaused() const {
    return player().gameMode != GameData::kPvpMode && !isDecided() &&
           !(player_ && player_->hasDie());
}

bool GameLayer::popUpPause() {
    // The tests run from left to right, so the layer is not asked when there is no battle.
    const bool mayCome = current_ && current_->canBePaused() && !forms().isPopUpFormExit();
    return mayCome && forms().popUpFormByName("pause", false);
}

void GameLayer::letHudTakeTouches(bool take) {
    if (cc::UIBase* form = BattleHud::findForm()) form->setTouchEnable(take);
    // A thumb that the deaf HUD has kept from the plane steers from its next move on.
    if (take) Director::get().getView()->restTouches();
}

void GameLayer::removePauseTime() {
    // This also calls off what follows the countdown: its listener finds the skeleton without a
    // parent and returns, so the clock does not resume beneath a pause that has opened again.
    if (countdown_) countdown_->removeFromParent();
    countdown_ = nullptr;
}

void GameLayer::onPausePopUpClose() {
    // A form leaves in the frame after its close, and by then another pause may have come.
    if (!BattleHud::findForm() || forms().isPopUpFormExit("pause")) return;
    letHudTakeTouches(false);
    removePauseTime();

    double& pausedAt = player().pauseStartTime;
    // A start time of 0 means that none was noted, and leads to the countdown. With a start at
    // 100, closing at 106 goes on at once, while closing at 107 counts down.
    if (pausedAt == 0 || double(engine::Clock::seconds()) - pausedAt >= kShortPauseSeconds) {
        return showCountdown();
    }
    // Cleared so that the next pause is not measured from this start.
    pausedAt = 0;
    continueAfterPause();
}

void GameLayer::showCountdown() {
    // A bomb may have resumed the clock between the form's close and its leaving.
    battleClock().pauseAllGameAction();
    const Size window = Director::get().getWinSize();
    // The skeleton is not put on the battle clock, so it can play while that clock stands. If it
    // is missing, the follow-up still resumes the battle in the next frame.
    countdown_ = playSkeleton("time", "time", 0, window.middle(), kSkeletonDepth, [this] {
        countdown_ = nullptr;
        continueAfterPause();
    });
}

void GameLayer::continueAfterPause() {
    letHudTakeTouches(true);
    battleClock().resumeAllGameAction();
}

void GameLayer::resumeUnlessHeld() {
    // Each of these holders resumes the clock itself or must keep it stopped, so a bomb or another
    // effect that ends meanwhile must not start the battle beneath it.
    const bool held = countdown_ || live_->isOver() || forms().isPopUpFormExit("pause") ||
                      forms().isPopUpFormExit("choose");
    if (!held) battleClock().resumeAllGameAction();
}

// --- the freeze

void GameLayer::pauseAllActions() {
    // A second freeze first ends the one before, or the list of its paused targets would be
    // overwritten and they would never resume.
    resumeAllActions();
    frozenTargets_ = Director::get().getScheduler()->pauseAllTargets();
    // Made and scheduled after everything was paused, so this manager is not among the paused
    // targets and its actions run during the freeze.
    frozenActions_ = RefPtr<ActionManager>::adopt(new ActionManager);
    ActionManager* actions = frozenActions_.get();
    getScheduler()->scheduleUpdate({actions, actions}, Scheduler::kLowestGamePriority,
                                   [actions](float seconds) { actions->tick(seconds); });

    // It is asked before all others, which get the touch too.
    thawListener_ = TouchListener::create();
    thawListener_->onTouchBegan = [this](Touch*, Event*) {
        // The thaw removes this listener as well, so one touch ends the freeze and later ones are
        // not caught.
        resumeAllActions();
        return false;
    };
    getEventDispatcher()->addListener(thawListener_.get(), Scheduler::kLowestGamePriority);
}

void GameLayer::resumeAllActions() {
    if (!frozenActions_) return;
    // Only the targets that this freeze has paused are resumed.
    Director::get().getScheduler()->resumeTargets(std::exchange(frozenTargets_, {}));
    frozenActions_->removeEverything();
    // The scheduled tick holds a bare pointer to the manager, so it has to go before the manager
    // is released.
    getScheduler()->unscheduleUpdate(frozenActions_.get());
    frozenActions_ = nullptr;
    getEventDispatcher()->removeListener(thawListener_.get());
    thawListener_ = nullptr;
}

void GameLayer::runActionWhenPaused(Action* action, Node* node) {
    // Only with the manager of the freeze does the node move while all else stands still. Outside
    // a freeze it keeps its own.
    if (frozenActions_) node->setActionManager(frozenActions_.get());
    node->runAction(action);
}

void GameLayer::addActionWhenPaused(Action* action, Node* node, bool paused) {
    // Unlike runActionWhenPaused, this leaves the node's own manager as it is and places just this
    // one action.
    ActionManager* actions =
        frozenActions_ ? frozenActions_.get() : Director::get().getActionManager();
    actions->addAction(action, node, paused);
}

}  // namespace zok

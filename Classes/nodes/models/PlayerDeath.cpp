// Hits on the plane, its death, and its flights into and out of the battle.
#include "actions/FrameBasedAction.h"
#include "core/SoundManager.h"
#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "fightServer/PVEDataManager.h"
#include "game/layer/GameLayer.h"
#include "game/layer/TutorialLevels.h"
#include "game/stage/Scene.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"
#include "nodes/models/PlayerM.h"
#include "nodes/models/Wingman.h"
#include "player/GameData.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/BaseAniPlayer.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

constexpr int kDodgePercentPerLevel = 3;
constexpr int kGodLikeFrames = 400;
constexpr int kGodLikeTag = 1000;  // beyond the tags of eased properties
constexpr float kRestoreShieldSeconds = 5;
// An index into pauseReasons_, apart from the sprint's 0, so that ending one pause does not end
// the other.
constexpr int kFlownOut = 2;  // why the guns rest
constexpr const char* kGodLikeTimer = "godLike";
constexpr const char* kHurtTimer = "hurt";

bool isOnFirstTwoLevels() {
    return player().gameMode == GameData::kNormalMode &&
           (currentLevelId() == 1 || currentLevelId() == 2);
}

bool dodgesEverything() {
    return isOnFirstTwoLevels() && isBattleALesson();
}

// Both levels must be passed in the same way; level 1 in one mode and level 2 in the other do not
// count.
bool hasPassedFirstTwoLevels() {
    const GameData& data = player();
    return (data.getIsPassLevelMode(1, 0) && data.getIsPassLevelMode(2, 0)) ||
           (data.getHeroModeComplete(1) && data.getHeroModeComplete(2));
}

// The life prop is paid for at the first hit that counts; the first one of a day is free.
// The start has turned its selection into a life, so only the mark of its use is left.
void chargeLifeProp() {
    constexpr int kLife = GameData::kLifeProp;
    GameData& data = player();
    // Without a record yet, the use is only recorded. Later uses take the branch below, which also
    // needs the prop to be armed.
    if (!data.getPropsRecords(kLife)) {
        if (data.propInUse[kLife]) {
            data.setPropsRecord(kLife);
            data.setBuyPropCount(1);
        }
        ZokSDK::trackEvent("life_select", "");
    } else if (data.propInUse[kLife] && data.lifePropArmed) {
        data.propInUse[kLife] = false;
        data.setPropCount(kLife, -1);
        data.setBuyPropCount(1);
        ZokSDK::trackEvent("life_select", "");
    }
    // Needed after the free use too: it leaves propInUse set and a record behind, so the next hit
    // would otherwise be charged.
    data.lifePropArmed = false;
}

void shake(int length, int amplitude) {
    if (GameLayer* layer = GameLayer::getCurrent()) layer->setShakeScreen(length, amplitude);
}

// A negative count takes lives away. The display is refreshed after the change.
void addLives(int count) {
    player().battleLifeCount += count;
    if (GameLayer* layer = GameLayer::getCurrent()) layer->showEndlessLifeRemian();
}

Scene* stage() {
    return GameLayer::getCurrent() ? GameLayer::getCurrent()->getScene() : nullptr;
}

}  // namespace

// --- hits

bool Player::attackBy(Attacker* attacker, const b2PolygonShape& shape, const b2Transform& transform,
                      bool bomb) {
    // During immunity the emitters are not even asked, so the hit changes nothing on them.
    return !isImmune() && BulletEmitterGroup::attackBy(attacker, shape, transform, bomb);
}

// Decides what a fatal hit on the main emitter does, in this order: dodge, shield, spare life,
// death. With one spare life the first such hit uses it up and the next one destroys the plane.
// Unless the plane dies, its hit points are refilled.
bool Player::onEmitterDie(BulletEmitter* emitter) {
    if (!emitter || emitter != mainEmitter_) return false;

    if (player().gameMode != GameData::kEndlessMode && dodgeAllowed_ && isDodgeAtk()) {
        dodge();
    } else if (!isShielded()) {
        // Placed after the dodge and the shield, so a hit stopped by either costs no prop.
        chargeLifeProp();
        if (player().battleLifeCount < 1) {
            emitter->showDieSound();
            onPlayerDie();
            if (player().gameMode == GameData::kPvpMode) ++rankedPvp().matchDeathCount;
            return false;
        }
        loseLife();
    }
    // No longer `emitter`, when the lost life has changed the fire level.
    mainEmitter_->setHp(mainEmitter_->getMaxHp());
    return false;
}

bool Player::isDodgeAtk() {
    if (dodgesEverything()) return true;
    const int level = player().dodgeLevel(planeId_);
    // At level 5, rolls from 1 to 15 dodge, which is 15 percent.
    return level >= 1 && kDodgePercentPerLevel * level >= engine::randomInt(1, 100);
}

void Player::dodge() {
    framesSinceDodge_ = 0;
    // Another dodge has to be allowed again first, except in the lessons, where the next hit may
    // be dodged at once.
    dodgeAllowed_ = dodgesEverything();
    showDodgeEffect();
    protectBriefly();
}

void Player::showDodgeEffect() {
    showLabel(missSpine_, "miss", "en");
}

void Player::loseLife() {
    ++rankedPvp().matchDeathCount;
    // Integer division: level 5 falls to 2, and level 1 to 0.
    if (player().gameMode == GameData::kEndlessMode) setFireLevel(planeId_, fireLevel_ / 2);
    shake(10, 10);
    if (GameLayer* layer = GameLayer::getCurrent()) layer->setHurtScreen();
    SoundManager::playSound("sounds/hurt.mp3", false);
    addLives(-1);
    protectBriefly();
}

void Player::onEmitterHurtBy(BulletEmitter* emitter, int, int) {
    // This way to death passes by the dodge, shield and spare lives of onEmitterDie. A hit on
    // another emitter only brings half a second of immunity.
    if (emitter && emitter == mainEmitter_) onPlayerDie();
    beginImmunity(kHurtImmunity);
    scheduleOnce(
        kHurtTimer, [this](float seconds) { OnImmunityHurtCallBack(seconds); }, 0.5f);
    shake(8, 5);
}

// --- protection

void Player::beginImmunity(int bit) {
    if (engine::hasIndex(immunity_, bit)) immunity_.set(bit);
}

void Player::immunityEnded(int bit) {
    if (engine::hasIndex(immunity_, bit)) immunity_.reset(bit);
}

// On its own this protects for 400 frames; protectBriefly adds a timer that ends it sooner.
void Player::openGodLike() {
    // The timers of an earlier protection would cut this one short.
    stopActionByTag(kGodLikeTag);
    unschedule(kGodLikeTimer);

    beginImmunity(kGodLikeImmunity);
    Action* wait = Sequence::create({FrameDelay::create(kGodLikeFrames),
                                     CallFunc::create([this] { OnGodLikeCloseCallBack(0); })});
    // The tag is what lets the next protection find and stop this wait.
    wait->setTag(kGodLikeTag);
    runAction(wait);
}

// The order matters, because openGodLike unschedules the very timer that is set here. After one
// second the immunity ends, and the frame wait left running merely clears the bit again.
void Player::protectBriefly() {
    openGodLike();
    scheduleOnce(
        kGodLikeTimer, [this](float seconds) { OnGodLikeCloseCallBack(seconds); }, 1);
}

void Player::OnGodLikeCloseCallBack(float) {
    immunityEnded(kGodLikeImmunity);
}

void Player::OnImmunityHurtCallBack(float) {
    immunityEnded(kHurtImmunity);
}

// --- death

void Player::onPlayerDie() {
    if (!mainEmitter_) return;  // a plane explodes once
    dead_ = true;
    // Otherwise the timer would raise a shield on the hidden plane.
    stopHardessCycle();
    player().setAccHeroDieCount();
    mainEmitter_->setHp(0);
    shake(10, 5);
    if (stage()) stage()->stopSpeed();

    // Has to come before the level is stored, so that the plane is not revived at the super level.
    if (fireLevel_ == kSuperLevel) fireLevel_ = savedFireLevel_;
    the<PlayerM>().curPlaneId = planeId_;
    the<PlayerM>().reviveFireLevel = fireLevel_;

    the<AttackManager>().clearPlayerBullets();
    the<AttackManager>().clearEnemyBullets(false);
    AttackManager::tryRemoveAttackable(this);
    removeWeapons();
    leaveSuperLooks();
    // The plane is hidden, not removed, because decideAfterDeath still needs its id and fire level
    // once the explosion is over.
    setVisible(false);
    showNewExplodeEffect();
}

void Player::removeWeapons() {
    pauseAllBulletEmitter();
    forEachEmitter([](BulletEmitter& emitter) { emitter.removeFromParent(); });
    // Goes through the addresses of the members, so that they are nulled along with the removal.
    for (Wingman** wingman : {&leftWingman_, &rightWingman_}) {
        if (*wingman) (*wingman)->removeFromParent();
        *wingman = nullptr;
    }
}

void Player::showNewExplodeEffect() {
    addLives(-1);
    GameLayer* layer = GameLayer::getCurrent();
    if (!layer) return;
    // There is no revive, and many a player does not wait for the end of the explosion.
    if (player().gameMode == GameData::kEndlessMode) layer->storeResult();
    // Touches stay off during the explosion; decideAfterDeath turns them on again, except on level
    // 0.
    GameLayer::letHudTakeTouches(false);
    layer->playSkeleton("bomb1", "0bomb1", 0, getPosition(), GameLayer::kSkeletonDepth,
                        life_.guard([this] { decideAfterDeath(); }));
}

// Lives given after a death without asking. On the first two levels, until they are passed,
// difficulty 0 gives 2, difficulty 1 gives 1 and higher ones none.
int Player::getFreeLives() {
    const GameData& data = player();
    if (data.gameMode == GameData::kBossMode) return data.firstCompeteBoss() ? 1 : 0;
    if (!isOnFirstTwoLevels() || hasPassedFirstTwoLevels()) return 0;
    return data.levelDifficulty == 0 ? 2 : data.levelDifficulty == 1 ? 1 : 0;
}

void Player::decideAfterDeath() {
    // The player may have left the battle during the explosion.
    if (GameLayer::currentPlayer() != this) return;
    GameLayer& layer = *GameLayer::getCurrent();
    const int mode = player().gameMode;

    if (const int lives = getFreeLives()) {
        // The explosion has already taken one life, so a death at count 0 stands at -1, and 2 free
        // lives leave 1 to spare.
        addLives(lives);
        layer.reviveHero(planeId_, fireLevel_);
    } else {
        if (mode == GameData::kPvpMode) rankedPvp().matchRunning = false;
        // The other modes know no defeat, only a result.
        layer.gameEnd(mode != GameData::kNormalMode && mode != GameData::kBossMode);
    }
    if (currentLevelId() != 0) GameLayer::letHudTakeTouches(true);
}

// --- coming and going

void Player::showNewRestoreEffect() {
    setVisible(true);
    SoundManager::playSound("sounds/revive.mp3", false);
    AttackManager& attacks = the<AttackManager>();
    attacks.clearEnemyBullets(false);
    attacks.clearPlayerBullets();
    attacks.startLoop();
    // Must come before showNewOpEffect, which sets the entrance bit that this would wipe out.
    immunity_.reset();
    if (stage()) stage()->resumeSpeed();
    resume(kFlownOut);
    showNewOpEffect(1);

    // Flag and picture last 5 seconds from now. The entrance takes 2.3 of them, so about 2.7
    // remain once the plane has arrived.
    restoreShieldOn_ = true;
    addShieldPicture(kRestoreShieldTag)
        ->runAction(Sequence::create({DelayTime::create(kRestoreShieldSeconds),
                                      CallFunc::create([this] { restoreShieldOn_ = false; }),
                                      RemoveSelf::create()}));
}

// The plane starts below the screen at -90 and cannot be hurt until it arrives. Kind 1 reaches
// height 160 after 2.3 seconds, other kinds reach 310 after 8.
void Player::showNewOpEffect(int kind) {
    setPosition(Director::get().getWinSize().width / 2, -90);
    beginImmunity(kEntranceImmunity);
    const bool quick = kind == 1;
    Ease* flight = quick ? Ease::out(MoveBy::create(2, Vec2(0, 250)), 2.0f)
                         : Ease::inOut(MoveBy::create(3, Vec2(0, 400)), 10.0f);
    runAction(Sequence::create({DelayTime::create(quick ? 0.3f : 5), flight,
                                CallFunc::create([this] { onOpEffectReady(); })}));
}

void Player::onOpEffectReady() {
    immunityEnded(kEntranceImmunity);
    resumeEnemy();
    setPosition(getPosition() + Vec2(0, 0.1f));
}

void Player::showEdEffect() {
    // Also the guns that it gets when its super form runs out behind the result.
    pauseReasons_.set(kFlownOut);
    pauseAllBulletEmitter();
    onMouseDragEnded();
    the<AttackManager>().pauseLoop();
    // Must come before the flight out is started, or it would cancel that too.
    stopAllActions();
    // Endless mode has no flight out and goes straight to its result form.
    if (player().gameMode == GameData::kEndlessMode) return onEdEffectReady();

    const Vec2 beyondTop(getPositionX(), Director::get().getWinSize().height + 100);
    runAction(Sequence::create(
        {MoveTo::create(1, beyondTop), CallFunc::create([this] { onEdEffectReady(); })}));
}

// Only endless mode opens a form here; in the other modes the end of the flight changes nothing.
void Player::onEdEffectReady() {
    if (player().gameMode == GameData::kEndlessMode) {
        forms().popUpFormUnasked("endleswin1");
    }
}

void Player::pauseEnemy() {
    getEventDispatcher()->sendCustomEvent("PauseEnemy");
}

void Player::resumeEnemy() {
    getEventDispatcher()->sendCustomEvent("ResumeEnemy");
}

}  // namespace zok

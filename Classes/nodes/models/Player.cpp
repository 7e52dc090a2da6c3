// The plane's making, its weapons and its flight.
#include "nodes/models/Player.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "data/RDAirIDData.h"
#include "data/StageTables.h"
#include "data/WingmanTables.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scheduler.h"
#include "game/bullet/BulletManager.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "game/layer/TutorialLevels.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/ParticleLinker.h"
#include "nodes/models/PlayerM.h"
#include "nodes/models/PowerCompare.h"
#include "nodes/models/Wingman.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/extension/particle/Particle.h"

namespace zok {

namespace {

constexpr int kPlaneObjectId = 500;
// A wingman flies along once the player is beyond its side's level.
constexpr int kLeftWingmanLevel = 12;
constexpr int kRightWingmanLevel = 16;
constexpr int kTopWingmanLevel = 9;
// On the levels before it only the pick-ups heed the plane's limit.
constexpr int kFirstLimitedLevel = 31;
constexpr int kDodgeRestFrames = 180;
constexpr float kBankingDrag = 0.8f;
constexpr float kFollowDelay = 0.08f;
constexpr const char* kFollowTimer = "follow";

const BulletEmitterGroupM* findWeapon(int planeId, int level) {
    const auto* record = the<BulletManager>().getGroup(Player::getMainModelId(planeId, level));
    if (!record) engine::log("Plane %d has no emitter group for fire level %d", planeId, level);
    return record;
}

// The nearest place at which the plane may be steered.
Vec2 placeOnScreen(Vec2 wanted) {
    const Size window = Director::get().getWinSize();
    const Size offset = battleClock().offset;
    // The margin is kept at both sides and at the top, but not at the bottom. With a window 640
    // wide and an offset of 40, x stays between 40 and 600.
    return {std::min(std::max(wanted.x, offset.width), window.width - offset.width),
            std::min(std::max(wanted.y, 0.0f), window.height - offset.height)};
}

}  // namespace

Player* Player::create(int planeId, bool preview, int fireLevel, bool linkParticles) {
    const BulletEmitterGroupM* record = findWeapon(planeId, fireLevel);
    if (!record) return nullptr;
    auto* plane = engine::autoreleased(new Player(record, planeId, preview, fireLevel));
    if (linkParticles) {
        the<ParticleLinker>().addLinkedGroupParticles(plane, planeId,
                                                      ParticleLinker::kFirstFlameTag);
    }
    ParticleSystem* hurt = cc::Particle::create("particles/hurt.plist");
    hurt->setPositionType(ParticleSystem::PositionType::Grouped);
    plane->addChild(hurt, 100);
    if (!preview) plane->equip();
    // The value belongs to the emitter, so rebuild sets it again after a replacement.
    plane->mainEmitter_->setMaxHp(1);
    return plane;
}

// The comparison with the level is made here, before anything needs it: initAttack and addWingman
// both pass it on to scale the attack.
Player::Player(const BulletEmitterGroupM* record, int planeId, bool preview, int fireLevel)
    : BulletEmitterGroup(record, true, true, preview, true, kPlaneObjectId),
      planeId_(planeId),
      fireLevel_(fireLevel),
      preview_(preview),
      powerCompare_(curLevelPowerAndTotalPowerCom()) {
    listenToModel();
}

void Player::equip() {
    leftWingmanId_ = wingmen().leftWingmanId();
    rightWingmanId_ = wingmen().rightWingmanId();
    const int top = player().highestLevel();
    if (top > kLeftWingmanLevel && leftWingmanId_ >= 0) activeLWingmanEmitter(leftWingmanId_);
    if (top > kRightWingmanLevel && rightWingmanId_ >= 0) activeRWingmanEmitter(rightWingmanId_);

    // First, because the HUD answers the fire level with the limit of this plane.
    the<PlayerM>().curPlaneId = planeId_;
    // Plane and level equal the fields here, so no emitter is rebuilt. The call still publishes
    // the wave, and a plane made at level 9 begins its transformation, because isSuperMan_ is
    // still false.
    setFireLevel(planeId_, fireLevel_);
    if (planeId_ == kHardessPlane) startHardessCycle();
}

void Player::onEnter() {
    BulletEmitterGroup::onEnter();
    initAttack();
    if (preview_) return;
    listenTo("scriptPausePlane", &Player::pause);
    listenTo("scriptResumePlane", &Player::resume);
}

void Player::listenTo(const char* event, void (Player::*answer)(int)) {
    // The answer runs later from the main thread's queue, when the plane may be gone, hence the
    // guard around the captured pointer. It is given 0, so the pause and the resume of a script
    // share reason 0.
    const auto post = [task = life_.guard([this, answer] { (this->*answer)(0); })](CustomEvent*) {
        engine::postToMainThread(task);
    };
    getEventDispatcher()->addListener(CustomListener::create(event, post), this);
}

void Player::onExit() {
    BulletEmitterGroup::onExit();
    // onEnter registers the listeners at each entry; left in place, they would answer twice after
    // a second one.
    getEventDispatcher()->removeListenersOf(this);
}

void Player::update(float seconds) {
    // The rest is counted in updates, not in time: at 60 a second, 180 of them last three seconds.
    if (++framesSinceDodge_ >= kDodgeRestFrames) dodgeAllowed_ = true;
    BulletEmitterGroup::update(seconds);
    // A drag only notes the action it wants. It is applied here after the emitters' update and
    // cleared to -1, so several drags between two updates change the model once.
    const int action = std::exchange(pendingActionId_, -1);
    if (action >= 0 && modelPlayer()) modelPlayer()->setActionID(action, true);
    countSprintFrame();
}

// --- weapons

int Player::getMainModelId(int planeId, int level) {
    // A plane's records lie in a row by fire level: with a first position of 20, level 3 is at 23.
    return the<RDAirIDData>().getGroupID(planeId) + level;
}

int Player::getWingmanModeId(int wingmanId) {
    return the<RDWingmanIDData>().getGroupID(wingmanId);
}

void Player::setFireLevel(int planeId, int level, bool) {
    Player* flying = GameLayer::currentPlayer();
    // After the death of the current plane only the stored wave changes. Waves count from 1, so
    // level 3 is stored as 4.
    if (flying && flying->hasDie()) return player().setCurPowerWave(level + 1);

    if (planeId != planeId_ || level != fireLevel_) {
        // Must come before the limit, which reads the flag that is settled here.
        settleTrialFlag(planeId);
        level = limitFireLevel(planeId, level);
        if (!rebuild(planeId, level)) return;
    } else if (level == kSuperLevel) {
        // The super level asked for again keeps the emitters and sets the time back to its full
        // six seconds.
        setRemainTime(getSuperManTime(), true);
    }

    // Has to be asked before the fields below change. Going from 4 to 9 or from 9 to 4 changes the
    // form; going from 4 to 5, or from 9 to 9 on another plane, does not.
    if ((level == kSuperLevel) != isSuperMan_) beginTransform();
    fireLevel_ = level;
    isSuperMan_ = level == kSuperLevel;
    the<PlayerM>().curPlaneId = planeId_;
    player().setCurPowerWave(level + 1);
}

void Player::settleTrialFlag(int planeId) const {
    if (planeId != planeId_) player().flyingTrialPlane = false;
    // Comes second, so that in a lesson the flag holds even after a change of plane.
    if (isBattleALesson()) player().flyingTrialPlane = true;
}

int Player::limitFireLevel(int planeId, int level) {
    const bool free =
        player().flyingTrialPlane || level == kSuperLevel || currentLevelId() < kFirstLimitedLevel;
    // The limit counts from 1 and the levels from 0: a limit of 6 allows level 5 at most.
    return free ? level : std::min(level, player().levelLimit(planeId) - 1);
}

bool Player::rebuild(int planeId, int level) {
    // Looked up before anything is touched, so that a failure leaves the plane with its old
    // weapon.
    const BulletEmitterGroupM* record = findWeapon(planeId, level);
    if (!record) return false;
    // The old number is still needed below, because the list of that plane tells how many flames
    // to remove.
    const int oldPlaneId = std::exchange(planeId_, planeId);
    if (planeId != oldPlaneId && isSuperMan_ && transformBG_) addTransformBG();

    player().setCurPlaneShipIndex(planeId_);
    replaceEmitters(record);
    mainEmitter_->setMaxHp(1);
    // Attack is set on each emitter, so the new ones need it worked out again.
    initAttack();
    // Any move tells the new emitters where they are.
    setPosition(getPosition() + Vec2(0, 0.01f));
    // The new emitters were not there when the pause was called and have to be stopped now.
    if (pauseReasons_.any()) pauseAllBulletEmitter();
    the<ParticleLinker>().removeLinkedGroupParticles(this, oldPlaneId,
                                                     ParticleLinker::kFirstFlameTag);
    the<ParticleLinker>().addLinkedGroupParticles(this, planeId_, ParticleLinker::kFirstFlameTag);

    // The old model can no longer report the end of its transformation, and the new one begins in
    // the ordinary form.
    pendingActionId_ = -1;
    // From super form to super form setFireLevel sees no change and starts no transformation, so
    // the steps of its end are taken here.
    if (isSuperMan_ && level == kSuperLevel) {
        onActionOverCallback();
        flyStraight();
    }
    return true;
}

void Player::initAttack() {
    forEachEmitter([this](BulletEmitter& emitter) {
        // The input is the attack that the emitter holds. The plane's power is applied first, and
        // the scale of the comparison to the result.
        const int attack = player().getPowerAttack(planeId_, emitter.getAttack());
        emitter.setAttack(scaleAttack(attack, powerCompare_));
    });
}

int Player::curLevelPowerAndTotalPowerCom() const {
    const int levelId = currentLevelId();
    if (levelId <= 0 || player().gameMode != GameData::kNormalMode) return kNotCompared;
    const int needed = the<RDNormalData>().getPower(levelId, player().levelDifficulty);
    return comparePower(player().planeTotalPower(), needed);
}

void Player::activeLWingmanEmitter(int wingmanId) {
    if (leftWingman_) leftWingman_->removeFromParent();
    // This also replaces the pointer to the removed wingman, with null if no new one could be
    // made.
    leftWingman_ = addWingman(wingmanId, -100);
}

void Player::activeRWingmanEmitter(int wingmanId) {
    if (rightWingman_) rightWingman_->removeFromParent();
    rightWingman_ = addWingman(wingmanId, 100);
}

Wingman* Player::addWingman(int wingmanId, float x) {
    const int level = std::min(wingmen().wingmanLevelLimit(wingmanId), kTopWingmanLevel);
    // Wingman levels count from 1: with a first position of 40, a limit of 12 is cut to 9 and
    // gives record 48.
    Wingman* wingman = Wingman::create(getWingmanModeId(wingmanId) + level - 1, powerCompare_);
    if (!wingman) return nullptr;
    wingman->setScale(1.5f);
    wingman->setPosition(x, 0);
    wingman->setBulletEnv(getBulletEnv(), getBulletEnvZ());
    addChild(wingman, -100);
    // The newcomer starts in its place and must not repeat earlier moves. The timer has to go with
    // the trail, since startFollow takes the front entry without asking; the next move schedules
    // it again.
    followTrail_.clear();
    unschedule(kFollowTimer);
    return wingman;
}

void Player::pause(int reason) {
    // A bitset throws when it is given a position outside its range.
    if (!engine::hasIndex(pauseReasons_, reason)) return;
    pauseReasons_.set(reason);
    pauseAllBulletEmitter();
    const GameLayer* layer = GameLayer::getCurrent();
    if (layer && layer->getScene() && !dead_ && !sprinting_) the<AttackManager>().clearAllMonster();
}

void Player::resume(int reason) {
    // During a sprint the request is dropped, not kept for later. endPauseReason does the same
    // work without this check.
    if (!sprinting_) endPauseReason(reason);
}

void Player::endPauseReason(int reason) {
    if (pauseReasons_.none() || !engine::hasIndex(pauseReasons_, reason)) return;
    // With reasons 0 and 2 given, ending 0 leaves the guns at rest until 2 ends as well.
    if (pauseReasons_.reset(reason).none()) resumeAllBulletEmitter();
}

void Player::pauseAllBulletEmitter() {
    BulletEmitterGroup::pauseAllBulletEmitter();
    for (Wingman* wingman : {leftWingman_, rightWingman_}) {
        if (wingman) wingman->pauseAllBulletEmitter();
    }
}

void Player::resumeAllBulletEmitter() {
    engine::log("Player resume ");
    BulletEmitterGroup::resumeAllBulletEmitter();
    for (Wingman* wingman : {leftWingman_, rightWingman_}) {
        if (wingman) wingman->resumeAllBulletEmitter();
    }
}

// --- flight

void Player::onMouseDraged(const Vec2& delta) {
    if (!isVisible()) return;
    setPosition(placeOnScreen(getPosition() + delta));

    if (isTransforming_ || !modelPlayer()) return;
    int action = straightAction();
    // The bank is added to the straight action: 0 becomes 1 or 2, and 4 in the super form becomes
    // 5 or 6. A sideways move of less than 0.8 counts as straight.
    if (std::abs(delta.x) >= kBankingDrag) action += delta.x < 0 ? kBankLeft : kBankRight;
    if (action != modelPlayer()->getActionID()) pendingActionId_ = action;
}

void Player::keepOnScreen() {
    Vec2 place = placeOnScreen(getPosition());
    // At y -50 the nearest place would be 0, but the minimum keeps -50, so the plane can come in
    // from below. Above the top edge the nearest place is the lower one and holds it.
    place.y = std::min(place.y, getPositionY());
    if (place != getPosition()) setPosition(place);
}

void Player::onMouseDragEnded() {
    if (isTransforming_ || !modelPlayer()) return;
    // Or a bank of this very frame would stay.
    pendingActionId_ = -1;
    if (modelPlayer()->getActionID() != straightAction()) flyStraight();
}

void Player::setPosition(Vec2 position) {
    if (preview_) return Node::setPosition(position);
    if (leftWingman_ || rightWingman_) {
        const Vec2 delta = position - getPosition();
        // The wingmen are children and would move along. A plane going 10 to the right puts the
        // left one from -100 to -110, so it stays where it was on the screen until the trail gives
        // the 10 back.
        moveWingmen(-delta);
        if (followTrail_.empty()) {
            // The first call comes after the delay and the others with each frame, so the wingmen
            // trail by about 0.08 seconds.
            schedule(
                kFollowTimer, [this](float seconds) { startFollow(seconds); }, 0,
                Scheduler::kForever, kFollowDelay);
        }
        // Moves of one frame add up in one entry, 3 and 4 to 7, because a call of startFollow uses
        // up one entry. An empty trail needs a new entry in any case, or back() would have nothing
        // to return.
        if (!movedThisFrame_ || followTrail_.empty()) followTrail_.emplace_back();
        followTrail_.back() += delta;
        movedThisFrame_ = true;
    }
    // Comes last, because the move above is measured from the old position.
    BulletEmitterGroup::setPosition(position);
}

void Player::moveWingmen(Vec2 delta) {
    for (Wingman* wingman : {leftWingman_, rightWingman_}) {
        if (wingman) wingman->setPosition(wingman->getPosition() + delta);
    }
}

void Player::startFollow(float) {
    moveWingmen(followTrail_.front());
    followTrail_.pop_front();
    // Stopping at the last entry keeps the next call from reading an empty trail; a later move
    // starts the timer with its delay again.
    if (followTrail_.empty()) unschedule(kFollowTimer);
}

cc::AniPlayer* Player::model() const {
    return mainEmitter_ ? mainEmitter_->getAnimation() : nullptr;
}

cc::BaseAniPlayer* Player::modelPlayer() const {
    return model() ? model()->getInnerPlayer() : nullptr;
}

int Player::getActionId() const {
    // Outside a transformation a banking plane is reported as flying straight.
    return isTransforming_ && modelPlayer() ? modelPlayer()->getActionID() : straightAction();
}

void Player::flyStraight() {
    if (!modelPlayer()) return;
    modelPlayer()->setActionID(straightAction(), true);
    modelPlayer()->setPlayState(cc::AniPlayState::Loop, true);
}

void Player::listenToModel() {
    if (model()) model()->setPlayOverFunction([this](void*) { onActionOverCallback(); });
}

}  // namespace zok

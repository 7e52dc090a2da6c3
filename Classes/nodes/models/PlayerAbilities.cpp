// The plane's shields, its bomb, the super form, the sprint, and what pick-ups do.
#include <algorithm>
#include <cstdlib>
#include <vector>

#include "actions/FrameBasedAction.h"
#include "core/SoundManager.h"
#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/draw/ProgressTimer.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "fightServer/PVEDataManager.h"
#include "game/layer/BattleHud.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "game/layer/RankedStandings.h"
#include "game/layer/TutorialLevels.h"
#include "game/map/Map.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/baseAniplayer/Spine.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/Particle.h"
#include "zokCore/component/ui/UIBase.h"

namespace zok {

namespace {

// The shield bars are counted in frames. At the 60 frames a second that setRemainTime reckons
// with, 420 frames are 7 seconds and 300 are 5.
constexpr int kAccShieldFrames = 420;
constexpr int kHardessShieldFrames = 300;
constexpr float kHardessPeriod = 30;  // seconds
constexpr float kShieldScale = 1.66f;
constexpr int kRemainTimeTag = 2;
constexpr float kSprintHeight = 500;
constexpr float kSprintMapSpeed = 20;
constexpr int kSprintWaves = 6;
// On the levels before it, every plane's pick-ups heed the limit of plane 0.
constexpr int kOwnLimitLevel = 30;
constexpr const char* kHardessTimer = "hardess";
constexpr const char* kSprintTimer = "sprint";

// A missing frame yields an empty sprite, so callers can use the result without a null check.
Sprite* spriteOf(const char* frame) {
    Sprite* sprite = Sprite::createWithSpriteFrameName(frame);
    return sprite ? sprite : Sprite::create();
}

// It empties towards the left.
ProgressTimer* createBar(Sprite* picture) {
    ProgressTimer* bar = ProgressTimer::create(picture);
    bar->setType(ProgressTimer::Type::Bar);
    bar->setMidpoint({0, 0});
    // The percentage scales only the width; the height stays full.
    bar->setBarChangeRate({1, 0});
    bar->setAnchorPoint({0, 0});
    return bar;
}

// Shared by the bomb, which calls it once, and the sprint, which calls it on each tick of its
// timer.
void sweepField() {
    the<AttackManager>().clearEnemyBullets(false);
    the<AttackManager>().clearAllEnemys();
}

// Null when no battle layer exists, so callers test it before changing the map's speed.
Map* backdrop() {
    return GameLayer::getCurrent() ? GameLayer::getCurrent()->getMap() : nullptr;
}

void addParticleGroup(Node* parent, const char* name) {
    Node* group = the<cc::ExtendParticleDataManager>().createParticleGroupByName(name, {});
    if (group) parent->addChild(group);
}

// The HUD's rows of the opponents who are still in the match.
std::vector<Node*> findOpponentRows(const GameLayer& layer) {
    const auto& users = rankedPvp().matchOpponents;
    std::vector<Node*> rows;
    for (size_t i = 0; i < std::min<size_t>(users.size(), RankedStandings::kRows); ++i) {
        if (!users[i] || users[i] == rankedPvp().selfInfo) continue;
        if (int(users[i]->score.size()) < layer.ranked().getStep() && users[i]->die == 0) continue;
        // The control's number follows the position in the opponent list, so a skipped opponent
        // leaves a gap and does not shift the rows after it.
        Node* row = layer.hud().control(cc::controlName("or", RankedStandings::kFirstRow + int(i)));
        if (row) rows.push_back(row);
    }
    return rows;
}

}  // namespace

// --- shields

Node* Player::addLoop(const char* skeleton, const char* animation, int tag) {
    // Removing the old child first keeps one loop per tag when an effect is started again before
    // it has ended.
    if (Node* old = getChildByTag(tag)) old->removeFromParent();
    cc::Spine* spine = cc::Spine::create(skeleton);
    if (spine) spine->setAnimation(0, animation, true);
    // Without the skeleton an empty node takes its place, so callers can still scale it, run
    // actions on it and find it by tag.
    Node* picture = spine ? spine : Node::create();
    addChild(picture, 0, tag);
    return picture;
}

Node* Player::addShieldPicture(int tag) {
    Node* picture = addLoop("hudun", "hudun_stand_02", tag);
    picture->setScale(kShieldScale);
    return picture;
}

// Starts the countdown of a shield afresh, building the bar only if none is showing. The countdown
// keeps a reference to `shield`, so callers must pass a member of the plane, not a local. The bar
// is returned so that the caller can choose its clock.
ProgressTimer* Player::restartBar(Shield& shield, int tag, int frames) {
    const int barTag = tag - kAccShieldTag;
    if (!shield.bar) {
        shield.bar = spriteOf("img/jindutiao_di_03.png");
        shield.bar->setScale(kShieldScale);
        shield.bar->setPositionY(100);
        shield.bar->addChild(createBar(spriteOf("img/jindutiao_03.png")), 0, barTag);
        addChild(shield.bar, 1);
    }
    auto* bar = static_cast<ProgressTimer*>(shield.bar->getChildByTag(barTag));
    bar->setPercentage(100);
    // The earlier countdown must go first, or its end would hide the renewed shield too soon.
    bar->stopAllActions();
    CallFunc* hide = CallFunc::create([this, &shield, tag] { hideShield(shield, tag); });
    bar->runAction(FBProgressFromTo::create(frames, 100, 0, hide));
    return bar;
}

// Reached from the countdown's end as well as from outside, and harmless when nothing is showing.
// Resetting the struct also clears the bar pointer, which restartBar tests to decide whether to
// build a new one.
void Player::hideShield(Shield& shield, int tag) {
    if (Node* picture = getChildByTag(tag)) picture->removeFromParent();
    if (shield.bar) shield.bar->removeFromParent();
    shield = {};
}

// The sprint puts up this same shield, and stopSprit takes it down whatever time its bar has left.
void Player::showAccShieldEffect() {
    accShield_.on = true;
    setShiledRemainTime();
    addShieldPicture(kAccShieldTag);
}

// Refills the time without touching the picture or the flag. The bar goes on the battle clock, so
// it stands still while that clock is paused.
void Player::setShiledRemainTime() {
    battleClock().registerNodeUseCustomSchedulerAndActionManager(
        restartBar(accShield_, kAccShieldTag, kAccShieldFrames));
}

void Player::hideAccShieldEffect() {
    hideShield(accShield_, kAccShieldTag);
}

void Player::showHardessShieldEffect() {
    hardessShield_.on = true;
    setHardessShiledRemainTime();
    addShieldPicture(kHardessShieldTag);
}

// Unlike the other one, it runs down during a pause.
void Player::setHardessShiledRemainTime() {
    restartBar(hardessShield_, kHardessShieldTag, kHardessShieldFrames);
}

void Player::hideHardessShieldEffect() {
    hideShield(hardessShield_, kHardessShieldTag);
}

void Player::updataTime(float) {
    showHardessShieldEffect();
}

// The first shield goes up at once and the timer raises the next ones. With 300 frames up in every
// 30 seconds, the plane is covered for about 5 seconds and open for about 25.
void Player::startHardessCycle() {
    showHardessShieldEffect();
    schedule(
        kHardessTimer, [this](float seconds) { updataTime(seconds); }, kHardessPeriod);
}

// The timer has to stop as well as the shield, or its next tick would raise a new one. Death calls
// this for whatever plane is flying, so it must also work when no cycle runs.
void Player::stopHardessCycle() {
    unschedule(kHardessTimer);
    hideHardessShieldEffect();
}

// --- the bomb

void Player::useBomb() {
    GameLayer* layer = GameLayer::getCurrent();
    if (!layer) return;
    // The battle clock stays paused until this animation ends. Resuming stands outside the guard,
    // which wraps only the beam, so that the battle's return does not hinge on the plane.
    layer->playSkeleton("guidaopao", "guidaopao_3", 2, Director::get().getWinSize().middle(),
                        GameLayer::kSkeletonDepth,
                        [layer, fire = life_.guard([this] { fireBombBeam(); })] {
                            layer->resumeUnlessHeld();
                            fire();
                        });
    battleClock().pauseAllGameAction();
}

void Player::fireBombBeam() {
    GameLayer* layer = GameLayer::getCurrent();
    if (!layer) return;
    layer->playSkeleton("guangshu", "guangshu2", 1, Director::get().getWinSize().middle(),
                        GameLayer::kBeamDepth, nullptr);
    layer->setShakeScreen(10, 5);
    // The field is swept a tenth of a second into the beam, not at its start.
    runAction(Sequence::create({DelayTime::create(0.1f), CallFunc::create(sweepField)}));
}

// --- the super form

void Player::useSuperPower() {
    setFireLevel(planeId_, kSuperLevel);
    SoundManager::playSound(SoundManager::kMaxPower);
}

// Turns the plane into the super form or back, depending on isSuperMan_. Without a model there is
// nothing to wait for, so isTransforming_ stays false.
void Player::beginTransform() {
    superManEntering_ = !isSuperMan_;
    isTransforming_ = superManEntering_ && modelPlayer();
    // Lets onActionOverCallback act once for this change; ends of later actions find the flag
    // cleared and are ignored.
    transformOverPending_ = true;
    pendingActionId_ = -1;
    if (modelPlayer()) {
        modelPlayer()->setPlayState(cc::AniPlayState::Once, true);
        listenToModel();
        modelPlayer()->setActionID(superManEntering_ ? kToSuper : kFromSuper, true);
    }

    if (superManEntering_) {
        // fireLevel_ must still be the ordinary level here, because transformFromSuperMan and
        // onPlayerDie go back to what is saved.
        savedFireLevel_ = fireLevel_;
        isSuperMan_ = true;
        // A preview starts no countdown, so this code does not end its super form by time.
        if (!preview_) setRemainTime(getSuperManTime(), true);
    } else if (transformBG_) {
        // Each plane has a pair of ids: plane 3 gets its aura with 6 and closes it with 7. The end
        // of the closing action removes the aura through the function set in addTransformBG.
        transformBG_->getInnerPlayer()->setActionID(2 * planeId_ + 1, true);
        transformBG_->getInnerPlayer()->setPlayState(cc::AniPlayState::Once, true);
    }
}

void Player::onActionOverCallback() {
    if (!transformOverPending_) return;
    transformOverPending_ = false;
    // Only the way in adds an aura, and only after the model has finished changing.
    if (superManEntering_) {
        engine::log("actionOverListener");
        addTransformBG();
    }
    isTransforming_ = false;
    flyStraight();
}

void Player::onSpineActionOverCallback() {
    // The end of an action must not leave the guns firing while a reason to pause holds, such as
    // reason 0 of the sprint.
    if (!isSuperMan_ && pauseReasons_.any()) pauseAllBulletEmitter();
}

void Player::addTransformBG() {
    engine::log("addTransformBG");
    removeTransformBG();
    cc::AniPlayer* aura = cc::AniPlayer::create("effecting", 2 * planeId_);
    if (!aura) return;
    // Only its closing action ends. By then the plane may wear a new one.
    aura->setPlayOverFunction([this, aura](void*) {
        // Removal waits for a later turn of the main thread, outside the aura's own callback. The
        // held reference keeps the old aura's address from being reused, so comparing it with
        // transformBG_ cannot mistake a new aura for it.
        engine::postToMainThread(life_.guard([this, held = RefPtr<Node>(aura)] {
            if (transformBG_ == held.get()) removeTransformBG();
        }));
        // Keep this last: it replaces the function that is running, and the captured pointers may
        // go with it.
        aura->setPlayOverFunction(nullptr);
    });
    transformBG_ = aura;
    addChild(aura, -100);
}

void Player::removeTransformBG() {
    if (transformBG_) transformBG_->removeFromParent();
    transformBG_ = nullptr;
}

// Shows the time left of the super form, and counts it down if `run` is set; otherwise the bar
// stands still at that value. With a full time of 10 seconds, 4 seconds give 40 percent and 240
// frames.
void Player::setRemainTime(float seconds, bool run) {
    if (!remainTimeBar_) {
        remainTimeBar_ = createBar(Sprite::create());
        remainTimeBar_->setPosition(-60, 70);
        addChild(remainTimeBar_);
    }
    const float percent = seconds * 100 / getSuperManTime();
    remainTimeBar_->setPercentage(percent);
    remainTimeBar_->stopAllActions();
    remainTimeRunning_ = run;
    if (!run) return;

    battleClock().registerNodeUseCustomSchedulerAndActionManager(remainTimeBar_);
    // At least one frame, so that even a time of 0 reaches onRemainTimeEnded.
    Action* countdown = FBProgressFromTo::create(std::max(int(seconds * 60), 1), percent, 0,
                                                 CallFunc::create([this] { onRemainTimeEnded(); }));
    countdown->setTag(kRemainTimeTag);
    remainTimeBar_->runAction(countdown);
}

void Player::onRemainTimeEnded() {
    remainTimeRunning_ = false;
    // leaveSuperLooks clears the flag but does not stop the bar, so a countdown can end after the
    // form is already gone.
    if (isSuperMan_) transformFromSuperMan();
}

// The saved level may be higher than at the start of the form, since pickBuff raises it meanwhile.
void Player::transformFromSuperMan() {
    isTransforming_ = false;
    setFireLevel(planeId_, savedFireLevel_);
}

// Leaves the fire level alone; onPlayerDie has to put the ordinary one back itself before it calls
// this.
void Player::leaveSuperLooks() {
    transformOverPending_ = isTransforming_ = isSuperMan_ = remainTimeRunning_ = false;
    removeTransformBG();
}

void Player::resetTransform() {
    leaveSuperLooks();
    flyStraight();
}

// --- the sprint

void Player::designerSprit(int frames) {
    // Counting from 0 turns the frame limit on, while -1 means off. The wave limit set in useSprit
    // applies too, so whichever is reached first ends the sprint.
    sprintFrameCounter_ = 0;
    sprintFrames_ = frames;
    // A plane at height 180 climbs 320; one already at 500 or above stays where it is.
    const float way = kSprintHeight - getPositionY();
    if (way > 0) runAction(Ease::inOut(MoveBy::create(0.5f, Vec2(0, way)), 5.0f));
    useSprit();
}

// Everything begun here is undone in stopSprit: shield, streaks, immunity, map speed, timer and
// pause reason 0. A new effect needs its counterpart there.
void Player::useSprit() {
    showAccShieldEffect();
    addLoop("spinetx", "00chongci2", kSprintTag);
    SoundManager::playSound(SoundManager::kTakeOff);
    sprintWaves_ = kSprintWaves;
    beginImmunity(kSprintImmunity);
    sprinting_ = true;
    if (backdrop()) backdrop()->setSpeed(kSprintMapSpeed);
    schedule(
        kSprintTimer, [this](float seconds) { useSpritCallBack(seconds); }, 0.2f);
    pause(0);
}

void Player::useSpritCallBack(float) {
    sweepField();
}

void Player::countSprintFrame() {
    // With a length of 3, the third call ends the sprint.
    if (sprintFrameCounter_ >= 0 && ++sprintFrameCounter_ == sprintFrames_) stopSprit();
}

void Player::nextWava() {
    // The count is tested before it drops, so with 6 waves the first six calls pass and the
    // seventh ends the sprint. Outside a sprint the count is not touched.
    if (sprinting_ && sprintWaves_-- == 0) stopSprit();
}

void Player::stopSprit() {
    sprinting_ = false;
    sprintFrameCounter_ = -1;
    unschedule(kSprintTimer);
    hideAccShieldEffect();
    immunityEnded(kSprintImmunity);
    resumeEnemy();
    if (Node* streaks = getChildByTag(kSprintTag)) streaks->removeFromParent();
    if (backdrop()) backdrop()->resetSpeed();
    endPauseReason(0);
    // A plane marked dead during the sprint explodes now. If its main emitter is already gone,
    // onPlayerDie returns at once.
    if (dead_) onPlayerDie();
}

// --- pick-ups

int Player::fireBuffCap() const {
    const bool trialFlight = player().gameMode == GameData::kNormalMode && currentLevelId() == 0;
    if (trialFlight || player().flyingTrialPlane) return kSuperLevel - 1;
    return player().levelLimit(currentLevelId() >= kOwnLimitLevel ? planeId_ : 0) - 1;
}

// The plane may be above the cap, after a flight with the piece of another one.
int Player::raisedFireLevel(int level) const {
    // With a cap of 4, level 3 rises to 4, level 4 stays, and level 6 stays 6 instead of falling
    // to 4.
    return std::max(level, std::min(level + 1, fireBuffCap()));
}

void Player::pickBuff(int type, int value, int) {
    switch (type) {
        case kFireBuff:
            if (isSuperMan_) {
                // During the super form the gain goes to the saved level and shows once the form
                // ends; setting the fire level here would cut the form short.
                savedFireLevel_ = raisedFireLevel(savedFireLevel_);
            } else {
                setFireLevel(planeId_, raisedFireLevel(fireLevel_));
            }
            SoundManager::playSound(SoundManager::kPowerUp);
            break;
        case kMaxFireBuff:
            useSuperPower();
            break;
        case kPlaneBuff:
            changePlane(value);
            break;
        case kPvpAttackBuff:
            sendPvpAttack();
            break;
    }
    // Runs for every type, also those without a case above. The files count from 1, so type 0
    // shows item1.
    ParticleSystem* glow =
        cc::Particle::create(engine::formatText("particles/item%d.plist", type + 1));
    glow->setAutoRemoveOnFinish(true);
    glow->setPositionType(ParticleSystem::PositionType::Grouped);
    addChild(glow);
}

void Player::changePlane(int planeId) {
    // Both tests come before setFireLevel, while planeId_ is still the old plane. Picking the same
    // plane again restarts its shield cycle.
    if (planeId_ == kHardessPlane) stopHardessCycle();
    if (planeId == kHardessPlane) startHardessCycle();
    setFireLevel(planeId, fireLevel_);
    SoundManager::playSound(SoundManager::kChangePlane);
}

// Draws the shot only: it flies for a second to the row of a random opponent and bursts there.
void Player::sendPvpAttack() {
    GameLayer* layer = GameLayer::getCurrent();
    if (!layer) return;
    Node* shot = Node::create();
    shot->setPosition(getPosition());
    layer->addChild(shot, GameLayer::kPvpAttackDepth);
    addParticleGroup(shot, "attack1");

    const std::vector<Node*> rows = findOpponentRows(*layer);
    // With no row to aim at, the shot stays where it was fired; the remainder below also needs a
    // size above 0.
    if (rows.empty()) return;
    const Vec2 aim = rows[size_t(std::rand()) % rows.size()]->convertToWorldSpace({});
    shot->runAction(Sequence::create(
        {MoveTo::create(1, aim), CallFunc::create([shot] { addParticleGroup(shot, "attack2"); })}));
}

// Outside PvP the kind makes no difference and the jewel is counted; in PvP it picks the sound,
// the effect and the score shown.
void Player::pickJewel(int kind) {
    if (player().gameMode != GameData::kPvpMode) {
        SoundManager::playSound(SoundManager::kRinging);
        addParticleGroup(this, "sdj");
        ++player().battleJewelCount;
        return;
    }
    SoundManager::playSound(kind == 0 ? SoundManager::kJewel : SoundManager::kOtherJewel);
    addParticleGroup(this, kind == 0 ? "PVP_baoshi1" : "PVP_baoshi2");
    if (GameLayer* layer = GameLayer::getCurrent()) layer->showJewelScore(kind);
}

void Player::showMaxPowerSpine() {
    showLabel(maxSpine_, "max", player().language() == "cn" ? "cn" : "en");
}

// The label is a reference to the caller's member, so the skeleton is created on first use, hidden
// when its animation completes and reused afterwards. If creation fails, the member stays null and
// the next call tries again.
void Player::showLabel(cc::Spine*& label, const char* name, const char* skin) {
    if (!label) {
        label = cc::Spine::create(name);
        if (!label) return;
        addChild(label, 10);
        label->setCompleteListener([label](auto*) { label->setVisible(false); });
    }
    label->setAnimation(0, "jinchang", false);
    label->setSkin(skin);
    label->setVisible(true);
}

}  // namespace zok

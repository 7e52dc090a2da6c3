/*
 * Runs the life of an emitter. Activation copies the record's numbers into `values_`, raises an
 * enemy's speeds to suit the wave, builds the picture, sets the hit points and books the first
 * wave as a delayed action. From then on `update` counts frames, ends the emitter at its time
 * limit, turns it to the plane if it aims, and calls `execute`. Scripts come back in through
 * `getProp` and `setProp`, which work on `values_` and leave the record as it is, so a new
 * activation begins from unchanged numbers. Pausing and switching off also have to reach the
 * lasers, which are children of the emitter.
 */
#include "game/bullet/BulletEmitter.h"

#include <algorithm>
#include <cmath>

#include "core/Tools.h"
#include "data/RDAirIDData.h"
#include "data/StageTables.h"
#include "engine/base/MainThread.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/input/EventDispatcher.h"
#include "game/bullet/Laser.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"
#include "player/GameData.h"
#include "player/record/PlaneUpgrade.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/editorData/SceneDataManager.h"

namespace zok {

namespace {

// Above the lasers, which are added at -2, so the picture covers the root of its own beam.
constexpr int kAnimationDepth = -1;
// The longest run of victories that still makes the enemies' bullets faster.
constexpr int kLongestStreak = 7;

// The animation that stands in for the pictures of a group, or -1. Only the selected plane wears
// its advanced look, and two planes have none.
int findAdvancedLook(BulletEmitterGroup& group) {
    const int plane = player().curPlaneShipIndex;
    if (!group.isPlayerGroup() || !group.isAttackable()) return -1;
    if (!gainsFromAdvances(plane) || player().advanceLevel(plane) < 1) return -1;

    const auto& planes = the<RDAirIDData>();
    // A plane's groups follow each other from its first group id, one for each fire level. A group
    // whose distance from that id falls outside 0 to `kSuperLevel` is not one of them and keeps
    // its own pictures.
    const int fireLevel = group.getRecord()->index - planes.getGroupID(plane);
    if (fireLevel < 0 || fireLevel > Player::kSuperLevel) return -1;
    // The data of advance 1 is asked for whatever level the plane has reached, so level 3 wears
    // the same look as level 1.
    return planes.getAdvanceData(plane, 1).advanceAnimationId;
}

}  // namespace

// The result is autoreleased, so the caller has to add it to a parent or keep a reference.
// `setBulletEnv` may follow this call, as the first wave waits at least one frame.
BulletEmitter* BulletEmitter::create(const BulletEmitterM* record, BulletEmitterGroup* group,
                                     bool noAutoFire, bool startInactive, int rotationOffset,
                                     int sceneObjectId) {
    auto* emitter = engine::autoreleased(
        new BulletEmitter(record, group, noAutoFire, rotationOffset, sceneObjectId));
    if (!startInactive) emitter->active();
    return emitter;
}

// Hit points stay at zero until `active` runs, and `hasDie` is true for that long.
BulletEmitter::BulletEmitter(const BulletEmitterM* record, BulletEmitterGroup* group,
                             bool noAutoFire, int rotationOffset, int sceneObjectId)
    : group_(group),
      record_(record),
      noAutoFire_(noAutoFire),
      rotationOffset_(rotationOffset),
      sceneObjectId_(sceneObjectId) {}

BulletEmitter::~BulletEmitter() = default;

// --- on and off

void BulletEmitter::active() {
    isActive_ = true;
    // The speed changes are added to what the record gave, so the copy has to come first. It also
    // keeps them from piling up when the emitter is activated again.
    takeValuesFromRecord();
    adjustSpeedsToWave();
    makeAnimation();
    setRotation(values_.angle + static_cast<float>(rotationOffset_));
    // The sign of the life tells its meaning: 300 is a limit of 300 frames, -500 is 500 hit points
    // without a limit.
    if (group_ && values_.life <= 0) setMaxHp(-values_.life);

    wavesFired_ = 0;
    const bool hasWaves = values_.waveCount == BulletEmitterM::kEndless || values_.waveCount >= 1;
    if (hasWaves && !noAutoFire_) {
        // This action does not carry `kNextWaveTag`, so a script that sets the wave count or delay
        // early does not cancel the first wave.
        runAfter(std::max(record_->firstWaveDelay, 1), &BulletEmitter::emitOneWave, Action::kNoTag);
    }

    frameCount_ = 0;
    // On a second activation the update may still be scheduled from the first.
    unscheduleUpdate();
    scheduleUpdate();
}

// Where the record holds an expression, its middle is stored. Firing hands the stored number and
// the expression to `getRandomValue` together, so a script moves the base of the draw while the
// expression stays.
void BulletEmitter::takeValuesFromRecord() {
    const BulletEmitterM& record = *record_;
    const auto middle = BulletEmitterM::getRandomMiddle;
    const auto colourByte = [&](int shift) { return static_cast<uint8_t>(record.color >> shift); };

    values_.life = record.life;
    values_.offsetDistance = record.offsetDistance;
    values_.offsetAngle = record.offsetAngle;
    values_.bulletsPerShot = std::max(middle(record.bulletsPerShotExpr), 0);
    values_.angle = static_cast<float>(middle(record.angleExpr));
    values_.spread = static_cast<float>(middle(record.spreadExpr));
    values_.waveCount = record.waveCount;
    values_.waveDelay = middle(record.waveDelayExpr);
    values_.shotsPerWave = middle(record.shotsPerWaveExpr);
    values_.shotDelay = middle(record.shotDelayExpr);
    values_.imageId = static_cast<float>(record.bulletImageId);
    values_.bulletLife = middle(record.bulletLifeExpr);
    values_.speed = static_cast<float>(middle(record.speedExpr));
    values_.endSpeed = record.endSpeed;
    // Copied without a word to anyone: the pause events go out only when a script sets the
    // property.
    values_.pauseSwitch = record.accelX;
    values_.scaleX = record.scaleX;
    values_.scaleY = record.scaleY;
    // The colour is packed as alpha, red, green, blue from the top byte down: 0x80FF4000 gives red
    // 255, green 64, blue 0 and alpha 128.
    values_.tint = {colourByte(16), colourByte(8), colourByte(0), colourByte(24)};
}

void BulletEmitter::adjustSpeedsToWave() {
    const int wave = findNormalWave();
    if (isPlayerGroup() || wave < 0) return;

    // A speed of zero or less is left alone, so bullets that are meant to stand still do not start
    // to move.
    const auto raise = [this](int tenths, float endSpeed) {
        if (values_.speed > 0) values_.speed += static_cast<float>(tenths);
        if (values_.endSpeed > 0) values_.endSpeed += endSpeed;
    };
    const auto& waves = the<RDWaveData>();
    // The start speed is kept in tenths and the end speed in whole points, hence the division: a
    // change of 15 in both tables adds 15 to the one and 1.5 to the other.
    raise(waves.getStartSpeedChange(wave), static_cast<float>(waves.getEndSpeedChange(wave)) / 10);

    const int streak = std::min(player().winStreak, kLongestStreak);
    // A streak of 3 adds 30 tenths to the start speed and 3 to the end speed. A streak of 9 counts
    // as 7.
    if (streak >= 1 && belongsToMonster()) raise(10 * streak, static_cast<float>(streak));
}

int BulletEmitter::findNormalWave() {
    if (player().gameMode != BattleRun::kNormalMode) return -1;
    return the<DungeonManager>().getCurNormalWave();
}

bool BulletEmitter::belongsToMonster() const {
    return readObjectField(field::kNoBoss) != 0;
}

int BulletEmitter::readObjectField(int field) const {
    const StageObject* kept = group_ ? group_->getStageObject() : nullptr;
    // The group's object answers only while it is the one that `sceneObjectId_` names. The id can
    // be set to another object, and then the scene data is asked.
    if (kept && kept->index() == sceneObjectId_) return (*kept)[field];
    return the<cc::SceneDataManager>().getObjectBaseInfo(sceneObjectId_, field);
}

void BulletEmitter::makeAnimation() {
    // The pointer is cleared before the removal, so the early returns below leave null and not the
    // old picture.
    if (animation_) std::exchange(animation_, nullptr)->removeFromParent();
    // The action that would clear this flag went with the old picture. Left true, it would block
    // every later hurt tint.
    hurtTint_ = false;
    if (record_->aniFile.empty()) return;

    const int advancedLook = group_ ? findAdvancedLook(*group_) : -1;
    if (advancedLook >= 0) animation_ = cc::AniPlayer::create(advancedLook, 0);
    // Also the way back when the advanced look could not be created.
    if (!animation_) animation_ = cc::AniPlayer::create(record_->aniFile, record_->aniId);
    if (!animation_) return;

    // For the hurt tint, which has to stop with a pause.
    battleClock().registerNodeUseCustomSchedulerAndActionManager(animation_);
    // Upright while the emitter points at the other side.
    if (group_) animation_->setRotation(isPlayerGroup() ? 90 : -90);
    addChild(animation_, kAnimationDepth);
    // Gives the boxes a place at once, before the emitter first moves. The picture has to hang in
    // the tree by then.
    updateWorldPos();
}

void BulletEmitter::inActive() {
    isActive_ = false;
    unscheduleAllCallbacks();
    // Waves and shots that are still waiting are actions of this node, so this ends the firing.
    // Bullets already in flight are not touched.
    stopAllActions();
    while (auto* laser = static_cast<Laser*>(getChildByTag(kLaserTag))) {
        the<AttackManager>().removeAttacker(laser);
        laser->setVisible(false);
        // The lookup goes by tag, so clearing it keeps the loop from meeting the same laser again.
        laser->setTag(kInvalidTag);
        laser->removeFromParent();
    }
}

void BulletEmitter::pauseBulletEmitter() {
    pause();
    // The lasers stay as children, but out of the attack manager's list they hit nobody during the
    // pause.
    forEachLaser([](Laser& laser) {
        the<AttackManager>().removeAttacker(&laser);
        laser.setVisible(false);
    });
}

void BulletEmitter::resumeBulletEmitter() {
    resume();
    // Belongs after a pause, since each laser is registered again without a check whether it
    // already is.
    forEachLaser([](Laser& laser) {
        the<AttackManager>().regiestAttacker(&laser);
        laser.setVisible(true);
    });
}

void BulletEmitter::forEachLaser(void (*function)(Laser&)) {
    for (const RefPtr<Node>& child : getChildren()) {
        // The tag is the only ground for the cast, so no other kind of child may carry
        // `kLaserTag`. The function must not add or remove children during the walk.
        if (child->getTag() == kLaserTag) function(static_cast<Laser&>(*child));
    }
}

// --- every frame

void BulletEmitter::update(float) {
    ++frameCount_;
    // A life of 300 ends in the 300th update, and `execute` is not called in that frame.
    if (values_.life > 0 && frameCount_ >= values_.life) return endOfLife();
    if (record_->has(BulletEmitterM::kAim)) aimAtPlane();
    execute();
}

void BulletEmitter::endOfLife() {
    if (group_) group_->onEmitterDie(this);
    // Put off because the emitter is still inside its own update and the removal may destroy it.
    // The guard covers the case that it is gone before the call comes.
    engine::postToMainThread(life_.guard([this] { removeFromParent(); }));
}

void BulletEmitter::aimAtPlane() {
    const Vec2 way = findPlanePosition() - GameLayer::getBattlePoint(*this);
    const auto degrees = static_cast<int>(std::atan2(way.y, way.x) * kRadiansToDegrees);
    // The arc tangent counts anticlockwise and node rotation clockwise, so the angle is turned
    // round: with the plane straight below, -90 becomes 450 and then 90. It is set as a global
    // rotation, so turned parents do not spoil the aim.
    Tools::setGlobalRotation(this, static_cast<float>((360 - degrees) % 360));
}

Vec2 BulletEmitter::findPlanePosition() {
    const Player* plane = GameLayer::currentPlayer();
    // Without a plane the emitter aims at, or fires from, the origin.
    return plane ? plane->getPosition() : Vec2();
}

// --- what its owner tells it

void BulletEmitter::setBulletEnv(Node* env, int z) {
    // `lazyInit` uses both once, at the first wave that finds an environment. A later call changes
    // the depth given to new bullets, but not the node that holds them.
    bulletEnv_ = env;
    bulletZ_ = z;
}

cc::BaseAniPlayer* BulletEmitter::getInnerPlayer() const {
    return animation_ ? animation_->getInnerPlayer() : nullptr;
}

void BulletEmitter::changeAction(int action) {
    cc::BaseAniPlayer* inner = getInnerPlayer();
    if (!inner) return;
    // Has to come before `setActionID`, because it compares the new action with the one still
    // playing.
    showForAction(action);
    inner->setActionID(action, true);
}

void BulletEmitter::showForAction(int action) {
    const bool shows = action != BulletEmitterM::kNoAction;
    const bool showed = getInnerPlayer()->getActionID() != BulletEmitterM::kNoAction;
    // Visibility is touched only on the way into or out of `kNoAction`, so a change between two
    // real actions leaves it as it is. The caller has made sure that there is an inner player.
    if (shows != showed) animation_->setVisible(shows);
}

bool BulletEmitter::isPlayerGroup() {
    return group_ ? group_->isPlayerGroup() : playerGroupAlone_;
}

bool BulletEmitter::isPlayerSelf() {
    return group_ && group_->isPlayerSelf();
}

// --- place and properties

void BulletEmitter::setPosition(Vec2 position) {
    Node::setPosition(position);
    updateWorldPos();
}

void BulletEmitter::updateWorldPos() {
    if (animation_) battlePos_ = GameLayer::getBattlePoint(*animation_);
}

// The member's type picks the constructor of `Field`, and with it how `setProp` cuts the value.
// Changing a type in `Values` therefore changes what scripts can store.
BulletEmitter::Values::Field BulletEmitter::Values::find(short prop) {
    switch (prop) {
        // clang-format off
        case kLife:           return &life;
        case kOffsetDistance: return &offsetDistance;
        case kOffsetAngle:    return &offsetAngle;
        case kBulletsPerShot: return &bulletsPerShot;
        case kAngle:          return &angle;
        case kSpread:         return &spread;
        case kWaveCount:      return &waveCount;
        case kWaveDelay:      return &waveDelay;
        case kShotsPerWave:   return &shotsPerWave;
        case kShotDelay:      return &shotDelay;
        case kImageId:        return &imageId;
        case kBulletLife:     return &bulletLife;
        case kSpeed:          return &speed;
        case kEndSpeed:       return &endSpeed;
        case kPauseSwitch:    return &pauseSwitch;
        case kScaleX:         return &scaleX;
        case kScaleY:         return &scaleY;
        case kRed:            return &tint.r;
        case kGreen:          return &tint.g;
        case kBlue:           return &tint.b;
        case kAlpha:          return &tint.a;
        default:              return {};
            // clang-format on
    }
}

float BulletEmitter::getProp(int scriptGroup, short prop) {
    // These come before the stored numbers because `kLife` is in both: its field holds the time
    // limit, while a reader gets the hit points. With 30 of 40 hit points left, `kHpPerMille`
    // gives 750.
    switch (prop) {
        case kLife:
            return static_cast<float>(hp_);
        case kVariable:
            return group_ ? group_->getProp(scriptGroup, BulletEmitterGroup::kVariable) : 0;
        case kHpPerMille:
            return getHpShare() * 1000;
        case kCounter:
            return group_ ? group_->getProp(scriptGroup, BulletEmitterGroup::kCounter) : 0;
    }
    const Values::Field field = values_.find(prop);
    if (field.real) return *field.real;
    if (field.whole) return static_cast<float>(*field.whole);
    if (field.byte) return *field.byte;
    return getCommonProp(scriptGroup, prop);
}

void BulletEmitter::setProp(int scriptGroup, short prop, float value, Vec2) {
    if (prop == kOffsetDistance || prop == kBulletsPerShot) value = std::max(value, 0.0f);
    const Values::Field field = values_.find(prop);
    if (field.real) *field.real = value;
    if (field.whole) *field.whole = static_cast<int>(value);
    // Goes through int so that a value out of range wraps round, 300 to 44. A direct cast from
    // float would be undefined there.
    if (field.byte) *field.byte = static_cast<uint8_t>(static_cast<int>(value));

    switch (prop) {
        case kAngle:
            // The offset goes into the node's rotation alone, so a script reads back the angle
            // that it set.
            return setRotation(value + static_cast<float>(rotationOffset_));
        case kWaveCount:
        case kWaveDelay:
            // The waiting wave still has the old delay. Left running, it would fire beside the new
            // one.
            stopActionByTag(kNextWaveTag);
            return restartOneWave();
        case kPauseSwitch:
            return announcePauseSwitch();
        case kAction:
            return setActionProp(value);
        case kVariable:
            if (group_) group_->setProp(scriptGroup, BulletEmitterGroup::kVariable, value, Vec2());
            return;
        case kCounter:
            if (group_) group_->setCounter(static_cast<int>(value));
            return;
        default:
            // Stored numbers without a case of their own pass through here too.
            return setCommonProp(scriptGroup, prop, value);
    }
}

void BulletEmitter::announcePauseSwitch() {
    // Every value but 1 counts as a resume and sends the event, even if the plane was not paused.
    if (values_.pauseSwitch != 1) return getEventDispatcher()->sendCustomEvent("scriptResumePlane");
    getEventDispatcher()->sendCustomEvent("scriptPausePlane");
    the<AttackManager>().clearEnemyBullets();
    the<AttackManager>().clearPlayerBullets();
}

// The first decimal, when there is one, names the action that plays in the end: 2.5 plays 6.
void BulletEmitter::setActionProp(float value) {
    const auto action = static_cast<int>(value);
    const auto decimal = static_cast<int>((value - static_cast<float>(action)) * 10);
    // A plain -1 has no decimal and comes through here, which hides the picture.
    if (decimal < 1) return changeAction(action);

    cc::BaseAniPlayer* inner = getInnerPlayer();
    if (!inner) return;
    showForAction(action);
    inner->setActionID(action, false);
    inner->setActionID(decimal + 1, true);
}

}  // namespace zok

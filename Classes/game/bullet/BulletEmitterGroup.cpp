/*
 * Runs a body emitter and its guns as one scene node, from building through movement and hits to
 * death. Building clears the old emitters, makes the body, then the guns, and ends in
 * finishBuilding; the body goes first because buildBody sets the record and the slot table that
 * the guns are looked up in. Each update moves the group and then runs its scripts, which act on
 * it through getProp and setProp. attackBy passes hits to the emitters, and onEmitterDie empties a
 * slot or ends the group. Slots keep their index for life, so loops must expect null gaps.
 */
#include "game/bullet/BulletEmitterGroup.h"

#include <algorithm>
#include <cmath>

#include "core/Tools.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/AttackManager.h"
#include "zokCore/component/SoundManager.h"

namespace zok {

namespace {

constexpr int kPlayerBulletDepth = 3;
// Also the depth of the death effects in onDie, for player groups as well.
constexpr int kEnemyBulletDepth = 7;
constexpr int kNoSceneObject = -1;

bool isTestable(BulletEmitter* emitter) {
    return emitter && emitter->canBeAttackBy();
}

bool isVariable(int number) {
    return number >= 0 && number < BulletEmitterGroup::kVariableCount;
}

}  // namespace

// The record is read without a check, so it must not be null; create filters that case. The bullet
// environment has to be set before setGroupM runs, since finishBuilding hands it to the new
// emitters.
BulletEmitterGroup::BulletEmitterGroup(const BulletEmitterGroupM* record, bool playerGroup,
                                       bool attackable, bool displayOnly, bool playerSelf,
                                       int sceneObjectId, std::optional<StageObject> stageObject)
    : stageObject_(stageObject),
      playerGroup_(playerGroup),
      attackable_(attackable),
      displayOnly_(displayOnly),
      playerSelf_(playerSelf),
      bulletEnv_(GameLayer::getCurrent()),
      bulletEnvZ_(playerGroup ? kPlayerBulletDepth : kEnemyBulletDepth) {
    setGroupM(record, sceneObjectId);
    setScriptEnv(record->groupScripts);
    scheduleUpdate();
}

BulletEmitterGroup* BulletEmitterGroup::create(const BulletEmitterGroupM* record, bool playerGroup,
                                               bool attackable, bool displayOnly) {
    if (!record) return nullptr;
    return engine::autoreleased(new BulletEmitterGroup(record, playerGroup, attackable, displayOnly,
                                                       false, kNoSceneObject));
}

BulletEmitterGroup::~BulletEmitterGroup() {
    if (attackable_) AttackManager::tryRemoveAttackable(this);
}

// --- its emitters

void BulletEmitterGroup::setGroupM(const BulletEmitterGroupM* record, int sceneObjectId) {
    // Group scripts are left alone here; the constructor sets them afterwards. A startsIdle gun is
    // built inactive, whereas replaceEmitters builds it with noAutoFire instead.
    removeEmitters();
    buildBody(record, sceneObjectId);
    for (int slot = 0; slot < getSubCount() && !displayOnly_; ++slot) {
        buildGun(slot, false, getEntry(slot).startsIdle, sceneObjectId);
    }
    finishBuilding();
}

void BulletEmitterGroup::replaceEmitters(const BulletEmitterGroupM* record) {
    removeEmitters();
    buildBody(record, kNoSceneObject);
    for (int slot = 0; slot < getSubCount(); ++slot) {
        buildGun(slot, displayOnly_ || getEntry(slot).startsIdle, false, kNoSceneObject);
    }
    finishBuilding();
    setScriptEnv(record->groupScripts);
}

void BulletEmitterGroup::removeEmitters() {
    // The pointers are cleared by onChildRemoved while this loop runs. It nulls slots rather than
    // erasing them, so the iteration over subEmitters_ stays valid.
    forEachEmitter([](BulletEmitter& emitter) { emitter.removeFromParent(); });
}

void BulletEmitterGroup::onChildRemoved(Node* child) {
    if (child == mainEmitter_) mainEmitter_ = nullptr;
    for (BulletEmitter*& gun : subEmitters_) {
        if (gun == child) gun = nullptr;
    }
}

void BulletEmitterGroup::buildBody(const BulletEmitterGroupM* record, int sceneObjectId) {
    // getEntry reads record_ and getSubCount reads the size of subEmitters_, so both must change
    // together before a gun is built.
    record_ = record;
    subEmitters_.assign(record->subs.size(), nullptr);
    mainEmitter_ = BulletEmitter::create(record->main, this, displayOnly_, false, 0, sceneObjectId);
    mainEmitter_->setScriptEnv(record->mainScripts);
    addChild(mainEmitter_, record->mainZ);
    mainEmitter_->setPosition(record->mainX, record->mainY);
}

BulletEmitter* BulletEmitterGroup::buildGun(int slot, bool noAutoFire, bool startInactive,
                                            int sceneObjectId) {
    const BulletEmitterGroupM::Sub& entry = getEntry(slot);
    auto* gun =
        BulletEmitter::create(entry.record, this, noAutoFire, startInactive, 0, sceneObjectId);
    subEmitters_[static_cast<size_t>(slot)] = gun;
    gun->setScriptEnv(entry.scripts);
    addChild(gun, entry.z);
    gun->setPosition(entry.position);
    return gun;
}

void BulletEmitterGroup::finishBuilding() {
    // A group without a gun in slot 0, such as a display-only one from setGroupM, is not locked,
    // whatever its entries say. Passing -1 leaves no slot out of the check.
    const bool hasGuns = getSubEmitter(0) != nullptr;
    moveLock_ = hasGuns && isPinnedByOtherThan(-1);
    // Back at zero, even a pinned group can be placed again until its next update.
    frameCount_ = 0;
    movedThisFrame_ = false;
    setBulletEnv(bulletEnv_, bulletEnvZ_);
}

// Guns that have died earlier still count.
bool BulletEmitterGroup::isPinnedByOtherThan(int slot) const {
    // Asks the record, not the live guns. If guns 0 and 1 both have allowMove false and die in
    // that order, the check for slot 1 still finds entry 0 and the lock stays.
    for (int other = 0; other < getSubCount(); ++other) {
        if (other != slot && !getEntry(other).allowMove) return true;
    }
    return false;
}

BulletEmitter* BulletEmitterGroup::getSubEmitter(int slot) const {
    return slot >= 0 && slot < getSubCount() ? subEmitters_[static_cast<size_t>(slot)] : nullptr;
}

void BulletEmitterGroup::activeEmitter(int slot) {
    // getSubEmitter also gives null for a slot that does not exist, and buildGun would then index
    // past the end, so the range is checked first.
    if (slot < 0 || slot >= getSubCount()) return;
    BulletEmitter* gun = getSubEmitter(slot);
    if (!gun) {
        // Made inactive: started twice, it would fire every wave twice.
        gun = buildGun(slot, getEntry(slot).startsIdle, true, kNoSceneObject);
        // finishBuilding does not run for a single rebuilt gun, so it gets the environment here.
        gun->setBulletEnv(bulletEnv_, bulletEnvZ_);
    }
    gun->active();
    gun->setPosition(getEntry(slot).position);
    gun->resetScriptRuntime();
}

void BulletEmitterGroup::activeAllEmitters() {
    // Guns already running keep their progress, and empty slots stay empty; only activeEmitter
    // rebuilds a gun.
    forEachEmitter([](BulletEmitter& emitter) {
        if (!emitter.isActive()) emitter.active();
    });
}

void BulletEmitterGroup::pauseAllBulletEmitter() {
    forEachEmitter([](BulletEmitter& emitter) { emitter.pauseBulletEmitter(); });
}

void BulletEmitterGroup::resumeAllBulletEmitter() {
    forEachEmitter([](BulletEmitter& emitter) { emitter.resumeBulletEmitter(); });
}

void BulletEmitterGroup::setBulletEnv(Node* env, int z) {
    bulletEnv_ = env;
    bulletEnvZ_ = z;
    forEachEmitter([&](BulletEmitter& emitter) {
        if (!displayOnly_ || &emitter == mainEmitter_) emitter.setBulletEnv(env, z);
    });
}

// --- as a node

void BulletEmitterGroup::onEnter() {
    ScriptHolder::onEnter();
    updateBoxes();
    if (attackable_) the<AttackManager>().regiestAttackable(this);
}

void BulletEmitterGroup::update(float) {
    movedThisFrame_ = false;
    // Counted before the move, so a pinned group is already held in its first update. Scripts run
    // last, which means a speed they set moves the group from the next frame on.
    ++frameCount_;
    if (speed_ != 0) {
        // The velocity is worked out again only after a change of speed or rotation. The angle is
        // cut to whole degrees: 45.9 flies as 45.
        if (std::exchange(velocityDirty_, false)) {
            velocity_ = Tools::angleSpeed2CoorSpeed(static_cast<int>(getRotation()), speed_);
        }
        setPosition(getPosition() + velocity_);
    }
    execute();
}

void BulletEmitterGroup::setPosition(Vec2 position) {
    if (position == getPosition()) return;
    // The zero frame count lets a pinned group be given its starting place before the first
    // update.
    if (!moveLock_ || frameCount_ == 0) Node::setPosition(position);
    updateBoxes();
}

void BulletEmitterGroup::updateBoxes() {
    forEachEmitter([](BulletEmitter& emitter) { emitter.updateWorldPos(); });
}

void BulletEmitterGroup::setRotation(float degrees) {
    Node::setRotation(degrees);
    // The flight direction follows the rotation, so the cached velocity is stale from here on.
    velocityDirty_ = true;
    updateBoxes();
}

void BulletEmitterGroup::setOpacity(uint8_t opacity) {
    Node::setOpacity(opacity);
    if (displayOnly_) return;
    forEachEmitter([opacity](BulletEmitter& emitter) {
        // Without cascading, the opacity would stop at the emitter and not reach its own children.
        emitter.setCascadeColorEnabled(true);
        emitter.setCascadeOpacityEnabled(true);
        emitter.setOpacity(opacity);
    });
}

float BulletEmitterGroup::getProp(int scriptGroup, short prop) {
    switch (prop) {
        case kRotation:
            return getRotation();
        case kSpeed:
            return static_cast<float>(speed_);
        case kVariable:
            // The script group's number is the index, so groups 0 to 9 have a variable each;
            // others read 0 and their writes are dropped.
            if (!isVariable(scriptGroup)) return 0;
            return static_cast<float>(groupVariables_[static_cast<size_t>(scriptGroup)]);
        case kHpPercent:
            // A share of 0.25 reads as 25; once the body is gone the result is 0.
            return mainEmitter_ ? mainEmitter_->getHpShare() * 100 : 0;
        case kCounter:
            return static_cast<float>(counter_);
        default:
            return getCommonProp(scriptGroup, prop);
    }
}

Vec2 BulletEmitterGroup::getPropVec(int, short prop) {
    return prop == kHpPercent ? getPosition() : Vec2();
}

void BulletEmitterGroup::setProp(int scriptGroup, short prop, float value, Vec2 point) {
    // Cuts toward zero, so a speed of 2.9 becomes 2.
    const auto whole = static_cast<int>(value);
    switch (prop) {
        case kRotation:
            return setRotation(value);
        case kSpeed:
            speed_ = whole;
            velocityDirty_ = true;
            return;
        case kActivateEmitter:
            return activeEmitter(whole);
        case kDeactivateEmitter:
            if (BulletEmitter* gun = getSubEmitter(whole)) gun->inActive();
            return;
        case kVariable:
            if (isVariable(scriptGroup)) groupVariables_[static_cast<size_t>(scriptGroup)] = whole;
            return;
        case kHpPercent:
            return setPosition(point);
        case kCounter:
            // Added as floats and then cut: a counter of 5 with -1.5 gives 3.5, stored as 3.
            return setCounter(static_cast<int>(static_cast<float>(counter_) + value));
        default:
            return setCommonProp(scriptGroup, prop, value);
    }
}

// --- being hit

bool BulletEmitterGroup::attackBy(Attacker* attacker, const b2PolygonShape& shape,
                                  const b2Transform& transform, bool bomb) {
    bombHit_ = bomb;
    if (bomb) {
        takeBomb(attacker);
        return true;
    }

    // The body is tried first, and an attacker that can hit only one target stops there if it
    // connects. Guns of a player group are never tested for ordinary hits.
    const bool hitsOneOnly = !attacker->canAttackMulti();
    if (isTestable(mainEmitter_) &&
        mainEmitter_->checkAttack(attacker, shape, transform, playerGroup_) && hitsOneOnly) {
        return true;
    }
    if (playerGroup_) return false;

    bool hit = false;
    for (int slot = 0; slot < getSubCount() && !(hit && hitsOneOnly); ++slot) {
        // Fetched anew for each slot, because onEmitterDie can empty slots between hits.
        BulletEmitter* gun = getSubEmitter(slot);
        hit |= isTestable(gun) && gun->checkAttack(attacker, shape, transform, false);
    }
    return hit;
}

void BulletEmitterGroup::takeBomb(Attacker* attacker) {
    // A true result from the body ends the bomb; otherwise every testable gun takes it too.
    if (isTestable(mainEmitter_) && mainEmitter_->attackBy(attacker, true)) return;
    for (int slot = 0; slot < getSubCount(); ++slot) {
        if (BulletEmitter* gun = getSubEmitter(slot); isTestable(gun))
            gun->attackBy(attacker, true);
    }
}

Bounds BulletEmitterGroup::getHitBounds() {
    Bounds bounds;
    forEachEmitter([&](BulletEmitter& emitter) {
        // Matches attackBy: a player group is hit through its body alone, so its guns add nothing.
        // Its body also adds the near-miss shape.
        if (!isTestable(&emitter) || (playerGroup_ && &emitter != mainEmitter_)) return;
        emitter.addToBounds(ShapeDelegate::kBodyShape, bounds);
        if (playerGroup_) emitter.addToBounds(ShapeDelegate::kNearMissShape, bounds);
    });
    return bounds;
}

bool BulletEmitterGroup::checkAABB(AABB& box) {
    if (mainEmitter_ && mainEmitter_->checkAABB(box)) return true;
    return playerGroup_ && std::any_of(subEmitters_.begin(), subEmitters_.end(), [&](auto* gun) {
               return isTestable(gun) && gun->checkAABB(box);
           });
}

Node* BulletEmitterGroup::getNearestTarget(const Vec2& from, float& distance) {
    Node* nearest = nullptr;
    // On entry distance is the search radius, on return the distance found; it is unchanged when
    // nothing is nearer. With 100 the limit is 10000, and an emitter 30 and 40 away gives 2500, so
    // distance becomes 50. Squares spare a root for each emitter.
    float best = distance * distance;
    forEachEmitter([&](BulletEmitter& emitter) {
        if (!isTestable(&emitter)) return;
        const Vec2 way = GameLayer::getBattlePoint(emitter) - from;
        const float squared = way.x * way.x + way.y * way.y;
        // An emitter exactly at the radius is not taken, and in a tie the earlier one wins, the
        // body before the guns.
        if (squared >= best) return;
        best = squared;
        nearest = &emitter;
    });
    if (nearest) distance = std::sqrt(best);
    return nearest;
}

bool BulletEmitterGroup::hasTarget(const b2PolygonShape* shape, const b2Transform& transform) {
    const auto isTouched = [&](BulletEmitter* emitter) {
        return isTestable(emitter) && emitter->touch(ShapeDelegate::kBodyShape, *shape, transform);
    };
    // The null check must come first, since isTouched dereferences the shape.
    return shape && (isTouched(mainEmitter_) ||
                     std::any_of(subEmitters_.begin(), subEmitters_.end(), isTouched));
}

// --- death

bool BulletEmitterGroup::onEmitterDie(BulletEmitter* emitter) {
    emitter->inActive();
    if (emitter == mainEmitter_) {
        pause();
        // Must come before the group leaves its parent in onDie, so that the remaining guns show
        // their effects while still in place.
        showEmittersDieEffect();
        onDie();
        mainEmitter_ = nullptr;
        return true;
    }

    emitter->setVisible(false);
    for (int slot = 0; slot < getSubCount(); ++slot) {
        if (getSubEmitter(slot) != emitter) continue;
        subEmitters_[static_cast<size_t>(slot)] = nullptr;
        // If this was the only gun with allowMove false, the group can move again.
        moveLock_ = isPinnedByOtherThan(slot);
    }
    return false;
}

void BulletEmitterGroup::onDie() {
    // Without a current layer the effects are skipped, but the sound and the removal still happen.
    if (GameLayer* layer = GameLayer::getCurrent()) {
        for (const int effect : record_->groupDieEffects) {
            layer->addEmitterEffect(effect, getPosition(), playerGroup_, kEnemyBulletDepth, 0, 0, 0,
                                    1);
        }
    }
    if (!record_->groupDieSound.empty()) {
        the<cc::SoundManager>().playSound(record_->groupDieSound, false, 1, nullptr);
    }
    removeFromParent();
}

void BulletEmitterGroup::showEmittersDieEffect() {
    for (BulletEmitter* gun : subEmitters_) {
        if (gun) gun->showDieEffect();
    }
}

}  // namespace zok

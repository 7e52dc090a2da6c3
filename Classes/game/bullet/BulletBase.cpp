/*
 * Takes over from the emitter what a shot needs, enters it into the collision pass and settles
 * hits in both directions. `initWith` has to run before `onEnter`, which picks the roles from the
 * record and the life. `life_` serves both as the age limit and as the strength left, so `takeHit`
 * and the age test work on the same number. Both directions can end in `onDie`, which here only
 * shows the effects; taking the shot out of play is left to overrides.
 */
#include "game/bullet/BulletBase.h"

#include "game/bullet/BulletEmitter.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/AttackManager.h"

namespace zok {

namespace {

// A piercing shot hurts in every frame that it spends inside its target.
constexpr int kPiercingDivisor = 3;

}  // namespace

BulletBase::~BulletBase() {
    // The pass was given a bare pointer to this object, so it has to be withdrawn before the
    // object goes.
    leaveCollisionPass();
}

// --- being fired

void BulletBase::initWith(BulletEmitter* emitter) {
    record_ = emitter->getRecord();
    playerGroup_ = emitter->isPlayerGroup();
    playerSelf_ = emitter->isPlayerSelf();
    nearAttacked_ = locked_ = false;
    angle_ = speed_ = 0;
    velocity_ = {};
    sceneObjectId_ = -1;

    life_ = static_cast<int>(BulletEmitterM::getRandomValue(
        emitter->getProp(0, BulletEmitter::kBulletLife), record_->bulletLifeExpr));
    attack_ = emitter->getBulletAttack();
    // The minimum is applied before the division: for a shot that is not the player's own, an
    // attack of 5 with a base of 12 becomes 12, and 4 if it pierces. The player's own 5 would
    // become 1.
    if (!playerSelf_) attack_ = std::max(attack_, record_->baseAttack);
    if (record_->has(BulletEmitterM::kPiercing)) attack_ /= kPiercingDivisor;
}

void BulletBase::setLockPoint(Vec2 point) {
    locked_ = true;
    lockPoint_ = point;
}

void BulletBase::onEnter() {
    AttackManager& pass = the<AttackManager>();
    // The record's base attack decides this, not the computed `attack_`.
    if (record_->baseAttack >= 1) pass.regiestAttacker(this);
    if (record_->has(BulletEmitterM::kShootable) ||
        (record_->has(BulletEmitterM::kShootableWhileDurable) && life_ >= 1)) {
        pass.regiestAttackable(this);
    }
}

void BulletBase::leaveCollisionPass() {
    AttackManager::tryRemoveAttacker(this);
    AttackManager::tryRemoveAttackable(this);
}

// --- hitting and being hit

bool BulletBase::onAttackedTarget(Attackable*, const Vec2& point, const Vec2&) {
    // The hit may have cleared the field, and this bullet with it.
    if (!record_->has(BulletEmitterM::kPiercing) && !hasLeftPlay()) onDie(point, 0);
    return true;
}

Bounds BulletBase::getHitBounds() {
    // This covers `kNoTimeLimit` as well, as it is below zero.
    if (hasDie()) return {};
    b2PolygonShape shape;
    b2Transform transform;
    getShapeAndTrans(kBodyShape, shape, transform);
    Bounds bounds;
    bounds.add(shape, transform);
    return bounds;
}

bool BulletBase::takeHit(Attacker* attacker, const b2PolygonShape& shape,
                         const b2Transform& transform, bool bomb, int fatalFlag) {
    if (hasDie()) return true;
    if (hasLeftPlay()) return false;

    b2PolygonShape body;
    b2Transform place;
    getShapeAndTrans(kBodyShape, body, place);
    const std::optional<Contact> contact = findContact(shape, transform, body, place);
    if (!contact) return false;

    attacker->onAttackedTarget(this, contact->point, contact->normal);
    // Life 30 under hits of 12 goes to 18, 6 and 0, while a bomb takes it all at once. Stopping at
    // 0 matters: 11 minus 12 would be -1, which is `kNoTimeLimit`.
    life_ = bomb ? 0 : std::max(life_ - attacker->getAttack(), 0);
    // Without the fatal flag the shot stays in play with no life left, and the next call returns
    // true at the top.
    if (life_ >= 1 || (record_->flags & fatalFlag) == 0) return false;
    onDie({getPosX(), getPosY()}, 0);
    return true;
}

// --- its end

void BulletBase::onDie(const Vec2& position, int rotation) {
    showDieEffects(position, rotation);
}

void BulletBase::showDieEffects(const Vec2& position, int rotation) {
    GameLayer* layer = GameLayer::getCurrent();
    if (!layer) return;
    for (const int effect : record_->bulletDieEffects) {
        // Ids above the base are particle effects, with the base taken off; the base itself and
        // lower ids are emitter effects.
        if (effect > BulletEmitterM::kParticleEffectBase) {
            layer->addParticleEffect(effect - BulletEmitterM::kParticleEffectBase, position);
        } else {
            layer->addEmitterEffect(effect, position, playerGroup_, bulletZ_, rotation,
                                    sceneObjectId_, attack_, 1);
        }
    }
}

}  // namespace zok

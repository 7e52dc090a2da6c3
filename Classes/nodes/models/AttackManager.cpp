/*
 * Keeps the rosters of both sides and runs the collision pass over them. While running_ is set,
 * attackers and attackables that come or go are only queued, and updateList moves them into the
 * rosters once the flag is down; this keeps the rosters steady under the loops. Each pass lets
 * enemies strike first, then the player's side, then collects drops. Bombs raise the same flag,
 * and so work both inside and outside a pass. Searches and bullet clearing read the rosters
 * directly.
 */
#include "nodes/models/AttackManager.h"

#include <utility>

#include "engine/scene/Scheduler.h"
#include "game/bullet/Bullet.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "game/stage/GameObject.h"
#include "game/stage/Monster.h"
#include "nodes/models/Player.h"

namespace zok {

namespace {

constexpr int kClearedBulletEffect = 2;
constexpr float kAnyDistance = 2147483648.0f;

// Null before the first use and after the end of the process has destroyed it.
AttackManager* living = nullptr;

// Removes every copy and keeps the order of the rest; a member that is not in the list changes
// nothing.
template <class T>
void eraseFrom(std::vector<T*>& list, T* member) {
    list.erase(std::remove(list.begin(), list.end(), member), list.end());
}

}  // namespace

AttackManager::AttackManager() {
    living = this;
}

AttackManager::~AttackManager() {
    // Clears the pointer only if it still names this instance.
    if (living == this) living = nullptr;
}

// --- who takes part

void AttackManager::regiestAttacker(Attacker* attacker) {
    // The side is asked when the attacker enters a roster, so for a queued one that is after the
    // pass.
    if (running_) return pendingAttackerAdditions_.push_back(attacker);
    (attacker->isPlayerGroup() ? playerAttackers_ : enemyAttackers_).insert(attacker);
}

void AttackManager::regiestAttackable(Attackable* target) {
    if (running_) return pendingAttackableAdditions_.push_back(target);
    (target->isPlayerGroup() ? playerAttackables_ : enemyAttackables_).insert(target);
}

void AttackManager::regiestBuffs(ShapeDelegate* drop) {
    // Needs no queue, because collectPickups walks a copy.
    pickups_.insert(drop);
}

void AttackManager::removeAttacker(Attacker* attacker) {
    if (running_) {
        // It may be destroyed before the pass ends, and could then not be asked for its side.
        eraseFrom(pendingAttackerAdditions_, attacker);
        return pendingAttackerRemovals_.push_back(attacker);
    }
    // Erased from both sides without asking isPlayerGroup, as the call may come from a destructor.
    playerAttackers_.erase(attacker);
    enemyAttackers_.erase(attacker);
}

void AttackManager::removeAttackable(Attackable* target) {
    if (running_) {
        eraseFrom(pendingAttackableAdditions_, target);
        return pendingAttackableRemovals_.push_back(target);
    }
    playerAttackables_.erase(target);
    enemyAttackables_.erase(target);
}

void AttackManager::removeBuffs(ShapeDelegate* drop) {
    pickups_.erase(drop);
}

// Goes by the pointer, so a late call does not create a manager.
void AttackManager::tryRemoveAttacker(Attacker* attacker) {
    if (living) living->removeAttacker(attacker);
}

void AttackManager::tryRemoveAttackable(Attackable* target) {
    if (living) living->removeAttackable(target);
}

void AttackManager::tryRemoveBuffs(ShapeDelegate* drop) {
    if (living) living->removeBuffs(drop);
}

void AttackManager::removePlayerAttackable(Attackable* target) {
    playerAttackables_.erase(target);
}

void AttackManager::reset() {
    running_ = false;
    playerAttackers_.clear();
    enemyAttackables_.clear();
    enemyAttackers_.clear();
    playerAttackables_.clear();
    pickups_.clear();
    // The queues go too, or members of the old battle would enter the rosters at the next
    // updateList.
    pendingAttackerRemovals_.clear();
    pendingAttackableRemovals_.clear();
    pendingAttackerAdditions_.clear();
    pendingAttackableAdditions_.clear();
}

void AttackManager::updateList() {
    // A bomb inside a pass ends up here with the flag still set; the end of the pass does the work
    // then. The flag must be down below, or the calls would append to the very queues being
    // walked.
    if (running_) return;
    // Additions first: what was both added and removed is out.
    for (Attacker* attacker : pendingAttackerAdditions_) regiestAttacker(attacker);
    for (Attackable* target : pendingAttackableAdditions_) regiestAttackable(target);
    for (Attacker* attacker : pendingAttackerRemovals_) removeAttacker(attacker);
    for (Attackable* target : pendingAttackableRemovals_) removeAttackable(target);
    pendingAttackerAdditions_.clear();
    pendingAttackableAdditions_.clear();
    pendingAttackerRemovals_.clear();
    pendingAttackableRemovals_.clear();
}

// --- the pass

void AttackManager::startLoop() {
    if (Scheduler* scheduler = battleClock().getScheduler()) {
        scheduler->scheduleUpdate({this}, 0, [this](float dt) { update(dt); });
    }
}

void AttackManager::pauseLoop() {
    // Only the updates stop; the rosters keep their members.
    if (Scheduler* scheduler = battleClock().getScheduler()) scheduler->unscheduleUpdate(this);
}

void AttackManager::update(float) {
    updateList();
    running_ = true;
    // Done under the flag, so enemies that come or go during the reset do not disturb the walk
    // over the roster.
    resynchronise();
    checkAttack(enemyAttackers_, playerAttackables_);
    checkAttack(playerAttackers_, enemyAttackables_);
    collectPickups();
    running_ = false;
    updateList();
}

void AttackManager::resynchronise() {
    // With setFrameCount(3) the first two passes return here and the third sets the counters,
    // before any attack of that pass.
    if (resyncFrames_ == 0 || ++resyncCounter_ < resyncFrames_) return;
    resyncCounter_ = resyncFrames_ = 0;
    for (Attackable* target : enemyAttackables_.members()) {
        if (auto* enemy = dynamic_cast<GameObject*>(target)) enemy->resetScriptFrame(resyncValue_);
    }
}

void AttackManager::checkAttack(const Roster<Attacker>& attackers,
                                const Roster<Attackable>& targets) {
    // Copied into a member to reuse its memory. Calling checkAttack from inside a hit would
    // overwrite the lists that the outer call is walking.
    attackers_ = attackers.members();
    targets_.assign(targets.members());
    // Thousands of bullets do not fit into the cache; each is asked for ahead of its turn.
    constexpr size_t kLookAhead = 12;
    for (size_t i = 0; i < attackers_.size(); ++i) {
        // Only a hint to the processor: the attacker's turn comes 12 steps later, and the result
        // does not depend on it.
        if (i + kLookAhead < attackers_.size()) __builtin_prefetch(attackers_[i + kLookAhead]);
        // `removePlayerAttackable` does not wait for the end of the pass.
        if (targets.size() != targets_.size()) targets_.assign(targets.members());
        attackers_[i]->attackLogic(targets_);
    }
}

void AttackManager::collectPickups() {
    const Player* plane = GameLayer::currentPlayer();
    BulletEmitter* body = plane ? plane->getMainEmitter() : nullptr;
    // The plane may have been destroyed by the enemy attacks earlier in the same pass; it then
    // collects nothing.
    if (pickups_.empty() || !body || body->hasDie()) return;

    AABB reach;
    body->getAABB(ShapeDelegate::kPickUpShape, reach);
    // A drop that is collected leaves the roster at once.
    drops_ = pickups_.members();
    for (ShapeDelegate* drop : drops_) {
        AABB box;
        drop->getAABB(ShapeDelegate::kBodyShape, box);
        if (reach.intersects(box)) drop->onShapeCollide();
    }
}

// --- the whole field at once

template <class Filter>
void AttackManager::bomb(Filter isMeant) {
    // Remembers whether a pass is under way. From outside the flag goes down again and updateList
    // applies the removals at once; from inside it stays up and they wait.
    const bool insidePass = std::exchange(running_, true);
    const b2PolygonShape nothing;
    const b2Transform nowhere({0, 0}, b2Rot(0));
    for (Attackable* target : std::vector(enemyAttackables_.members())) {
        // canBeAttackBy is not asked, so each target decides in attackBy, which has to cope with a
        // null attacker.
        if (isMeant(target)) target->attackBy(nullptr, nothing, nowhere, true);
    }
    running_ = insidePass;
    updateList();
}

void AttackManager::clearAllEnemys() {
    bomb([](Attackable*) { return true; });
}

void AttackManager::clearAllMonster() {
    bomb([](Attackable* target) { return dynamic_cast<Monster*>(target) != nullptr; });
}

// Collects first and lets the callers act afterwards: a bullet that vanishes may leave the roster
// at once when no pass is running, which would upset a loop over it.
std::vector<Bullet*> AttackManager::findDamagingBullets(const Roster<Attacker>& attackers) {
    std::vector<Bullet*> bullets;
    for (Attacker* attacker : attackers.members()) {
        auto* bullet = dynamic_cast<Bullet*>(attacker);
        // One without a parent has ended in this very pass.
        if (bullet && bullet->getAttack() > 0 && bullet->getParent()) bullets.push_back(bullet);
    }
    return bullets;
}

void AttackManager::clearEnemyBullets(bool) {
    for (Bullet* bullet : findDamagingBullets(enemyAttackers_)) bullet->vanish();
}

void AttackManager::clearPlayerBullets() {
    for (Bullet* bullet : findDamagingBullets(playerAttackers_)) bullet->vanish();
}

void AttackManager::clearEmitterBullets(int objectId) {
    GameLayer* layer = GameLayer::getCurrent();
    for (Bullet* bullet : findDamagingBullets(enemyAttackers_)) {
        if (bullet->getSceneObjectId() != objectId) continue;
        // Placed before vanish, while the bullet still has its position. Without a layer the
        // bullets vanish with no effect.
        if (layer) layer->addParticleEffect(kClearedBulletEffect, bullet->getPosition());
        bullet->vanish();
    }
}

// --- searches

Node* AttackManager::getNearestTarget(Attacker* attacker) {
    return getNearestTarget(attacker->getSearchOrigin(), attacker->isPlayerGroup());
}

Node* AttackManager::getNearestTarget(const Vec2& from, bool playerSide) {
    // Each target lowers the distance when it answers, so the last answer is the nearest. With
    // parts at 300, 120 and 200 the first two answer and the third returns null.
    float distance = kAnyDistance;
    Node* nearest = nullptr;
    // playerSide is the side of the one who searches, so true looks among the enemies.
    for (Attackable* target : (playerSide ? enemyAttackables_ : playerAttackables_).members()) {
        if (!target->canBeAttackBy()) continue;
        if (Node* nearer = target->getNearestTarget(from, distance)) nearest = nearer;
    }
    return nearest;
}

bool AttackManager::hasTarget(const b2PolygonShape* shape, const b2Transform& transform) {
    const std::vector<Attackable*>& enemies = enemyAttackables_.members();
    // Stops at the first enemy that is touched.
    return std::any_of(enemies.begin(), enemies.end(), [&](Attackable* enemy) {
        return enemy->canBeAttackBy() && enemy->hasTarget(shape, transform);
    });
}

}  // namespace zok

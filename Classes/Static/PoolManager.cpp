/*
 * Lends out and takes back the objects that a battle reuses, with a Pool behind each manager that
 * knows which are free and which are out. A get first makes one more object when none is free, so
 * the stock grows with demand. Bullets are kept apart by type and particle systems by file name,
 * while missiles and sprites have one pool each. Except for sprites, a factory has to be set
 * before stock can be made.
 */
#include "Static/PoolManager.h"

#include "engine/base/Log.h"
#include "engine/particle/ParticleSystem.h"
#include "game/bullet/Missile.h"
#include "game/bullet/SpecialBullet.h"
#include "nodes/models/AttackManager.h"

namespace zok {

namespace {

constexpr int kBulletStock = 300;
constexpr int kMissileStock = 50;

}  // namespace

// --- bullets

void BulletPoolManager::registerCreateFunction(Factory factory, int type) {
    factories_.try_emplace(type, std::move(factory));
}

void BulletPoolManager::preCreate(int count, int type) {
    const bool known = factories_.count(type) > 0;
    for (const auto& [madeType, factory] : factories_) {
        if (known && madeType != type) continue;
        for (int i = 0; i < count; ++i) pools_[madeType].add(factory());
    }
}

Bullet* BulletPoolManager::getBullet(int type) {
    Pool<Bullet>& pool = pools_[type];
    // Without a factory for this type, preCreate() would add a bullet to every type that has one,
    // and take() would still find nothing here.
    if (pool.getFree().empty() && factories_.count(type)) preCreate(1, type);
    return pool.take();
}

void BulletPoolManager::recoverBullet(Bullet* bullet) {
    // The bullet names its own pool, so its pool type must be the one it was made under; a pool
    // that has not lent it ignores it.
    pools_[bullet->getPoolType()].giveBack(bullet);
}

void BulletPoolManager::removeBullet(Bullet* bullet) {
    pools_[bullet->getPoolType()].forget(bullet);
}

void BulletPoolManager::forceRecoverAllUsingObject() {
    for (auto& [type, pool] : pools_) {
        // The loop walks a copy, because a bullet given back during vanish() would change the list
        // of those in use.
        for (Bullet* bullet : std::vector(pool.getInUse())) {
            ENGINE_ASSERT(bullet->getPoolType() == type, "forceRecoverAllUsingObject");
            bullet->vanish();
        }
        // Catches the bullets that are still out after vanish(). One that is already back is no
        // longer in use, so it is not listed as free twice.
        pool.takeAllBack();
    }
}

// --- missiles

void MissilePoolManager::preCreate(int count) {
    // Calling an empty std::function throws, so without a factory nothing is made.
    for (int i = 0; factory_ && i < count; ++i) pool_.add(factory_());
}

Missile* MissilePoolManager::getMissile() {
    if (pool_.getFree().empty()) preCreate(1);
    return pool_.take();
}

void MissilePoolManager::recoverMissile(Missile* missile) {
    pool_.giveBack(missile);
}

void MissilePoolManager::removeMissile(Missile* missile) {
    pool_.forget(missile);
}

void MissilePoolManager::forceRecoverAllUsingObject() {
    for (Missile* missile : std::vector(pool_.getInUse())) {
        missile->clearLinkedEffects();
        missile->recover();
    }
    pool_.takeAllBack();
}

// --- particles

size_t ParticlePoolManager::initMap(const std::string& name) {
    // The index of a new shelf is the number of shelves so far: after two names, the third gets 2.
    // A known name keeps its index, and nothing is added.
    const auto [place, isNew] = shelfOf_.try_emplace(name, shelves_.size());
    if (isNew) shelves_.push_back({name, {}});
    return place->second;
}

ParticleSystem* ParticlePoolManager::getParticleSystem(const std::string& name) {
    return getParticleSystem(initMap(name));
}

ParticleSystem* ParticlePoolManager::getParticleSystem(size_t shelf) {
    auto& [name, pool] = shelves_[shelf];
    if (pool.getFree().empty() && factory_) pool.add(factory_(name));
    return pool.take();
}

void ParticlePoolManager::recoverParticleSystem(const std::string& name, ParticleSystem* system) {
    recoverParticleSystem(initMap(name), system);
}

void ParticlePoolManager::recoverParticleSystem(size_t shelf, ParticleSystem* system) {
    shelves_[shelf].pool.giveBack(system);
}

void ParticlePoolManager::clearData() {
    // The shelves themselves stay, so an index from initMap() still fits. A system that was out is
    // unknown to the new pool, which ignores it when it comes back.
    for (Shelf& shelf : shelves_) shelf.pool = {};
}

// --- sprites

Sprite* SpritePoolManager::getSprite() {
    if (pool_.getFree().empty()) pool_.add(Sprite::create());
    return pool_.take();
}

void SpritePoolManager::recoverSprite(Sprite* sprite) {
    pool_.giveBack(sprite);
}

// --- all of them

void stockBulletPools() {
    // The factory goes first, since preCreate() makes nothing while no type has one.
    the<BulletPoolManager>().registerCreateFunction(SpecialBullet::create, Bullet::kSpecial);
    the<BulletPoolManager>().preCreate(kBulletStock, Bullet::kSpecial);
    the<MissilePoolManager>().setFactory(Missile::create);
    the<MissilePoolManager>().preCreate(kMissileStock);
}

void resetPools() {
    the<ParticlePoolManager>().clearData();
    the<SpritePoolManager>().clearData();
    the<BulletPoolManager>().forceRecoverAllUsingObject();
    the<MissilePoolManager>().forceRecoverAllUsingObject();
}

void cleanUpAfterBattle() {
    the<AttackManager>().reset();
    TextureCache::get().removeUnusedTextures();
    resetPools();
}

}  // namespace zok

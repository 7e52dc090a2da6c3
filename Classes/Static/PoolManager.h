#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>

#include "Static/Pool.h"
#include "core/EngineNames.h"
#include "zokCore/component/SingletonT.h"

// What a battle needs by the hundred is kept for reuse. A pool hands its objects out as they came
// back: whoever takes one sets it up. Giving one back twice does no harm.
//
// A factory gives what create functions give; the pool takes a reference of its own.
namespace zok {

class Bullet;
class Missile;

class BulletPoolManager {
public:
    using Factory = std::function<Bullet*()>;

    // The first factory of a type stays.
    void registerCreateFunction(Factory factory, int type);
    // For a type without a factory it makes that many of every type that has one.
    void preCreate(int count, int type);

    // Null when there is none and none can be made.
    Bullet* getBullet(int type);
    void recoverBullet(Bullet* bullet);
    void removeBullet(Bullet* bullet);
    // Takes those that still fly out of their parents, and back.
    void forceRecoverAllUsingObject();

    const Pool<Bullet>& getPool(int type) { return pools_[type]; }

private:
    std::map<int, Pool<Bullet>> pools_;
    std::map<int, Factory> factories_;
};

class MissilePoolManager {
public:
    using Factory = std::function<Missile*()>;

    void setFactory(Factory factory) { factory_ = std::move(factory); }
    void preCreate(int count);

    // Null when there is none and none can be made.
    Missile* getMissile();
    void recoverMissile(Missile* missile);
    void removeMissile(Missile* missile);
    // Takes back those that still fly. They stay in their parents, which go with their scene.
    void forceRecoverAllUsingObject();

    const Pool<Missile>& getPool() const { return pool_; }

private:
    Pool<Missile> pool_;
    Factory factory_;
};

class ParticlePoolManager {
public:
    using Factory = std::function<ParticleSystem*(const std::string& name)>;

    void setFactory(Factory factory) { factory_ = std::move(factory); }

    // Gives the file's shelf, which stays the same for good and spares the search for its name.
    size_t initMap(const std::string& name);
    // Null when there is none and none can be made.
    ParticleSystem* getParticleSystem(const std::string& name);
    ParticleSystem* getParticleSystem(size_t shelf);
    void recoverParticleSystem(const std::string& name, ParticleSystem* system);
    void recoverParticleSystem(size_t shelf, ParticleSystem* system);
    // Lets go of all systems, also of those that are out.
    void clearData();

    const Pool<ParticleSystem>& getPool(const std::string& name) {
        return shelves_[initMap(name)].pool;
    }

private:
    struct Shelf {
        std::string name;
        Pool<ParticleSystem> pool;
    };

    std::deque<Shelf> shelves_;
    std::map<std::string, size_t> shelfOf_;
    Factory factory_;
};

// The debris of enemies.
class SpritePoolManager {
public:
    // One that has been used may still be a hidden child of the battle layer; it has no parent
    // when that layer has gone.
    Sprite* getSprite();
    void recoverSprite(Sprite* sprite);
    // Lets go of all sprites, also of those that are out.
    void clearData() { pool_ = {}; }

    const Pool<Sprite>& getPool() const { return pool_; }

private:
    Pool<Sprite> pool_;
};

// While the game loads: gives the pools of bullets and missiles their factories and their stock.
void stockBulletPools();
// Lets go of the particle effects and the debris, and takes every bullet and missile back.
void resetPools();
// When a battle has been left: empties the collision pass, drops unused textures and resets the
// pools.
void cleanUpAfterBattle();

}  // namespace zok

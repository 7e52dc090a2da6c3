#pragma once

#include "nodes/models/AttackMacros.h"

namespace zok {

class BulletEmitter;
struct BulletEmitterM;

// What bullets and laser beams have in common: a side, a speed, an attack, and a life, which is
// both the frames they last and the damage they stand when they can be shot down.
//
// The emitter is read only while it fires; a bullet may well outlive it.
class BulletBase : public Attacker, public Attackable {
public:
    static constexpr int kNoTimeLimit = -1;

    BulletBase() = default;
    explicit BulletBase(BulletEmitter* emitter) { initWith(emitter); }
    virtual ~BulletBase();

    // --- being fired

    void initWith(BulletEmitter* emitter);
    // Points per frame.
    void setSpeed(float speed) { speed_ = speed; }
    void setVelocity(Vec2 velocity) { velocity_ = velocity; }
    void setBulletZ(int z) { bulletZ_ = z; }
    void setSceneObjectId(int id) { sceneObjectId_ = id; }
    // From now on it flies straight at this point of the world, and past it.
    virtual void setLockPoint(Vec2 point);

    float getSpeed() const { return speed_; }
    Vec2 getVelocity() const { return velocity_; }
    int getLife() const { return life_; }
    int getSceneObjectId() const { return sceneObjectId_; }
    bool isPlayerSelf() const { return playerSelf_; }
    Vec2 getLockPoint() const { return lockPoint_; }

    // --- hitting and being hit

    bool isPlayerGroup() override { return playerGroup_; }
    int getAttack() override { return attack_; }
    bool hasNearAttacked() override { return nearAttacked_; }
    void setNearAttacked(bool near) override { nearAttacked_ = near; }
    // Also true of all that have no time limit: those cannot be shot down.
    bool hasDie() override { return life_ <= 0; }
    // It ends here unless it pierces.
    bool onAttackedTarget(Attackable* target, const Vec2& point, const Vec2& normal) override;
    Bounds getHitBounds() override;

    virtual void onDie(const Vec2& position, int rotation);
    void showDieEffects(const Vec2& position, int rotation);

protected:
    // Joins the collision pass, in the roles that the record gives it.
    void onEnter();
    void leaveCollisionPass();
    bool isOlderThanItsLife(int frames) const { return life_ != kNoTimeLimit && frames >= life_; }
    // Loses life if the shape touches it. When none is left and the record has `fatalFlag`, it
    // ends at once. True when it is dead.
    bool takeHit(Attacker* attacker, const b2PolygonShape& shape, const b2Transform& transform,
                 bool bomb, int fatalFlag);

    const BulletEmitterM* record_ = nullptr;
    Vec2 velocity_;
    float speed_ = 0;
    int life_ = 0;
    bool playerGroup_ = false;
    bool playerSelf_ = false;
    bool nearAttacked_ = false;
    bool locked_ = false;
    int attack_ = 0;
    int bulletZ_ = 0;
    int sceneObjectId_ = -1;
    Vec2 lockPoint_;
    float angle_ = 0;  // of the flight while it is locked
};

}  // namespace zok

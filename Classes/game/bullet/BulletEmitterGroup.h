#pragma once

#include <array>
#include <optional>
#include <vector>

#include "game/bullet/BulletEmitter.h"
#include "game/bullet/BulletEmitterGroupM.h"
#include "game/stage/StageObject.h"

namespace zok {

// What the plane, the wingmen and every enemy are: a body and its guns, each an emitter among its
// children. It flies along its rotation, follows its scripts, and is one target of the collision
// pass, whose hits it hands to its emitters. It dies with its body.
//
// An emitter that is removed from the group, by whoever, leaves its slot empty at once.
class BulletEmitterGroup : public ScriptHolder, public Attackable {
public:
    enum Prop : short {
        kRotation = 3,
        kSpeed,
        kActivateEmitter,
        kDeactivateEmitter,
        kVariable,   // one for each script group
        kHpPercent,  // as a point, and when it is set: the position
        kCounter,    // setting adds
    };
    static constexpr int kVariableCount = 10;

    // The record must have a body. A `displayOnly` group shows it, and has no guns.
    BulletEmitterGroup(const BulletEmitterGroupM* record, bool playerGroup, bool attackable,
                       bool displayOnly, bool playerSelf, int sceneObjectId,
                       std::optional<StageObject> stageObject = {});
    // Null without a record.
    static BulletEmitterGroup* create(const BulletEmitterGroupM* record, bool playerGroup,
                                      bool attackable, bool displayOnly);
    ~BulletEmitterGroup() override;

    // --- its emitters

    void setGroupM(const BulletEmitterGroupM* record, int sceneObjectId);
    // Goes over to another record, scripts included. Guns that start idle are shown, but silent.
    void replaceEmitters(const BulletEmitterGroupM* record);
    const BulletEmitterGroupM* getRecord() const { return record_; }
    // Null once it has died.
    BulletEmitter* getMainEmitter() const { return mainEmitter_; }
    // Null for an empty slot, and for one that does not exist.
    BulletEmitter* getSubEmitter(int slot) const;
    int getSubCount() const { return static_cast<int>(subEmitters_.size()); }
    // For the body and then each gun that is there; the function may remove them.
    template <class Function>
    void forEachEmitter(Function function) const {
        if (mainEmitter_) function(*mainEmitter_);
        for (BulletEmitter* gun : subEmitters_) {
            if (gun) function(*gun);
        }
    }

    // Starts a gun afresh; one that has died is made again.
    virtual void activeEmitter(int slot);
    void activeAllEmitters();
    virtual void pauseAllBulletEmitter();
    virtual void resumeAllBulletEmitter();
    virtual void setBulletEnv(Node* env, int z);
    Node* getBulletEnv() const { return bulletEnv_; }
    int getBulletEnvZ() const { return bulletEnvZ_; }

    bool isPlayerGroup() override { return playerGroup_; }
    virtual bool isPlayerSelf() { return playerSelf_; }
    bool isAttackable() const { return attackable_; }
    int getObjID() override { return 0; }
    // What an enemy has kept of its object, whose scene may be gone; null for all others.
    const StageObject* getStageObject() const { return stageObject_ ? &*stageObject_ : nullptr; }

    // --- as a node

    void onEnter() override;
    void update(float) override;
    using Node::setPosition;
    // Has no effect after the first frame while a gun pins the group.
    void setPosition(Vec2 position) override;
    void setRotation(float degrees) override;
    void setOpacity(uint8_t opacity) override;
    float getPosX() override { return getPositionX(); }
    float getPosY() override { return getPositionY(); }

    float getProp(int scriptGroup, short prop) override;
    Vec2 getPropVec(int scriptGroup, short prop) override;
    void setProp(int scriptGroup, short prop, float value, Vec2 point) override;
    // For the emitters' scripts: unlike the group's own property, this sets.
    void setCounter(int counter) { counter_ = counter; }

    // --- being hit

    bool hasDie() override { return false; }
    bool attackBy(Attacker* attacker, const b2PolygonShape& shape, const b2Transform& transform,
                  bool bomb) override;
    Bounds getHitBounds() override;
    bool checkAABB(AABB& box) override;
    Node* getNearestTarget(const Vec2& from, float& distance) override;
    bool hasTarget(const b2PolygonShape* shape, const b2Transform& transform) override;

    virtual int getBombCostHp(BulletEmitter* emitter) { return emitter->getMaxHp(); }
    virtual void onEmitterNearAttack(BulletEmitter*, const Vec2& /*point*/) {}
    // After every hit on an enemy's emitter, also the one that destroys it.
    virtual void onEmitterHurtBy(BulletEmitter*, int /*hp*/, int /*maxHp*/) {}
    // True when that was the body.
    virtual bool onEmitterDie(BulletEmitter* emitter);
    // Death effects and sound; then the node leaves its parent.
    virtual void onDie();
    void showEmittersDieEffect();

protected:
    void onChildRemoved(Node* child) override;

    BulletEmitter* mainEmitter_ = nullptr;
    std::vector<BulletEmitter*> subEmitters_;
    bool movedThisFrame_ = false;  // the plane sets it; every frame and every rebuild clears it
    bool bombHit_ = false;         // the last attack was a bomb

private:
    const BulletEmitterGroupM::Sub& getEntry(int slot) const {
        return record_->subs[static_cast<size_t>(slot)];
    }
    void removeEmitters();
    void buildBody(const BulletEmitterGroupM* record, int sceneObjectId);
    BulletEmitter* buildGun(int slot, bool noAutoFire, bool startInactive, int sceneObjectId);
    void finishBuilding();
    bool isPinnedByOtherThan(int slot) const;
    void updateBoxes();
    void takeBomb(Attacker* attacker);

    const std::optional<StageObject> stageObject_;  // its emitters read it while they are built
    const BulletEmitterGroupM* record_ = nullptr;
    bool playerGroup_;
    bool attackable_;
    bool displayOnly_;
    bool playerSelf_;
    bool moveLock_ = false;
    int frameCount_ = 0;

    std::array<int, kVariableCount> groupVariables_{};
    int counter_ = 0;
    int speed_ = 0;  // points per frame
    Vec2 velocity_;
    bool velocityDirty_ = true;

    Node* bulletEnv_ = nullptr;
    int bulletEnvZ_ = 0;
};

}  // namespace zok

#pragma once

#include <optional>

#include "engine/base/Lifetime.h"
#include "game/bullet/BulletEmitterM.h"
#include "game/bullet/ScriptHolder.h"
#include "nodes/models/AttackMacros.h"

namespace cc {
class AniPlayer;
class BaseAniPlayer;
}  // namespace cc

namespace zok {

class Bullet;
class BulletEmitterGroup;
class Laser;

// One gun or one body of a plane, a wingman or an enemy; without a group, an effect of the battle
// layer. It fires waves of shots, each a fan of bullets or one laser, by numbers that it copies
// from its record and that scripts may change. With a picture it has boxes and can be hit.
//
// It ends by its time limit, by its hit points, or with its group. Its bullets fly on without it.
//
// The code stands in three files: life and properties, firing, damage.
class BulletEmitter : public ScriptHolder, public Attackable, public Attacker {
public:
    enum Prop : short {
        kLife = 3,  // sets the time limit, reads the hit points
        kOffsetDistance,
        kOffsetAngle,
        kBulletsPerShot,
        kAngle,
        kSpread,
        kWaveCount,  // this and the next one start a wave when they are set
        kWaveDelay,
        kShotsPerWave,
        kShotDelay,
        kImageId,
        kBulletLife,
        kSpeed,  // tenths of a point per frame
        kEndSpeed,
        kPauseSwitch,  // 1 silences the player's plane and clears the field
        kScaleX = 20,
        kScaleY,
        kRed,
        kGreen,
        kBlue,
        kAlpha,
        kAction,
        kVariable,
        kHpPerMille,
        kCounter,
    };
    static constexpr int kWideShape = 6;

    // `group` is null for an effect. With `noAutoFire` only a script starts a wave.
    static BulletEmitter* create(const BulletEmitterM* record, BulletEmitterGroup* group,
                                 bool noAutoFire, bool startInactive, int rotationOffset,
                                 int sceneObjectId);
    ~BulletEmitter() override;

    // --- on and off

    // Starts afresh from the record: numbers, picture, hit points and the first wave.
    void active();
    void inActive();
    bool isActive() const { return isActive_; }
    virtual void pauseBulletEmitter();
    virtual void resumeBulletEmitter();
    void update(float) override;

    // --- what its owner tells it

    // Where its bullets go, and at which depth.
    void setBulletEnv(Node* env, int z);
    Node* getBulletEnv() const { return bulletEnv_; }
    // What its bullets deal. `getAttack` is the record's value.
    void setAttack(int attack) { attack_ = attack; }
    int getBulletAttack() const { return attack_; }
    void setSceneObjectId(int id) { sceneObjectId_ = id; }
    int getSceneObjectId() const { return sceneObjectId_; }
    // The side of an emitter without a group.
    void setPlayerGroupAlone(bool playerSide) { playerGroupAlone_ = playerSide; }

    const BulletEmitterM* getRecord() const { return record_; }
    BulletEmitterGroup* getGroup() const { return group_; }
    // Null without a picture.
    cc::AniPlayer* getAnimation() const { return animation_; }
    cc::BaseAniPlayer* getInnerPlayer() const;
    // Action -1 hides the picture, another one shows it again.
    void changeAction(int action);
    bool isPlayerGroup() override;
    virtual bool isPlayerSelf();
    int getObjID() override { return 0; }

    // --- place and properties

    using Node::setPosition;
    void setPosition(Vec2 position) override;
    // The boxes stay where they were until this is called; the group does it when it moves.
    void updateWorldPos();
    float getPosX() override { return battlePos_.x; }
    float getPosY() override { return battlePos_.y; }

    float getProp(int scriptGroup, short prop) override;
    Vec2 getPropVec(int, short) override { return {}; }
    void setProp(int scriptGroup, short prop, float value, Vec2 point) override;

    // --- firing

    void emitOneWave();
    // One shot of the wave.
    void emitOneBullet();
    void restartOneWave();
    void restartOneBullet();
    void showEmitEffect(const Vec2& position, float rotation);
    void playEmitBullutSoundEffect();
    // Finds what every shot needs, once.
    void lazyInit();

    // --- being hit

    int getHp() const { return hp_; }
    int getMaxHp() const { return maxHp_; }
    // From 0 to 1; 0 without a maximum.
    float getHpShare() const {
        return maxHp_ == 0 ? 0 : static_cast<float>(hp_) / static_cast<float>(maxHp_);
    }
    void setHp(int hp) { hp_ = hp; }
    // Both set the hit points to the new maximum.
    void setMaxHp(int maxHp) { hp_ = maxHp_ = maxHp; }
    void addHpByPercent(int percent);

    bool hasDie() final { return !isRunning() || hp_ < 1; }
    bool canBeAttackBy() final { return !hasDie() && isActive_ && record_->life <= 0; }
    // 0 attack box, 1 body, 2 pick-up box, 3 near-miss zone, 6 wide box.
    void getShapeAndTrans(int index, b2PolygonShape& shape, b2Transform& transform) override;
    void getAABB(int index, AABB& box) override;
    bool checkAABB(AABB& box) override;
    void addToBounds(int index, Bounds& bounds);
    // Where the given shape touches its own of that index.
    std::optional<Contact> touch(int index, const b2PolygonShape& shape,
                                 const b2Transform& transform);
    // Takes the hit when the shape touches the body; with `nearTest` a graze is reported too.
    bool checkAttack(Attacker* attacker, const b2PolygonShape& shape, const b2Transform& transform,
                     bool nearTest);
    using Attackable::attackBy;
    // True when the emitter counts as destroyed. A bomb has no attacker.
    virtual bool attackBy(Attacker* attacker, bool byBomb);
    int getAttack() override { return record_->baseAttack; }
    bool onAttackedTarget(Attackable*, const Vec2&, const Vec2&) override { return true; }

    void lockedByMissile() override { lockMarked_ = true; }
    // Shows a lock mark on the emitter for one pass of its animation.
    void lockedByMissileWhenPaused();
    Vec2 getRandomHurtPos() const;
    void showDieEffect() { showDieSound(); }
    void showDieSound();

private:
    static constexpr int kNextShotTag = -1;
    static constexpr int kNextWaveTag = -2;
    static constexpr int kLaserTag = 1;  // among its children

    // The numbers that scripts work on, with the widths that they are cut to.
    struct Values {
        // Where a property is kept: in one of the three, or nowhere.
        struct Field {
            Field() = default;
            Field(float* number) : real(number) {}
            Field(int* number) : whole(number) {}
            Field(uint8_t* number) : byte(number) {}
            float* real = nullptr;
            int* whole = nullptr;
            uint8_t* byte = nullptr;
        };
        Field find(short prop);

        int life = 0;
        int offsetDistance = 0;
        float offsetAngle = 0;
        int bulletsPerShot = 0;
        float angle = 0;
        float spread = 0;
        int waveCount = 0;
        int waveDelay = 0;
        int shotsPerWave = 0;
        int shotDelay = 0;
        float imageId = 0;
        int bulletLife = 0;
        float speed = 0;
        float endSpeed = 0;
        int pauseSwitch = 0;
        float scaleX = 0;
        float scaleY = 0;
        Color4B tint;
    };
    // What the bullets of one shot share.
    struct Shot {
        Vec2 start;
        float speed;
        float scale;
        bool playerSide;
    };
    struct HitBox {
        Vec2 centre;
        Vec2 half;
    };

    BulletEmitter(const BulletEmitterM* record, BulletEmitterGroup* group, bool noAutoFire,
                  int rotationOffset, int sceneObjectId);

    // The running wave of a normal level; -1 before the first and in other modes.
    static int findNormalWave();
    static Vec2 findPlanePosition();
    // As against a boss, or nobody.
    bool belongsToMonster() const;
    int readObjectField(int field) const;

    void takeValuesFromRecord();
    void adjustSpeedsToWave();
    void makeAnimation();
    void forEachLaser(void (*function)(Laser&));
    void endOfLife();
    void aimAtPlane();
    void announcePauseSwitch();
    void showForAction(int action);
    void setActionProp(float value);

    void runAfter(int frames, void (BulletEmitter::*step)(), int tag);
    bool winsFireChance();
    void playWaveSounds();
    void playFireAnimation();
    void returnFromFireAnimation(int action);
    float drawBaseAngle() const;
    Vec2 findStartPoint() const;
    void fireLaser(float speed);
    void fireFan(int count, float speed);
    void fireBullet(const Shot& shot, float angle);
    void applyTint(Node& node) const;

    std::optional<HitBox> findBox(int index) const;
    void showHurtTint();

    BulletEmitterGroup* group_;
    const BulletEmitterM* record_;
    cc::AniPlayer* animation_ = nullptr;
    Vec2 battlePos_;  // of the animation's origin
    int hp_ = 0;
    int maxHp_ = 0;
    bool isActive_ = false;
    bool hurtTint_ = false;
    bool lockMarked_ = false;
    bool playerGroupAlone_ = false;
    bool noAutoFire_;
    int rotationOffset_;
    int sceneObjectId_;
    int attack_ = 0;

    Node* bulletEnv_ = nullptr;
    RefPtr<Node> bulletParent_;
    RefPtr<SpriteFrame> bulletFrame_;
    int bulletZ_ = 0;

    Values values_;
    int frameCount_ = 0;
    int wavesFired_ = 0;
    int shotsInWave_ = 0;
    int shotsPerWave_ = 0;  // drawn for this wave
    float waveAngle_ = 0;
    engine::Lifetime life_;
};

}  // namespace zok

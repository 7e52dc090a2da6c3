#pragma once

#include <bitset>
#include <deque>
#include <functional>

#include "engine/base/Lifetime.h"
#include "game/bullet/BulletEmitterGroup.h"

namespace cc {
class AniPlayer;
class BaseAniPlayer;
class Spine;
}  // namespace cc

namespace zok {

class Wingman;

// The fighter that the player drags through the battle. Its main emitter is the plane itself, the
// others are the guns of its fire level. Every hit reaches `onEmitterDie`, which decides about
// dodge, shield, life and death. The battle layer owns it and replaces it at a revive.
//
// Forms show a `preview` of it, which has the model and its flames and nothing else.
//
// The code stands in three files: flight and weapons, abilities, death and revive.
class Player : public BulletEmitterGroup {
public:
    // The fire level of the super form; the ordinary ones go from 0 to 8.
    static constexpr int kSuperLevel = 9;
    // Any of them makes the plane refuse hits.
    enum Immunity {
        kVictoryImmunity,
        kEntranceImmunity,
        kSprintImmunity,
        kHurtImmunity,
        kGodLikeImmunity
    };
    enum Buff { kFireBuff = 1, kMaxFireBuff, kPlaneBuff, kPvpAttackBuff = 12 };

    // Null for a plane or a fire level that has no weapon.
    static Player* create(int planeId, bool preview, int fireLevel, bool linkParticles);

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;

    int getPlaneId() const { return planeId_; }
    int getFireLevel() const { return fireLevel_; }
    bool isSuperMan() const { return isSuperMan_; }
    bool isSprinting() const { return sprinting_; }
    bool isShielded() const { return accShield_.on || hardessShield_.on || restoreShieldOn_; }
    bool isImmune() const { return immunity_.any(); }
    // Null for an empty place.
    Wingman* getLeftWingman() const { return leftWingman_; }
    Wingman* getRightWingman() const { return rightWingman_; }

    // --- weapons

    // Above the plane's limit the level may be lowered; see `limitFireLevel`.
    void setFireLevel(int planeId, int level, bool = false);
    void initAttack();
    // A `PowerCompare`.
    int curLevelPowerAndTotalPowerCom() const;
    void activeLWingmanEmitter(int wingmanId);
    void activeRWingmanEmitter(int wingmanId);
    // Positions in the list of emitter groups.
    static int getMainModelId(int planeId, int level);
    static int getWingmanModeId(int wingmanId);

    // The guns rest while any of the reasons 0 to 2 is given. A pause also bombs the monsters.
    void pause(int reason);
    void resume(int reason);
    void pauseAllBulletEmitter() override;
    void resumeAllBulletEmitter() override;

    // --- flight

    void onMouseDragBegin() {}
    void onMouseDraged(const Vec2& delta);
    void onMouseDragEnded();
    // A flight of its own, as into the battle, comes on top of what a finger does, and would carry
    // it over the edge. Only from below it may come in.
    void keepOnScreen();
    using Node::setPosition;
    // The wingmen stay behind and repeat the move a little later.
    void setPosition(Vec2 position) override;
    // The model's action for straight flight, or that of a transformation under way.
    int getActionId() const;
    int getSpineActionId() const { return isSuperMan_ ? 2 : 0; }

    // --- shields

    void showAccShieldEffect();
    void setShiledRemainTime();
    void hideAccShieldEffect();
    // Plane 8 raises this one by itself, every 30 seconds.
    void showHardessShieldEffect();
    void setHardessShiledRemainTime();
    void hideHardessShieldEffect();
    void updataTime(float);

    // --- bomb and super form

    // Sweeps the field when its beam comes. What that costs an enemy, his `getBombCostHp` says.
    void useBomb();
    void useSuperPower();
    void beginTransform();
    virtual void onActionOverCallback();
    void onSpineActionOverCallback();
    void addTransformBG();
    void removeTransformBG();
    void setRemainTime(float seconds, bool run);
    void onRemainTimeEnded();
    void transformFromSuperMan();
    // Ends the looks of the super form; the fire level stays.
    void resetTransform();
    static float getSuperManTime() { return 6; }  // seconds
    static float getNearAttackPlusTime() { return 0.06f; }

    // --- the sprint: shielded and without firing, the plane sweeps everything away

    void designerSprit(int frames);
    void useSprit();
    void useSpritCallBack(float);
    // A sprint ends at its seventh new wave at the latest.
    void nextWava();
    void stopSprit();

    // --- pick-ups

    // `value` is the new plane of a `kPlaneBuff`.
    void pickBuff(int type, int value, int = 0);
    void pickJewel(int kind);
    void showMaxPowerSpine();
    void initBuffNodes() {}

    // --- hits and death

    bool hasDie() override { return dead_; }
    bool canBeAttackBy() override { return true; }
    bool attackBy(Attacker* attacker, const b2PolygonShape& shape, const b2Transform& transform,
                  bool bomb) override;
    bool onEmitterDie(BulletEmitter* emitter) override;
    void onEmitterHurtBy(BulletEmitter* emitter, int hp, int maxHp) override;
    virtual bool isDodgeAtk();
    void showDodgeEffect();
    void openGodLike();
    void OnGodLikeCloseCallBack(float);
    void OnImmunityHurtCallBack(float);
    void beginImmunity(int bit);
    void immunityEnded(int bit);
    void onPlayerDie();
    void showNewExplodeEffect();
    void doDropLogic() {}

    // --- coming and going

    void showNewRestoreEffect();
    // Kind 1 follows a revive, kind 0 is a slow one.
    void showNewOpEffect(int kind);
    void onOpEffectReady();
    void showEdEffect();
    void onEdEffectReady();
    void pauseEnemy();
    void resumeEnemy();

private:
    // The actions of the plane's model. Those of the super form are 4 further.
    enum ModelAction { kStraight, kBankLeft, kBankRight, kToSuper, kSuperStraight, kFromSuper = 7 };
    enum ChildTag { kAccShieldTag = 1, kHardessShieldTag, kSprintTag, kRestoreShieldTag = 120 };
    static constexpr int kHardessPlane = 8;

    struct Shield {
        bool on = false;
        Sprite* bar = nullptr;  // shows the time that is left
    };

    Player(const BulletEmitterGroupM* record, int planeId, bool preview, int fireLevel);
    void equip();
    Wingman* addWingman(int wingmanId, float x);
    // False when there is no such weapon.
    bool rebuild(int planeId, int level);
    void settleTrialFlag(int planeId) const;
    static int limitFireLevel(int planeId, int level);
    void moveWingmen(Vec2 delta);
    void startFollow(float);
    cc::AniPlayer* model() const;
    cc::BaseAniPlayer* modelPlayer() const;
    int straightAction() const { return isSuperMan_ ? kSuperStraight : kStraight; }
    void flyStraight();
    void listenToModel();
    void listenTo(const char* event, void (Player::*answer)(int));

    Node* addLoop(const char* skeleton, const char* animation, int tag);
    Node* addShieldPicture(int tag);
    ProgressTimer* restartBar(Shield& shield, int tag, int frames);
    void hideShield(Shield& shield, int tag);
    void startHardessCycle();
    void stopHardessCycle();
    void fireBombBeam();
    void countSprintFrame();
    void endPauseReason(int reason);
    int fireBuffCap() const;
    int raisedFireLevel(int level) const;
    void changePlane(int planeId);
    void sendPvpAttack();
    void showLabel(cc::Spine*& label, const char* name, const char* skin);

    void dodge();
    void loseLife();
    void protectBriefly();
    void removeWeapons();
    void leaveSuperLooks();
    void decideAfterDeath();
    // The lives that a beginner gets for nothing after a death; 0 for everybody else.
    static int getFreeLives();

    int planeId_;
    int fireLevel_;
    bool preview_;
    int powerCompare_ = 0;
    int pendingActionId_ = -1;
    std::bitset<3> pauseReasons_;

    Wingman* leftWingman_ = nullptr;
    Wingman* rightWingman_ = nullptr;
    int leftWingmanId_ = -1;
    int rightWingmanId_ = -1;
    std::deque<Vec2> followTrail_;  // a frame's move each, which the wingmen have yet to make

    bool isSuperMan_ = false;
    bool superManEntering_ = false;
    bool isTransforming_ = false;
    bool transformOverPending_ = false;
    bool remainTimeRunning_ = false;
    int savedFireLevel_ = 0;  // comes back after the super form
    cc::AniPlayer* transformBG_ = nullptr;
    ProgressTimer* remainTimeBar_ = nullptr;

    Shield accShield_;
    Shield hardessShield_;
    bool restoreShieldOn_ = false;
    std::bitset<5> immunity_;
    int framesSinceDodge_ = 0;
    bool dodgeAllowed_ = true;
    bool dead_ = false;

    bool sprinting_ = false;
    int sprintWaves_ = 6;
    int sprintFrames_ = 0;
    int sprintFrameCounter_ = -1;  // -1 outside a sprint of a script

    cc::Spine* missSpine_ = nullptr;
    cc::Spine* maxSpine_ = nullptr;
    engine::Lifetime life_;
};

}  // namespace zok

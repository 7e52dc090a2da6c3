#pragma once

#include <vector>

#include "nodes/models/AttackMacros.h"
#include "nodes/models/Roster.h"
#include "nodes/models/Targets.h"
#include "zokCore/component/SingletonT.h"

namespace zok {

class Bullet;

// The battle's collision pass: once a frame each side's attackers meet the other side's
// attackables, and the plane's pick-up box meets the drops.
//
// It owns none of them; each leaves before it is destroyed or goes back to its pool. They may come
// and go from inside a hit: that takes effect after the pass.
class AttackManager : public cc::SingletonT<AttackManager> {
public:
    AttackManager();
    ~AttackManager();

    // --- who takes part

    void regiestAttacker(Attacker* attacker);
    void regiestAttackable(Attackable* target);
    void regiestBuffs(ShapeDelegate* drop);
    void removeAttacker(Attacker* attacker);
    void removeAttackable(Attackable* target);
    void removeBuffs(ShapeDelegate* drop);
    // For destructors: they also work when the manager itself has gone, at the end of the process.
    static void tryRemoveAttacker(Attacker* attacker);
    static void tryRemoveAttackable(Attackable* target);
    static void tryRemoveBuffs(ShapeDelegate* drop);
    // At once, even during the pass.
    void removePlayerAttackable(Attackable* target);
    // Forgets them all.
    void reset();

    const Roster<Attacker>& getPlayerAttackers() const { return playerAttackers_; }
    const Roster<Attacker>& getEnemyAttackers() const { return enemyAttackers_; }
    const Roster<Attackable>& getEnemyAttackables() const { return enemyAttackables_; }
    const Roster<ShapeDelegate>& getPickups() const { return pickups_; }

    // --- the pass

    // It runs on the battle clock, behind everything that is scheduled there by now.
    void startLoop();
    void pauseLoop();
    // It knows no other scheduler than the battle's.
    void setScheduler(Scheduler*) {}
    void update(float);

    // Brings a formation back in step: after `passes` more passes, once, the script counters of
    // every enemy are set to `frame`. 0 passes calls it off.
    void setFrameCount(int passes) { resyncFrames_ = passes; }
    void setTargetFrameCount(int frame) { resyncValue_ = frame; }

    // Gives each attacker its turn against the targets.
    void checkAttack(const Roster<Attacker>& attackers, const Roster<Attackable>& targets);
    void checkAttackabc(const Roster<Attacker>& attackers, const Roster<Attackable>& targets) {
        checkAttack(attackers, targets);
    }

    // --- the whole field at once

    // Bomb damage, wherever they are.
    void clearAllEnemys();
    void clearAllMonster();
    // Lasers and bullets that do no damage stay.
    void clearEnemyBullets(bool = true);
    void clearPlayerBullets();
    // Those of one enemy, with a spark where each was.
    void clearEmitterBullets(int objectId);

    // --- searches

    // The nearest part of the other side that can be hit, or null.
    Node* getNearestTarget(Attacker* attacker);
    Node* getNearestTarget(const Vec2& from, bool playerSide);
    // Whether the shape touches an enemy that can be hit.
    bool hasTarget(const b2PolygonShape* shape, const b2Transform& transform);

private:
    void updateList();
    void resynchronise();
    void collectPickups();
    template <class Filter>
    void bomb(Filter isMeant);
    static std::vector<Bullet*> findDamagingBullets(const Roster<Attacker>& attackers);

    bool running_ = false;
    int resyncCounter_ = 0;
    int resyncFrames_ = 0;
    int resyncValue_ = 0;
    Roster<Attacker> playerAttackers_;
    Roster<Attackable> enemyAttackables_;
    Roster<Attacker> enemyAttackers_;
    Roster<Attackable> playerAttackables_;
    Roster<ShapeDelegate> pickups_;
    std::vector<Attacker*> pendingAttackerRemovals_;
    std::vector<Attackable*> pendingAttackableRemovals_;
    std::vector<Attacker*> pendingAttackerAdditions_;
    std::vector<Attackable*> pendingAttackableAdditions_;

    // What the pass walks over; they keep their room from frame to frame.
    Targets targets_;
    std::vector<Attacker*> attackers_;
    std::vector<ShapeDelegate*> drops_;
};

}  // namespace zok

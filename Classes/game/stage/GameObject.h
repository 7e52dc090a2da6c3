#pragma once

#include <memory>

#include "game/bullet/BulletEmitterGroup.h"
#include "game/stage/StageObject.h"

namespace cc {
struct AINameContext;
template <class Context>
class AIMachineT;
}  // namespace cc

namespace zok {

class BuffItem;

// What every enemy is: an emitter group that stands for one object of the editor scene, is a target
// of the plane's fire and rams the plane. Its scripts move it. It ends below the window without a
// trace, or by its death with an explosion and drops. The battle layer owns it.
class GameObject : public BulletEmitterGroup, public Attacker {
public:
    static constexpr int kDepth = 2;  // in the battle layer

    GameObject(const BulletEmitterGroupM* record, const StageObject& object);
    ~GameObject() override;

    int getObjID() override { return object_.index(); }
    virtual bool isBoss() { return false; }

    // --- as a node

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;
    using Node::setPosition;
    void setPosition(Vec2 position) override;

    // --- what its AI asks and does. The hit points are the body's; 0 once that has gone.

    virtual int getCurHp();
    virtual int getMaxHp();
    virtual Vec2 getObjectPosition() { return getPosition(); }
    void activeEmitter(int slot) override;
    virtual void inActive(int slot);
    // Action -1 hides the body.
    virtual void changeEmitterAniplayer(int action);
    // All ten of them.
    virtual void changeScriptVariable(int value);

    // Builds the machine that its object names, if any.
    void refreshAI();
    void doAILogic();

    // --- ramming, with the shapes of its body

    bool isPlayerGroup() override { return false; }
    void getShapeAndTrans(int index, b2PolygonShape& shape, b2Transform& transform) override;
    void getAABB(int index, AABB& box) override;
    // So that a body never counts as a near miss.
    bool hasNearAttacked() override { return true; }
    bool onAttackedTarget(Attackable*, const Vec2&, const Vec2&) override { return false; }
    void attackLogic(const Targets& targets) override;

    // --- death, in this order

    int getBombCostHp(BulletEmitter* emitter) override { return emitter->getHp(); }
    void onDie() override;
    virtual void createDeadEffect(cc::AniPlayer* animation);
    void createDeadEffect() {}
    // Here the power-up, if it has one to leave.
    virtual void doDropLogic();
    // Takes it out of the battle.
    virtual void onDropEffectReady();
    // Tells the scene that its camera need not wait for it any longer.
    void clearLinkCamera();

protected:
    // So that its bullets can be told from those of others.
    void markBulletsAsOwn();
    void dropJewels();

    const StageObject& object_;  // the copy that it keeps as a group

private:
    void listenTo(const char* event, void (BulletEmitterGroup::*action)());
    void fillHitPoints();
    void leave();
    BuffItem* createPowerUp() const;

    bool moved_ = true;
    std::unique_ptr<cc::AIMachineT<cc::AINameContext>> machine_;
};

}  // namespace zok

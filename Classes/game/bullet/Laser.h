#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "game/bullet/BulletBase.h"

namespace zok {

// A beam: a child of its emitter that reaches to the first thing in its way and hurts that in every
// frame. Its picture runs along it by the y of its velocity. The seeking kind turns towards the
// nearest target and ends with its life; the other lasts as long as its emitter keeps it.
class Laser : public Node, public BulletBase {
public:
    static Laser* create(BulletEmitter* emitter);
    explicit Laser(BulletEmitter* emitter);
    ~Laser() override;

    void onEnter() override;
    void update(float) override;
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags) override;
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

    // The y of the battle at which the beam ends.
    int getBeamEndY() const { return beamEndY_; }
    // In its own space.
    float getBeamLength() const;

    void getShapeAndTrans(int index, b2PolygonShape& shape, b2Transform& transform) override;
    void getAABB(int index, AABB& box) override;
    float getPosX() override { return getPositionX(); }
    float getPosY() override { return getPositionY(); }
    Vec2 getSearchOrigin() override { return getBattleOrigin(); }
    bool hasLeftPlay() override { return !isInRunningTree(); }
    int getAttack() override;
    void attackLogic(const Targets& targets) override;
    bool onAttackedTarget(Attackable* target, const Vec2& point, const Vec2& normal) override;
    bool attackBy(Attacker* attacker, const b2PolygonShape& shape, const b2Transform& transform,
                  bool bomb) override;
    void onDie(const Vec2& position, int rotation) override;

private:
    Vec2 getBattleOrigin() const;
    bool seeks() const;
    void reachFar();
    void addEndEffects();
    void findTargetsInTheWay(const Targets& targets, const Bounds& reach);

    RefPtr<Texture> texture_;
    Size pictureSize_;
    float scrollOffset_ = 0;
    int beamEndY_ = 0;
    Node* effectNode_ = nullptr;  // a child, at the end of the beam
    int frameCount_ = 0;
    std::vector<size_t> inTheWay_;  // the targets near the beam in this pass
};

}  // namespace zok

#pragma once

#include <vector>

#include "engine/draw/Sprite.h"
#include "game/bullet/BulletBase.h"

namespace zok {

class BulletImageInfo;
struct ParticleInfo;

// A bullet that is a picture, with a box and the particle effects that fly along. How it moves is
// up to `SpecialBullet` and `Missile`.
//
// Its pool owns it. An emitter takes it, calls `initWith`, places and schedules it and adds it to
// the scene; a hit, the end of its life or the edge of the screen sends it back.
class Bullet : public Sprite, public BulletBase {
public:
    // The pool types.
    static constexpr int kPlain = 0;
    static constexpr int kMissile = 1;
    static constexpr int kSpecial = 2;

    static Bullet* create();
    explicit Bullet(int poolType = kPlain);
    ~Bullet() override;
    int getPoolType() const { return poolType_; }

    // --- being fired

    // Nothing of its last flight is left afterwards. It runs on the battle clock.
    virtual void initWith(SpriteFrame* frame, BulletEmitter* emitter);
    // Once it has its place, its rotation and its speed.
    virtual void calculateStatics() {}
    void setLockPoint(Vec2 point) override;
    void onEnter() override;
    // The vector of length 1 along a rotation.
    static Vec2 directionOf(float degrees);

    using Sprite::setPosition;
    using Sprite::setScale;
    void setPosition(Vec2 position) override;
    void setRotation(float degrees) override;
    void setScale(float scale) override;
    void setScaleX(float scale) override;
    void setScaleY(float scale) override;

    // --- hitting and being hit; it has one box for both

    void getShapeAndTrans(int index, b2PolygonShape& shape, b2Transform& transform) override;
    void getAABB(int index, AABB& box) override;
    float getPosX() override { return getPositionX(); }
    float getPosY() override { return getPositionY(); }
    Vec2 getSearchOrigin() override { return getPosition(); }
    bool hasLeftPlay() override { return !isInRunningTree(); }
    void attackLogic(const Targets& targets) override;
    bool onAttackedTarget(Attackable* target, const Vec2& point, const Vec2& normal) override;
    bool attackBy(Attacker* attacker, const b2PolygonShape& shape, const b2Transform& transform,
                  bool bomb) override;

    // --- its end

    // With its death effects.
    void onDie(const Vec2& position, int rotation) override;
    // Without them: out of the scene and back to its pool.
    void vanish();
    void clearLinkedEffects();
    // Back to its pool, and out of the collision pass.
    virtual void recover();
    // Its pool forgets it.
    virtual void removeBullet();

protected:
    // Shows the picture of a bullet image that has no animation.
    virtual void showStill(BulletImageInfo& image);
    // Null when it wears the emitter's own picture.
    BulletImageInfo* getImage() const;
    // With its death effects, where it is and as it is turned.
    void explode() { onDie(getPosition(), static_cast<int>(getRotation())); }
    // The rotation that makes it point along `way`, from 180 to 540.
    static float headingOf(Vec2 way);

    int frameCount_ = 0;
    Vec2 direction_;
    bool slowed_ = false;  // by a hit in this frame

private:
    struct LinkedEffect {
        RefPtr<ParticleSystem> system;
        const ParticleInfo* info;
    };

    void resetLook();
    void dress(SpriteFrame* frame);
    void refreshShape();
    void attachLinkedEffects();

    bool shapeDirty_ = true;
    bool rotationDirty_ = true;
    float reach_ = 0;  // no corner of the box is further from the position, however it is turned
    std::vector<LinkedEffect> linkedEffects_;
    Rect shapeRect_;  // before scaling; the origin is the box's centre
    Vec2 boxCentre_;
    Size boxHalf_;
    b2Rot turn_;
    Node* bulletEnv_ = nullptr;  // where linked effects go; only while it is being fired
    int poolType_;
};

}  // namespace zok

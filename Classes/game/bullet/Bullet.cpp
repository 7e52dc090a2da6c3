/*
 * Dresses pooled bullets, keeps their hit box and linked particles in step with them and sends
 * them back to the pool. `initWith` clears the last flight and picks the picture and the unscaled
 * box; entering the scene then fixes the direction and attaches the particles. The setters only
 * mark the box or the rotation as changed, and the collision code recomputes them when it needs
 * them. Both `onDie` and `vanish` take the effects and the node out of the scene before the bullet
 * is recovered.
 */
#include "game/bullet/Bullet.h"

#include "Static/PoolManager.h"
#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/particle/ParticleSystem.h"
#include "game/bullet/BulletEmitter.h"
#include "game/layer/GameManager.h"
#include "nodes/models/ParticleLinker.h"
#include "nodes/models/ShapeManager.h"
#include "nodes/models/Targets.h"

namespace zok {

Bullet* Bullet::create() {
    return engine::create<Bullet>();
}

Bullet::Bullet(int poolType) : turn_(0), poolType_(poolType) {}

Bullet::~Bullet() = default;

// --- being fired

void Bullet::initWith(SpriteFrame* frame, BulletEmitter* emitter) {
    // One that was taken back by force may still hang in its last battle.
    removeFromParent();
    // Stops what the last flight left running, such as the endless frame animation, which would
    // otherwise compete with the next one.
    cleanup();
    battleClock().registerNodeUseCustomSchedulerAndActionManager(this);

    // Sets `record_`, which `dress` reads for the picture, the box and the blending.
    BulletBase::initWith(emitter);
    bulletEnv_ = emitter->getBulletEnv();
    frameCount_ = 0;
    slowed_ = false;
    resetLook();
    dress(frame);
}

// Undoes what an emitter's tint and effects did to it.
void Bullet::resetLook() {
    removeAllChildren();
    setColor(Color3B());
    setOpacity(255);
    setVisible(true);
    // This also marks the shape as dirty, which is how the box that `dress` picks next gets into
    // `boxCentre_` and `boxHalf_`.
    setScale(1);
    setRotation3D({});
}

void Bullet::dress(SpriteFrame* frame) {
    BulletImageInfo* image = getImage();
    if (!image) {
        if (!initWithSpriteFrame(frame)) Sprite::init();
        // The shape size is doubled because `refreshShape` halves it again: 10 x 4 is stored as 20
        // x 8 and gives half sides of 10 and 4 at scale 1. The box is centred on the position.
        shapeRect_ = Rect({}, the<ShapeManager>().getShapeSize(frame, record_->bulletImage) * 2);
    } else if (Animation* animation = image->animation.get()) {
        initWithSpriteFrame(animation->getFrames().front().get());
        runAction(RepeatForever::create(Animate::create(animation)));
        shapeRect_ = image->rect;
    } else {
        showStill(*image);
        shapeRect_ = image->rect;
    }
    if (record_->has(BulletEmitterM::kAdditive)) setBlendFunc(BlendFunc::kAdditive);
}

void Bullet::showStill(BulletImageInfo& image) {
    if (!initWithTexture(image.getTexture())) Sprite::init();
}

BulletImageInfo* Bullet::getImage() const {
    const int id = record_->bulletImageId;
    return id >= 1 ? the<ShapeManager>().getBulletImageInfo(id) : nullptr;
}

void Bullet::setLockPoint(Vec2 point) {
    BulletBase::setLockPoint(point);
    // The heading is taken from where the bullet is now, so it needs its place first.
    angle_ = headingOf(point - getPosition());
    setRotation(angle_);
}

void Bullet::onEnter() {
    BulletBase::onEnter();
    Sprite::onEnter();
    // The direction is read once, on entering, so the rotation has to be set before the bullet is
    // added to the scene.
    direction_ = directionOf(getRotation());
    // A bullet that enters again without having vanished would otherwise carry its effects twice.
    clearLinkedEffects();
    attachLinkedEffects();
}

void Bullet::attachLinkedEffects() {
    // The emitter's node is used for one entry only and then forgotten, so no pointer to it
    // lingers; a later entry falls back to the parent.
    Node* env = bulletEnv_ ? std::exchange(bulletEnv_, nullptr) : getParent();
    for (const ParticleInfo& link :
         the<ParticleLinker>().getLinkedBulletParticles(record_->index)) {
        ParticleSystem* system = the<ParticlePoolManager>().getParticleSystem(link.shelf);
        if (!system) continue;
        system->setPosition(getPosition() + link.position);
        env->addChild(system, bulletZ_);
        // Keeps the address of the linker's own entry, which must stay in place for as long as the
        // effect is linked.
        linkedEffects_.push_back({system, &link});
    }
}

// --- place

void Bullet::setPosition(Vec2 position) {
    Sprite::setPosition(position);
    // The effects are not children of the bullet, so they have to be moved along here. Their
    // offset does not turn with the bullet.
    for (const auto& [system, link] : linkedEffects_)
        system->setPosition(position + link->position);
}

void Bullet::setRotation(float degrees) {
    Sprite::setRotation(degrees);
    rotationDirty_ = true;
}

void Bullet::setScale(float scale) {
    Sprite::setScale(scale);
    shapeDirty_ = true;
}

void Bullet::setScaleX(float scale) {
    Sprite::setScaleX(scale);
    shapeDirty_ = true;
}

void Bullet::setScaleY(float scale) {
    Sprite::setScaleY(scale);
    shapeDirty_ = true;
}

float Bullet::headingOf(Vec2 way) {
    // Rotations run clockwise and angles counterclockwise, hence the minus sign. Straight up is an
    // angle of 90 and gives 270, which `directionOf` turns back into (0, 1).
    return way.angle() * -kRadiansToDegrees + 360;
}

Vec2 Bullet::directionOf(float degrees) {
    const double radians = degrees * -kDegreesToRadians;
    return {static_cast<float>(std::cos(radians)), static_cast<float>(std::sin(radians))};
}

// --- hitting and being hit

void Bullet::refreshShape() {
    if (!shapeDirty_) return;
    shapeDirty_ = false;
    // A mirrored bullet has a negative scale, but a box needs positive sides.
    const float x = std::abs(getScaleX()), y = std::abs(getScaleY());
    boxCentre_ = {x * shapeRect_.origin.x, y * shapeRect_.origin.y};
    boxHalf_ = {x * shapeRect_.size.width / 2, y * shapeRect_.size.height / 2};
    // The distance to the centre plus half the diagonal bounds the box at any rotation. With the
    // centre at (6, 0) and half sides of 20 and 8 that is 6 + 21.5, plus the skin.
    reach_ = boxCentre_.length() + Vec2(boxHalf_.width, boxHalf_.height).length() + Bounds::kSkin;
}

void Bullet::getShapeAndTrans(int, b2PolygonShape& shape, b2Transform& transform) {
    refreshShape();
    shape.SetAsBox(boxHalf_.width, boxHalf_.height, {boxCentre_.x, boxCentre_.y}, 0);
    // The sine and cosine are worked out again only after the rotation has changed.
    if (std::exchange(rotationDirty_, false)) turn_.Set(getRotation() * -kDegreesToRadians);
    transform = b2Transform({getPositionX(), getPositionY()}, turn_);
}

void Bullet::getAABB(int, AABB& box) {
    const Vec2 centre = getPosition() + boxCentre_;
    box = {{centre.x - boxHalf_.width, centre.y - boxHalf_.height, 0},
           {centre.x + boxHalf_.width, centre.y + boxHalf_.height, 0}};
}

void Bullet::attackLogic(const Targets& targets) {
    // Nearly all bullets are near nothing, and need no polygon.
    refreshShape();
    const auto [x, y] = getPosition();
    // A result equal to the size means that no target is near.
    if (targets.findNear({x - reach_, y - reach_, x + reach_, y + reach_}) == targets.size())
        return;
    Attacker::attackLogic(targets);
}

bool Bullet::onAttackedTarget(Attackable* target, const Vec2& point, const Vec2& normal) {
    // Set before the base call, which may end the bullet and send it back to its pool.
    if (record_->bulletKind == BulletEmitterM::kSlowedByHits) slowed_ = true;
    return BulletBase::onAttackedTarget(target, point, normal);
}

bool Bullet::attackBy(Attacker* attacker, const b2PolygonShape& shape, const b2Transform& transform,
                      bool bomb) {
    // Only `kShootable` makes the loss of all life fatal here. A bullet that has just
    // `kShootableWhileDurable` flies on, and can no longer be hit.
    return takeHit(attacker, shape, transform, bomb, BulletEmitterM::kShootable);
}

// --- its end

void Bullet::onDie(const Vec2& position, int rotation) {
    // The effects read the bullet's record, side and attack, so they come before it goes back to
    // the pool.
    showDieEffects(position, rotation);
    vanish();
}

void Bullet::vanish() {
    clearLinkedEffects();
    removeFromParent();
    recover();
}

void Bullet::clearLinkedEffects() {
    for (const auto& [system, link] : linkedEffects_) {
        // The entry remembers which shelf the system came from. The reference in the list keeps
        // the system alive until the list is cleared.
        the<ParticlePoolManager>().recoverParticleSystem(link->shelf, system.get());
        system->unscheduleUpdate();
        system->resetSystem();
        system->removeFromParentAndCleanup(false);
    }
    linkedEffects_.clear();
}

void Bullet::recover() {
    the<BulletPoolManager>().recoverBullet(this);
    leaveCollisionPass();
}

void Bullet::removeBullet() {
    the<BulletPoolManager>().removeBullet(this);
}

}  // namespace zok

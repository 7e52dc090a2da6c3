#include "game/bullet/Missile.h"

#include "Static/PoolManager.h"
#include "core/Tools.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/scene/Scheduler.h"
#include "game/bullet/BulletEmitter.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/ShapeManager.h"

namespace zok {

namespace {

constexpr float kChaseDelay = 0.7f;  // seconds
// Where it flies when there is no target: beyond the top of the design's height.
constexpr float kAimlessY = 952;
// The control points of the curve.
constexpr float kSwingOut = 240;
constexpr float kSwingUpwards = 360;
constexpr float kSwingDownwards = -120;

constexpr const char* kFaceTimer = "face";
constexpr const char* kChaseTimer = "chase";

}  // namespace

Missile* Missile::create() {
    return engine::create<Missile>();
}

// --- the launch

void Missile::initWith(SpriteFrame* frame, BulletEmitter* emitter) {
    Bullet::initWith(frame, emitter);
    dropTarget();
    const float offsetAngle = emitter->getProp(0, BulletEmitter::kOffsetAngle);
    swingsLeft_ = offsetAngle > 90 && offsetAngle < 270;
}

void Missile::moveToTarget() {
    target_ = the<AttackManager>().getNearestTarget(this);
    prey_ = dynamic_cast<Attackable*>(target_.get());
    chases_ = bool(target_);
    if (chases_) {
        schedule(
            kChaseTimer, [this](float dt) { updateRotationAndPos(dt); }, 0, Scheduler::kForever,
            kChaseDelay);
    }
    const Vec2 goal =
        chases_ ? GameLayer::getBattlePoint(*target_) : Vec2(getPositionX(), kAimlessY);
    flyCurve(goal - getPosition());

    previousPosition_ = getPosition();
    facesItsWay_ = true;
    schedule(kFaceTimer, [this](float dt) { updateRotation(dt); });
}

void Missile::flyCurve(Vec2 way) {
    const float side = swingsLeft_ ? -kSwingOut : kSwingOut;
    const float height = way.y > 0 ? kSwingUpwards : kSwingDownwards;
    const float seconds = (speed_ > 0 ? way.length() / speed_ / 60 : 0) + kChaseDelay;
    runAction(Sequence::create({BezierBy::create(seconds, {side, -height}, {side, height}, way),
                                CallFunc::create([this] { endCurve(); })}));
}

void Missile::endCurve() {
    // One without a time limit counts as dead and chases on; without a chase it would hang here.
    if (!hasDie() || (life_ == kNoTimeLimit && !chases_)) explode();
}

// --- a frame

void Missile::update(float) {
    if (isOlderThanItsLife(++frameCount_)) return explode();
    if (the<ShapeManager>().checkOutScreen512(getPosition())) vanish();
}

void Missile::updateRotation(float) {
    const Vec2 way = getPosition() - std::exchange(previousPosition_, getPosition());
    if (way != Vec2()) setRotation(headingOf(way));
}

void Missile::updateRotationAndPos(float) {
    if (prey_ && prey_->hasDie()) dropTarget();
    if (prey_) {
        if (std::exchange(facesItsWay_, false)) unschedule(kFaceTimer);
        setRotation(headingOf(GameLayer::getBattlePoint(*target_) - getPosition()));
    }
    setPosition(getPosition() + Tools::angleSpeed2CoorSpeed(int(getRotation()), int(speed_)));
}

// --- its end

bool Missile::attackBy(Attacker* attacker, const b2PolygonShape& shape,
                       const b2Transform& transform, bool bomb) {
    return takeHit(attacker, shape, transform, bomb, BulletEmitterM::kShootableWhileDurable);
}

void Missile::recover() {
    dropTarget();
    the<MissilePoolManager>().recoverMissile(this);
    leaveCollisionPass();
}

void Missile::removeBullet() {
    the<MissilePoolManager>().removeMissile(this);
}

// It may be the last to hold the target, and end in the middle of the collision pass, which still
// looks at it: so the target lives to the end of the frame.
void Missile::dropTarget() {
    prey_ = nullptr;
    if (!target_) return;
    target_->retain();
    target_->autorelease();
    target_ = nullptr;
}

}  // namespace zok

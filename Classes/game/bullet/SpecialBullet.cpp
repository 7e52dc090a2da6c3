/*
 * Flies a bullet frame by frame and decides when it leaves. Being fired copies the image's
 * movement settings, calculateStatics() turns them into a circle step, and each update() then
 * checks the life, steps the speed, moves in one of several ways and looks at the screen's edges.
 * `velocity_` is `direction_` times `speed_`, so a change to either has to renew it. `slowed_`
 * lasts one frame: moving reads it, and it is cleared straight after.
 */
#include "game/bullet/SpecialBullet.h"

#include "core/Tools.h"
#include "game/bullet/BulletEmitterM.h"
#include "game/layer/GameLayer.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/Player.h"
#include "nodes/models/ShapeManager.h"

namespace zok {

namespace {

constexpr float kSlowedShare = 0.2f;
// Bullets that home or wait for a target fly straight until this frame.
constexpr int kSeekingFrame = 20;
constexpr float kHomingTurn = 0.08f;
// A plane that is this near shakes a homing bullet off by moving more than `kDodge` in a frame.
constexpr float kDodgeRange = 130;
constexpr float kDodge = 10;

// Both are one step below what they stand for; the circles of the design data are made for them.
constexpr float kHalfTurn = 3.1415925f;
constexpr float kWholeTurn = 6.283185f;

// By the circling direction of a bullet image.
constexpr struct {
    int speedSign;
    int circleSign;
} kCircleDirections[] = {{1, 1}, {1, -1}, {-1, 1}, {-1, -1}};

// The sign flips because a node's rotation runs clockwise and the angle of a vector anticlockwise:
// the way (0, 1) gives -90.
float rotationOf(Vec2 way) {
    return way.angle() * -kRadiansToDegrees;
}

}  // namespace

SpecialBullet* SpecialBullet::create() {
    return engine::create<SpecialBullet>();
}

SpecialBullet::SpecialBullet() : Bullet(kSpecial), screen_(the<ShapeManager>()) {}

// --- being fired

void SpecialBullet::initWith(SpriteFrame* frame, BulletEmitter* emitter) {
    Bullet::initWith(frame, emitter);
    // The values of plain flight, which stand when the bullet has no image.
    firstHomingFrame_ = homing_ = true;
    circling_ = nearPlane_ = false;
    circleRadius_ = circleSpeed_ = 0;
    circleSign_ = -1;
    edgeBounces_ = hitBounces_ = 0;
    if (const BulletImageInfo* image = getImage()) takeMovementFrom(*image);
}

void SpecialBullet::showStill(BulletImageInfo& image) {
    if (!initWithSpriteFrame(image.getFrame())) Sprite::init();
}

void SpecialBullet::takeMovementFrom(const BulletImageInfo& image) {
    edgeBounces_ = image.edgeBounces;
    hitBounces_ = image.hitBounces;
    bottomBounce_ = image.bottomBounce;
    circling_ = image.circling;
    circleRadius_ = float(image.circleRadius);
    // The cast makes a negative direction huge, so one test catches both ends. An unknown
    // direction leaves the circle speed at 0, and the bullet then flies straight on although
    // `circling_` is set.
    if (size_t(image.circleDirection) >= std::size(kCircleDirections)) return;
    const auto& direction = kCircleDirections[image.circleDirection];
    circleSpeed_ = float(image.circleSpeed * direction.speedSign);
    circleSign_ = direction.circleSign;
}

// Needs the final rotation, which gives the phase to start from. With radius 50, speed 10 and sign
// 1 the circumference is about 314, a frame makes 0.032 turns, and the step is -0.2 radians. A
// radius of 0 gives no turns instead of a division by zero.
void SpecialBullet::calculateStatics() {
    if (!circling_) return;
    const float circumference = circleRadius_ * kWholeTurn;
    const float turns = circumference != 0 ? circleSpeed_ / circumference : 0;
    circlePhase_ = (180 - getRotation()) * kDegreesToRadians;
    setCircleStep(turns * 2 * -kHalfTurn * float(circleSign_));
}

// Step and chord must change together. The chord leads from the circle's point at angle 0 to the
// one at `radians`: for radius 50 and 0.2 it is about (-1, 9.9).
void SpecialBullet::setCircleStep(float radians) {
    circleStep_ = radians;
    chord_ = {circleRadius_ * std::cos(radians) - circleRadius_, circleRadius_ * std::sin(radians)};
}

// --- a frame

void SpecialBullet::update(float) {
    if (isOlderThanItsLife(++frameCount_)) return explode();
    stepSpeed();
    move();
    slowed_ = false;
    meetEdges();
}

void SpecialBullet::stepSpeed() {
    const int every = record_->speedStepFrames;
    const float end = record_->endSpeed;
    if (every == 0 || speed_ == end || frameCount_ % every != 0) return;
    const float stepped = speed_ + record_->speedStep;
    // Cut off at the end speed, so that the equality test above can stop the steps. From 4 towards
    // 6 by 1.5 it goes 5.5, then 6.
    speed_ = speed_ < end ? std::min(stepped, end) : std::max(stepped, end);
    velocity_ = direction_ * speed_;
}

void SpecialBullet::move() {
    if (circling_) return circle();
    // Angle and speed are cut to whole numbers here, so a speed of 4.7 moves it by 4.
    if (locked_) {
        return setPosition(getPosition() + Tools::angleSpeed2CoorSpeed(int(angle_), int(speed_)));
    }
    if (frameCount_ >= kSeekingFrame) {
        const int kind = record_->bulletKind;
        if (!playerGroup_ && kind == BulletEmitterM::kHomingOnPlane) return homeOnPlane();
        if (playerGroup_ && kind == BulletEmitterM::kLockedLater) return lockOnNearestTarget();
    }
    setPosition(getPosition() + (slowed_ ? velocity_ * kSlowedShare : velocity_));
}

// Only the way onward is slowed, not the circle. The image faces the sum of both, so its rotation
// differs from `direction_`.
void SpecialBullet::circle() {
    const Vec2 onward = direction_ * speed_ * (slowed_ ? kSlowedShare : 1);
    const Vec2 way = onward + doRotateLogic();
    setRotation(rotationOf(way));
    setPosition(getPosition() + way);
}

Vec2 SpecialBullet::doRotateLogic() {
    const Vec2 way = chord_.rotated(circlePhase_);
    circlePhase_ += circleStep_;
    return way;
}

// It stands still while it looks.
void SpecialBullet::lockOnNearestTarget() {
    // Without a target nothing changes, and the next frame asks again.
    if (const Node* target = the<AttackManager>().getNearestTarget(this)) {
        setLockPoint(GameLayer::getBattlePoint(*target));
    }
}

// --- homing

void SpecialBullet::homeOnPlane() {
    Player* plane = GameLayer::currentPlayer();
    if (!plane || plane->hasDie()) {
        // Read anew in each frame without a living plane. `homing_` is left alone, so the bullet
        // can home again later.
        setRotation(float(BulletEmitterM::getRandomMiddle(record_->angleExpr)));
    } else if (homing_) {
        const Vec2 target = GameLayer::getBattlePoint(*plane);
        homing_ = keepsHoming(target, getPosition());
        // changeRotation() also moves the bullet, so the step below must not follow.
        if (homing_) return changeRotation(this, headingOf(target - getPosition()), kHomingTurn);
    }
    setPosition(getPosition() + angleSpeed2CoorSpeed(getRotation(), speed_));
}

// Not once it has passed the plane, nor when the plane has dodged it at close range.
bool SpecialBullet::keepsHoming(Vec2 plane, Vec2 own) {
    // In the first homing frame there is no earlier position, so the plane counts as unmoved.
    if (std::exchange(firstHomingFrame_, false)) lastPlanePos_ = plane;
    const Vec2 moved = plane - std::exchange(lastPlanePos_, plane);
    if (plane.y >= own.y) return false;
    if (nearPlane_ && (std::abs(moved.x) > kDodge || std::abs(moved.y) > kDodge)) return false;
    const Vec2 gap = plane - own;
    // Compared as squares: a gap of (50, -100) gives 12500, less than 16900, and is near. The
    // dodge test reads this one frame later.
    nearPlane_ = gap.dot(gap) < kDodgeRange * kDodgeRange;
    return true;
}

void SpecialBullet::changeRotation(Node* node, float target, float factor) const {
    float turn = std::fmod(target - node->getRotation(), 360.0f);
    if (turn > 180) turn -= 360;
    if (turn < -180) turn += 360;
    node->setRotation(node->getRotation() + turn * factor);
    node->setPosition(node->getPosition() + angleSpeed2CoorSpeed(node->getRotation(), speed_));
}

Vec2 SpecialBullet::angleSpeed2CoorSpeed(float angle, float speed) {
    return directionOf(angle) * speed;
}

// --- edges and bounces

void SpecialBullet::meetEdges() {
    // Once the last bounce is spent, the ordinary rules for leaving apply.
    if (edgeBounces_ >= 1) return bounceOffEdges();

    const int kind = record_->bulletKind;
    const bool outside = kind == BulletEmitterM::kSlowedByHits
                             ? screen_.specialScreen(getPosition())
                             : screen_.checkOutScreen(getPosition());
    if (!outside) return;
    if (kind == BulletEmitterM::kBurstingAtEdge) return explode();
    vanish();
}

void SpecialBullet::bounceOffEdges() {
    Vec2 normal = screen_.getScreenPos(getPosition());
    if (normal == Vec2()) return;
    // Below an open bottom it uses its bounces up without turning, and then leaves.
    if (!bottomBounce_ && normal.y == 1) normal.y = 0;
    doBounceLogicN(normal);
    --edgeBounces_;
}

bool SpecialBullet::onAttackedTarget(Attackable* target, const Vec2& point, const Vec2& normal) {
    // The base class handles the hit whether or not the bullet bounces. The sign of the normal
    // does not matter, since it enters the reflection twice.
    if (hitBounces_ > 0) {
        --hitBounces_;
        doBounceLogicN(-normal);
    }
    return Bullet::onAttackedTarget(target, point, normal);
}

// Mirrors the heading: (0.6, -0.8) on a normal of (0, 2) becomes (0.6, 0.8). A circling bullet
// starts from the heading it shows, and from then on circles the other way round.
void SpecialBullet::doBounceLogicN(const Vec2& normal) {
    const Vec2 unit = normal.normalized();
    const Vec2 incoming = circling_ ? directionOf(getRotation()) : direction_;
    direction_ = incoming - unit * (2 * incoming.dot(unit));
    velocity_ = direction_ * speed_;
    if (circling_) setCircleStep(-circleStep_);
    setRotation(rotationOf(direction_));
}

}  // namespace zok

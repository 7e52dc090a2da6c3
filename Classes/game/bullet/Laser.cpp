/*
 * Keeps a beam's end up to date and draws the beam up to it. Each collision pass starts with the
 * end far away, offers the hit to the targets from the lowest up, and lets onAttackedTarget pull
 * the end back to the point of the hit. The length for the drawing and the end effects is derived
 * from that end, so both follow the last pass. Only the seeking kind schedules update, which turns
 * it and counts its life.
 */
#include "game/bullet/Laser.h"

#include "core/Tools.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"
#include "game/bullet/BulletEmitterM.h"
#include "game/layer/GameLayer.h"
#include "game/layer/GameManager.h"
#include "nodes/models/AttackManager.h"
#include "nodes/models/HeroParticles.h"
#include "zokCore/component/extension/particle/Particle.h"

namespace zok {

namespace {

// It hurts in every frame.
constexpr int kAttackDivisor = 5;
// The rotation inside its emitter at which it points where that fires.
constexpr float kAhead = 90;
// Degrees to either side of straight up; for a target further round the beam points ahead.
constexpr float kTurnLimit = 70;
// A beam that lies flat never comes to its end line; this keeps its length finite.
constexpr float kFlattest = 0.01f;

// A stretch of the beam; `v` counts pictures from the top of the texture.
engine::Quad makePiece(float halfWidth, float bottom, float bottomV, float top, float topV) {
    const Color4B white(255, 255, 255, 255);
    return {{-halfWidth, bottom, 0, white, 0, bottomV},
            {halfWidth, bottom, 0, white, 1, bottomV},
            {-halfWidth, top, 0, white, 0, topV},
            {halfWidth, top, 0, white, 1, topV}};
}

}  // namespace

Laser* Laser::create(BulletEmitter* emitter) {
    return engine::autoreleased(new Laser(emitter));
}

Laser::Laser(BulletEmitter* emitter)
    : BulletBase(emitter), texture_(TextureCache::get().addImage(record_->bulletImage)) {
    battleClock().registerNodeUseCustomSchedulerAndActionManager(this);
    if (texture_) {
        // The middle piece in draw covers several pictures with one quad, its v going beyond 1, so
        // the texture has to repeat along the beam but not across it.
        texture_->setRepeat(false, true);
        pictureSize_ = texture_->getContentSize();
    }
    // Gives the beam a length before its first collision pass.
    reachFar();
}

Laser::~Laser() = default;

void Laser::onEnter() {
    BulletBase::onEnter();
    Node::onEnter();
    // Entering the scene a second time must not add the effects again.
    if (!effectNode_ && !record_->bulletDieEffects.empty()) addEndEffects();
    if (seeks()) scheduleUpdate();
}

void Laser::addEndEffects() {
    effectNode_ = Node::create();
    // Out of sight until the first pass has found the end.
    effectNode_->setPosition(0, getBeamLength());
    addChild(effectNode_);
    for (const int effect : record_->bulletDieEffects) {
        for (const std::string& file :
             HeroParticles::getParticles(effect - BulletEmitterM::kParticleEffectBase)) {
            ParticleSystem* system = cc::Particle::create(file);
            system->setAutoRemoveOnFinish(true);
            effectNode_->addChild(system);
        }
    }
}

bool Laser::seeks() const {
    return record_->bulletKind == BulletEmitterM::kTurningLaser;
}

void Laser::reachFar() {
    // A window 854 high puts the end at 1708, beyond the upper edge.
    beamEndY_ = static_cast<int>(2 * Director::get().getWinSize().height);
}

void Laser::update(float) {
    if (isOlderThanItsLife(++frameCount_)) return onDie(getPosition(), 0);

    const Node* target = the<AttackManager>().getNearestTarget(this);
    if (!target) {
        reachFar();
        return setRotation(kAhead);
    }
    const Vec2 way = GameLayer::getBattlePoint(*target) - getBattleOrigin();
    // With x before y the angle is measured from straight up, positive to the right: a target at
    // (100, 100) from the origin gives 45, and so a rotation of 135.
    const float turn = std::atan2(way.x, way.y) * kRadiansToDegrees;
    setRotation(std::abs(turn) < kTurnLimit ? kAhead + turn : kAhead);
}

void Laser::onDie(const Vec2&, int) {
    removeFromParent();
    leaveCollisionPass();
}

// --- hitting and being hit

Vec2 Laser::getBattleOrigin() const {
    return GameLayer::getBattlePoint(*this);
}

int Laser::getAttack() {
    // The result is cut to a whole number: an attack of 12 gives 2 per frame, and one below 5
    // gives 0.
    return attack_ / kAttackDivisor;
}

void Laser::getShapeAndTrans(int, b2PolygonShape& shape, b2Transform& transform) {
    const Vec2 origin = getBattleOrigin();
    const auto end = float(beamEndY_);
    // SetAsBox takes half sizes. For a player's beam from 100 to 1700 the half height is 800.
    // Otherwise it is the height of the origin, which with the centre at 0 covers everything from
    // the origin down past the lower edge.
    shape.SetAsBox(pictureSize_.width * getScaleX() / 2,
                   playerGroup_ ? (end - origin.y) / 2 : origin.y);

    float centreY = origin.y;
    // The transform turns the box around its centre, so a seeking beam keeps the centre at its
    // origin to pivot there. A player's straight beam gets the middle of its stretch, moved up by
    // 10: from 100 to 1700 that is 910.
    if (!seeks()) centreY = playerGroup_ ? (origin.y + end + 20) / 2 : 0;
    transform.Set({origin.x, centreY}, Tools::getGlobalRotation(this) * -kDegreesToRadians);
}

void Laser::getAABB(int, AABB& box) {
    const Vec2 origin = getBattleOrigin();
    const Vec2 half(pictureSize_.width * getScaleX() / 2, (float(beamEndY_) - origin.y) / 2);
    box = {{origin.x - half.x, origin.y - half.y, 0}, {origin.x + half.x, origin.y + half.y, 0}};
}

void Laser::attackLogic(const Targets& targets) {
    // A player's box is built from the end, so the end of the last pass has to go first; otherwise
    // a beam once shortened could not reach out again when its target is gone.
    reachFar();
    b2PolygonShape shape;
    b2Transform transform;
    getShapeAndTrans(kAttackShape, shape, transform);
    Bounds reach;
    reach.add(shape, transform);
    findTargetsInTheWay(targets, reach);

    for (const size_t i : inTheWay_) {
        // A hit may take the laser itself out of the scene, after which it must hurt nothing more.
        if (hasLeftPlay()) break;
        if (!targets[i]->canBeAttackBy()) continue;
        // A target that returns false does not stop the beam, and the next one up gets its turn.
        // The first that returns true ends the search.
        if (!targets[i]->attackBy(this, shape, transform, false)) continue;
        targets.measure(i);
        break;
    }
    // Done after the loop because only now is the end of this pass known.
    if (effectNode_) effectNode_->setPosition(0, getBeamLength());
}

// The lowest first. The box of a seeking beam reaches backwards too, where it must not hit.
void Laser::findTargetsInTheWay(const Targets& targets, const Bounds& reach) {
    const float lowest = seeks() ? getBattleOrigin().y : -Bounds::kFar;
    // A member, emptied and refilled, so that its memory is reused from pass to pass.
    inTheWay_.clear();
    for (size_t i = targets.findNear(reach); i < targets.size();
         i = targets.findNear(reach, i + 1)) {
        if (targets[i]->getPosY() >= lowest) inTheWay_.push_back(i);
    }
    std::sort(inTheWay_.begin(), inTheWay_.end(), [&](size_t a, size_t b) {
        // Equal heights are settled by the index, which keeps the order definite.
        return std::pair(targets[a]->getPosY(), a) < std::pair(targets[b]->getPosY(), b);
    });
}

bool Laser::onAttackedTarget(Attackable*, const Vec2& point, const Vec2&) {
    // A hit can only shorten the beam: with the end at 700, a point at 900 changes nothing.
    if (point.y <= float(beamEndY_)) beamEndY_ = static_cast<int>(point.y);
    return false;
}

bool Laser::attackBy(Attacker* attacker, const b2PolygonShape& shape, const b2Transform& transform,
                     bool bomb) {
    return takeHit(attacker, shape, transform, bomb, BulletEmitterM::kShootableWhileDurable);
}

// --- drawing

float Laser::getBeamLength() const {
    const float rise = std::trunc(float(beamEndY_) - getBattleOrigin().y);
    // The end is a height, so a leaning beam has to be longer than its rise. Turned by 30 degrees
    // with a rise of 300, the sine of -60 gives 0.866 and a length of about 346; a global scale of
    // 2 halves that to 173.
    const float steepness = std::sin((Tools::getGlobalRotation(this) - 90) * kDegreesToRadians);
    const float scale = Tools::getGlobalScaleY(this);
    return scale != 0 ? std::abs(rise) / std::max(std::abs(steepness), kFlattest) / scale : 0;
}

void Laser::visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags) {
    scrollOffset_ += velocity_.y;
    // With a picture 64 high, an offset of 70 wraps to 6, where the pattern looks the same.
    if (scrollOffset_ > pictureSize_.height) scrollOffset_ -= pictureSize_.height;
    Node::visit(renderer, parentTransform, parentFlags);
}

// Three pieces: what has scrolled in of one picture, as many whole ones as fit, and the rest.
void Laser::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    if (!texture_) return;
    const float length = getBeamLength();
    const float half = pictureSize_.width / 2, tile = pictureSize_.height;
    // The offset is also stored back, so that the first piece never reaches beyond a short beam.
    const float start = scrollOffset_ = std::min(scrollOffset_, length);
    const float rest = std::fmod(length - start, tile);
    const float middle = length - start - rest;
    // With length 200, tile 64 and offset 20, the rest is 52 and the middle 128, two whole
    // pictures. The pieces then cover 0 to 20, 148 to 200 and 20 to 148, and meet where one
    // picture ends and the next begins.
    const engine::Quad pieces[] = {makePiece(half, 0, start / tile, start, 0),
                                   makePiece(half, length - rest, 1, length, 1 - rest / tile),
                                   makePiece(half, start, middle / tile, length - rest, 0)};

    const BlendFunc blend = record_->has(BulletEmitterM::kAdditive) ? BlendFunc::kAdditive
                                                                    : BlendFunc::kNotPremultiplied;
    // The middle piece stands last in the array so that the count alone can leave it out when no
    // whole picture fits.
    renderer->addQuads(getEffectiveGlobalZOrder(), {texture_.get(), nullptr, blend}, pieces,
                       middle > 0 ? 3 : 2, transform);
}

}  // namespace zok

/*
 * Fires single shots at dummies and records what comes of them. A shot goes from a kept record
 * through an emitter into a pool, and the collision pass offers its shape to the dummies
 * registered there. A dummy that is touched notes the damage and reports the contact back to the
 * attacker. The death effect added to each record leaves a particle system in use, whose position
 * marks() reads.
 */
#include "tests/support/FiringRange.h"

#include "engine/particle/ParticleSystem.h"
#include "game/bullet/Missile.h"
#include "nodes/models/HeroParticles.h"
#include "nodes/models/ShapeManager.h"

using namespace zok;

namespace {

const char* const kMark = "mark";
// Dummy shapes are built at the dummy's position already, so a second transform would move them
// twice.
const b2Transform kInPlace({0, 0}, b2Rot(0));

ParticleSystem* createEndlessEffect(const std::string&) {
    return ParticleSystem::create(
        Value::Object{{"maxParticles", 2}, {"particleLifespan", 1}, {"duration", -1}}, "");
}

}  // namespace

b2PolygonShape Dummy::getShape() const {
    b2PolygonShape shape;
    shape.SetAsBox(half_, half_, {getPositionX(), getPositionY()}, 0);
    return shape;
}

bool Dummy::attackBy(Attacker* attacker, const b2PolygonShape& shape, const b2Transform& transform,
                     bool bomb) {
    // A bomb needs no contact: it is only counted, and the raised count is never 0 here, so it
    // returns true. Neither the hits nor whenHit nor the attacker learn of it.
    if (bomb) return ++bombs;
    const auto contact = findContact(shape, transform, getShape(), kInPlace);
    if (!contact) return false;
    hits.push_back(attacker->getAttack());
    whenHit();
    attacker->onAttackedTarget(this, contact->point, contact->normal);
    return true;
}

Node* Dummy::getNearestTarget(const Vec2& from, float& distance) {
    // The distance is both limit and result. With a limit of 100, a dummy at 60 answers and lowers
    // it to 60, so one at 80 asked next returns null, as does another at exactly 60.
    if (from.distance(getPosition()) >= distance) return nullptr;
    distance = from.distance(getPosition());
    return this;
}

Bounds Dummy::getHitBounds() {
    Bounds bounds;
    bounds.add(getShape(), kInPlace);
    return bounds;
}

FiringRange::FiringRange() {
    startEmpty();
    plane().pauseAllBulletEmitter();
    pass().clearPlayerBullets();
    pass().reset();
    the<ParticlePoolManager>().setFactory(createEndlessEffect);
    HeroParticles::particles.push_back({kMark});
}

BulletEmitter& FiringRange::shoot(Record record, Side side, Vec2 from) {
    // The mark was appended last by the constructor, so the size of the list is its number counted
    // from 1.
    record.bulletDieEffects.push_back(Record::kParticleEffectBase +
                                      static_cast<int>(HeroParticles::particles.size()));
    // The emitter keeps a pointer to its record. A deque leaves its elements in place when it
    // grows at the end, so earlier guns stay valid.
    BulletEmitter* gun = addGun(layer(), records_.emplace_back(record), side, from, false);
    gun->emitOneWave();
    return *gun;
}

Bullet& FiringRange::fire(const Record& record, Side side, Vec2 from) {
    // The bullet must do without its gun.
    shoot(record, side, from).removeFromParent();
    if (record.bulletKind != Record::kMissile) return *bulletPool().getInUse().back();
    return *the<MissilePoolManager>().getPool().getInUse().back();
}

Dummy& FiringRange::addDummy(Vec2 place, float half, Side side) {
    Dummy* dummy = engine::autoreleased(new Dummy(side, half));
    dummy->setPosition(place);
    layer().addChild(dummy);
    pass().regiestAttackable(dummy);
    return *dummy;
}

BulletImageInfo& FiringRange::giveImage(Record& record) {
    record.bulletImageId = 1;
    // This changes the shape manager's own entry, so each record with image 1 sees it.
    BulletImageInfo& image = *the<ShapeManager>().getBulletImageInfo(1);
    image.rect = {0, 0, 20, 20};
    image.circling = image.bottomBounce = false;
    image.edgeBounces = image.hitBounces = 0;
    return image;
}

std::vector<Vec2> FiringRange::marks() {
    std::vector<Vec2> places;
    for (const ParticleSystem* mark : the<ParticlePoolManager>().getPool(kMark).getInUse()) {
        places.push_back(mark->getPosition());
    }
    return places;
}

const Pool<Bullet>& FiringRange::bulletPool() {
    return the<BulletPoolManager>().getPool(Bullet::kSpecial);
}

testing::AssertionResult isAt(Vec2 actual, Vec2 expected, float tolerance) {
    if (actual.distance(expected) <= tolerance) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "it is at " << actual.x << ", " << actual.y
                                       << " instead of " << expected.x << ", " << expected.y;
}

/*
 * Runs and draws a particle effect. An update lets particles be born from the emission time saved
 * up, takes away the dead ones, and then changes and moves the rest. Random values are drawn at
 * birth only; from then on a particle carries its rates of change for a second. When emission has
 * ended and no particle is left, the run ends with the callback and, if wanted, the removal from
 * the parent. Drawing makes one quad of each particle, with its corners already in world
 * coordinates.
 */
#include "engine/particle/ParticleSystem.h"

#include <algorithm>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/service/PropertyList.h"

namespace engine {

ParticleSystem* ParticleSystem::create(const std::string& file) {
    const Value list = readPropertyList(file);
    if (!list.isObject()) log("no particles in %s", file.c_str());
    // "fx/smoke.plist" gives the folder "fx/". Without a slash, `npos + 1` wraps to 0 and the
    // folder is empty.
    return create(list, file.substr(0, file.rfind('/') + 1));
}

ParticleSystem* ParticleSystem::create(const Value& list, const std::string& folder) {
    auto* system = engine::create<ParticleSystem>();
    system->settings_ = ParticleSettings::read(list, folder);
    // `emit` never goes beyond the capacity, so the vector does not have to grow while the effect
    // runs.
    system->particles_.reserve(size_t(system->settings_.capacity));
    system->setPosition(system->settings_.source);
    return system;
}

BlendFunc ParticleSystem::getBlendFunc() const {
    const Texture* texture = settings_.texture.get();
    const bool usual = settings_.blend == BlendFunc::kPremultiplied;
    return usual && texture ? texture->getDefaultBlendFunc() : settings_.blend;
}

void ParticleSystem::resetSystem() {
    particles_.clear();
    active_ = true;
    paused_ = false;
    finished_ = false;
    elapsed_ = 0;
    unspent_ = 0;
}

void ParticleSystem::onEnter() {
    Node::onEnter();
    scheduleUpdate();
}

// --- a frame

void ParticleSystem::update(float dt) {
    // Birth comes before ageing, so new particles also age and move in this frame. One that lives
    // no longer than `dt` is never drawn.
    if (active_ && !paused_) emit(dt);
    age(dt);
    // Nothing here may touch the system after `finish`, because the callback may have released it.
    if (!active_ && particles_.empty()) return finish();

    const bool falls = settings_.mode == ParticleSettings::Mode::Gravity;
    for (Particle& p : particles_) {
        p.color.r += p.colorChange.r * dt;
        p.color.g += p.colorChange.g * dt;
        p.color.b += p.colorChange.b * dt;
        p.color.a += p.colorChange.a * dt;
        p.size += p.sizeChange * dt;
        p.spin += p.spinChange * dt;
        falls ? fall(p, dt) : circle(p, dt);
    }
}

void ParticleSystem::emit(float dt) {
    const float life = settings_.life.middle;
    const int room = settings_.capacity - int(particles_.size());
    // Both conditions keep the rate above zero, which is divided by below. While there is no room
    // no time is saved up either, so a full system does not burst later.
    if (life > 0 && room > 0) {
        // The capacity is spread over one middle life: 100 particles of 2 seconds make 50 a
        // second. A `dt` of 0.03 is then worth 1.5 particles: one is born, and 0.01 seconds stay
        // for the next frame.
        const float rate = float(settings_.capacity) / life;
        unspent_ += dt;
        // The limit is applied before the conversion, so that a long frame cannot overflow the
        // int.
        const int born = int(std::min(float(room), unspent_ * rate));
        unspent_ -= float(born) / rate;
        const Vec2 origin = getOrigin();
        for (int i = 0; i < born; ++i) addParticle(origin);
    }
    // Time also passes when nothing can be born. An effect without particles would otherwise never
    // end.
    elapsed_ += dt;
    const bool forever = settings_.duration == ParticleSettings::kForever;
    if (!forever && elapsed_ + float(kTimeTolerance) >= settings_.duration) active_ = false;
}

// Only the place of the system is taken, not its rotation or scale. Grouped particles need none,
// as they follow the node itself.
Vec2 ParticleSystem::getOrigin() const {
    if (positionType_ == PositionType::Grouped) return {};
    const Transform place = positionType_ == PositionType::Free ? getNodeToWorldTransform()
                                                                : getNodeToParentTransform();
    return {place.tx, place.ty};
}

void ParticleSystem::addParticle(Vec2 origin) {
    const ParticleSettings& s = settings_;
    const float life = s.life.draw();
    // Such a particle is left out though `emit` has spent its time. The rates below divide by the
    // life.
    if (life <= 0) return;

    Particle p = {};
    p.timeLeft = life;
    p.origin = origin;
    p.position = {s.birthX.draw(), s.birthY.draw()};

    p.color = s.startColor.draw();
    const Color4F end = s.endColor.draw();
    // The end is reached just at death: red from 1 to 0 in 2 seconds changes by -0.5 a second.
    p.colorChange = {(end.r - p.color.r) / life, (end.g - p.color.g) / life,
                     (end.b - p.color.b) / life, (end.a - p.color.a) / life};
    const auto size = [](const Spread& spread) { return std::max(spread.draw(), 0.0f); };
    p.size = size(s.startSize);
    // The middle is compared, not a drawn value, so a variance beside it has no effect. The change
    // then stays 0.
    if (s.endSize.middle != ParticleSettings::kUnchanged) {
        p.sizeChange = (size(s.endSize) - p.size) / life;
    }
    p.spin = s.startSpin.draw();
    p.spinChange = (s.endSpin.draw() - p.spin) / life;

    const float angle = toRadians(s.angle.draw());
    if (s.mode == ParticleSettings::Mode::Gravity) {
        p.velocity = Vec2(s.speed.draw(), 0).rotated(angle);
        p.radialAcceleration = s.radialAcceleration.draw();
        p.tangentialAcceleration = s.tangentialAcceleration.draw();
    } else {
        p.angle = angle;
        p.turn = toRadians(s.turn.draw());
        p.radius = s.startRadius.draw();
        if (s.endRadius.middle != ParticleSettings::kUnchanged) {
            p.radiusChange = (s.endRadius.draw() - p.radius) / life;
        }
    }
    particles_.push_back(p);
}

void ParticleSystem::age(float dt) {
    for (size_t i = 0; i < particles_.size();) {
        particles_[i].timeLeft -= dt;
        if (particles_[i].timeLeft > 0) {
            ++i;
        } else {
            // The last particle fills the gap, which is quick but does not keep the order. `i`
            // stays where it is, because the one moved here has not aged yet.
            particles_[i] = particles_.back();
            particles_.pop_back();
        }
    }
}

void ParticleSystem::fall(Particle& p, float dt) const {
    const Vec2 outwards = p.position.normalized();
    // A quarter turn counter-clockwise from outwards: (1, 0) gives (0, 1).
    const Vec2 aside(-outwards.y, outwards.x);
    p.velocity +=
        (settings_.gravity + outwards * p.radialAcceleration + aside * p.tangentialAcceleration) *
        dt;
    p.position += p.velocity * (dt * settings_.yDirection);
    // Replaces the spin that `update` has just changed. The sign turns because spin runs
    // clockwise: a velocity straight up, at 90 degrees, gives -90.
    if (settings_.facesItsWay) p.spin = -toDegrees(p.velocity.angle());
}

void ParticleSystem::circle(Particle& p, float dt) const {
    p.angle += p.turn * dt;
    p.radius += p.radiusChange * dt;
    const Vec2 place = Vec2(p.radius, 0).rotated(p.angle);
    // Angle 0 lies to the left of the source: a radius of 10 gives (-10, 0).
    p.position = {-place.x, -place.y * settings_.yDirection};
}

void ParticleSystem::finish() {
    // `update` comes here in every frame after the end, but only the first call in a run goes on.
    if (std::exchange(finished_, true)) return;
    // The callback may drop the last reference, and members are still read after it.
    const RefPtr<Node> guard(this);
    // A copy is called, since the callback may set another one and so destroy the function that is
    // running.
    if (const auto callback = onFinish_) callback();
    // Unless the callback has started it again.
    if (autoRemove_ && finished_) removeFromParent();
}

// --- drawing

void ParticleSystem::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    const Texture* texture = settings_.texture.get();
    if (particles_.empty() || !texture) return;

    // From the space that the origins lie in.
    Transform toWorld = transform;
    if (positionType_ == PositionType::Free) toWorld = {};
    if (positionType_ == PositionType::Relative) {
        // The node's own part is taken out again, which leaves the transform of its parent.
        toWorld = transform * getNodeToParentTransform().inverted();
    }
    // Without the translation, for offsets and directions.
    const auto turned = [&](Vec2 way) {
        return Vec2(transform.a * way.x + transform.c * way.y,
                    transform.b * way.x + transform.d * way.y);
    };

    const BlendFunc blend = getBlendFunc();
    // Additive glows would lose their light.
    const bool alphaDims = blend == BlendFunc::kPremultiplied && texture->hasPremultipliedAlpha();
    const float opacity = float(getDisplayedOpacity());
    // All quads are asked for at once, so the loop must fill exactly one for each particle.
    Quad* quad = renderer->addQuads(getEffectiveGlobalZOrder(),
                                    {settings_.texture.get(), getGLProgramState(), blend},
                                    int(particles_.size()));
    for (const Particle& p : particles_) {
        // Alpha runs to 255 here. With red 0.5, alpha 0.5 and full opacity, red becomes 64 where
        // alpha dims it and 128 where it does not.
        const float alpha = p.color.a * opacity, light = alphaDims ? alpha : 255;
        const auto byte = [](float value) { return uint8_t(value + 0.5f); };
        const Color4B color(byte(p.color.r * light), byte(p.color.g * light),
                            byte(p.color.b * light), byte(alpha));

        // The origin stays in its own space while the offset turns with the node, so rotating the
        // system also swings free particles around the places where they were born.
        const Vec2 middle = toWorld.apply(p.origin) + turned(p.position);
        Vec2 right(p.size / 2, 0);
        if (p.spin != 0) right = right.rotated(-toRadians(p.spin));
        // Must come before `right` is transformed. In a skewed node the two are no longer at right
        // angles.
        const Vec2 up = turned({-right.y, right.x});
        right = turned(right);

        const auto vertex = [&](Vec2 corner, float u, float v) {
            return Vertex{middle.x + corner.x, middle.y + corner.y, 0, color, u, v};
        };
        *quad++ = {vertex(-right - up, 0, 1), vertex(right - up, 1, 1), vertex(up - right, 0, 0),
                   vertex(right + up, 1, 0)};
    }
}

}  // namespace engine

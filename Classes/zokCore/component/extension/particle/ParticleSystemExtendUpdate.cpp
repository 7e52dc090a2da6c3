// A frame of `ParticleSystemExtend`.

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/extension/particle/ParticleSystemExtend.h"

namespace cc {

// Births come first, then the loop's time, ageing and deaths, so a newborn particle already ages
// by this step. What survives is moved, then sub-systems follow, then colours and sizes change,
// and the quads are built from the result.
void ParticleSystemExtend::update(float dt) {
    if (allPause_ && pauseStepTime_ < 1) return;
    ENGINE_ASSERT(extendParticalDataPtr_, "extendParticalDataPtr_ value cant be nullptr");
    if (!extendParticalDataPtr_) return;
    dt *= globleTimeScale_;

    const auto& manager = the<ExtendParticleDataManager>();
    // The markers are set before the loop's time advances, so they show the moment from which this
    // update emits.
    if (manager.previewMode && manager.previewZoneCommand >= 0 &&
        manager.previewSelection == extendParticalDataPtr_->namePath) {
        createAndUpdateCreateZoneShow(manager.previewZoneCommand);
    }

    // An inactive system neither emits nor moves its loop on, but its living particles still age
    // and move.
    if (active_) {
        emit(dt);
        runLoop(dt);
    }
    age(dt);
    removeDead();
    // Return at once: `finish` may remove this system from its parent, and the object may be gone
    // afterwards.
    if (hasFinished()) return finish();
    if (particleCount_ == 0) return;

    falls() ? fall(dt) : circle(dt);
    placeSubSystems();
    changeLooks(dt);
    updateParticleQuads();
    if (isVisible() && !batchNode_) postStep();
}

// --- emission

void ParticleSystemExtend::emit(float dt) {
    // A line value of 50 with a factor of 0.5 asks for 25. The cap is applied before the
    // conversion, so a huge value cannot overflow the int.
    const float wanted = totalParticleCountFactor_ * now(Data::Count);
    const int target = wanted > 0 ? int(std::min(float(particles_.capacity), wanted)) : 0;
    const int room = particles_.capacity - particleCount_;
    if (continuousEmission_) {
        emitSteadily(target, room, dt);
    } else {
        emitBurst(std::min(room, target), dt);
    }
}

void ParticleSystemExtend::emitSteadily(int target, int room, float dt) {
    // Without a life the rate is infinite, which fills the room at once.
    emissionRate_ = target == 0 ? 0 : float(target) / std::max(0.0f, values_.life.middle);
    // No time is saved up while the store is full, so there is no rush when room appears.
    if (emissionRate_ == 0 || room <= 0) return;

    emitCounter_ = std::max(emitCounter_ + dt, 0.0f);
    // At 25 a second, 0.1 seconds are worth 2.5 particles: 2 are born and 0.02 seconds stay in the
    // counter for the next update.
    int count = int(std::min(float(room), emitCounter_ * emissionRate_));
    if (count < 1 && elapsed_ <= 0) count = 1;  // a loop begins with a particle
    addParticles(count);
    // The time is paid for even if `addParticles` refuses because of a pause, so resuming releases
    // no backlog. The forced first particle can push the counter below 0.
    emitCounter_ -= float(count) / emissionRate_;
}

void ParticleSystemExtend::emitBurst(int count, float dt) {
    // Without an interval line there is a burst at each update, as large as target and room allow.
    if (!hasLine(Data::BurstInterval)) {
        addParticles(count);
    } else if (count >= 1 && burstTimer_ >= now(Data::BurstInterval)) {
        addParticles(count);
        // The return keeps this step's time out of the new interval. With an interval of 1 and
        // steps of 0.4, a timer at 0 reaches 1.2 after three updates, and the fourth one bursts.
        burstTimer_ = 0;
        return;
    }
    burstTimer_ += dt;
}

void ParticleSystemExtend::runLoop(float dt) {
    const float duration = values_.duration;
    elapsed_ = std::max(elapsed_ + dt, 0.0f);
    if (!paused_ && duration > 0) {
        // Event times are percentages of the loop: in a loop of 4 seconds, going from 1 to 1.5
        // covers 25 to 37.5. The test for a positive duration guards the division.
        fireEvents(extendParticalDataPtr_->emitterEvents, previousElapsed_ * 100 / duration,
                   elapsed_ * 100 / duration, {});
    }
    ENGINE_ASSERT(duration != -1, "_duration value cant be -1");

    if (duration < elapsed_ && loopForever_) {
        // The time beyond the end is dropped. At 0 again, `emitSteadily` gives the new loop its
        // first particle.
        elapsed_ = emitCounter_ = burstTimer_ = 0;
    } else if (duration < elapsed_) {
        // After the last loop the time runs through once more, and then on: see `hasFinished`.
        if (!paused_) {
            // With a `loopCount_` of 1, the first pass ends here with one loop done, and emission
            // pauses. In the second pass the pause blocks this reset, so the time stays beyond the
            // duration.
            ++loopsDone_;
            elapsed_ = burstTimer_ = 0;
        }
        if (loopsDone_ >= loopCount_) pauseEmissions();
    }
    // After a restart this is 0 too, so events at the very start of the loop are reached again.
    previousElapsed_ = elapsed_;
}

// Those from one percentage to the other, both included.
void ParticleSystemExtend::fireEvents(const std::vector<EventData>& events, float from, float to,
                                      Vec2 point) {
    // The binary search needs the events sorted by time.
    auto event =
        std::lower_bound(events.begin(), events.end(), from,
                         [](const EventData& each, float time) { return each.time < time; });
    for (; event != events.end() && event->time <= to; ++event) {
        // A sound gets no place; other kinds get the point converted by `convertToEffectSpace`.
        const Vec2 place = event->kind == EventData::Sound ? Vec2() : convertToEffectSpace(point);
        the<ExtendParticleDataManager>().fireEvent(*event, this, ownerGroup, place);
    }
}

// --- age and death

void ParticleSystemExtend::age(float dt) {
    ParticleDataExtend& p = particles_;
    const std::vector<EventData>& events = extendParticalDataPtr_->particleEvents;
    for (int i = 0; i < particleCount_; ++i) {
        p.timeToLive[i] -= dt;
        if (!events.empty()) {
            // One without a life goes through all of it at once.
            const float life = p.lifeSpan[i];
            // With a life of 2, going from 1.5 to 1.3 seconds left covers 25 to 35 percent.
            const float from = life > 0 ? (life - p.previousTimeToLive[i]) * 100 / life : 0;
            const float to = life > 0 ? (life - p.timeToLive[i]) * 100 / life : 100;
            fireEvents(events, from, to, {p.x[i], p.y[i]});
        }
        // This must follow the events, which need the old value. Dying particles pass here before
        // `removeDead`, so their last events still fire.
        p.previousTimeToLive[i] = p.timeToLive[i];
    }
}

void ParticleSystemExtend::removeDead() {
    const auto isDead = [this](int slot) { return particles_.timeToLive[slot] <= 0; };
    for (int slot = 0; slot < particleCount_; ++slot) {
        if (!isDead(slot)) continue;
        // The gap is filled from the end, and dead ones found there are buried on the way. If 1
        // and 4 of slots 0 to 4 are dead, both are buried and slot 3 moves to 1, leaving three.
        // The order of the particles is not kept.
        bury(slot);
        while (--particleCount_ > slot && isDead(particleCount_)) bury(particleCount_);
        if (particleCount_ > slot) moveParticle(slot, particleCount_);
    }
}

void ParticleSystemExtend::bury(int slot) {
    // They are paused and not removed: their own particles live on, and the slot's next particle
    // wakes them again.
    forSubSystemsOfSlot(slot, [](ParticleSystemExtend& system) { system.pauseEmissions(); });

    const std::string& name = extendParticalDataPtr_->deathGroupName;
    if (name.empty()) return;
    const auto& manager = the<ExtendParticleDataManager>();
    ParticleGroup* group = manager.createParticleGroupByName(name);
    if (!group) return;
    if (manager.previewMode) removeSpentGroups();
    addChild(group, group->getLocalZOrder(), ParticleGroup::kSpawnedTag);
    group->setCameraMask(getCameraMask(), true);
    // The slot still holds the dead particle's place, because `removeDead` moves another one in
    // only after this.
    group->setPosition(particles_.x[slot], particles_.y[slot]);
}

// It takes along what belongs to it.
void ParticleSystemExtend::moveParticle(int to, int from) {
    // The two slots trade atlas indices, so none is lost or used twice. The index is saved first
    // because the copy may overwrite it.
    const unsigned freed = particles_.atlasIndex[to];
    particles_.copyParticle(to, from);
    particles_.atlasIndex[from] = freed;
    for (auto& entry : subSystems_) {
        std::vector<ParticleSystemExtend*>& list = entry.second;
        // Swapping hands the dead particle's paused sub-system to the free slot, where a later
        // birth can use it.
        if (size_t(from) < list.size()) std::swap(list[size_t(to)], list[size_t(from)]);
    }
    onParticleMoved(to, from);
}

// --- the end

bool ParticleSystemExtend::hasFinished() const {
    // No loops left is not enough: the time must also have passed the duration again, and the last
    // particle must be gone.
    return !loopForever_ && values_.duration < elapsed_ && particleCount_ == 0 &&
           loopsDone_ >= loopCount_;
}

void ParticleSystemExtend::finish() {
    // A callback or the removal below may drop the last other reference, so this one keeps the
    // object alive to the end of the method.
    const RefPtr<Node> guard(this);
    // Without further updates the callbacks cannot come a second time in this run.
    unscheduleUpdate();
    if (finishedCallback) finishedCallback();
    // A slot keeps its sub-system, which is paused by now.
    if (!extendParticalDataPtr_->removeOnFinish || isSubSystem_) return;

    if (removalCallback) removalCallback();
    if (the<ExtendParticleDataManager>().previewMode) {
        // The preview just hides the system, so it stays in the tree.
        setVisible(false);
    } else {
        removeFromParent();
    }
}

// --- movement

void ParticleSystemExtend::fall(float dt) {
    constexpr float kNoLength = 2e-37f;
    // Gravity and both factors are read for this moment of the loop and act on old particles as
    // well as new ones. A factor of 100 leaves the particle's own acceleration as it is.
    const Vec2 gravity = values_.gravity = {now(Data::GravityX), now(Data::GravityY)};
    const float radialShare = now(Data::RadialFactor) / 100;
    const float tangentialShare = now(Data::TangentialFactor) / 100;

    ParticleDataExtend& p = particles_;
    for (int i = 0; i < particleCount_; ++i) {
        const Vec2 place(p.x[i], p.y[i]);
        const float length = place.length();
        // A particle at the origin has no outward direction; zero avoids a division by zero.
        const Vec2 outwards = length < kNoLength ? Vec2() : place / length;
        const float radial = p.radialAccel[i] * radialShare;
        const float tangential = p.tangentialAccel[i] * tangentialShare;
        // The tangent is the outward direction turned a quarter counter-clockwise: at (1, 0) a
        // positive tangential value pushes towards (0, 1).
        p.dirX[i] += dt * (gravity.x + outwards.x * radial - outwards.y * tangential);
        p.dirY[i] += dt * (gravity.y + outwards.y * radial + outwards.x * tangential);
        if (values_.facesItsWay)
            p.rotation[i] = -engine::toDegrees(std::atan2(p.dirY[i], p.dirX[i]));
    }
    if (hasLine(Data::TurnOverLife)) turn();

    const LineOverLife pace = overLife(Data::SpeedOverLife);
    for (int i = 0; i < particleCount_; ++i) {
        // The pace line is a percentage: 50 with a step of 0.02 moves the particle by 0.01
        // seconds' worth. The velocity itself is not changed.
        const float seconds = pace.at(i) / 100 * values_.yDirection * dt;
        p.previousX[i] = p.x[i];
        p.previousY[i] = p.y[i];
        p.x[i] += seconds * p.dirX[i];
        p.y[i] += seconds * p.dirY[i];
    }
}

void ParticleSystemExtend::turn() {
    ParticleDataExtend& p = particles_;
    const LineOverLife turns = overLife(Data::TurnOverLife);
    for (int i = 0; i < particleCount_; ++i) {
        const float degrees = turns.at(i);
        // Skipping 0 also keeps the small error of `toHeading` from bending a path that should not
        // turn.
        if (degrees == 0 || std::isnan(degrees)) continue;
        const Vec2 velocity(p.dirX[i], p.dirY[i]);
        const float speed = velocity.length();
        // Headings count from straight up, so taking 90 away makes them count clockwise from the x
        // axis. A velocity along x has a heading of about 90, and a turn of 30 leaves it about 30
        // below that axis. The speed is kept.
        const float clockwise = engine::toRadians(degrees + toHeading(velocity) - 90);
        p.dirX[i] = speed * std::cos(clockwise);
        p.dirY[i] = -speed * std::sin(clockwise);
    }
}

float ParticleSystemExtend::toHeading(Vec2 way) {
    // With x and y swapped, `atan2` measures clockwise from straight up. The way (-1, 0) gives
    // about -90 and so about 270.
    const float degrees = std::atan2(way.x, way.y) * 180 / 3.14f;
    return degrees < 0 ? degrees + 360 : degrees;
}

void ParticleSystemExtend::circle(float dt) {
    ParticleDataExtend& p = particles_;
    const LineOverLife pace = overLife(Data::SpeedOverLife);
    for (int i = 0; i < particleCount_; ++i) {
        const float angle = p.angle[i] += dt * p.degreesPerSecond[i];
        // The pace scales the change of the radius but not the turning.
        const float radius = p.radius[i] += pace.at(i) / 100 * dt * p.deltaRadius[i];
        p.previousX[i] = p.x[i];
        p.previousY[i] = p.y[i];
        // An angle of 0 lies to the left of the centre, at (-radius, 0). The place is computed
        // anew from angle and radius, so the birth place has no effect on it.
        p.x[i] = -std::cos(angle) * radius;
        p.y[i] = -std::sin(angle) * radius * values_.yDirection;
    }
}

void ParticleSystemExtend::placeSubSystems() {
    if (subSystems_.empty()) return;
    for (int i = 0; i < particleCount_; ++i) {
        const Vec2 place(particles_.x[i], particles_.y[i]);
        // This comes after the movement, so that the sub-systems stand where their particles are
        // now.
        forSubSystemsOfSlot(i, [&](ParticleSystemExtend& system) { system.setPosition(place); });
    }
}

void ParticleSystemExtend::changeLooks(float dt) {
    ParticleDataExtend& p = particles_;
    const int count = particleCount_;
    const auto change = [=](float* values, const float* changes) {
        for (int i = 0; i < count; ++i) values[i] += dt * changes[i];
    };
    const auto grow = [=](float* sizes, const float* changes) {
        // A shrinking size stops at 0 and does not turn negative.
        for (int i = 0; i < count; ++i) sizes[i] = std::max(sizes[i] + dt * changes[i], 0.0f);
    };

    for (size_t channel = 0; channel < 4; ++channel)
        change(p.color[channel], p.deltaColor[channel]);
    if (hasLine(Data::AlphaOverLife)) {
        const LineOverLife alphas = overLife(Data::AlphaOverLife);
        for (int i = 0; i < count; ++i) {
            // The line replaces the alpha that was just changed, so 51 gives 0.2; a negative value
            // leaves the changed one in place.
            if (const float alpha = alphas.at(i); alpha >= 0) p.color[3][i] = alpha / 255;
        }
    }
    if (separateXYSize_) {
        grow(p.width, p.deltaWidth);
        grow(p.height, p.deltaHeight);
    } else {
        grow(p.size, p.deltaSize);
    }
    // For particles that face their way in `fall`, the next update sets the rotation anew from the
    // velocity.
    change(p.rotation, p.deltaRotation);
}

}  // namespace cc

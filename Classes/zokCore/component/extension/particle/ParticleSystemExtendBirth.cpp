// How `ParticleSystemExtend` gives new particles their start values.

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/base/Random.h"
#include "zokCore/component/extension/particle/ParticleSystemExtend.h"

namespace cc {

using engine::Spread;
using engine::toRadians;

// One batch: the particles that are born together, from the time lines' values of this moment.
class ParticleSystemExtend::Birth {
public:
    // The batch takes the slots right behind the living particles, from `first_` up to but not
    // including `end_`. With 7 alive and a count of 3 these are slots 7, 8 and 9. The count must
    // fit the store, which `addParticles` sees to.
    Birth(ParticleSystemExtend& system, const Data& record, int count)
        : system_(system),
          record_(record),
          values_(system.values_),
          p_(system.particles_),
          first_(system.particleCount_),
          end_(first_ + count) {}

    // The order matters. Lives come first because `towards` divides by them, the angle must be
    // known before `launch` or `putInOrbit`, spins come before `launch` because that may overwrite
    // the rotation, and sub-systems wake last because they copy the finished colours.
    void run() {
        values_.angle = spreadNow(Data::Angle);
        system_.particleCount_ = end_;
        giveLives();
        giveFrames();
        givePlaces();
        giveColors();
        giveSizes();
        giveSpins();
        giveReferencePoint();
        system_.falls() ? launch() : putInOrbit();
        wakeSubSystems();
    }

private:
    static constexpr float kUnchanged = engine::ParticleSettings::kUnchanged;

    // --- chance

    // From -1 to just below 1; cheaper than the engine's generator.
    float chance() {
        // The product wraps at 16 bits, and its low 15 bits give 0 to 32767, so the result lies
        // between -1 and 32767 / 16384 - 1, about 0.99994.
        seed_ = uint16_t(seed_ * 33797u + 1);
        return float(seed_ & 32767) / 16384 - 1;
    }
    // The variance reaches to both sides: a middle of 10 with a variance of 4 gives 6 to just
    // below 14.
    float draw(Spread spread) { return spread.middle + chance() * spread.variance; }
    float drawSize(Spread spread) { return std::max(draw(spread), 0.0f); }
    float drawChannel(Spread spread) { return std::clamp(draw(spread), 0.0f, 1.0f); }
    // Zero counts as positive, so a point on a border is never pulled to the middle.
    static float sign(float value) { return value >= 0 ? 1 : -1; }
    // The count must be at least 1, or the upper bound would be -1; callers test for an empty list
    // first.
    static int pick(size_t count) { return engine::randomInt(0, int(count) - 1); }

    // A line and its variance.
    Spread spreadNow(int type) { return {system_.now(type), system_.now(type + 1)}; }
    // The change in a second that gets there at the end of the life.
    float towards(float end, float start, int slot) const {
        // From 10 to 30 in a life of 2 seconds is 10 a second. A life of 0 gives no change instead
        // of a division by zero.
        return p_.lifeSpan[slot] > 0 ? (end - start) / p_.lifeSpan[slot] : 0;
    }
    void fill(float* array, float value) const { std::fill(array + first_, array + end_, value); }

    // --- life and place

    void giveLives() {
        // The spread stays in `values_`, where `emitSteadily` reads its middle to work out the
        // emission rate.
        values_.life = spreadNow(Data::Life);
        for (int i = first_; i < end_; ++i) {
            // The previous time starts equal to the whole life, so the first event range in `age`
            // begins at 0 percent. A draw below 0 becomes a life of 0, and `removeDead` takes that
            // particle at its next pass.
            p_.timeToLive[i] = p_.previousTimeToLive[i] = p_.lifeSpan[i] = drawSize(values_.life);
        }
    }

    void giveFrames() {
        const ParticleDynamicTextrueData* frames = system_.dynamicTexture_;
        if (!frames || frames->sequence.empty()) return;
        for (int i = first_; i < end_; ++i) {
            p_.frameIndex[i] = frames->randomStart ? pick(frames->sequence.size()) : 0;
            // The hold count comes from the frame that was picked, which need not be the first.
            p_.frameHold[i] = frames->sequence[size_t(p_.frameIndex[i])].holdCount;
        }
    }

    void givePlaces() {
        // The lines give full extents, while `chance` covers both sides of the centre: a width of
        // 200 gives offsets from -100 to just below 100.
        const Vec2 half = Vec2(system_.now(Data::AreaWidth), system_.now(Data::AreaHeight)) / 2;
        values_.birthX.variance = half.x;
        values_.birthY.variance = half.y;
        for (int i = first_; i < end_; ++i) {
            // Previous and current place are both set, because the slot may still hold those of a
            // dead particle.
            const Vec2 place = values_.source + drawPlace(half);
            p_.x[i] = p_.previousX[i] = place.x;
            p_.y[i] = p_.previousY[i] = place.y;
        }
    }

    Vec2 drawPlace(Vec2 half) {
        // A custom zone does not look at `zoneBorderOnly`; any type that is neither custom nor an
        // ellipse is treated as a rectangle.
        if (record_.createZoneType == Data::CustomZone) return inCustomZone(half);
        if (record_.createZoneType == Data::Ellipse) return inEllipse(half);
        return record_.zoneBorderOnly ? onRectangle(half) : inRectangle(half);
    }

    Vec2 inRectangle(Vec2 half) { return {chance() * half.x, chance() * half.y}; }

    // The longer side gets more of the particles.
    bool drawsAlongX(Vec2 half) {
        // With halves of 30 and 10 the share is 0.75, so about three quarters go along x. For an
        // area without extent the share is 1, which avoids 0 / 0.
        const float sum = half.x + half.y;
        return std::abs(chance()) <= (sum == 0 ? 1 : half.x / sum);
    }

    Vec2 onRectangle(Vec2 half) {
        // One coordinate is free along the side, and the other is pinned to one of the two
        // opposite borders.
        if (drawsAlongX(half)) return {chance() * half.x, sign(chance()) * half.y};
        return {sign(chance()) * half.x, chance() * half.y};
    }

    Vec2 inEllipse(Vec2 half) {
        const bool alongX = drawsAlongX(half);
        const float leadingAxis = alongX ? half.x : half.y, otherAxis = alongX ? half.y : half.x;
        const float along = chance(), side = chance();
        float leading = along * leadingAxis;
        // This is the circle's equation, scaled to the axes: at 0.6 along the leading axis the
        // other coordinate is 0.8 of its own. When the leading axis is 0 the shape is a mere line,
        // and `side` spreads the points over it.
        float other =
            otherAxis * (leadingAxis == 0 ? side : sign(side) * std::sqrt(1 - along * along));
        if (!record_.zoneBorderOnly) {
            // Using one factor for both coordinates moves the point along the line through the
            // centre, and a negative factor puts it on the far side. `other` goes first because
            // its test needs `leading` as it was.
            const float inwards = chance();
            if (leading != 0) other *= inwards;
            leading *= inwards;
        }
        return alongX ? Vec2(leading, other) : Vec2(other, leading);
    }

    Vec2 inCustomZone(Vec2 half) {
        const ParticleCustomCreateZoneData* zone = system_.createZone_;
        // Without points the particle is born at the source itself, and the area's extent plays no
        // part.
        if (!zone || zone->points.empty()) return {};
        // The upper 16 bits hold x and the lower 16 bits y, which counts downwards and is
        // therefore flipped. With the centre at (16, 16), 0x000A0014 is the point (10, 20) and
        // gives (-6, -4).
        const uint32_t pixel = zone->points[size_t(pick(zone->points.size()))];
        const Vec2 place(float(pixel >> 16) - zone->centre.x,
                         zone->centre.y - float(pixel & 0xffff));
        // The area lines scatter the particle around its chosen point.
        return place + inRectangle(half);
    }

    void giveReferencePoint() {
        const Vec2 point = system_.getReferencePoint();
        fill(p_.startX, point.x);
        fill(p_.startY, point.y);
    }

    // --- looks

    void giveColors() {
        // Start colours must be there before `giveColorChange`, which works out the way from them
        // to the end colours.
        for (size_t channel = 0; channel < 4; ++channel) {
            const Spread start = channelNow(Data::StartColor, channel);
            float* color = p_.color[channel];
            for (int i = first_; i < end_; ++i) {
                // With `batchStartColor` the first slot draws and the others copy it, so it has to
                // be filled first.
                color[i] =
                    record_.batchStartColor && i > first_ ? color[first_] : drawChannel(start);
            }
        }
        for (size_t channel = 0; channel < 4; ++channel) giveColorChange(channel);

        if (!system_.parentColor_) return;
        for (size_t channel = 0; channel < 4; ++channel) {
            // The parent's colour replaces what was drawn. It is the colour which that particle
            // had at its own birth, together with its change per second.
            fill(p_.color[channel], system_.parentColor_->start[channel]);
            fill(p_.deltaColor[channel], system_.parentColor_->change[channel]);
        }
    }

    void giveColorChange(size_t channel) {
        // Channel 3 is alpha. In a mode that leaves this channel out, it keeps its start value for
        // life.
        const int onlyThese = channel == 3 ? Data::AlphaOnly : Data::ColorOnly;
        if (record_.endColorMode != Data::AllChannels && record_.endColorMode != onlyThese) {
            return fill(p_.deltaColor[channel], 0);
        }
        const Spread end = channelNow(Data::EndColor, channel);
        for (int i = first_; i < end_; ++i) {
            p_.deltaColor[channel][i] = towards(drawChannel(end), p_.color[channel][i], i);
        }
    }

    // A record without colours is white.
    Spread channelNow(int color, size_t channel) {
        // This tests the start line for end colours too, so both are 1 and the change comes out as
        // 0.
        if (!system_.hasLine(Data::StartColor)) return {1, 0};
        const int type = color + int(channel);
        // Lines count to 255 and particles to 1, so 51 becomes 0.2. A channel's variance lies four
        // types after the channel.
        return {system_.now(type) / 255, system_.now(type + 4) / 255};
    }

    void giveSizes() {
        if (system_.separateXYSize_) {
            giveExtent(p_.width, p_.deltaWidth, spreadNow(Data::StartWidth),
                       spreadNow(Data::EndWidth));
            giveExtent(p_.height, p_.deltaHeight, spreadNow(Data::StartHeight),
                       spreadNow(Data::EndHeight));
            return;
        }
        values_.startSize = spreadNow(Data::StartSize);
        values_.endSize = spreadNow(Data::EndSize);
        giveExtent(p_.size, p_.deltaSize, values_.startSize, values_.endSize);
        // This end value is a marker and not a size, so the change computed from it above is
        // thrown away.
        if (values_.endSize.middle == kUnchanged) fill(p_.deltaSize, 0);
    }

    void giveExtent(float* extent, float* change, Spread start, Spread end) {
        for (int i = first_; i < end_; ++i) {
            // A shared start size does not mean a shared end: each particle still draws its own,
            // unless the size is constant.
            extent[i] = record_.batchStartSize && i > first_ ? extent[first_] : drawSize(start);
            change[i] = record_.constantSize ? 0 : towards(drawSize(end), extent[i], i);
        }
    }

    void giveSpins() {
        values_.startSpin = spreadNow(Data::StartSpin);
        values_.endSpin = spreadNow(Data::EndSpin);
        const Spread initial = spreadNow(Data::InitialRotation);
        for (int i = first_; i < end_; ++i) {
            // The same base goes into start and end, so it shifts the rotation without altering
            // the spin. A base of 90, spins from 0 to 360 and a life of 2 give 180 degrees a
            // second.
            const float base = draw(initial);
            p_.rotation[i] = base + draw(values_.startSpin);
            p_.deltaRotation[i] = towards(base + draw(values_.endSpin), p_.rotation[i], i);
        }
    }

    // --- movement

    void putInOrbit() {
        values_.startRadius = spreadNow(Data::StartRadius);
        values_.endRadius = spreadNow(Data::EndRadius);
        values_.turn = spreadNow(Data::RotatePerSecond);
        // The marker is looked for in the middle value, before any variance is added.
        const bool keepsRadius = values_.endRadius.middle == kUnchanged;
        for (int i = first_; i < end_; ++i) {
            p_.radius[i] = draw(values_.startRadius);
            p_.angle[i] = toRadians(draw(values_.angle));
            // The array holds radians per second despite its name, and `circle` adds them to an
            // angle in radians.
            p_.degreesPerSecond[i] = toRadians(draw(values_.turn));
            p_.deltaRadius[i] = keepsRadius ? 0 : towards(draw(values_.endRadius), p_.radius[i], i);
        }
    }

    void launch() {
        values_.speed = spreadNow(Data::Speed);
        values_.radialAcceleration = spreadNow(Data::RadialAcceleration);
        values_.tangentialAcceleration = spreadNow(Data::TangentialAcceleration);
        for (int i = first_; i < end_; ++i) {
            p_.radialAccel[i] = draw(values_.radialAcceleration);
            p_.tangentialAccel[i] = draw(values_.tangentialAcceleration);
        }
        // A fan sets its own directions and speeds, so values inherited from a parent particle are
        // not used for it.
        if (record_.fanEmission) return launchFan();

        const std::optional<float> angle = system_.parentAngle_, speed = system_.parentSpeed_;
        for (int i = first_; i < end_; ++i) {
            // An inherited value is taken as it is, without variance, and is already in radians.
            const float radians = angle ? *angle : toRadians(draw(values_.angle));
            launch(i, radians, speed ? *speed : draw(values_.speed));
        }
    }

    // The fan's far edge stays free, so that a half-angle of 180 gives an even ring.
    void launchFan() {
        // The middle is drawn once, so that the whole fan swings together; jitter and speed are
        // drawn for each particle.
        const float middle = draw(values_.angle);
        const float half = std::max(system_.now(Data::FanHalfAngle), 0.0f);
        // With a middle of 0, a half-angle of 45 and 3 particles the step is 30, which gives -45,
        // -15 and 15. The count is at least 1 here, so the division is sound.
        const float step = 2 * half / float(end_ - first_), jitter = system_.now(Data::FanJitter);
        for (int i = first_; i < end_; ++i) {
            const float degrees = draw({middle - half + float(i - first_) * step, jitter});
            launch(i, toRadians(degrees), draw(values_.speed));
        }
    }

    void launch(int slot, float radians, float speed) {
        const Vec2 velocity = Vec2(speed, 0).rotated(radians);
        p_.dirX[slot] = velocity.x;
        p_.dirY[slot] = velocity.y;
        // Velocity angles run counter-clockwise and rotations clockwise, hence the minus. This
        // replaces the rotation from `giveSpins`.
        if (values_.facesItsWay) p_.rotation[slot] = -engine::toDegrees(velocity.angle());

        // The sub-systems of this slot get the values that were really drawn, before
        // `wakeSubSystems` lets them emit.
        system_.forSubSystemsOfSlot(slot, [&](ParticleSystemExtend& sub) {
            const Data* record = sub.extendParticalDataPtr_;
            if (record && record->inheritAngle) sub.parentAngle_ = radians;
            if (record && record->inheritSpeed) sub.parentSpeed_ = speed;
        });
    }

    void wakeSubSystems() {
        for (int i = first_; i < end_; ++i) {
            system_.forSubSystemsOfSlot(i, [&](ParticleSystemExtend& sub) {
                // `bury` paused them when the slot's last particle died.
                sub.resumeEmissions();
                const Data* record = sub.extendParticalDataPtr_;
                if (record && record->inheritColor) sub.parentColor_ = colorOf(i);
            });
        }
    }

    InheritedColor colorOf(int slot) const {
        InheritedColor color;
        for (size_t channel = 0; channel < 4; ++channel) {
            color.start[channel] = p_.color[channel][slot];
            color.change[channel] = p_.deltaColor[channel][slot];
        }
        return color;
    }

    ParticleSystemExtend& system_;
    const Data& record_;
    engine::ParticleSettings& values_;
    ParticleDataExtend& p_;
    // `end_` is computed from `first_`, so `first_` has to stay declared ahead of it.
    const int first_, end_;  // slots
    uint16_t seed_ = uint16_t(std::rand());
};

void ParticleSystemExtend::addParticles(int count) {
    static const Data kNoRecord{};
    // With room for 100 and 95 alive, a request for 20 gives 5. A full store gives 0 and ends
    // below.
    count = std::min(count, particles_.capacity - particleCount_);
    if (paused_ || count < 1) return;
    // `Birth` keeps a reference to its record, so a system without one borrows a default record
    // that lasts as long as the program.
    Birth(*this, extendParticalDataPtr_ ? *extendParticalDataPtr_ : kNoRecord, count).run();
}

}  // namespace cc

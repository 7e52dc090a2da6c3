#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "engine/draw/Texture.h"

namespace engine {

class Value;

// A number that is drawn anew each time, at most `variance` away from its middle.
struct Spread {
    float middle = 0, variance = 0;

    float draw() const { return middle + variance * randomSigned(); }
};

struct ColorSpread {
    Spread red, green, blue, alpha;

    // Every channel between 0 and 1.
    Color4F draw() const;
};

// What a particle effect is made of, as editors write it into property lists. Seconds, units and
// degrees; angles turn counter-clockwise, the spin of a picture clockwise.
struct ParticleSettings {
    // More than this would only come from a damaged file.
    static constexpr int kMostParticles = 16384;
    static constexpr float kForever = -1;
    static constexpr float kUnchanged = -1;  // as the end of a size or a radius

    // --- emission
    int capacity = 0;
    float duration = 0;
    Spread life;
    Vec2 source;
    Spread birthX, birthY;

    // --- looks, from birth to death
    ColorSpread startColor, endColor;
    Spread startSize, endSize;
    Spread startSpin, endSpin;
    RefPtr<Texture> texture;
    BlendFunc blend;

    // --- movement
    enum class Mode { Gravity, Radius };
    Mode mode = Mode::Gravity;
    Spread angle;
    float yDirection = 1;  // -1 for files that count downwards

    Vec2 gravity;
    Spread speed;
    Spread radialAcceleration;  // away from the source
    Spread tangentialAcceleration;
    bool facesItsWay = false;

    Spread startRadius, endRadius;
    Spread turn;  // a second

    // Pictures are looked for in the folder. An empty list gives an effect without particles.
    static ParticleSettings read(const Value& list, const std::string& folder);
};

}  // namespace engine

#pragma once

#include <array>
#include <memory>

namespace cc {

// The particles of one emitter: an array for each property, an element for each slot. The living
// ones stand at the front. Changes are for a second.
class ParticleDataExtend {
public:
    // Makes room for so many anew. When the memory is lacking it stays as it is, and says false.
    bool init(int count);
    void release() { *this = {}; }
    void copyParticle(int to, int from);

    int capacity = 0;

    float *previousX = nullptr, *previousY = nullptr;  // before the last move
    float *x = nullptr, *y = nullptr;                  // in the emitter's space
    float *startX = nullptr, *startY = nullptr;        // the emitter's reference point at birth
    std::array<float*, 4> color{}, deltaColor{};       // red, green, blue, alpha; 0 to 1
    float *width = nullptr, *height = nullptr, *deltaWidth = nullptr, *deltaHeight = nullptr;
    float *size = nullptr, *deltaSize = nullptr;
    float *rotation = nullptr, *deltaRotation = nullptr;  // degrees clockwise
    float *timeToLive = nullptr, *previousTimeToLive = nullptr, *lifeSpan = nullptr;
    unsigned* atlasIndex = nullptr;
    int* frameIndex = nullptr;  // the entry of the frame sequence
    int* frameHold = nullptr;   // updates until the next one
    // By gravity:
    float *dirX = nullptr, *dirY = nullptr;  // the velocity
    float *radialAccel = nullptr, *tangentialAccel = nullptr;
    // By radius; the angle and its change in radians.
    float *angle = nullptr, *degreesPerSecond = nullptr;
    float *radius = nullptr, *deltaRadius = nullptr;

private:
    static constexpr int kFloatArrays = 33, kIntArrays = 3;

    // The arrays lie one behind the other in these.
    std::unique_ptr<float[]> floats_;
    std::unique_ptr<int[]> ints_;
};

}  // namespace cc

/*
 * Keeps particle properties in two zeroed blocks, one of floats and one of ints, cut into equal
 * stretches of `capacity` elements. `init` points each named array at its stretch, and
 * `copyParticle` walks the stretches by number, so a property added to the list is copied without
 * further code.
 */
#include "zokCore/component/extension/particle/ParticleDataExtend.h"

#include <new>

namespace cc {

bool ParticleDataExtend::init(int count) {
    if (count < 0) return false;
    const size_t slots = size_t(count);
    std::unique_ptr<float[]> floats(new (std::nothrow) float[kFloatArrays * slots]());
    std::unique_ptr<int[]> ints(new (std::nothrow) int[kIntArrays * slots]());
    if (!floats || !ints) return false;
    // Members change only from here on, when both blocks exist.
    floats_ = std::move(floats);
    ints_ = std::move(ints);
    capacity = count;

    // clang-format off
    float** const arrays[] = {
        &previousX, &previousY, &x, &y, &startX, &startY,
        &color[0], &color[1], &color[2], &color[3],
        &deltaColor[0], &deltaColor[1], &deltaColor[2], &deltaColor[3],
        &width, &height, &deltaWidth, &deltaHeight, &size, &deltaSize, &rotation, &deltaRotation,
        &timeToLive, &previousTimeToLive, &lifeSpan,
        &dirX, &dirY, &radialAccel, &tangentialAccel,
        &angle, &degreesPerSecond, &radius, &deltaRadius};
    // clang-format on
    static_assert(std::size(arrays) == kFloatArrays);
    // With 100 slots, `x` is entry 2 and starts at float 200; its slot 5 is float 205.
    for (size_t i = 0; i < kFloatArrays; ++i) *arrays[i] = floats_.get() + i * slots;
    frameIndex = ints_.get();
    frameHold = frameIndex + slots;
    atlasIndex = reinterpret_cast<unsigned*>(frameHold + slots);
    return true;
}

void ParticleDataExtend::copyParticle(int to, int from) {
    if (to == from) return;
    for (int i = 0; i < kFloatArrays; ++i)
        floats_[i * capacity + to] = floats_[i * capacity + from];
    for (int i = 0; i < kIntArrays; ++i) ints_[i * capacity + to] = ints_[i * capacity + from];
}

}  // namespace cc

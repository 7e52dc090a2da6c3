#pragma once

#include <cstdint>
#include <random>

namespace engine {

// The one generator that the engine and the game share. Seeded at start; tests seed it anew.
std::mt19937& randomEngine();
void seedRandom(uint32_t seed);

// Uniform over the closed range; the bounds may come in either order.
int randomInt(int low, int high);
// Uniform over [0, 1): one 32-bit draw.
float randomUnit();
// Uniform over [-1, 1).
inline float randomSigned() {
    return randomUnit() * 2 - 1;
}

}  // namespace engine

#include "engine/base/Random.h"

#include <algorithm>

namespace engine {

std::mt19937& randomEngine() {
    static std::mt19937 generator{std::random_device{}()};
    return generator;
}

void seedRandom(uint32_t seed) {
    randomEngine().seed(seed);
}

int randomInt(int low, int high) {
    return std::uniform_int_distribution<int>(std::min(low, high),
                                              std::max(low, high))(randomEngine());
}

float randomUnit() {
    // 24 bits are all that a float holds below 1; more would round up to it.
    return static_cast<float>(randomEngine()() >> 8) * (1.0f / 16777216.0f);
}

}  // namespace engine

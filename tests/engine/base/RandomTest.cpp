/*
 * Checks the range, the repeatability and the exact scale of the random draws.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/base/Random.h"

using namespace engine;

namespace {

TEST(Random, DrawsOverWholeRangesAndRepeatsWithItsSeed) {
    seedRandom(7);
    std::set<int> seen;
    for (int i = 0; i < 1000; ++i) {
        // The bounds come in reverse order and both count, so six values are possible.
        seen.insert(randomInt(3, -2));
        const float unit = randomUnit();
        EXPECT_TRUE(unit >= 0 && unit < 1);
    }
    EXPECT_EQ(seen, (std::set<int>{-2, -1, 0, 1, 2, 3}));

    seedRandom(7);
    const int first = randomInt(0, 1000000);
    seedRandom(7);
    EXPECT_EQ(randomInt(0, 1000000), first);
}

// The first draw of the twister with its standard seed.
TEST(Random, AUnitIsOneDrawOfThirtyTwoBits) {
    seedRandom(5489);
    // About 0.8147; a float cannot hold all 32 bits, hence the tolerance.
    EXPECT_NEAR(randomUnit(), 3499211612 / 4294967296.0, 1e-7);
}

}  // namespace

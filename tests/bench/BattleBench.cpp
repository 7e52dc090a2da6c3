#include <array>
#include <cstdio>

#include "tests/bench/Bench.h"

namespace {

enum Time { kBuilding, kMeanFrame, kWorstFrame };

// A battle needs the whole game as it is loaded, which the other figures would disturb; so another
// process plays it.
template <Time time>
void battle(benchmark::State& state) {
    for (auto _ : state) {
        std::array<double, 3> times{};
        FILE* output = popen("'" CAMPAIGN_PROGRAM "' time 2>/dev/null", "r");
        const bool read =
            output && std::fscanf(output, "%lf %lf %lf", &times[0], &times[1], &times[2]) == 3;
        if (!output || pclose(output) != 0 || !read) {
            return state.SkipWithError("the boss was not beaten");
        }
        state.SetIterationTime(times[time] / 1000);
    }
}

#define BATTLE_FIGURE(time, what, goal) \
    FIGURE(battle<time>, what, goal)->UseManualTime()->Iterations(1)

BATTLE_FIGURE(kMeanFrame, "battle: busiest boss, logic of the mean frame", "1.5 ms");
BATTLE_FIGURE(kWorstFrame, "battle: busiest boss, logic of the worst frame", "8 ms");
BATTLE_FIGURE(kBuilding, "battle: building the first one", "100 ms");

}  // namespace

/*
 * Reports how long the game's own forms take to open and how smoothly its level map moves, as
 * measured by a separate campaign program. Each benchmark starts that program with a command,
 * reads the numbers it prints in milliseconds and hands them on as manual time in seconds.
 */
#include <cstdio>

#include "tests/bench/Bench.h"

namespace {

// The values are indexes into the times in gameForms(), so their order must be the order in which
// the program prints them.
enum Time { kMainMenu, kSlowestPopUp };

// The game's own forms with their classes, in a process that has loaded the whole game.
template <Time time>
void gameForms(benchmark::State& state) {
    for (auto _ : state) {
        double times[2] = {};
        char name[64] = "";
        FILE* output = popen("'" CAMPAIGN_PROGRAM "' forms 2>/dev/null", "r");
        // At most 63 letters, which leaves room for the closing zero in name.
        const bool read =
            output && std::fscanf(output, "%lf %lf %63s", &times[0], &times[1], name) == 3;
        // pclose() comes before the test of read, so the pipe is closed even when the numbers
        // could not be read.
        if (!output || pclose(output) != 0 || !read) {
            return state.SkipWithError("the forms did not all open");
        }
        state.SetIterationTime(times[time] / 1000);
        if (time == kSlowestPopUp) state.SetLabel(name);
    }
}

void flingingTheMap(benchmark::State& state) {
    for (auto _ : state) {
        double worst = 0;
        FILE* output = popen("'" CAMPAIGN_PROGRAM "' map 2>/dev/null", "r");
        const bool read = output && std::fscanf(output, "%lf", &worst) == 1;
        if (!output || pclose(output) != 0 || !read) return state.SkipWithError("there is no map");
        state.SetIterationTime(worst / 1000);
    }
}

#define FORM_FIGURE(time, what, goal) \
    FIGURE(gameForms<time>, what, goal)->UseManualTime()->Iterations(1)

FORM_FIGURE(kMainMenu, "forms: the main menu with its five pages", "100 ms");
FORM_FIGURE(kSlowestPopUp, "forms: slowest pop-up", "16 ms");
FIGURE(flingingTheMap, "forms: flinging the level map, worst frame", "4 ms")
    ->UseManualTime()
    ->Iterations(1);

}  // namespace

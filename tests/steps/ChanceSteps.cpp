// A step that takes chance out of the game for a while.

#include <algorithm>
#include <cmath>
#include <sstream>

#include "engine/base/Random.h"
#include "tests/steps/Steps.h"

namespace {

// The engine draws from a state of 624 words. When these are all alike, so are its next 624 draws.
// Which word leads to the wanted draw is found by trying.
std::mt19937 createLoadedDice(double share) {
    std::mt19937 words;
    for (;;) {
        std::stringstream state;
        const auto word = words();
        for (size_t i = 0; i < std::mt19937::state_size; ++i) state << word << ' ';
        state << 0;  // the place of the next draw

        std::mt19937 dice;
        state >> dice;
        const double draw = double(std::mt19937(dice)()) / std::mt19937::max();
        if (std::abs(draw - share) < 0.005) return dice;
    }
}

// "draws 10 300": for 300 frames every draw lies at 10 % of its range.
void loadDice(Script& script) {
    const std::mt19937 fair = engine::randomEngine();
    const std::mt19937 loaded = createLoadedDice(std::clamp(script.getNumber(0) / 100, 0.f, 1.f));
    for (int left = int(script.getNumber(1)); left > 0; --left) {
        engine::randomEngine() = loaded;
        script.runFrames(1);
    }
    engine::randomEngine() = fair;
}

const Steps kSteps{{"draws", "PERCENT FRAMES", loadDice}};

}  // namespace

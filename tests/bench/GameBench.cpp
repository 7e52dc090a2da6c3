// Figures of the whole game, as a player runs it: with the host, a window and a saved progress.
// The steps that time it are in tests/steps/SpeedSteps.cpp.

#include <cstdio>
#include <optional>
#include <sstream>

#include "tests/bench/Bench.h"
#include "tests/support/TempFolder.h"

namespace {

// What the game has printed; nothing when the script failed.
std::optional<std::string> play(const TempFolder& folder, const std::string& steps) {
    // Both runs of timeGame() use one folder, so the second script replaces the first while the
    // saved progress stays.
    const std::string script = folder.write("script.txt", steps);
    // The quotes keep paths with spaces in one piece for the shell.
    const std::string command = "'" SCRIPTED_GAME "' --assets '" COMPILED_ASSETS "' --save '" +
                                folder.file("") + "' --script '" + script + "' 2>/dev/null";
    FILE* game = popen(command.c_str(), "r");
    if (!game) return {};
    std::string output;
    // An int, since EOF lies outside the values of a char. Reading to the end before pclose() also
    // keeps the game from waiting on a full pipe.
    for (int letter; (letter = std::fgetc(game)) != EOF;) output += char(letter);
    if (pclose(game) != 0) return {};
    return output;
}

void timeGame(benchmark::State& state, const std::string& steps, const std::string& figure) {
    for (auto _ : state) {
        const TempFolder folder;
        // A first run raises the player's level and leaves its progress in the folder; the timed
        // run then starts from that. A new folder for each iteration keeps them independent.
        const bool isSaved = play(folder, "player level 40\nuntil scene cover\n").has_value();
        const std::string output = isSaved ? play(folder, steps).value_or("") : "";
        // The space at the end stops a name from matching a longer one that begins the same.
        const std::string head = "figure " + figure + " ";
        const size_t found = output.find(head);
        if (found == std::string::npos) return state.SkipWithError("the script failed");

        const size_t first = found + head.size();
        // From "figure pop-up 12.5 shop" this takes "12.5 shop", which gives 12.5 ms and the label
        // "shop". On a last line without a line break, find() returns npos and substr() stops at
        // the end of the output.
        std::istringstream line(output.substr(first, output.find('\n', first) - first));
        double milliseconds = 0;
        std::string label;
        line >> milliseconds >> label;
        // The benchmark library expects seconds.
        state.SetIterationTime(milliseconds / 1000);
        state.SetLabel(label);
    }
}

// Manual time is needed because the work happens in another process; the time spent here would
// include starting it twice.
benchmark::internal::Benchmark* add(const char* line, const char* steps, const char* figure) {
    return benchmark::RegisterBenchmark(line, timeGame, steps, figure)
        ->Unit(benchmark::kMillisecond)
        ->UseManualTime()
        ->Iterations(1);
}

constexpr const char* kForms = "until scene cover\ntime forms\n";
constexpr const char* kLogic = "until scene cover\ntime logic\n";
constexpr const char* kFrames = "until scene cover\ntime frames\n";

// Creating the array registers the figures before main() runs. Figures that share a script still
// play it separately.
[[maybe_unused]] const benchmark::internal::Benchmark* const kFigures[] = {
    add("start: work up to the title (500 ms)", "time start\n", "start"),
    add("forms: the main menu with its five pages (100 ms)", kForms, "menu"),
    add("forms: slowest pop-up (16 ms)", kForms, "pop-up"),
    add("forms: flinging the level map, worst frame (4 ms)", "menu\ncalm\ntime map\n", "map"),
    add("battle: building the first one (100 ms)", kLogic, "building"),
    add("battle: a level's first ten seconds, logic of the worst frame (5 ms)",
        "until scene cover\ntime level\n", "level"),
    add("battle: busiest boss, logic of the mean frame (1.5 ms)", kLogic, "mean"),
    add("battle: busiest boss, logic of the worst frame (8 ms)", kLogic, "worst"),
    // Drawing a whole fight takes a while.
    add("battle: whole frame, in the busiest boss's slowest second (8 ms)", kFrames, "frame")
        ->Repetitions(2),
};

}  // namespace

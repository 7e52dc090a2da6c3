// Steps that let time pass, and that end the game and start it again.

#include <unistd.h>

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/app/MainLoop.h"
#include "engine/app/Window.h"
#include "tests/steps/Steps.h"

namespace {

// The lines that are done are left empty, so that a failure names the right one.
std::string writeRestOf(Script& script, const std::filesystem::path& folder) {
    std::string rest;
    std::ifstream whole(script.getFile());
    std::string line;
    for (int number = 1; std::getline(whole, line); ++number) {
        rest += (number > script.getLineNumber() ? line : "") + "\n";
    }
    const auto path = folder / std::filesystem::path(script.getFile()).filename();
    std::ofstream(path) << rest;
    return path;
}

std::vector<std::string> commandOfThisProcess() {
    std::vector<std::string> words;
    std::ifstream command("/proc/self/cmdline");
    for (std::string word; std::getline(command, word, '\0');) words.push_back(word);
    return words;
}

// The process becomes the new start, so nothing of the old one runs to its end.
void restart(Script& script) {
    engine::MainLoop& loop = script.getLoop();
    const std::string& folder = loop.getOptions().writableFolder;
    const engine::Size frame = loop.getWindow().getSize();

    // Of two options that are alike the later one counts.
    std::vector<std::string> command = commandOfThisProcess();
    command.insert(command.end(),
                   {"--save", folder, "--script", writeRestOf(script, folder), "--later",
                    std::to_string(script.getTime() + 1), "--size",
                    std::to_string(int(frame.width)) + "x" + std::to_string(int(frame.height))});
    if (loop.hasFreshFolder()) {
        command.insert(command.begin(),
                       {"/bin/sh", "-c", R"("$@"; ended=$?; rm -r "$0"; exit $ended)", folder});
    }

    std::vector<char*> words;
    for (std::string& word : command) words.push_back(word.data());
    words.push_back(nullptr);
    std::fflush(nullptr);
    close_range(STDERR_FILENO + 1, ~0U, CLOSE_RANGE_CLOEXEC);
    execv(words[0], words.data());
    script.fail("cannot start again");
}

// "until second 40": two games that play together count the same seconds.
void waitForSecond(Script& script) {
    const double left = script.getNumber(0) - script.getTime();
    if (left < 0) return script.fail("that was " + std::to_string(-left) + " seconds ago");
    script.runFrames(int(std::lround(left * 60)));
}

// Midnight and the day of the week are the same wherever a script runs.
const bool kRunsInUtc = setenv("TZ", "UTC", 1) == 0;

const Steps kSteps{
    {"later", "SECONDS", [](Script& script) { script.skipTime(script.getNumber(0)); }},
    {"clock", "SECONDS",
     [](Script& script) { script.skipTime(script.getNumber(0) - script.getTime()); }},
    {"until second", "NUMBER", waitForSecond},
    {"restart", "", restart},
};

}  // namespace

#include <gtest/gtest.h>
#include <pty.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>

#include "tests/support/TempFolder.h"

namespace {

constexpr const char* kCommands = R"sh(
set -m
cd "$(dirname "$0")"
play() ( exec "$build/bin/$1" --assets "$build/assets" --save save "${@:2}" )
game() { play quorva; }
scripted() { play scripted --script steps; }
)sh";

// Runs shell commands in a terminal of their own, as a player does. There "game" starts the game,
// and "scripted" plays the file "steps".
class LauncherTest : public testing::Test {
protected:
    // The code with which the last one ends. Gives up after a minute.
    int run(const std::string& commands) {
        const std::string file = folder_.write("commands", kCommands + commands + "\n");
        int terminal = 0;
        const pid_t shell = forkpty(&terminal, nullptr, nullptr, nullptr);
        if (shell == 0) {
            alarm(60);
            setenv("build", BUILD, true);
            execlp("bash", "bash", file.c_str(), nullptr);
            _exit(99);
        }
        output_.clear();
        char part[4096];
        for (ssize_t size; (size = read(terminal, part, sizeof part)) > 0;) {
            output_.append(part, size_t(size));
        }
        close(terminal);
        int status = 0;
        waitpid(shell, &status, 0);
        return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
    }

    const TempFolder folder_;
    std::string output_;
};

TEST_F(LauncherTest, TheGameGoesOnInTheBackground) {
    folder_.write("steps", "wait 300\n");
    // "wait" also returns when the game is stopped.
    EXPECT_EQ(run("scripted & wait $!; code=$?; kill -9 %1 2>/dev/null; exit $code"), 0) << output_;
}

TEST_F(LauncherTest, TheLanguageIsThePlayersAlsoWithoutHisLocale) {
    folder_.write("steps", "player level 9\nmenu\nexpect saved setlanguage cn\n");
    EXPECT_EQ(run("unset LC_ALL LC_MESSAGES; LANG=zh_CN.GB18030 scripted"), 0) << output_;
}

TEST_F(LauncherTest, StartsBelowAnyFolderInAnyLocale) {
    for (const std::string locale : {"LANG=C", "LANG=C.UTF-8 LC_TIME=xx_XX.UTF-8"}) {
        const std::string start = "unset LC_ALL; " + locale + " Zoë/bin/quorva --help";
        EXPECT_EQ(run("ln -sfn \"$build\" Zoë; " + start), 0) << locale << output_;
    }
}

TEST_F(LauncherTest, WithoutTheDisplayThatWasNamedItSaysSoAndFails) {
    // Where no bus is named, the window library starts one for the display. That can hang a process
    // with sanitizers, as they do not expect it to fork.
    const char* nowhere =
        "unset WAYLAND_DISPLAY XDG_RUNTIME_DIR; export DBUS_SESSION_BUS_ADDRESS=unix:path=/none; "
        "SDL_VIDEODRIVER= DISPLAY=:4173 ";
    EXPECT_EQ(run(nowhere + std::string("game")), 1);
    EXPECT_NE(output_.find("no display can be reached"), std::string::npos) << output_;
}

}  // namespace

/*
 * Forks a child process for each run and lets the test wait for it or kill it, with one number in
 * shared memory between them.
 */
#include "tests/support/GameRun.h"

#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>

static pid_t start(const std::function<void()>& play) {
    // Text still buffered at the fork would be printed by both processes.
    std::fflush(nullptr);
    sharedNumber();  // before the processes part
    const pid_t game = fork();
    if (game != 0) return game;

    alarm(60);  // nobody may be left to end it
    play();
    std::fflush(nullptr);
    // _exit skips the static destructors and exit handlers, so the output is flushed by hand
    // first.
    _exit(testing::Test::HasFailure() ? 1 : 0);
}

void runGame(const std::function<void()>& play) {
    int status = 0;
    waitpid(start(play), &status, 0);
    EXPECT_EQ(status, 0) << "this run of the game has failed";
}

void runGameAndKillIt(const std::function<void()>& play, const std::function<void()>& wait) {
    const pid_t game = start(play);
    wait();
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
}

std::atomic<int>& sharedNumber() {
    static void* const shared = mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE,
                                     MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    return *static_cast<std::atomic<int>*>(shared);
}

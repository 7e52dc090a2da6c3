#pragma once

#include <atomic>
#include <functional>

// One run of the game in a process of its own, which finds in the player's store what earlier runs
// have left there, and ends as if it were killed. What it expects counts for the test.
//
// The test itself must not open the player's store before the last run.
void runGame(const std::function<void()>& play);

// Kills the run as soon as `wait`, which runs in the test meanwhile, returns.
void runGameAndKillIt(const std::function<void()>& play, const std::function<void()>& wait);

// A number that the test and all its runs share.
std::atomic<int>& sharedNumber();

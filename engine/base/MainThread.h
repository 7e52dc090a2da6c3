#pragma once

#include <functional>

namespace engine {

// Puts a task on the main-thread queue, from any thread. It never runs inside this call: the
// queue is emptied at the start of a frame, first in, first out, and what a running task posts
// waits for the next frame. A task keeps nothing alive by itself: capture a `RefPtr`, or a weak
// token that is asked first.
void postToMainThread(std::function<void()> task);

// Runs what had been posted when the call began. The frame loop calls it.
void runMainThreadQueue();

// Drops all that waits, and from now on whatever comes; the last step of the program.
void closeMainThreadQueue();

}  // namespace engine

#pragma once

#include <cstdint>
#include <vector>

#include "engine/app/TypingEvents.h"

union SDL_Event;

namespace engine {

class MainLoop;

// Hands the window's events on: mouse and fingers to the view, keys to the dispatcher, and the
// window's own state to the loop.
class WindowEvents {
public:
    WindowEvents(MainLoop& loop, bool digitKeys) : loop_(loop), digitKeys_(digitKeys) {}

    void dispatch();
    // For the time in which no frame runs.
    void waitForNext();

private:
    void dispatch(const SDL_Event& event);
    void dispatchKey(int systemKey, bool pressed);
    void changeWindow(int change);
    // Puts one finger of the system in the place of another and gives that place's number: the
    // system numbers fingers as it likes, the game from 0. Only one that comes down gets a new
    // place; the others may have lost theirs with the focus.
    int exchangeFinger(int64_t before, int64_t after);

    MainLoop& loop_;
    bool digitKeys_;
    std::vector<int64_t> fingers_;
    TypingEvents typing_;
};

}  // namespace engine

#pragma once

#include <set>

union SDL_Event;

namespace engine {

// Brings the keyboard's events to whoever writes. The game does not hear of a key that was pressed
// for the writer, nor of its release: the one that ends writing would otherwise also go back a
// form.
class TypingEvents {
public:
    // Opens or closes the system's keyboard, when the focus has changed.
    void followFocus();
    // Whether the event was for the writer.
    bool take(const SDL_Event& event);

private:
    std::set<int> keysDown_;  // pressed for a writer
};

}  // namespace engine

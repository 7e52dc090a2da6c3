#pragma once

#include <box2d/b2_math.h>

#include <map>
#include <vector>

#include "tests/support/Finger.h"

// Flies the plane of the current battle with a finger, as a good player would: it gets out of the
// way of what comes, stays below an enemy, and fetches drops. It knows only what is on the screen.
class Pilot {
public:
    ~Pilot() { letGo(); }

    // Once before each frame.
    void steer();
    void letGo();

    // Whether there is nothing more to fly: no battle, its end, or a pop-up.
    static bool isDone();

private:
    // A box that hurts, and how far it has moved in the last frame.
    struct Threat {
        b2Transform place;
        b2Vec2 lower, upper;
        engine::Vec2 velocity;

        float distanceTo(engine::Vec2 point, int framesAhead) const;
    };

    // Remembers where the thing is, and tells how it has moved.
    engine::Vec2 track(const void* thing, engine::Vec2 position);
    void watchThreats(engine::Vec2 plane);
    void watchBeamWarnings();
    engine::Vec2 chooseGoal(engine::Vec2 plane);
    float dangerOf(engine::Vec2 plane, engine::Vec2 move) const;
    engine::Vec2 chooseMove(engine::Vec2 plane, engine::Vec2 goal) const;

    Finger finger_{9};
    bool touching_ = false;
    std::vector<Threat> threats_;
    std::map<const void*, engine::Vec2> seen_, seenBefore_;
};

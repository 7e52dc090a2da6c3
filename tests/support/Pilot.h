#pragma once

#include <box2d/b2_math.h>

#include <deque>
#include <limits>
#include <map>
#include <random>
#include <vector>

#include "tests/support/Finger.h"

// Flies the plane of the current battle with a finger, as a good player would: it gets out of the
// way of what comes, stays below an enemy, and fetches drops. It knows only what is on the screen.
class Pilot {
public:
    struct Senses {
        int delay = 0;        // frames from the eye to the hand
        float foresight = 1;  // the share of them that it looks ahead
        float eyeError = 0;   // points by which it may misjudge where things are
        float handError = 0;  // the share of a move that may go elsewhere
        size_t threatsInView = std::numeric_limits<size_t>::max();  // the nearest ones
    };
    // Somebody who plays in the evening.
    static constexpr Senses kHuman{15, 0.25f, 7, 0.25f, 10};

    Pilot() : Pilot(Senses()) {}
    explicit Pilot(const Senses& senses, unsigned seed = 1) : senses_(senses), errors_(seed) {}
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
    // What it has taken in at one moment.
    struct Sight {
        std::vector<Threat> threats;
        engine::Vec2 goal;
    };

    // Remembers where the thing is, and tells how it has moved.
    engine::Vec2 track(const void* thing, engine::Vec2 position);
    void watchThreats(engine::Vec2 plane);
    void watchBeamWarnings();
    // Acts on what it saw a while ago.
    engine::Vec2 recallGoal(engine::Vec2 plane);
    engine::Vec2 anyError(float most);
    engine::Vec2 chooseGoal(engine::Vec2 plane);
    float dangerOf(engine::Vec2 plane, engine::Vec2 move) const;
    engine::Vec2 chooseMove(engine::Vec2 plane, engine::Vec2 goal) const;

    Finger finger_{9};
    bool touching_ = false;
    std::vector<Threat> threats_;
    std::map<const void*, engine::Vec2> seen_, seenBefore_;

    Senses senses_;
    std::deque<Sight> memory_;  // the oldest first
    std::minstd_rand errors_;
    engine::Vec2 misjudged_;
    int frame_ = 0;
};

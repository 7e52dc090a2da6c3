#pragma once

#include <deque>

#include "engine/base/Geometry.h"

namespace engine {

// How fast a finger drags: what it did in the last tenth of a second counts.
class DragSpeed {
public:
    void clear();
    void add(Vec2 way) { way_ += way; }
    void endFrame(float seconds);
    // In units a second.
    Vec2 get() const;

private:
    struct Frame {
        Vec2 way;
        float seconds;
    };
    std::deque<Frame> frames_;
    Vec2 way_;  // in the current frame
};

// A movement that goes on by itself. Whatever else moves the container meanwhile comes on top.
class AutoScroll {
public:
    // What is attenuated becomes slower towards its end.
    AutoScroll(Vec2 from, Vec2 to, float seconds, bool attenuated);

    // The next place of the container, which is at `place` now.
    Vec2 advance(Vec2 place, float seconds);
    bool isOver() const { return elapsed_ >= seconds_; }
    // The way that is left.
    Vec2 getRest() const { return to_ - last_; }

private:
    Vec2 from_, to_, last_;
    float seconds_;
    float elapsed_ = 0;
    bool attenuated_;
};

}  // namespace engine

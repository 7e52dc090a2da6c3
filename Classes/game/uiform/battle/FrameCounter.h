#pragma once

namespace zok {

// What the head-up display tells those outside the battle: for how long it has been running.
class FrameCounter {
public:
    int frameCount = 0;
};

}  // namespace zok

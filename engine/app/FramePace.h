#pragma once

namespace engine {

// Keeps the real loop at its frame interval and measures its steps.
class FramePace {
public:
    // Waits until `interval` seconds after the last frame and gives the seconds since then. The
    // first frame, and one that took so long that the game would leap, count as ordinary ones.
    float waitForFrame(double interval);

    // Time stood still: nothing of it enters the next step.
    void restart() { running_ = false; }

private:
    bool running_ = false;
    double lastFrame_ = 0;
    double due_ = 0;
};

}  // namespace engine

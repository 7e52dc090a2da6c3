#pragma once

#include "core/EngineNames.h"
#include "engine/action/Action.h"

namespace zok {

// An action that counts frames instead of seconds, so a slow frame still advances it by one. Over
// N frames it is updated N + 1 times, with t from 0 to 1. Inside a sequence it lasts N / 60
// seconds. None of the family can be cloned or reversed.
class FrameBasedAction : public FiniteTimeAction {
public:
    bool initWithDuration(int frames);

    bool isDone() const override { return frame_ >= frames_; }
    void startWithTarget(Node* target) override;
    void step(float) override;
    // A sequence drives it by time; the frame count follows.
    void advanceTo(double seconds) override;

protected:
    explicit FrameBasedAction(int frames) { initWithDuration(frames); }

    bool firstTick_ = true;
    int frame_ = 0;
    int frames_ = 0;
};

// Waits.
class FrameDelay : public FrameBasedAction {
public:
    static FrameDelay* create(int frames) { return engine::autoreleased(new FrameDelay(frames)); }

private:
    using FrameBasedAction::FrameBasedAction;
};

// Throws a node that rests at x = 0 to the right and to the left, `interval` frames for each
// quarter of a swing.
class ShakeScreen : public FrameBasedAction {
public:
    static ShakeScreen* create(int frames, int interval, int amplitude);

    void stop() override;
    void update(float) override;

private:
    ShakeScreen(int frames, int interval, int amplitude)
        : FrameBasedAction(frames), interval_(interval), amplitude_(amplitude) {}

    int interval_;
    int amplitude_;
};

// Fills or empties a progress timer, in percent, and then calls `onDone`, which may be null.
class FBProgressFromTo : public FrameBasedAction {
public:
    static FBProgressFromTo* create(int frames, float from, float to, CallFunc* onDone);

    void update(float t) override;

private:
    FBProgressFromTo(int frames, float from, float to, CallFunc* onDone);
    ~FBProgressFromTo() override;

    float to_;
    float from_;
    RefPtr<CallFunc> onDone_;
};

}  // namespace zok

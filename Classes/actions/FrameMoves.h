#pragma once

#include "actions/FrameBasedAction.h"

namespace zok {

// Moves a node in a straight line to a place.
class FBMoveTo : public FrameBasedAction {
public:
    static FBMoveTo* create(int frames, const Vec2& end);

    void startWithTarget(Node* target) override;
    void update(float t) override;

protected:
    using FrameBasedAction::FrameBasedAction;

    Vec2 end_;
    Vec2 start_;
    Vec2 delta_;
};

// The same by a distance.
class FBMoveBy : public FBMoveTo {
public:
    static FBMoveBy* create(int frames, const Vec2& delta);

    void startWithTarget(Node* target) override;

private:
    using FBMoveTo::FBMoveTo;
};

// Adds a velocity to the position at every update, so other moves of the node add up with it.
class DynamicMoveBy : public FrameBasedAction {
public:
    static constexpr int kEndless = -1;

    static DynamicMoveBy* create(int frames, const Vec2& velocity);
    bool initWithSpeed(int frames, const Vec2& velocity);

    bool isDone() const override { return frames_ != kEndless && FrameBasedAction::isDone(); }
    void step(float dt) override;
    void update(float) override;

private:
    using FrameBasedAction::FrameBasedAction;

    Vec2 velocity_;  // per frame
};

// The same with the velocity that arrives after `frames` updates; the last update goes one step
// beyond.
class DynamicMoveTo : public FrameBasedAction {
public:
    static DynamicMoveTo* create(int frames, const Vec2& target);

    void startWithTarget(Node* target) override;
    void update(float) override;

private:
    using FrameBasedAction::FrameBasedAction;

    Vec2 destination_;
    Vec2 perFrame_;
};

}  // namespace zok

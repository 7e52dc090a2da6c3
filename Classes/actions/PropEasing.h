#pragma once

#include "actions/FrameBasedAction.h"

namespace zok {

// A node with numbered properties. Some of them exist once for each of its script groups.
class PropEasingDelegate {
public:
    virtual float getProp(int scriptGroup, short prop) = 0;
    virtual Vec2 getPropVec(int scriptGroup, short prop) = 0;
    // A property takes either the value or the point.
    virtual void setProp(int scriptGroup, short prop, float value, Vec2 point) = 0;

protected:
    ~PropEasingDelegate() = default;
};

// Changes a numbered property from what it is at the start to a target.
class PropEasing : public FrameBasedAction {
public:
    static constexpr int kEaseInOut = 2;  // every other ease is linear

    static PropEasing* create(int frames, int scriptGroup, int prop, float target, int ease);

    void startWithTarget(Node* target) override;
    void update(float t) override;

private:
    using FrameBasedAction::FrameBasedAction;

    PropEasingDelegate* delegate_ = nullptr;
    int scriptGroup_ = 0;
    short prop_ = 0;
    float start_ = 0;
    float end_ = 0;
    int ease_ = 0;
};

struct _BezierEaseConfig {
    Vec2 end;
    Vec2 control1;
    Vec2 control2;
};

// Leads a property that is a point along a curve. When somebody else moves the point meanwhile,
// the whole curve moves with it.
class BezierEasing : public FrameBasedAction {
public:
    static BezierEasing* create(int frames, int scriptGroup, int prop, int extra,
                                _BezierEaseConfig config);
    static float bezierat(float a, float b, float c, float d, float t);

    void startWithTarget(Node* target) override;
    void update(float t) override;

private:
    using FrameBasedAction::FrameBasedAction;

    PropEasingDelegate* delegate_ = nullptr;
    int scriptGroup_ = 0;
    short prop_ = 0;
    _BezierEaseConfig config_;
    _BezierEaseConfig curve_;  // seen from the start
    Vec2 base_;
    Vec2 last_;
};

}  // namespace zok

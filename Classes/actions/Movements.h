#pragma once

#include "core/EngineNames.h"
#include "engine/action/Action.h"

// Ways of moving a node that take seconds, or have no end. None can be cloned or reversed.
namespace zok {

// Goes round a centre, counter-clockwise for positive degrees. A node at another distance than the
// radius jumps onto the circle.
class CircleBy : public ActionInterval {
public:
    static CircleBy* create(float seconds, Vec2 centre, float radius, int degrees);

    void startWithTarget(Node* target) override;
    void update(float t) override;

private:
    Vec2 centre_;
    float radius_ = 0;
    float radians_ = 0;
    float startAngle_ = 0;
};

// Meets a moving sibling exactly when the time is up. The aim must outlive the action.
class MoveToTarget : public ActionInterval {
public:
    static MoveToTarget* create(float seconds, Node* aim);

    void update(float t) override;

private:
    Node* aim_ = nullptr;
    float lastT_ = 0;
};

// Keeps a node at another one's place in the world, and removes it when that one has left its
// parent.
class FollowThis : public Action {
public:
    static FollowThis* create(Node* followed, const Vec2& offset);

    bool isDone() const override;
    void step(float) override;

private:
    FollowThis(Node* followed, const Vec2& offset);
    ~FollowThis() override;

    RefPtr<Node> followed_;
    Vec2 offset_;
};

// Flies straight and bounces off the sides of a rectangle, for ever.
class MoveInRectAction : public Action {
public:
    // Degrees turn clockwise; the speed is per frame.
    static MoveInRectAction* create(int angle, int speed, const Rect& bounds);

    bool isDone() const override { return false; }
    void step(float dt) override { update(dt); }
    void update(float) override;
    void onAngleChanged();

private:
    int angle_ = 0;
    int speed_ = 0;
    Rect bounds_;
    Vec2 velocity_;
};

// Scrolls a sprite sideways without end, with a twin that closes the gap. A positive speed moves
// to the left.
class RollAction : public Action {
public:
    static RollAction* create(float speed);

    bool isDone() const override { return false; }
    void startWithTarget(Node* target) override;
    void step(float) override;

private:
    explicit RollAction(float speed);
    ~RollAction() override;

    RefPtr<Node> twin_;
    float speed_;
};

}  // namespace zok

#pragma once

#include <vector>

#include "engine/action/Action.h"
#include "engine/base/Geometry.h"

namespace engine {

// Leads a node along a path. Moves add up: whatever others change in the position meanwhile
// shifts the rest of the path, so that two moves, or a move and the player's finger, both count.
//
// The points of a kind named "To" are places in the parent's space; those of its "By" count from
// where the node starts.
class Mover : public ActionInterval {
public:
    void startWithTarget(Node* target) override;
    void update(float t) override;

protected:
    using ActionInterval::ActionInterval;

    virtual bool countsFromStart() const { return false; }
    // The path as if nobody else moved the node; `start` is (0, 0) when points count from there.
    virtual Vec2 getPoint(Vec2 start, float t) const = 0;

private:
    bool moving_ = false;
    Vec2 start_;
    Vec2 pushed_;  // by others, since the first step
    Vec2 last_;    // what we set
};

class MoveTo : public Mover {
public:
    static MoveTo* create(float seconds, Vec2 end);
    MoveTo* clone() const override { return create(getDuration(), end_); }

protected:
    MoveTo(float seconds, Vec2 end) : Mover(seconds), end_(end) {}
    Vec2 getPoint(Vec2 start, float t) const override { return start.lerp(end_, t); }

    Vec2 end_;
};

class MoveBy : public MoveTo {
public:
    static MoveBy* create(float seconds, Vec2 offset) {
        return create(seconds, Vec3(offset.x, offset.y, 0));
    }
    static MoveBy* create(float seconds, Vec3 offset);
    void startWithTarget(Node* target) override;
    void update(float t) override;
    MoveBy* clone() const override { return create(getDuration(), Vec3(end_.x, end_.y, z_)); }
    MoveBy* reverse() const override { return create(getDuration(), Vec3(-end_.x, -end_.y, -z_)); }

protected:
    bool countsFromStart() const override { return true; }

private:
    MoveBy(float seconds, Vec3 offset) : MoveTo(seconds, {offset.x, offset.y}), z_(offset.z) {}

    float z_;
    float startZ_ = 0;
};

// Hops along a straight line, `height` above it in the middle of each jump.
class JumpTo : public Mover {
public:
    static JumpTo* create(float seconds, Vec2 end, float height, int jumps);
    JumpTo* clone() const override { return create(getDuration(), end_, height_, jumps_); }

protected:
    JumpTo(float seconds, Vec2 end, float height, int jumps)
        : Mover(seconds), end_(end), height_(height), jumps_(jumps) {}
    Vec2 getPoint(Vec2 start, float t) const override;

    Vec2 end_;
    float height_;
    int jumps_;
};

class JumpBy : public JumpTo {
public:
    static JumpBy* create(float seconds, Vec2 offset, float height, int jumps);
    JumpBy* clone() const override { return create(getDuration(), end_, height_, jumps_); }
    JumpBy* reverse() const override { return create(getDuration(), -end_, height_, jumps_); }

protected:
    bool countsFromStart() const override { return true; }

private:
    using JumpTo::JumpTo;
};

// A cubic curve that leaves towards the first control point and arrives from the second.
class BezierTo : public Mover {
public:
    static BezierTo* create(float seconds, Vec2 control1, Vec2 control2, Vec2 end);
    BezierTo* clone() const override { return create(getDuration(), control1_, control2_, end_); }

protected:
    BezierTo(float seconds, Vec2 control1, Vec2 control2, Vec2 end)
        : Mover(seconds), control1_(control1), control2_(control2), end_(end) {}
    Vec2 getPoint(Vec2 start, float t) const override;

    Vec2 control1_, control2_, end_;
};

class BezierBy : public BezierTo {
public:
    static BezierBy* create(float seconds, Vec2 control1, Vec2 control2, Vec2 end);
    BezierBy* clone() const override { return create(getDuration(), control1_, control2_, end_); }
    BezierBy* reverse() const override;

protected:
    bool countsFromStart() const override { return true; }

private:
    using BezierTo::BezierTo;
};

// A curve from the first of the points through all others. The tension draws it tight: with 1 it
// runs straight from point to point, with 0 it is smooth and passes each inner point along the line
// between the neighbours.
class CardinalSplineTo : public Mover {
public:
    // Null without points.
    static CardinalSplineTo* create(float seconds, float tension, std::vector<Vec2> points);
    CardinalSplineTo* clone() const override { return create(getDuration(), tension_, points_); }

protected:
    CardinalSplineTo(float seconds, float tension, std::vector<Vec2> points)
        : Mover(seconds), tension_(tension), points_(std::move(points)) {}
    Vec2 getPoint(Vec2 start, float t) const override;

    float tension_;
    std::vector<Vec2> points_;
};

class CardinalSplineBy : public CardinalSplineTo {
public:
    static CardinalSplineBy* create(float seconds, float tension, std::vector<Vec2> points);
    CardinalSplineBy* clone() const override { return create(getDuration(), tension_, points_); }
    CardinalSplineBy* reverse() const override;

protected:
    bool countsFromStart() const override { return true; }

private:
    using CardinalSplineTo::CardinalSplineTo;
};

// The spline without tension.
class CatmullRomTo : public CardinalSplineTo {
public:
    static CardinalSplineTo* create(float seconds, std::vector<Vec2> points) {
        return CardinalSplineTo::create(seconds, 0, std::move(points));
    }
};

class CatmullRomBy : public CardinalSplineBy {
public:
    static CardinalSplineBy* create(float seconds, std::vector<Vec2> points) {
        return CardinalSplineBy::create(seconds, 0, std::move(points));
    }
};

}  // namespace engine

#pragma once

#include "engine/action/Tween.h"

namespace engine {

class ScaleTo : public Tween {
public:
    static ScaleTo* create(float seconds, float factor) { return create(seconds, factor, factor); }
    static ScaleTo* create(float seconds, float x, float y);
    static ScaleTo* create(float seconds, Vec3 factors);
    // Leaves the other axes alone.
    static ScaleTo* createX(float seconds, float x);
    ScaleTo* clone() const override;

protected:
    enum class Axes { X, XY, XYZ };
    ScaleTo(float seconds, Vec3 factors, Axes axes) : Tween(seconds, factors), axes_(axes) {}
    Vec3 getValue() const override;
    void setValue(Vec3 value) override;

    Axes axes_;
};

// Multiplies the scale.
class ScaleBy : public ScaleTo {
public:
    static ScaleBy* create(float seconds, float factor) { return create(seconds, factor, factor); }
    static ScaleBy* create(float seconds, float x, float y);
    static ScaleBy* create(float seconds, Vec3 factors);
    ScaleBy* clone() const override;
    ScaleBy* reverse() const override;

protected:
    Vec3 getEnd(Vec3 start) const override;

private:
    using ScaleTo::ScaleTo;
};

// Turns the short way round and ends with exactly the given angles.
class RotateTo : public Tween {
public:
    static RotateTo* create(float seconds, float degrees);
    // About the x, y and z axes.
    static RotateTo* create(float seconds, Vec3 degrees);
    RotateTo* clone() const override;

protected:
    enum class Axes { Z, XYZ };
    RotateTo(float seconds, Vec3 degrees, Axes axes) : Tween(seconds, degrees), axes_(axes) {}
    Vec3 getValue() const override;
    void setValue(Vec3 value) override;
    Vec3 getStart(Vec3 value) const override;

    Axes axes_;
};

class RotateBy : public RotateTo {
public:
    static RotateBy* create(float seconds, float degrees);
    static RotateBy* create(float seconds, Vec3 degrees);
    RotateBy* clone() const override;
    RotateBy* reverse() const override;

protected:
    Vec3 getStart(Vec3 value) const override { return value; }
    Vec3 getEnd(Vec3 start) const override { return start + amount_; }

private:
    using RotateTo::RotateTo;
};

class SkewTo : public Tween {
public:
    static SkewTo* create(float seconds, float degreesX, float degreesY);
    SkewTo* clone() const override { return create(getDuration(), amount_.x, amount_.y); }

protected:
    using Tween::Tween;
    Vec3 getValue() const override;
    void setValue(Vec3 value) override;
};

class SkewBy : public SkewTo {
public:
    static SkewBy* create(float seconds, float degreesX, float degreesY);
    SkewBy* clone() const override { return create(getDuration(), amount_.x, amount_.y); }
    SkewBy* reverse() const override { return create(getDuration(), -amount_.x, -amount_.y); }

protected:
    Vec3 getEnd(Vec3 start) const override { return start + amount_; }

private:
    using SkewTo::SkewTo;
};

// Shows the node as a camera sees it that circles round it.
class OrbitCamera : public ActionInterval {
public:
    // Where the camera stands: `angleZ` degrees away from straight ahead, towards the right for an
    // `angleX` of 0 and upwards for 90. The view is parallel, so the radius changes nothing.
    struct Place {
        float radius, angleZ, angleX;
    };

    static OrbitCamera* create(float seconds, Place start, Place change);
    void update(float t) override;
    OrbitCamera* clone() const override { return create(getDuration(), start_, change_); }

private:
    OrbitCamera(float seconds, Place start, Place change)
        : ActionInterval(seconds), start_(start), change_(change) {}

    Place start_;
    Place change_;
};

}  // namespace engine

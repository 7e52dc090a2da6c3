#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine::skeleton {

struct BonePose;
class Skeleton;

// What animations can change of a constraint. Each kind uses its part. The order matters: a
// timeline sets neighbours.
struct ConstraintPose {
    // Reaching for a target; the last three are 0 or 1.
    float mix = 1, softness = 0, bendPositive = 1, compress = 0, stretch = 0;
    // Following a target or a path, which uses the first two of the mixes.
    float rotateMix = 1, translateMix = 1, scaleMix = 1, shearMix = 1;
    // Along a path.
    float position = 0, spacing = 0;
};

// Changes bones after the animations have posed them.
class Constraint {
public:
    enum class Kind { Ik, Transform, Path };

    explicit Constraint(Kind kind_) : kind(kind_) {}
    virtual ~Constraint() = default;

    // Finds all bones in place, and leaves those that it constrains in place.
    virtual void apply(Skeleton& skeleton, const ConstraintPose& pose) const = 0;

    const Kind kind;
    std::string name;
    int order = 0;
    std::vector<int> bones;
    int target = 0;  // a bone; for paths a slot
    bool onlyInSkins = false;
    ConstraintPose setup;
    std::vector<int> followers;  // all other bones that hang on these
};

// Turns one bone towards its target, or lets two reach for it like an arm.
class IkConstraint : public Constraint {
public:
    IkConstraint() : Constraint(Kind::Ik) {}
    void apply(Skeleton& skeleton, const ConstraintPose& pose) const override;

    bool uniform = false;  // stretching widens too
};

// Lets bones take over how their target is placed.
class TransformConstraint : public Constraint {
public:
    TransformConstraint() : Constraint(Kind::Transform) {}
    void apply(Skeleton& skeleton, const ConstraintPose& pose) const override;

    bool local = false;     // as seen from the parents
    bool relative = false;  // adds to what the bones have
    float rotation = 0, x = 0, y = 0, scaleX = 0, scaleY = 0, shearY = 0;  // added to the target's

private:
    void follow(Transform& bone, const Transform& target, const ConstraintPose& mix) const;
    void follow(BonePose& bone, const BonePose& target, const ConstraintPose& mix) const;
    float getScaling(float own, float of, float added, float mix) const;
};

// Strings bones along the path in a slot.
class PathConstraint : public Constraint {
public:
    enum class Spacing { Length, Fixed, Percent };
    enum class Rotate { Tangent, Chain, ChainScale };

    PathConstraint() : Constraint(Kind::Path) {}
    void apply(Skeleton& skeleton, const ConstraintPose& pose) const override;

    // What the file's numbers are multiplied by when lengths are: a share of the path stays one.
    float getPositionScale(float scale) const { return percentPosition ? 1 : scale; }
    float getSpacingScale(float scale) const { return spacingMode == Spacing::Percent ? 1 : scale; }

    bool percentPosition = true;
    Spacing spacingMode = Spacing::Length;
    Rotate rotateMode = Rotate::Tangent;
    float rotation = 0;  // added to the path's

private:
    void turn(Transform& bone, Vec2 direction, float mix) const;
};

}  // namespace engine::skeleton

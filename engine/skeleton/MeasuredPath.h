#pragma once

#include "engine/skeleton/Attachment.h"

namespace engine::skeleton {

// A path as it lies at a moment, on which places are found by their distance from its start.
class MeasuredPath {
public:
    // The attachment's vertices, wherever they are now.
    MeasuredPath(const Attachment& path, const std::vector<Vec2>& vertices);

    float getLength() const { return reached_.empty() ? 0 : reached_.back(); }

    struct Place {
        Vec2 point;
        Vec2 direction;
    };
    // A closed path goes on and on; an open one goes straight on at its ends.
    Place at(float distance) const;

private:
    // The share `t` of one of its curves.
    Place onCurve(size_t curve, float t) const;

    std::vector<Vec2> points_;  // for each curve its start and two handles, at last the end
    bool closed_;
    size_t partsPerCurve_ = 32;
    std::vector<float> reached_;  // the length up to the end of each part
};

}  // namespace engine::skeleton

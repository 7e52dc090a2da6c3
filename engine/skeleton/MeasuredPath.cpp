/*
 * Finds points and directions on a chain of cubic curves by distance from its start. The
 * constructor arranges the points and fills `reached_` with growing lengths; `at` searches that
 * table, turns the distance into a curve and a share of it, and lets `onCurve` work out the place.
 */
#include "engine/skeleton/MeasuredPath.h"

namespace engine::skeleton {

// Each point of the attachment comes between its two handles.
MeasuredPath::MeasuredPath(const Attachment& path, const std::vector<Vec2>& vertices)
    : closed_(path.closed) {
    // Two points are needed for an open path, one for a closed one. With fewer the table stays
    // empty, the length is 0 and `at` gives an empty place.
    if (vertices.size() < (closed_ ? 3 : 6)) return;
    // The outer handles of an open path shape nothing and are dropped: 6 vertices leave 4 points,
    // one curve. A closed path needs them for the curve back to its start: 6 vertices become 7
    // points, two curves.
    points_.assign(vertices.begin() + 1, vertices.end() - (closed_ ? 0 : 1));
    if (closed_) points_.insert(points_.end(), {vertices[0], vertices[1]});

    const size_t curves = points_.size() / 3;
    if (!path.constantSpeed && path.lengths.size() >= curves) {
        // As the path was drawn: a share of a curve is the same share of its length.
        partsPerCurve_ = 1;
        reached_.assign(path.lengths.begin(), path.lengths.begin() + std::ptrdiff_t(curves));
        return;
    }
    float length = 0;
    Vec2 last = points_.front();
    for (size_t part = 1; part <= curves * partsPerCurve_; ++part) {
        const size_t curve = (part - 1) / partsPerCurve_;
        // Part 33 of 32 per curve belongs to curve 1 and ends at t = 1/32.
        const float t = float(part - curve * partsPerCurve_) / float(partsPerCurve_);
        const Vec2 next = onCurve(curve, t).point;
        length += last.distance(next);
        last = next;
        reached_.push_back(length);
    }
}

MeasuredPath::Place MeasuredPath::onCurve(size_t curve, float t) const {
    const Vec2* p = &points_[curve * 3];
    const Vec2 first = p[0].lerp(p[1], t), second = p[1].lerp(p[2], t), third = p[2].lerp(p[3], t);
    const Vec2 from = first.lerp(second, t), to = second.lerp(third, t);
    return {from.lerp(to, t), to - from};
}

MeasuredPath::Place MeasuredPath::at(float distance) const {
    const float length = getLength();
    if (!(length > 0)) return {};
    // With a length of 100, a distance of -30 becomes 70.
    if (closed_) distance -= std::floor(distance / length) * length;
    const float onPath = std::clamp(distance, 0.0f, length);

    // The last entry is left out of the search, so `end` can be read even when nothing before it
    // is long enough.
    const auto end = std::lower_bound(reached_.begin(), reached_.end() - 1, onPath);
    const auto part = size_t(end - reached_.begin());
    const float before = part == 0 ? 0 : reached_[part - 1];
    // A part without length would divide by zero.
    const float share = *end > before ? (onPath - before) / (*end - before) : 0;
    const size_t curve = part / partsPerCurve_;
    const float t = (float(part % partsPerCurve_) + share) / float(partsPerCurve_);

    Place place = onCurve(curve, t);
    // A handle that lies on its point hides the direction there.
    constexpr float kNear = 0.001f;
    if (place.direction.length() < kNear) {
        place.direction = onCurve(curve, std::clamp(t, kNear, 1 - kNear)).direction;
    }
    place.direction = place.direction.normalized();
    // Differs from zero only beyond the ends of an open path, where the place moves on along the
    // tangent, backwards before the start.
    place.point += place.direction * (distance - onPath);
    return place;
}

}  // namespace engine::skeleton

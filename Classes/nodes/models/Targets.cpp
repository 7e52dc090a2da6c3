/*
 * Keeps a copy of the attackables with their boxes, and one box around all of them that spares the
 * walk when nobody is near.
 */
#include "nodes/models/Targets.h"

namespace zok {

void Targets::assign(const std::vector<Attackable*>& members) {
    members_ = members;
    bounds_.resize(members_.size());
    all_ = {};
    for (size_t i = 0; i < members_.size(); ++i) measure(i);
}

size_t Targets::findNear(const Bounds& reach, size_t index) const {
    const size_t count = bounds_.size();
    if (!all_.meets(reach)) return count;
    while (index < count && !bounds_[index].meets(reach)) ++index;
    return index;
}

// The common box is not rebuilt here, so it may stay too large.
void Targets::measure(size_t index) const {
    bounds_[index] = members_[index]->getHitBounds();
    all_.add(bounds_[index]);
}

}  // namespace zok

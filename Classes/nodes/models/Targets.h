#pragma once

#include <vector>

#include "nodes/models/AttackMacros.h"

namespace zok {

// One side's attackables as an attacker sees them during the pass: in their order, each with the
// box that it can be hit in.
class Targets {
public:
    Targets() = default;
    explicit Targets(const std::vector<Attackable*>& members) { assign(members); }

    // Asks each for its box.
    void assign(const std::vector<Attackable*>& members);

    size_t size() const { return members_.size(); }
    bool empty() const { return members_.empty(); }
    Attackable* operator[](size_t index) const { return members_[index]; }
    auto begin() const { return members_.begin(); }
    auto end() const { return members_.end(); }

    // The first from `index` on whose box meets `reach`, or `size()`.
    size_t findNear(const Bounds& reach, size_t index = 0) const;
    // Asks one for its box again, because a hit may have changed it.
    void measure(size_t index) const;

private:
    std::vector<Attackable*> members_;
    mutable std::vector<Bounds> bounds_;
    mutable Bounds all_;
};

}  // namespace zok

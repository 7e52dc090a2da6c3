#pragma once

#include <algorithm>
#include <cstdint>
#include <unordered_map>
#include <vector>

namespace zok {

// A set of objects that it does not own, in the order of their joining: the same in every run,
// which an order of addresses would not be. A walk over it is a walk over an array.
template <class T>
class Roster {
public:
    // False when it is a member already.
    bool insert(T* member) {
        if (!tickets_.try_emplace(member, nextTicket_).second) return false;
        members_.push_back(member);
        order_.push_back(nextTicket_++);
        return true;
    }

    // False when it is no member. Only the address is looked at, so the object may be gone.
    bool erase(T* member) {
        const auto found = tickets_.find(member);
        if (found == tickets_.end()) return false;
        const auto place = std::lower_bound(order_.begin(), order_.end(), found->second);
        members_[static_cast<size_t>(place - order_.begin())] = nullptr;
        tickets_.erase(found);
        if (members_.size() > 2 * tickets_.size()) closeGaps();
        return true;
    }

    void clear() {
        members_.clear();
        order_.clear();
        tickets_.clear();
    }

    bool contains(T* member) const { return tickets_.count(member) > 0; }
    size_t size() const { return tickets_.size(); }
    bool empty() const { return tickets_.empty(); }

    // Whoever changes the roster while walking over it walks over a copy of this.
    const std::vector<T*>& members() const {
        if (members_.size() != tickets_.size()) closeGaps();
        return members_;
    }

private:
    void closeGaps() const {
        size_t kept = 0;
        for (size_t i = 0; i < members_.size(); ++i) {
            if (!members_[i]) continue;
            members_[kept] = members_[i];
            order_[kept++] = order_[i];
        }
        members_.resize(kept);
        order_.resize(kept);
    }

    mutable std::vector<T*> members_;      // null where one has left
    mutable std::vector<uint64_t> order_;  // their tickets, rising
    std::unordered_map<T*, uint64_t> tickets_;
    uint64_t nextTicket_ = 0;
};

}  // namespace zok

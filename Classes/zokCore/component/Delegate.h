#pragma once

#include <functional>
#include <map>
#include <utility>
#include <vector>

namespace cc {

// An event with any number of listeners, which are called group by group and within a group in the
// order in which they came. Listeners may add others, and the event's owner may go, inside a call.
template <class Result, class... Arguments>
class Delegate {
public:
    using Function = std::function<Result(Arguments...)>;

    // Where the next listeners go; lower groups hear the event first.
    int groupKey = 0;

    Delegate& operator+=(Function function) {
        groups_[groupKey].push_back(std::move(function));
        return *this;
    }
    void operator()(Arguments... arguments) const {
        const std::map<int, std::vector<Function>> groups = groups_;
        for (const auto& [key, functions] : groups) {
            for (const Function& function : functions) function(arguments...);
        }
    }

    bool empty() const { return groups_.empty(); }
    void clear() { groups_.clear(); }

private:
    std::map<int, std::vector<Function>> groups_;
};

}  // namespace cc

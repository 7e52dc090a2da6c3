#pragma once

#include <functional>
#include <map>
#include <vector>

namespace cc {

// Holds every different value of an editor's file once, under a number.
template <class Value, class Less = std::less<Value>>
class ValuePool {
public:
    // The value's number; an equal one that came before shares it.
    int add(const Value& value) {
        const auto [found, isNew] = numbers_.emplace(value, static_cast<int>(values_.size()));
        if (isNew) values_.push_back(value);
        return found->second;
    }
    // The neutral value for a number that does not exist.
    const Value& get(int number) const {
        static const Value kNeutral{};
        const auto place = static_cast<size_t>(number);
        return place < values_.size() ? values_[place] : kNeutral;
    }
    void clear() {
        values_.clear();
        numbers_.clear();
    }

private:
    std::vector<Value> values_;
    std::map<Value, int, Less> numbers_;
};

}  // namespace cc

#pragma once

#include <functional>
#include <map>
#include <tuple>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Lists.h"

namespace cc {

// An order of points and rectangles, for their pools.
struct GeometryLess {
    bool operator()(engine::Vec2 a, engine::Vec2 b) const {
        return std::tie(a.x, a.y) < std::tie(b.x, b.y);
    }
    bool operator()(engine::Vec3 a, engine::Vec3 b) const {
        return std::tie(a.x, a.y, a.z) < std::tie(b.x, b.y, b.z);
    }
    bool operator()(const engine::Rect& a, const engine::Rect& b) const {
        return std::tie(a.origin.x, a.origin.y, a.size.width, a.size.height) <
               std::tie(b.origin.x, b.origin.y, b.size.width, b.size.height);
    }
};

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
    const Value& get(int number) const { return engine::valueAt(values_, number); }
    void clear() {
        values_.clear();
        numbers_.clear();
    }

private:
    std::vector<Value> values_;
    std::map<Value, int, Less> numbers_;
};

}  // namespace cc

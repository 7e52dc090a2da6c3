#pragma once

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/base/Ref.h"
#include "nodes/models/Roster.h"

namespace zok {

// Counted objects of one kind that are lent and come back. It holds one reference to each.
template <class T>
class Pool {
public:
    // Takes a new object in; null is skipped.
    void add(T* object) {
        if (object && held_.try_emplace(object, object).second) free_.push_back(object);
    }

    // The one that came back last, or null when all are out.
    T* take() {
        if (free_.empty()) return nullptr;
        T* object = free_.back();
        free_.pop_back();
        inUse_.insert(object);
        return object;
    }

    // Does nothing for one that is not out.
    void giveBack(T* object) {
        if (inUse_.erase(object)) free_.push_back(object);
    }

    // Ends all loans. Whoever still points to such an object is not told.
    void takeAllBack() {
        for (T* object : inUse_.members()) free_.push_back(object);
        inUse_.clear();
    }

    // Lets go of the object for good; it lives to the end of the frame at least.
    void forget(T* object) {
        if (!held_.count(object)) return;
        inUse_.erase(object);
        free_.erase(std::remove(free_.begin(), free_.end(), object), free_.end());
        object->retain();
        object->autorelease();
        held_.erase(object);
    }

    const std::vector<T*>& getFree() const { return free_; }
    const std::vector<T*>& getInUse() const { return inUse_.members(); }

private:
    std::vector<T*> free_;
    Roster<T> inUse_;
    std::unordered_map<T*, engine::RefPtr<engine::Ref>> held_;
};

}  // namespace zok

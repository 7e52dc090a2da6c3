#pragma once

#include <cstddef>
#include <utility>

namespace engine {

// The base of everything that is shared by counting references.
//
// A new object counts 1, which belongs to its maker. Create functions hand that one to the
// deferred release (`autorelease`), so what they return lives to the end of the frame unless
// somebody retains it.
class Ref {
public:
    Ref(const Ref&) = delete;
    Ref& operator=(const Ref&) = delete;

    void retain() { ++referenceCount_; }
    void release();

    // Gives one reference back when the current frame ends. Main thread only.
    void autorelease();

    // A deferred release that is still waiting counts as held.
    unsigned getReferenceCount() const { return referenceCount_; }

protected:
    Ref() = default;
    virtual ~Ref() = default;

private:
    unsigned referenceCount_ = 1;
};

// Carries out the deferred releases, those that they cause included.
void drainDeferredReleases();

// Holds one reference to a `Ref`; empty by default.
template <class T>
class RefPtr {
public:
    RefPtr() = default;
    RefPtr(std::nullptr_t) {}
    RefPtr(T* object) : object_(object) {
        if (object_) object_->retain();
    }
    RefPtr(const RefPtr& other) : RefPtr(other.object_) {}
    RefPtr(RefPtr&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    template <class U>
    RefPtr(const RefPtr<U>& other) : RefPtr(other.get()) {}
    ~RefPtr() {
        if (object_) object_->release();
    }

    RefPtr& operator=(RefPtr other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }

    T* get() const { return object_; }
    T* operator->() const { return object_; }
    T& operator*() const { return *object_; }
    explicit operator bool() const { return object_ != nullptr; }

    // Takes over the reference that the maker of a new object owns.
    static RefPtr adopt(T* object) {
        RefPtr result;
        result.object_ = object;
        return result;
    }

private:
    T* object_ = nullptr;
};

template <class T, class U>
bool operator==(const RefPtr<T>& a, const RefPtr<U>& b) {
    return a.get() == b.get();
}
template <class T, class U>
bool operator!=(const RefPtr<T>& a, const RefPtr<U>& b) {
    return a.get() != b.get();
}
template <class T>
bool operator==(const RefPtr<T>& a, const T* b) {
    return a.get() == b;
}
template <class T>
bool operator!=(const RefPtr<T>& a, const T* b) {
    return a.get() != b;
}

// Marks a new object for deferred release and gives it back.
template <class T>
T* autoreleased(T* object) {
    object->autorelease();
    return object;
}

// The body of a create function: makes a T, runs its `init(args...)` and returns it marked for
// deferred release, or null when `init` refuses.
template <class T, class... Args>
T* create(Args&&... args) {
    T* object = new T;
    if (!object->init(std::forward<Args>(args)...)) {
        object->release();
        return nullptr;
    }
    return autoreleased(object);
}

}  // namespace engine

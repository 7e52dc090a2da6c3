#include "engine/base/Ref.h"

#include <vector>

namespace engine {

namespace {

constexpr unsigned kBeingDestroyed = 1u << 30;

// Never destroyed: managers that end at exit still hand objects to it.
std::vector<Ref*>& waiting() {
    static auto* list = new std::vector<Ref*>;
    return *list;
}

}  // namespace

void Ref::release() {
    if (--referenceCount_ > 0) return;
    // References that come and go while it is being destroyed must not destroy it again.
    referenceCount_ = kBeingDestroyed;
    delete this;
}

void Ref::autorelease() {
    waiting().push_back(this);
}

void drainDeferredReleases() {
    // A destructor may hand over more objects; they go in the same call.
    for (size_t i = 0; i < waiting().size(); ++i) waiting()[i]->release();
    waiting().clear();
}

}  // namespace engine

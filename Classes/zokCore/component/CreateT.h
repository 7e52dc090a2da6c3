#pragma once

#include <utility>

#include "engine/base/Ref.h"

namespace cc {

// Gives T, a node that derives from `CreateT<T, Base>`, its create function: T is constructed
// with the arguments, initialised and marked for deferred release. Null when `init` refuses.
template <class T, class Base>
class CreateT : public Base {
public:
    using Base::Base;

    template <class... Args>
    static T* create(Args&&... args) {
        T* object = engine::autoreleased(new T(std::forward<Args>(args)...));
        return object->init() ? object : nullptr;
    }
};

// Forms and their items derive from it under this name.
template <class T, class Base>
using CreateSimpleT = CreateT<T, Base>;

}  // namespace cc

#pragma once

namespace cc {

// Gives the one T of the process, made at its first use and destroyed at exit. Managers may
// derive from it or be reached through it.
template <class T>
class SingletonT {
public:
    static T& getInstance() {
        static T instance;
        return instance;
    }
};

}  // namespace cc

// The short way to say it: `the<RDGoodsData>()`. The managers that nearly everybody needs have a
// word of their own beside their class: `player()`, `money()`, `wingmen()`, `forms()`.
template <class T>
T& the() {
    return cc::SingletonT<T>::getInstance();
}

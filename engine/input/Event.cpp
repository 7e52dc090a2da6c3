/*
 * Creates the listeners autoreleased, so whoever wants to keep one must hold a reference; a custom
 * listener gets its name and callback at creation.
 */
#include "engine/input/Event.h"

namespace engine {

TouchListener* TouchListener::create() {
    return autoreleased(new TouchListener);
}

MultiTouchListener* MultiTouchListener::create() {
    return autoreleased(new MultiTouchListener);
}

KeyListener* KeyListener::create() {
    return autoreleased(new KeyListener);
}

CustomListener* CustomListener::create(const std::string& name, Callback callback) {
    return autoreleased(new CustomListener(name, std::move(callback)));
}

}  // namespace engine

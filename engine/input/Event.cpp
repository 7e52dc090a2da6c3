#include "engine/input/Event.h"

#include "engine/scene/Director.h"

namespace engine {

namespace {

// The conversion is its own inverse.
Vec2 turnOver(Vec2 point) {
    return {point.x, Director::get().getWinSize().height - point.y};
}

}  // namespace

Vec2 Touch::getLocationInView() const {
    return turnOver(now_);
}

Vec2 Touch::getPreviousLocationInView() const {
    return turnOver(before_);
}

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

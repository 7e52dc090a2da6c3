#include "engine/app/WindowEvents.h"

#include <SDL.h>

#include <algorithm>

#include "engine/app/MainLoop.h"
#include "engine/draw/View.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"

namespace engine {

namespace {

constexpr int64_t kNoFinger = -1;
constexpr int kNoPlace = -1;  // nothing follows from its touches
constexpr int kMouse = 0;

// A finger also comes as a mouse, which must not count twice.
template <class MouseEvent>
bool isRealMouse(const MouseEvent& event) {
    return event.which != SDL_TOUCH_MOUSEID;
}

Vec2 pointOf(const SDL_TouchFingerEvent& finger) {
    const Size frame = Director::get().getView()->getFrameSize();
    return {finger.x * frame.width, finger.y * frame.height};
}

}  // namespace

void WindowEvents::dispatch() {
    typing_.followFocus();
    SDL_Event event;
    while (SDL_PollEvent(&event)) dispatch(event);
}

void WindowEvents::waitForNext() {
    SDL_WaitEvent(nullptr);
}

void WindowEvents::dispatch(const SDL_Event& event) {
    if (typing_.take(event)) return;
    View& view = *Director::get().getView();
    const SDL_MouseButtonEvent& button = event.button;
    const SDL_TouchFingerEvent& finger = event.tfinger;

    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
            if (button.button == SDL_BUTTON_LEFT && isRealMouse(button)) {
                view.touchBegin(kMouse, Vec2(button.x, button.y));
            }
            break;
        case SDL_MOUSEMOTION:
            if (isRealMouse(event.motion)) {
                view.touchMove(kMouse, Vec2(event.motion.x, event.motion.y));
            }
            break;
        case SDL_MOUSEBUTTONUP:
            if (button.button == SDL_BUTTON_LEFT && isRealMouse(button)) {
                view.touchEnd(kMouse, Vec2(button.x, button.y));
            }
            break;

        case SDL_FINGERDOWN:
            view.touchBegin(exchangeFinger(kNoFinger, finger.fingerId), pointOf(finger));
            break;
        case SDL_FINGERMOTION:
            view.touchMove(exchangeFinger(finger.fingerId, finger.fingerId), pointOf(finger));
            break;
        case SDL_FINGERUP:
            view.touchEnd(exchangeFinger(finger.fingerId, kNoFinger), pointOf(finger));
            break;

        case SDL_KEYDOWN:
        case SDL_KEYUP:
            if (!event.key.repeat) dispatchKey(event.key.keysym.sym, event.type == SDL_KEYDOWN);
            break;
        case SDL_WINDOWEVENT:
            changeWindow(event.window.event);
            break;
        case SDL_QUIT:
            Director::get().end();
            break;
    }
}

void WindowEvents::dispatchKey(int systemKey, bool pressed) {
    EventDispatcher& dispatcher = *Director::get().getEventDispatcher();
    if (systemKey == SDLK_ESCAPE || systemKey == SDLK_AC_BACK) {
        dispatcher.dispatchKey(key::kBack, pressed);
    } else if (digitKeys_ && systemKey >= SDLK_0 && systemKey <= SDLK_9) {
        dispatcher.dispatchKey(key::kDigit0 + systemKey - SDLK_0, pressed);
    }
}

void WindowEvents::changeWindow(int change) {
    switch (change) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            loop_.fitViewToWindow();
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            // The system may tell another window that they were lifted. One that still held the
            // first place would keep all buttons from the next finger.
            fingers_.clear();
            loop_.loseFocus();
            break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            loop_.regainFocus();
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
            loop_.enterBackground();
            break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:  // as it was before it was minimised
            loop_.enterForeground();
            break;
    }
}

int WindowEvents::exchangeFinger(int64_t before, int64_t after) {
    auto place = std::find(fingers_.begin(), fingers_.end(), before);
    if (place == fingers_.end()) {
        if (before != kNoFinger) return kNoPlace;
        place = fingers_.insert(place, before);
    }
    *place = after;
    return int(place - fingers_.begin());
}

}  // namespace engine

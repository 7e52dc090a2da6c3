#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Counted.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

class Node;

enum class TouchKind { Began, Moved, Ended, Cancelled };

// One finger, or the mouse, which is finger 0. Its places are in the world, whose origin is at the
// bottom left, in design units.
class Touch : public Ref {
public:
    explicit Touch(int id) : id_(id) {}

    int getID() const { return id_; }
    Vec2 getLocation() const { return now_; }
    Vec2 getPreviousLocation() const { return before_; }
    Vec2 getStartLocation() const { return start_; }
    Vec2 getDelta() const { return now_ - before_; }

    // Its finger came down while nobody was asked, as during a change of scene, and has moved
    // since. Such a touch steers, but never presses anything.
    bool isLate() const { return late_; }

    void begin(Vec2 worldPoint) { start_ = before_ = now_ = worldPoint; }
    void beginLate(Vec2 worldPoint) {
        begin(worldPoint);
        late_ = true;
    }
    void moveTo(Vec2 worldPoint) {
        before_ = now_;
        now_ = worldPoint;
    }

private:
    int id_;
    bool late_ = false;
    Vec2 start_, before_, now_;
};

// What is under way while listeners are called.
class Event {
public:
    // Nobody further is asked. A touch that is stopped with the answer false reaches nobody.
    void stopPropagation() { stopped_ = true; }
    bool isStopped() const { return stopped_; }

private:
    friend class EventDispatcher;
    bool stopped_ = false;
};

// Listeners belong to a node, and then work only while it is in the running tree and not paused,
// or have a fixed priority.
class EventListener : public Ref, public Counted<EventListener> {
public:
    // Stops only this listener; it stays registered.
    void setEnabled(bool enabled) { enabled_ = enabled; }
    bool isEnabled() const { return enabled_; }

protected:
    enum class Kind { Touch, MultiTouch, Key, Custom };
    explicit EventListener(Kind kind) : kind_(kind) {}

private:
    friend class EventDispatcher;
    Kind kind_;
    Node* node_ = nullptr;
    int fixedPriority_ = 0;
    bool enabled_ = true;
    bool paused_ = false;
    bool registered_ = false;
};

// Takes touches one by one. `onTouchBegan` answers whether it claims the touch; the claimer gets
// its moves and its end.
class TouchListener : public EventListener {
public:
    static TouchListener* create();
    // One that calls the owner's `onTouchBegan`, `onTouchMoved` and `onTouchEnded`.
    template <class Owner>
    static TouchListener* createFor(Owner* owner) {
        TouchListener* listener = create();
        listener->onTouchBegan = [owner](Touch* touch, Event* event) {
            return owner->onTouchBegan(touch, event);
        };
        listener->onTouchMoved = [owner](Touch* touch, Event* event) {
            owner->onTouchMoved(touch, event);
        };
        listener->onTouchEnded = [owner](Touch* touch, Event* event) {
            owner->onTouchEnded(touch, event);
        };
        return listener;
    }

    std::function<bool(Touch*, Event*)> onTouchBegan;
    std::function<void(Touch*, Event*)> onTouchMoved;
    std::function<void(Touch*, Event*)> onTouchEnded;
    std::function<void(Touch*, Event*)> onTouchCancelled;

    // A claimed touch does not reach the listeners below. Read after each callback has returned,
    // so a callback may switch it.
    void setSwallowTouches(bool swallow) { swallow_ = swallow; }
    bool isSwallowTouches() const { return swallow_; }

    // Late touches are offered only to listeners that want them.
    void setTakesLateTouches(bool takes) { takesLate_ = takes; }

private:
    friend class EventDispatcher;
    TouchListener() : EventListener(Kind::Touch) {}

    bool swallow_ = false;
    bool takesLate_ = false;
    std::vector<const Touch*> claimed_;
};

// Takes all touches of an event at once, after the one-by-one listeners.
class MultiTouchListener : public EventListener {
public:
    using Callback = std::function<void(const std::vector<Touch*>&, Event*)>;
    static MultiTouchListener* create();

    Callback onTouchesBegan, onTouchesMoved, onTouchesEnded, onTouchesCancelled;

private:
    MultiTouchListener() : EventListener(Kind::MultiTouch) {}
};

namespace key {
constexpr int kBack = 6;
constexpr int kMenuBack = 76;  // also the digit 0; the game treats it as back
constexpr int kBomb = 77;      // also the digit 1
constexpr int kDigit0 = 76;    // up to 85 for the digit 9
}  // namespace key

class KeyListener : public EventListener {
public:
    static KeyListener* create();

    std::function<void(int key, Event*)> onKeyPressed;
    std::function<void(int key, Event*)> onKeyReleased;

private:
    KeyListener() : EventListener(Kind::Key) {}
};

// An event that somebody sends by name, with whatever the sender passes.
class CustomEvent : public Event {
public:
    explicit CustomEvent(void* data) : data_(data) {}
    void* getUserData() const { return data_; }

private:
    void* data_;
};

class CustomListener : public EventListener {
public:
    using Callback = std::function<void(CustomEvent*)>;
    static CustomListener* create(const std::string& name, Callback callback);

private:
    friend class EventDispatcher;
    CustomListener(std::string name, Callback callback)
        : EventListener(Kind::Custom), name_(std::move(name)), callback_(std::move(callback)) {}

    std::string name_;
    Callback callback_;
};

}  // namespace engine

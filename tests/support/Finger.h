/*
 * Stands in for a real screen by sending touches through the director's event dispatcher. One
 * touch object lives as long as the finger, so the press, the moves and the lift or cancel that
 * follow reach the listeners as the same touch.
 */
#pragma once

#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"

// A finger on the screen, in world coordinates.
class Finger {
public:
    explicit Finger(int id = 0)
        : touch_(engine::RefPtr<engine::Touch>::adopt(new engine::Touch(id))) {}

    void press(engine::Vec2 point) {
        touch_->begin(point);
        send(engine::TouchKind::Began);
    }
    void moveBy(engine::Vec2 way) {
        touch_->moveTo(touch_->getLocation() + way);
        send(engine::TouchKind::Moved);
    }
    // The same way in each of the frames.
    void moveEvenly(engine::Vec2 way, int frames) {
        for (int i = 0; i < frames; ++i) {
            // A way of 100 in 4 frames becomes four moves of 25, with a frame run after each.
            moveBy(way / float(frames));
            engine::Director::get().step(1 / 60.0f);
        }
    }
    void lift() { send(engine::TouchKind::Ended); }
    void cancel() { send(engine::TouchKind::Cancelled); }

    void tap(engine::Vec2 point) {
        press(point);
        lift();
    }
    void tap(const engine::Node& node) {
        tap(node.convertToWorldSpace(node.getContentSize().middle()));
    }

private:
    void send(engine::TouchKind kind) {
        engine::Director::get().getEventDispatcher()->dispatchTouch(kind, touch_.get());
    }

    engine::RefPtr<engine::Touch> touch_;
};

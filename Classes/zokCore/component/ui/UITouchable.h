#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace cc {

// A control that takes touches. What the player does comes to four functions, which each kind of
// control fills.
class UITouchable : public CreateT<UITouchable, UIBase> {
public:
    // All at once is for controls that are held while other fingers do something else: the control
    // then follows the one finger that came down on it.
    enum TouchMode { kTouchOneByOne, kTouchAllAtOnce };

    void onExit() override;

protected:
    // What is not swallowed goes on to the controls behind; all at once, nothing is.
    void listenToTouches(TouchMode mode, bool swallow);
    // Whether the control takes the touch.
    virtual bool onTouchBegan(Touch*) = 0;
    virtual void onTouchMoved(Touch*) {}
    virtual void onTouchEnded(Touch*) {}
    virtual void onTouchCancelled(Touch*) {}
    // Another finger may come while the followed one is still down.
    void forgetFinger() { finger_ = kNoFinger; }

    // Whether it is there for the player. What stands above it may be hidden.
    bool canBeTouched() const { return isVisible() && getEnableUserTouch(); }
    virtual bool covers(Vec2 worldPoint) const {
        return getTouchRectInWorldTransform().contains(worldPoint);
    }
    // Whether the touch is on the control, and nothing like the edge of a list cuts it off there.
    bool isTouchedBy(const Touch* touch) const;
    // The same, if the control is still where it was pressed. A list carries its controls along.
    bool isClickedBy(const Touch* touch) const;
    void press() {
        pressed_ = true;
        pressPlace_ = convertToWorldSpace({});
    }

    // Calls a copy of the function, which may set another one.
    void call(const TouchCallback callback) {
        if (callback) callback(this);
    }

    bool pressed_ = false;

private:
    static constexpr int kNoFinger = -1;

    void listenToAllTouches();

    int finger_ = kNoFinger;
    Vec2 pressPlace_;
};

}  // namespace cc

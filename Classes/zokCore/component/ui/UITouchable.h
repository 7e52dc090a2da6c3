#pragma once

#include "engine/input/Event.h"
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
    // Whoever is drawn in front is asked first. Some controls are touched where a part of them is
    // drawn, which is `drawn`. With `swallow`, a touch that the control takes does not reach those
    // behind it; in the mode all-at-once it always does.
    void listenToTouches(TouchMode mode, bool swallow, Node* drawn = nullptr);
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
    // Whether the player has seen the control before he touched it, and sees it there.
    bool isMeantBy(const Touch* touch) const;
    // For controls that are pressed one by one. After a click none of them can be pressed before
    // what it has posted is done.
    static void blockPresses();
    static bool arePressesBlocked() { return pressesBlocked_; }
    // Whether the finger may press this one now. It must be the first one, and the touch that stops
    // a moving list presses nothing in that.
    bool isPressAllowed(const Touch* touch);
    // The lists around the control may follow a touch that it swallows.
    void press(Touch* touch);
    // Whether a pop-up has come since the press, so that the finger is below it.
    bool isCovered() const;
    // Whether the touch ends on the control, which is still where it was pressed. A list carries
    // its controls along.
    bool isClickedBy(const Touch* touch) const;

    // Calls a copy of the function, which may set another one.
    void call(const TouchCallback callback) {
        if (callback) callback(this);
    }

    bool pressed_ = false;

private:
    static constexpr int kNoFinger = -1;
    static inline bool pressesBlocked_ = false;

    void listenToAllTouches();
    void offerToLists(engine::TouchKind kind, Touch* touch);

    int finger_ = kNoFinger;
    Vec2 pressPlace_;
    const UIBase* popUpAtPress_ = nullptr;  // the top one; only compared
    RefPtr<Touch> offered_;                 // to the lists
};

}  // namespace cc

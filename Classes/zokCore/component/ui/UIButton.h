#pragma once

#include "zokCore/component/ui/UIAniBox.h"

namespace cc {

// An animation box that the player presses. A click is a touch that ends on the button while the
// button is still where it was; one that a list has carried away is cancelled.
//
// What the functions for touches hear: enter, a finger comes down; touching, again and again while
// it stays; end, the click; cancel, the finger has left; double, the second of two quick taps;
// hold, once after so many seconds.
class UIButton : public CreateT<UIButton, UIAniBox> {
public:
    // One that code makes; it goes on with `initWith` and needs a size.
    UIButton() = default;
    UIButton(const std::string& formName, const std::string& elementName,
             const UISourceControlData& record);
    using UIAniBox::initWith;
    // A button for all touches at once counts each that ends on it, and has no click action.
    void initWith(const std::string& animation, int action, AniPlayState state, TouchMode mode);
    void initWith(int uiAnimation, int action, TouchMode mode);

    void setTouchingCallback(TouchCallback callback) override;
    void setTouchDoubleCallback(TouchCallback callback) override;
    void setTouchAndHoldCallback(TouchCallback callback, float seconds) override;
    // A button for all touches at once has no blocker in front of it; it only stands still.
    void setTouchEnable(bool enable) override;
    bool isTouchEnable() const override;

    // Whether it would take the touch, if that came down now.
    bool canBePressedBy(const Touch* touch);

protected:
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;

private:
    void listen(TouchMode mode, bool swallow);
    void showPressed();
    // Answers whether it was pressed.
    bool release();
    void countTap();

    void startTicks();
    void tick(float seconds);

    TouchMode mode_ = kTouchOneByOne;
    bool touchEnabled_ = true;  // for all touches at once
    int pressAction_ = -1;
    int releaseAction_ = -1;
    int clickAction_ = -1;
    // Whether it answers a finger with its second animation. Else it shrinks.
    bool swapsAnimation_ = false;

    // Runs only for those who want to hear of more than clicks.
    int ticks_ = 0;
    int lastTap_ = 0;
    bool expectsFirstTap_ = true;
    float heldSeconds_ = 0;
    bool holdReported_ = false;
};

}  // namespace cc

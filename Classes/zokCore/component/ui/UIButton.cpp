/*
 * Turns touches into presses, clicks, double taps and holds, and shows the button's answer to
 * each. A touch that begins sets the pressed state and the pressed look; its end or its leaving
 * goes through `release()`, which undoes both once. One-by-one buttons also block further presses
 * and run a click action, while buttons for all touches at once skip that. Double taps and holds
 * are measured by a timer that starts only when a function needs it. `listen()` must have set the
 * mode, since nearly every touch method chooses by it.
 */
#include "zokCore/component/ui/UIButton.h"

#include "core/SoundManager.h"
#include "engine/action/Transforms.h"
#include "engine/input/Event.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/ControlManager.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

namespace {

constexpr float kTickSeconds = 0.05f;
// In ticks: 4 of 0.05 seconds, so the second tap has about 0.2 seconds to follow.
constexpr int kDoubleTapTicks = 4;

constexpr int kClickActionTag = 103;

constexpr float kLookSeconds = 0.05f;
constexpr float kPressedScale = 0.7f;

}  // namespace

UIButton::UIButton(const std::string& formName, const std::string& elementName,
                   const UISourceControlData& record) {
    initWith(formName, elementName, record, false);
    const UIControlValues values(record);
    pressAction_ = values.getInt("pressAction");
    releaseAction_ = values.getInt("releaseAction");
    clickAction_ = values.getInt("clickAction");
    swapsAnimation_ = values.getInt("pressLook") > 0;
    listen(values.getInt("multiTouch") == 1 ? kTouchAllAtOnce : kTouchOneByOne,
           values.getInt("swallowTouches") == 1);

    // A button with a state number reports to `ControlManager` through the ordinary touch
    // functions. A form that sets one of these later replaces the report.
    const int state = values.getInt("controlState");
    if (state < 0) return;
    const auto report = [state](ControlManager::ControlState what, bool active) {
        return [=](UIBase*) { ControlManager::getInstance().setButtonState(state, what, active); };
    };
    setTouchEnterCallback(report(ControlManager::kPressed, true));
    setTouchingCallback(report(ControlManager::kHeld, true));
    // End and cancel both switch `kHeld` off, so it does not matter how the touch finishes.
    setTouchEndCallback(report(ControlManager::kHeld, false));
    setTouchCancelCallback(report(ControlManager::kHeld, false));
    setTouchDoubleCallback(report(ControlManager::kDoubleTapped, true));
}

void UIButton::initWith(const std::string& animation, int action, AniPlayState state,
                        TouchMode mode) {
    setAniPlayer(AniPlayer::create(animation, action, 0, true, state));
    listen(mode, true);
}

void UIButton::initWith(int uiAnimation, int action, TouchMode mode) {
    initWith(forms().getAniFileNameByUIAniID(uiAnimation), action, AniPlayState::Loop, mode);
}

void UIButton::listen(TouchMode mode, bool swallow) {
    mode_ = mode;
    listenToTouches(mode, swallow);
}

void UIButton::setTouchEnable(bool enable) {
    if (mode_ == kTouchAllAtOnce) {
        touchEnabled_ = enable;
    } else {
        CreateT::setTouchEnable(enable);
    }
}

bool UIButton::isTouchEnable() const {
    // One-by-one buttons leave `touchEnabled_` true, so for them the blocker alone decides.
    return touchEnabled_ && CreateT::isTouchEnable();
}

// --- touches

bool UIButton::canBePressedBy(const Touch* touch) {
    if (!canBeTouched() || !isTouchedBy(touch)) return false;
    if (mode_ == kTouchAllAtOnce) return touchEnabled_ && isMeantBy(touch);
    // A press ends all actions, and that of the last click may be the only way out of the form.
    return isPressAllowed(touch) && !getActionByTag(kClickActionTag);
}

bool UIButton::onTouchBegan(Touch* touch) {
    if (!canBePressedBy(touch)) return false;
    press(touch);
    call(touchEnter_);
    showPressed();
    countTap();
    return true;
}

void UIButton::onTouchMoved(Touch* touch) {
    if (isTouchedBy(touch)) return;
    // Done before the cancel, and only in this mode, where several fingers may be down.
    if (mode_ == kTouchAllAtOnce) forgetFinger();
    onTouchCancelled(touch);
}

void UIButton::onTouchCancelled(Touch*) {
    release();
    call(touchCancel_);
}

void UIButton::onTouchEnded(Touch* touch) {
    const bool isOneByOne = mode_ == kTouchOneByOne;
    const bool isClick = isOneByOne ? isClickedBy(touch) : isTouchedBy(touch) && !isCovered();
    if (!isClick) return onTouchCancelled(touch);
    // A finger that slid off was cancelled then and cleared `pressed_`. If it comes back and lifts
    // on the button, this stops it from counting as a click.
    if (!release()) return;
    if (isOneByOne) {
        blockPresses();
        // Not by the click action: the click may have removed the button before that begins.
        ::SoundManager::playSound(::SoundManager::kClick);
    }
    call(touchEnd_);
    // Must come after `release()`, which stops all actions. While it runs, its tag makes
    // `canBePressedBy()` refuse new presses.
    if (isOneByOne) runGameAction(clickAction_, kClickActionTag);
}

void UIButton::showPressed() {
    if (mode_ == kTouchAllAtOnce) ::SoundManager::playSound(::SoundManager::kClick);
    // A quick second press may find the button still growing back to 1; that action would pull
    // against the shrinking one.
    stopAllActions();
    // An action from the editor goes first, then the second animation; shrinking to 0.7 is left
    // for buttons with neither.
    if (pressAction_ >= 0) {
        runGameAction(pressAction_);
    } else if (swapsAnimation_) {
        setAnimationIDByEditorAniID(kSecondAnimation, AniPlayState::Loop, nullptr);
    } else {
        runAction(ScaleTo::create(kLookSeconds, kPressedScale));
    }
}

bool UIButton::release() {
    if (!pressed_) return false;
    pressed_ = false;
    stopAllActions();
    if (releaseAction_ >= 0) {
        runGameAction(releaseAction_);
        return true;
    }
    if (swapsAnimation_) {
        setAnimationIDByEditorAniID(kFirstAnimation, AniPlayState::Loop, nullptr);
    }
    // Also reached after a press action that has no release action to match, so a scale which that
    // one left behind returns to 1.
    runAction(ScaleTo::create(kLookSeconds, 1));
    return true;
}

// --- more than clicks

void UIButton::countTap() {
    // With taps at ticks 10, 13 and 15, the second is 3 ticks after the first and counts as
    // double. The third then starts a new pair, so three quick taps give one double tap. Had the
    // second come at tick 16, it would be 6 ticks late and become a first tap itself.
    if (!touchDouble_) return;
    const bool isSecond = !expectsFirstTap_ && ticks_ - lastTap_ <= kDoubleTapTicks;
    expectsFirstTap_ = isSecond;
    if (isSecond) {
        call(touchDouble_);
    } else {
        lastTap_ = ticks_;
    }
}

void UIButton::setTouchingCallback(TouchCallback callback) {
    CreateT::setTouchingCallback(std::move(callback));
    startTicks();
}

void UIButton::setTouchDoubleCallback(TouchCallback callback) {
    CreateT::setTouchDoubleCallback(std::move(callback));
    startTicks();
}

void UIButton::setTouchAndHoldCallback(TouchCallback callback, float seconds) {
    CreateT::setTouchAndHoldCallback(std::move(callback), seconds);
    startTicks();
}

void UIButton::startTicks() {
    static constexpr const char* kKey = "ticks";
    // The touching, double-tap and hold functions share one timer; a second would make the ticks
    // run too fast.
    if (!isScheduled(kKey))
        schedule(
            kKey, [this](float dt) { tick(dt); }, kTickSeconds);
}

void UIButton::tick(float seconds) {
    // Counts while nothing is pressed, too, because `countTap()` measures the time between
    // presses.
    ++ticks_;
    if (!pressed_) {
        heldSeconds_ = 0;
        holdReported_ = false;
        return;
    }
    call(touching_);
    heldSeconds_ += seconds;
    // With the default of 0.5 seconds the hold is reported after about ten ticks, and not again
    // until a tick has found the button released.
    if (heldSeconds_ < holdSeconds_ || holdReported_) return;
    holdReported_ = true;
    call(touchAndHold_);
}

}  // namespace cc

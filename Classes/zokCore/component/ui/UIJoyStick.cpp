/*
 * Turns the way of one finger into a direction and a strength. Touches set the stick's place at
 * once, held inside the circle, while update runs in every frame to draw the picture after it,
 * count the frames since the last tap and call the touching function. All ways of making a stick
 * end in start, which needs the size to be set already. Reports to the ControlManager hang on the
 * same touch callbacks that game code can use.
 */
#include "zokCore/component/ui/UIJoyStick.h"

#include <cmath>

#include "engine/draw/Sprite.h"
#include "engine/input/Event.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/ControlManager.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

namespace {

// Counted in calls of update, so its length in time depends on the frame rate: at 60 frames a
// second it is about a third of a second.
constexpr int kDoubleTapFrames = 19;
// The angles that game code compares with were measured with this value of pi.
constexpr float kDegreesPerRadian = 180 / 3.14f;

}  // namespace

// --- making it

UIJoyStick::UIJoyStick(const std::string& formName, const std::string& elementName,
                       const UISourceControlData& record) {
    initWithRecord(formName, elementName, record);
    initAnimations(UIControlValues(record).getInt("controlState"), kTouchOneByOne);
}

UIJoyStick::UIJoyStick(Sprite* base, Sprite* stick, Vec2 origin, Size size, int controlIndex) {
    initWith(base, stick, origin, size, controlIndex);
}

void UIJoyStick::initWith(int formIndex, int elementIndex, TouchMode mode) {
    initWithLayout(formIndex, elementIndex);
    initAnimations(-1, mode);
}

void UIJoyStick::initAnimations(int controlIndex, TouchMode mode) {
    // Here a frame in the layout lets the animation go on, and none holds its first picture.
    const auto create = [this](UIEditorData::FormDataType first) {
        return createLayoutPlayer(first, AniPlayState::Loop, AniPlayState::Over);
    };
    if (AniPlayer* base = create(UIEditorData::kAnimation)) addChild(base);
    start(create(UIEditorData::kSecondAnimation), controlIndex, mode);
}

void UIJoyStick::initWith(Sprite* base, Sprite* stick, Vec2 origin, Size size, int controlIndex) {
    setDesignPosition(origin + Vec2(size.width, size.height) / 2);
    setContentSize(size);
    addChild(base);
    start(stick, controlIndex, kTouchOneByOne);
}

void UIJoyStick::start(Node* stickPicture, int controlIndex, TouchMode mode) {
    radius_ = getContentSize().width / 2;
    // Only the width counts: a layout of 200 by 120 gives a radius of 100 and a square of 200 by
    // 200.
    setContentSize({2 * radius_, 2 * radius_});
    stickPicture_ = stickPicture;
    if (stickPicture) addChild(stickPicture);
    mode_ = mode;
    listenToTouches(mode, true);
    if (controlIndex >= 0) reportToControlManager(controlIndex);
    Active();
    scheduleUpdate();
}

void UIJoyStick::reportToControlManager(int index) {
    const auto report = [this, index](ControlManager::ControlState state) {
        ControlManager::getInstance().setJoyState(index, state, true, static_cast<int>(getDegree()),
                                                  getStrength());
    };
    setTouchEnterCallback([=](UIBase*) {
        report(ControlManager::kPressed);
        report(ControlManager::kHeld);
    });
    setTouchingCallback([=](UIBase*) { report(ControlManager::kHeld); });
    setTouchDoubleCallback([=](UIBase*) { report(ControlManager::kDoubleTapped); });
    // letGo has put the stick back to the middle before this is called, so the release is reported
    // with degree 0 and strength 0.
    setTouchEndCallback([=](UIBase*) {
        ControlManager::getInstance().setJoyState(index, ControlManager::kHeld, false, 0, 0);
        report(ControlManager::kReleased);
    });
}

void UIJoyStick::Active() {
    if (std::exchange(active_, true)) return;
    // A tap from before InActive can't make a double tap with the first one after it. A call while
    // already active changes nothing.
    framesSinceTap_ = kLongAgo;
}

void UIJoyStick::InActive() {
    active_ = false;
    // A finger still down counts as lifted, so the end callback runs and its later moves are
    // ignored.
    letGo();
}

void UIJoyStick::onExit() {
    // Ends a press that is still going on, so that whoever heard of its begin also hears of its
    // end.
    letGo();
    CreateT::onExit();
}

// --- where the stick is

float UIJoyStick::getDegree() const {
    // x comes before y, so the angle begins at the top and grows clockwise: right is about 90, and
    // left comes out as about -90 and becomes 270.
    const float degree = std::atan2(stick_.x, stick_.y) * kDegreesPerRadian;
    return degree < 0 ? degree + 360 : degree;
}

int UIJoyStick::getStrength() const {
    // At the edge the stick is a hair inside or outside.
    constexpr float kRounding = 0.01f;
    const float share = radius_ > 0 ? stick_.length() / radius_ : 0;
    // Half way out gives 25. A share of 0.99999 would be cut down to 99 without the small
    // addition, and so gives 100.
    return static_cast<int>(share * share * 100 + kRounding);
}

void UIJoyStick::moveStickTo(Vec2 worldPoint) {
    stick_ = convertToNodeSpace(worldPoint);
    if (stick_.length() > radius_) stick_ = stick_.normalized() * radius_;
}

void UIJoyStick::update(float) {
    ++framesSinceTap_;
    if (stickPicture_) {
        // Halves the distance in each frame: from 80 to 40, 20, 10. Degree and strength don't wait
        // for the picture, as they are taken from stick_.
        stickPicture_->setPosition(stickPicture_->getPosition().lerp(stick_, 0.5f));
    }
    showDirection();
    if (pressed_) call(touching_);
}

// --- touches

bool UIJoyStick::onTouchBegan(Touch* touch) {
    // While one finger holds the stick, a second one is refused.
    if (!active_ || pressed_ || !canBeTouched()) return false;
    const Vec2 point = touch->getLocation();
    const bool isInside = mode_ == kTouchAllAtOnce ? isTouchedBy(touch)
                                                   : convertToNodeSpace(point).length() <= radius_;
    if (!isInside) return false;
    pressed_ = true;
    // Before the callback, which may ask for degree and strength.
    moveStickTo(point);
    call(touchEnter_);
    countTap();
    return true;
}

// Measures from one touch-down to the next. After a double tap the next tap counts as a first one:
// of taps at frames 0, 10, 15 and 20, those at 10 and 20 are double.
void UIJoyStick::countTap() {
    if (!doubleTapped_ && framesSinceTap_ <= kDoubleTapFrames && touchDouble_) {
        doubleTapped_ = true;
        call(touchDouble_);
        return;
    }
    doubleTapped_ = false;
    framesSinceTap_ = 0;
}

void UIJoyStick::onTouchMoved(Touch* touch) {
    if (pressed_) moveStickTo(touch->getLocation());
}

void UIJoyStick::onTouchEnded(Touch*) {
    letGo();
}

void UIJoyStick::letGo() {
    // Touch end, InActive and onExit may follow one another; the end callback still runs once for
    // a press, even if it calls InActive itself.
    if (!std::exchange(pressed_, false)) return;
    forgetFinger();
    stick_ = {};
    call(touchEnd_);
}

}  // namespace cc

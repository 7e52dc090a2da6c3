/*
 * Turns a finger's place into a value between 0 and a maximum and shows it as a ball on a bar. A
 * touch goes through `follow`, which makes a value of its x, and `setPercent`, which clamps it, to
 * `layOut`, which places the three parts by the stored value and the slider's size. Changes of the
 * ball's pictures, of the enabled state and of the press end in `showBall` instead.
 */
#include "engine/widget/Slider.h"

#include <algorithm>

#include "engine/draw/Sprite.h"
#include "engine/widget/LoadingBar.h"

namespace engine {

Slider* Slider::create() {
    return engine::create<Slider>();
}

Slider::Slider()
    : bar_(Sprite::create()), progress_(LoadingBar::create()), ball_(Sprite::create()) {
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
    for (Node* part : {static_cast<Node*>(bar_.get()), static_cast<Node*>(progress_.get()),
                       static_cast<Node*>(ball_.get())}) {
        addChild(part);
    }
    setTouchEnabled(true);
}

Slider::~Slider() = default;

void Slider::loadBarTexture(const std::string& picture, TextureKind kind) {
    showPicture(bar_.get(), findPicture(picture, kind));
    setContentSize(bar_->getContentSize());
    layOut();
}

void Slider::loadProgressBarTexture(const std::string& picture, TextureKind kind) {
    progress_->loadTexture(picture, kind);
    layOut();
}

void Slider::loadSlidBallTextures(const std::string& normal, const std::string& pressed,
                                  const std::string& disabled, TextureKind kind) {
    const auto find = [kind](const std::string& name) {
        return name.empty() ? nullptr : findPicture(name, kind);
    };
    normalBall_ = find(normal);
    pressedBall_ = find(pressed);
    disabledBall_ = find(disabled);
    showBall();
}

void Slider::setPercent(float percent) {
    percent_ = std::max(0.0f, std::min(percent, maximum_));
    layOut();
}

void Slider::setMaxPercent(float maximum) {
    // The stored value is clamped again: at 80, a new maximum of 50 leaves 50.
    maximum_ = std::max(0.0f, maximum);
    setPercent(percent_);
}

void Slider::setEnabled(bool enabled) {
    Widget::setEnabled(enabled);
    // Needed even after the base call, which reaches `setPressed` only if a finger was on the
    // slider.
    showBall();
}

void Slider::layOut() {
    const Size size = getContentSize();
    const float share = maximum_ > 0 ? percent_ / maximum_ : 0;
    const Vec2 middle = size.middle();
    bar_->setPosition(middle);
    progress_->setPosition(middle);
    progress_->setPercent(share * 100);
    ball_->setPosition(size.width * share, middle.y);
}

void Slider::showBall() {
    const RefPtr<SpriteFrame>& special = !isEnabled() ? disabledBall_ : pressedBall_;
    const bool isSpecial = special && (!isEnabled() || isPressed());
    showPicture(ball_.get(), isSpecial ? special.get() : normalBall_.get());
}

bool Slider::containsPoint(Vec2 worldPoint) const {
    return Widget::containsPoint(worldPoint) ||
           ball_->getBoundingBox().contains(convertToNodeSpace(worldPoint));
}

void Slider::setPressed(bool) {
    // The argument can be ignored, as `Widget` updates what `isPressed` reads before it calls
    // this.
    showBall();
}

bool Slider::onTouchBegan(Touch* touch, Event* event) {
    if (!Widget::onTouchBegan(touch, event)) return false;
    follow(touch);
    return true;
}

void Slider::onTouchMoved(Touch* touch, Event* event) {
    // Comes before the base call, so that the handler already reads the new value when it is told
    // of the move.
    if (isPressed()) follow(touch);
    Widget::onTouchMoved(touch, event);
}

void Slider::follow(const Touch* touch) {
    const float width = getContentSize().width;
    // With a width of 200 and a maximum of 50, x = 150 gives 37.5; x = -20 gives -5, which becomes
    // 0.
    if (width > 0) setPercent(convertToNodeSpace(touch->getLocation()).x / width * maximum_);
}

}  // namespace engine

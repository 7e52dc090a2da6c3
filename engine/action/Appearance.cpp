#include "engine/action/Appearance.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Sprite.h"

namespace engine {

// --- opacity

FadeTo* FadeTo::create(float seconds, uint8_t opacity) {
    return autoreleased(new FadeTo(seconds, opacity));
}

FadeTo* FadeTo::clone() const {
    return create(getDuration(), toNearestByte(amount_.x));
}

Vec3 FadeTo::getValue() const {
    return {float(getTarget()->getOpacity()), 0, 0};
}

void FadeTo::setValue(Vec3 value) {
    getTarget()->setOpacity(toNearestByte(value.x));
}

FadeTo* FadeIn::reverse() const {
    return FadeOut::create(getDuration());
}

// --- colour

TintTo* TintTo::create(float seconds, uint8_t red, uint8_t green, uint8_t blue) {
    return autoreleased(new TintTo(seconds, {float(red), float(green), float(blue)}));
}

TintTo* TintTo::clone() const {
    return autoreleased(new TintTo(getDuration(), amount_));
}

Vec3 TintTo::getValue() const {
    const Color3B color = getTarget()->getColor();
    return {float(color.r), float(color.g), float(color.b)};
}

void TintTo::setValue(Vec3 value) {
    getTarget()->setColor({toNearestByte(value.x), toNearestByte(value.y), toNearestByte(value.z)});
}

TintBy* TintBy::create(float seconds, int16_t red, int16_t green, int16_t blue) {
    return autoreleased(new TintBy(seconds, {float(red), float(green), float(blue)}));
}

TintBy* TintBy::clone() const {
    return autoreleased(new TintBy(getDuration(), amount_));
}

TintBy* TintBy::reverse() const {
    return autoreleased(new TintBy(getDuration(), amount_ * -1));
}

// --- visibility

Blink* Blink::create(float seconds, int blinks) {
    return autoreleased(new Blink(seconds, blinks));
}

void Blink::startWithTarget(Node* target) {
    ActionInterval::startWithTarget(target);
    wasVisible_ = target->isVisible();
}

void Blink::stop() {
    show(wasVisible_);
    ActionInterval::stop();
}

void Blink::update(float t) {
    const float blink = t * static_cast<float>(blinks_);
    show(t < 1 ? blink - std::floor(blink) >= 0.5f : wasVisible_);
}

void Blink::show(bool visible) {
    // Only changes: some kinds of node start anew whenever they are shown.
    if (getTarget()->isVisible() != visible) getTarget()->setVisible(visible);
}

// --- pictures

Animation* Animation::create(const std::vector<SpriteFrame*>& frames, float secondsPerFrame,
                             int passes) {
    auto* animation = new Animation;
    animation->frames_.assign(frames.begin(), frames.end());
    animation->secondsPerFrame_ = secondsPerFrame;
    animation->passes_ = passes;
    return autoreleased(animation);
}

Animate* Animate::create(Animation* animation) {
    return animation ? autoreleased(new Animate(animation)) : nullptr;
}

Animate::Animate(Animation* animation)
    : ActionInterval(static_cast<float>(animation->getFrames().size()) *
                     static_cast<float>(animation->getPasses()) * animation->getSecondsPerFrame()),
      animation_(animation) {}

void Animate::startWithTarget(Node* target) {
    ActionInterval::startWithTarget(target);
    sprite_ = dynamic_cast<Sprite*>(target);
    shown_ = nullptr;
    ENGINE_ASSERT(sprite_, "only sprites show a picture animation");
}

void Animate::update(float t) {
    const auto& frames = animation_->getFrames();
    if (!sprite_ || frames.empty()) return;

    // A little more than the exact place, which sums of frames may miss by a hair. The last
    // picture stays to the end instead of giving way to the first.
    const int shows = static_cast<int>(frames.size()) * animation_->getPasses();
    const int place = static_cast<int>(t * static_cast<float>(shows) + 0.001f);
    SpriteFrame* frame =
        frames[static_cast<size_t>(std::clamp(place, 0, std::max(shows - 1, 0))) % frames.size()]
            .get();
    if (frame != std::exchange(shown_, frame)) sprite_->showFrame(frame);
}

}  // namespace engine

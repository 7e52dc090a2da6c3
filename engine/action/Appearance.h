/*
 * Actions that change how a node looks: its opacity, its colour, its visibility or the picture of
 * a sprite. Fades and tints are tweens that add how their value is read and written, while the
 * kinds named "By" and the fixed fades differ just in the end they aim for. Blink and Animate
 * build on ActionInterval directly and keep the state of their run in their own fields.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/action/Tween.h"
#include "engine/base/Color.h"

namespace engine {

class Sprite;
class SpriteFrame;

class FadeTo : public Tween {
public:
    static FadeTo* create(float seconds, uint8_t opacity);
    FadeTo* clone() const override;

protected:
    // A tween works on three numbers; opacity takes the first, and the other two stay 0.
    FadeTo(float seconds, uint8_t opacity) : Tween(seconds, {float(opacity), 0, 0}) {}
    Vec3 getValue() const override;
    void setValue(Vec3 value) override;
};

class FadeIn : public FadeTo {
public:
    static FadeIn* create(float seconds) { return autoreleased(new FadeIn(seconds)); }
    FadeIn* clone() const override { return create(getDuration()); }
    FadeTo* reverse() const override;

private:
    explicit FadeIn(float seconds) : FadeTo(seconds, 255) {}
};

class FadeOut : public FadeTo {
public:
    static FadeOut* create(float seconds) { return autoreleased(new FadeOut(seconds)); }
    FadeOut* clone() const override { return create(getDuration()); }
    // Goes to 255, not back to the earlier opacity: a node that faded out from 100 returns fully
    // opaque.
    FadeTo* reverse() const override { return FadeIn::create(getDuration()); }

private:
    explicit FadeOut(float seconds) : FadeTo(seconds, 0) {}
};

class TintTo : public Tween {
public:
    static TintTo* create(float seconds, uint8_t red, uint8_t green, uint8_t blue);
    TintTo* clone() const override;

protected:
    using Tween::Tween;
    Vec3 getValue() const override;
    void setValue(Vec3 value) override;
};

class TintBy : public TintTo {
public:
    // The amounts are signed and wider than a byte, since a difference may be negative, such as
    // -50.
    static TintBy* create(float seconds, int16_t red, int16_t green, int16_t blue);
    TintBy* clone() const override;
    TintBy* reverse() const override;

protected:
    // The end depends on the start: red 200 with an amount of -50 ends at 150.
    Vec3 getEnd(Vec3 start) const override { return start + amount_; }

private:
    using TintTo::TintTo;
};

// Hides the node `blinks` times; at the end it is as visible as it was.
class Blink : public ActionInterval {
public:
    static Blink* create(float seconds, int blinks);
    void startWithTarget(Node* target) override;
    void stop() override;
    void update(float t) override;
    Blink* clone() const override { return create(getDuration(), blinks_); }
    Blink* reverse() const override { return clone(); }

private:
    Blink(float seconds, int blinks) : ActionInterval(seconds), blinks_(blinks) {}
    void show(bool visible);

    int blinks_;
    bool wasVisible_ = true;
};

// The pictures of an animated sprite. Shared: every sprite runs an `Animate` of its own.
class Animation : public Ref {
public:
    static Animation* create(const std::vector<SpriteFrame*>& frames, float secondsPerFrame,
                             int passes = 1);

    const std::vector<RefPtr<SpriteFrame>>& getFrames() const { return frames_; }
    float getSecondsPerFrame() const { return secondsPerFrame_; }
    int getPasses() const { return passes_; }

private:
    Animation() = default;

    // Counted references, so the frames live at least as long as the animation.
    std::vector<RefPtr<SpriteFrame>> frames_;
    float secondsPerFrame_ = 0;
    int passes_ = 1;
};

// Shows the pictures of an animation on a sprite, which keeps its blending.
class Animate : public ActionInterval {
public:
    // Null without an animation.
    static Animate* create(Animation* animation);
    void startWithTarget(Node* target) override;
    void update(float t) override;
    // Passes on the same animation; the list of frames is not copied here.
    Animate* clone() const override { return create(animation_.get()); }

private:
    explicit Animate(Animation* animation);

    RefPtr<Animation> animation_;
    // A plain pointer that does not keep the sprite alive, unlike animation_.
    Sprite* sprite_ = nullptr;
    SpriteFrame* shown_ = nullptr;
};

}  // namespace engine

#include "zokCore/component/ui/BlurBackdrop.h"

#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/base/MainThread.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/extension/SpriteBlur.h"

namespace cc {

namespace {

constexpr float kRadius = 16, kSamples = 4;
constexpr int kFourChannels = 2;

// Over the whole window. Textures that were drawn into stand on their head.
void placeUpright(Sprite* picture) {
    const Size window = Director::get().getWinSize();
    picture->setPosition(window.middle());
    picture->setRotationSkewX(180);
}

}  // namespace

bool BlurBackdrop::init() {
    setCascadeOpacityEnabled(true);
    // What was drawn into textures went with the old context.
    const auto redraw = [this](engine::CustomEvent*) {
        engine::postToMainThread([self = RefPtr<BlurBackdrop>(this)] {
            if (self->sharp_ && self->isRunning() && self->isVisible()) self->takePicture();
        });
    };
    getEventDispatcher()->addListener(
        engine::CustomListener::create("event_renderer_recreated", redraw), this);
    return true;
}

void BlurBackdrop::show() {
    takePicture();
    setVisible(true);
    // The fade of the last time may still be running, and would hide the backdrop at its end.
    stopAllActions();
    setOpacity(0);
    runAction(FadeIn::create(0.3f));
}

void BlurBackdrop::hide() {
    if (!isVisible()) return;
    stopAllActions();
    runAction(Sequence::create({FadeOut::create(0.2f), Hide::create()}));
}

void BlurBackdrop::takePicture() {
    const bool isFirst = !sharp_;
    getParent()->setVisible(false);
    if (isFirst) {
        sharp_ = Tools::screenShot(false, nullptr, nullptr, kFourChannels);
    } else {
        Tools::screenShot(sharp_.get(), false, nullptr, nullptr);
    }
    getParent()->setVisible(true);

    SpriteBlur* blur = SpriteBlur::createWithTexture(sharp_->getTexture(), kRadius, kSamples);
    placeUpright(blur);
    if (isFirst) {
        blurred_ = Tools::screenShot(false, nullptr, blur, kFourChannels);
        Sprite* picture = Sprite::createWithTexture(blurred_->getTexture());
        placeUpright(picture);
        addChild(picture);
    } else {
        Tools::screenShot(blurred_.get(), false, nullptr, blur);
    }
}

}  // namespace cc

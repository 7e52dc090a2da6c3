#include "zokCore/component/ui/BlurBackdrop.h"

#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "zokCore/component/Tools.h"

namespace cc {

bool BlurBackdrop::init() {
    setCascadeOpacityEnabled(true);
    return true;
}

void BlurBackdrop::show() {
    getParent()->setVisible(false);
    if (picture_) {
        Tools::screenShot(picture_.get(), false, nullptr, nullptr);
    } else {
        picture_ = Tools::screenShot(false, nullptr, nullptr, 2);
        Sprite* sprite = Sprite::createWithTexture(picture_->getTexture());
        const Size window = Director::get().getWinSize();
        sprite->setPosition(window.width / 2, window.height / 2);
        // Textures that were drawn into stand on their head.
        sprite->setRotationSkewX(180);
        addChild(sprite);
    }
    getParent()->setVisible(true);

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

}  // namespace cc

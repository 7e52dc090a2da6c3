#include "core/HLProgressTimer.h"

#include "engine/draw/ClippingNode.h"
#include "engine/draw/Sprite.h"

namespace zok {

HLProgressTimer* HLProgressTimer::create(Sprite* sprite) {
    auto* bar = engine::autoreleased(new HLProgressTimer);
    return bar->initWithSprite(sprite) ? bar : nullptr;
}

bool HLProgressTimer::initWithSprite(Sprite* sprite) {
    if (!sprite) return false;

    // One point of air on each side, so that no edge of the picture is cut.
    const Size picture = sprite->getContentSize();
    size_ = {picture.width + 2, picture.height + 2};
    sprite->setPosition(size_.middle());

    view_ = engine::ClippingView::create(size_);
    view_->setPosition(-size_.middle());
    view_->addChild(sprite);
    addChild(view_);
    return true;
}

void HLProgressTimer::setPercentage(float percentage) {
    percentage_ = percentage;
    view_->setContentSize({percentage / 100 * size_.width, size_.height});
}

}  // namespace zok

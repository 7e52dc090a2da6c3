#include "game/map/Decoration.h"

#include "core/Tools.h"
#include "engine/scene/Director.h"

namespace zok {

namespace {

float windowHeight() {
    return Director::get().getWinSize().height;
}

float drawGap() {
    return float(Tools::nextValue(static_cast<int>(windowHeight()), 0));
}

}  // namespace

Decoration* Decoration::create(const std::string& name, int16_t delay, bool visible) {
    auto* layer = engine::autoreleased(new Decoration);
    layer->initWithFile(name, delay, visible);
    return layer;
}

bool Decoration::initWithFile(const std::string& name, int16_t delay, bool visible) {
    initWithPicture(name, delay, visible);
    return true;
}

void Decoration::addPictures() {
    addPicture(0);
    // Above the window, also when the layer has moved on before it is shown.
    nextY_ = windowHeight() + drawGap() - getPositionY();
    batch_->setPositionY(nextY_);
}

void Decoration::setPosition(Vec2 position) {
    MapLayer::setPosition(position);
    if (!batch_) return;
    const int way = std::abs(static_cast<int>(position.y));
    const bool hasPassed = way / static_cast<int>(nextY_ + pictureSize_.height) == 1;
    if (!hasPassed) return;

    nextY_ += windowHeight();
    if (!active_) return;
    nextY_ += drawGap() + pictureSize_.height;
    batch_->setPositionY(nextY_);
}

}  // namespace zok

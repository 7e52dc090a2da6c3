#include "game/map/Decoration.h"

#include <cmath>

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
    // Also when the layer has moved on before it is shown.
    placeInWindow(windowHeight() + drawGap());
}

void Decoration::setPosition(Vec2 position) {
    const float way = position.y - getPositionY();
    MapLayer::setPosition(position);
    if (!batch_ || !active_) return;

    const float below = -pictureSize_.height, above = windowHeight();
    const float y = position.y + batch_->getPositionY();
    // The rest of this frame's way counts, but not what it went while it was hidden.
    const auto rest = [way](float beyond) { return std::abs(beyond) < std::abs(way) ? beyond : 0; };
    if (way < 0 && y <= below) placeInWindow(above + drawGap() + rest(y - below));
    if (way > 0 && y >= above) placeInWindow(below - drawGap() + rest(y - above));
}

void Decoration::placeInWindow(float y) {
    batch_->setPositionY(y - getPositionY());
}

}  // namespace zok

/*
 * Stacks copies of one picture into an endless backdrop. While the layer scrolls, its batch jumps
 * by whole steps, which does not show because the tiles are alike.
 */
#include "game/map/RollingBG.h"

#include <cmath>

#include "engine/scene/Director.h"

namespace zok {

RollingBG* RollingBG::create(const std::string& name, int16_t overlap, int16_t delay,
                             bool visible) {
    auto* layer = engine::autoreleased(new RollingBG);
    layer->initWithFile(name, overlap, delay, visible);
    return layer;
}

bool RollingBG::initWithFile(const std::string& name, int16_t overlap, int16_t delay,
                             bool visible) {
    // Set first, since addPictures needs it to fill the batch.
    overlap_ = overlap;
    initWithPicture(name, delay, visible);
    return true;
}

void RollingBG::addPictures() {
    step_ = static_cast<int>(pictureSize_.height - overlap_);
    if (step_ <= 0) return;

    const auto step = float(step_);
    // A window 960 high and a step of 500 give 3.9, so k runs from 0 to 3.
    const float tiles = (Director::get().getWinSize().height + 2 * step - 1) / step;
    for (int k = 0; float(k) < tiles; ++k) addPicture(float(step_ * k));
}

void RollingBG::setPosition(Vec2 position) {
    MapLayer::setPosition(position);
    if (!batch_ || !active_ || step_ <= 0) return;
    // The lowest tile begins at the window's lower edge, or less than a step below it.
    const auto step = float(step_);
    // At y = -1250 and a step of 500, floor(2.5) * 500 is 1000, so the batch begins at -250.
    batch_->setPositionY(std::floor(-position.y / step) * step);
}

}  // namespace zok

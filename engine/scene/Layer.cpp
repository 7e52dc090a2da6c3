/*
 * Makes a layer that fills the window and is placed by its corner, but turns about its middle.
 */
#include "engine/scene/Layer.h"

#include "engine/scene/Director.h"

namespace engine {

Layer* Layer::create() {
    return engine::create<Layer>();
}

Layer::Layer() {
    setIgnoreAnchorPointForPosition(true);
    setAnchorPoint({0.5f, 0.5f});
    setContentSize(Director::get().getWinSize());
}

}  // namespace engine

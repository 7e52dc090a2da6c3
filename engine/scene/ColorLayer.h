#pragma once

#include "engine/scene/Layer.h"

namespace engine {

// An even colour over the whole window, or over a rectangle: dims, flashes, and lies under what
// takes touches. It is scaled about its centre.
class ColorLayer : public Layer {
public:
    static ColorLayer* create(Color4B color = {0, 0, 0, 0});
    static ColorLayer* create(Color4B color, Size size);

    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;
};

}  // namespace engine

/*
 * Draws a rectangle of one colour without a texture. The alpha given at creation becomes the
 * node's opacity, so fading the node fades the colour.
 */
#include "engine/scene/ColorLayer.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

namespace engine {

ColorLayer* ColorLayer::create(Color4B color) {
    // The window's size is read once; a later change does not reach the layer.
    return create(color, Director::get().getWinSize());
}

ColorLayer* ColorLayer::create(Color4B color, Size size) {
    auto* layer = autoreleased(new ColorLayer);
    layer->setColor(color.rgb());
    layer->setOpacity(color.a);
    layer->setContentSize(size);
    return layer;
}

void ColorLayer::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    if (getDisplayedOpacity() == 0) return;
    const Color4B color = premultiplied(getDisplayedColor(), getDisplayedOpacity());
    const Size size = getContentSize();
    const auto corner = [&](float x, float y) { return Vertex{x, y, 0, color, 0, 0}; };
    // The corners are in the layer's own space, and the renderer is given the transform with them.
    const Quad quad{corner(0, 0), corner(size.width, 0), corner(0, size.height),
                    corner(size.width, size.height)};
    renderer->addQuads(getEffectiveGlobalZOrder(), {nullptr, getGLProgramState(), BlendFunc()},
                       &quad, 1, transform);
}

}  // namespace engine

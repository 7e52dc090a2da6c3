#pragma once

#include "engine/widget/Widget.h"

namespace engine {

class ColorLayer;
class NineSliceSprite;

// A widget that holds others and is placed by its lower left corner. Behind them it may show a
// colour and a picture, and it may cut them off at its edges.
class Box : public Widget {
public:
    static Box* create(Size size = {});
    Box();
    ~Box() override;

    void setBackgroundColor(Color4B color);
    // Fills the whole box; null for none.
    void setBackgroundPicture(SpriteFrame* picture);
    // How far the corners, which keep their size, reach into the picture.
    void setBackgroundInsets(float left, float right, float top, float bottom);

    void setClippingEnabled(bool enabled) { clipping_ = enabled; }

    void setContentSize(Size size) override;
    void updateDisplayedOpacity(uint8_t parentOpacity) override;
    void updateDisplayedColor(Color3B parentColor) override;
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags) override;
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;
    bool cutsOff(Vec2 worldPoint) const override;

private:
    void fitBackground();

    // No children, so that the box holds only what was put into it.
    RefPtr<ColorLayer> color_;
    RefPtr<NineSliceSprite> picture_;
    bool clipping_ = false;
};

}  // namespace engine

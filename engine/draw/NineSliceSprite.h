#pragma once

#include <optional>

#include "engine/draw/Sprite.h"

namespace engine {

// A picture that fills any content size: its corners keep their size, the edges stretch along
// their side, and the middle stretches both ways.
class NineSliceSprite : public Sprite {
public:
    // Null when the file or the frame is missing.
    static NineSliceSprite* create(const std::string& file);
    static NineSliceSprite* createWithSpriteFrame(SpriteFrame* frame);

    // How far the corners reach into the picture. Without these it is cut in thirds.
    void setInsets(float left, float right, float top, float bottom);
    // The same, told by the middle's place in the present picture, from its upper left corner. An
    // empty one goes back to thirds.
    void setCapInsets(const Rect& middle);

    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

private:
    struct Insets {
        float left, right, top, bottom;
    };
    std::optional<Insets> insets_;
};

}  // namespace engine

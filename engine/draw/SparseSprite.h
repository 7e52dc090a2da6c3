#pragma once

#include <vector>

#include "engine/draw/Sprite.h"

namespace engine {

// A large picture of which much is empty, such as a field of stars. It looks like a sprite of the
// whole file but leaves the empty parts out, which a software renderer would pay for in full.
class SparseSprite : public Sprite {
public:
    // Null when the picture is missing.
    static SparseSprite* create(const std::string& file);
    // Reads the picture before it is needed, and finds its empty parts. They are remembered; the
    // caller holds the texture.
    static Texture* readPicture(const std::string& file);

    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

private:
    // From the picture's upper left corner; they do not overlap.
    const std::vector<Rect>* filledParts_ = nullptr;
};

}  // namespace engine

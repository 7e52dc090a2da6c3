#pragma once

#include <string>

#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

// Sprites of one texture that move and hide together. The renderer joins neighbours by itself, so
// its children are ordinary sprites.
class SpriteBatchNode : public Node {
public:
    // Null when the picture is missing.
    static SpriteBatchNode* create(const std::string& file);
    static SpriteBatchNode* createWithTexture(Texture* texture);

    Texture* getTexture() const { return texture_.get(); }

private:
    RefPtr<Texture> texture_;
};

}  // namespace engine

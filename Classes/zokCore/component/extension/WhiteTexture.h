#pragma once

#include <vector>

#include "engine/draw/Image.h"
#include "engine/draw/Texture.h"

namespace cc {

// A square that the cache keeps under the key. Null when it cannot be made.
inline engine::Texture* getWhiteTexture(const char* key, int side) {
    auto& textures = engine::TextureCache::get();
    if (engine::Texture* made = textures.getTextureForKey(key)) return made;
    const std::vector<uint8_t> white(size_t(side * side * 4), 255);
    return textures.addImage(engine::Image::copy(white.data(), side, side), key);
}

}  // namespace cc

#pragma once

#include <string>

#include "core/EngineNames.h"
#include "engine/draw/Sprite.h"
#include "zokCore/component/CreateT.h"

namespace cc {

// A part of a clip. Like every sprite it is drawn only where it can be seen.
class SpriteEx : public CreateT<SpriteEx, Sprite> {
public:
    // Without the name of a shader it goes back to the usual program; without a texture it is
    // white.
    void setTextureWithCustomGLShader(Texture* texture, const std::string& shader);
    // Whether something of that size, so placed in the world, reaches into the screen.
    static bool checkVisibility(const Transform& transform, Size size);
};

}  // namespace cc

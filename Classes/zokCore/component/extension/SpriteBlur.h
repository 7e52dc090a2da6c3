#pragma once

#include <string>

#include "core/EngineNames.h"
#include "engine/draw/Sprite.h"

// A picture that is drawn blurred: each point is the mean of those around it, weighted by how near
// they are.
class SpriteBlur : public Sprite {
public:
    // The whole texture of the sprite. `radius` is in pixels of the texture, and `samples` how many
    // are taken along it, up to 16. Without a radius, or with one sample, nothing is blurred.
    static SpriteBlur* create(Sprite* sprite, float radius, float samples);
    static SpriteBlur* createWithTexture(Texture* texture, float radius, float samples);
    // Not blurred until a radius is set. Null when the file is missing.
    static SpriteBlur* create(const std::string& file);

    bool initWithTexture(Texture* texture, const Rect& rect) {
        return initWithTexture(texture, rect, 0, 0);
    }
    bool initWithTexture(Texture* texture, const Rect& rect, float radius, float samples);

    void setBlurRadius(float radius);
    void setBlurSampleNum(float samples);
};

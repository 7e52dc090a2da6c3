#pragma once

#include "engine/draw/Texture.h"

namespace engine {

// What nodes with a texture have in common, and nodes that play. Nothing is deleted through these.

class TextureProtocol {
public:
    virtual void setTexture(Texture* texture) = 0;
    virtual Texture* getTexture() const = 0;
    virtual void setBlendFunc(const BlendFunc& blend) = 0;
    virtual const BlendFunc& getBlendFunc() const = 0;

protected:
    ~TextureProtocol() = default;
};

class PlayableProtocol {
public:
    virtual void start() = 0;
    virtual void stop() = 0;

protected:
    ~PlayableProtocol() = default;
};

// Particle systems can be told of one; the renderer batches them without it.
class ParticleBatchNode;

}  // namespace engine

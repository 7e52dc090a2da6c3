#pragma once

#include <vector>

#include "engine/draw/Renderer.h"
#include "zokCore/component/extension/particle/ParticleSystemExtend.h"

namespace cc {

// An emitter of the particle editor that can be seen: each particle is a quad with a picture, or
// with a sequence of frames. The renderer copies the quads into its own buffers and indexes them.
class ParticleSystemQuadExtend : public ParticleSystemExtend {
public:
    // With room for one particle; it grows when it gets its settings.
    static ParticleSystemQuadExtend* create() { return createWithTotalParticles(1); }
    static ParticleSystemQuadExtend* createWithTotalParticles(int count);
    static ParticleSystemQuadExtend* create(const std::string& file);
    static ParticleSystemQuadExtend* create(const Value& list);

    bool initWithTotalParticles(int count) override;
    // Resets it. Room that it has is never given back.
    void setTotalParticles(int count) override;

    void setTexture(Texture* texture) override;
    void setTextureWithRect(Texture* texture, const Rect& rect) override;
    void setDisplayFrame(SpriteFrame* frame);
    // Which part of the texture every particle shows.
    void initTexCoordsWithRect(const Rect& rect);
    // All of it.
    void updateTexCoords();

    // By slot, in the system's space, as the last update left them.
    const std::vector<engine::Quad>& getQuads() const { return quads_; }
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;
    std::string getDescription() const override;

protected:
    void updateParticleQuads() override;
    void onParticleMoved(int to, int from) override { quads_[size_t(to)] = quads_[size_t(from)]; }

private:
    void allocMemory();
    void placeQuads();
    void colorQuads();
    void animateFrames();
    // These rectangles are in shares of the texture, from its top left.
    Rect toTextureShares(const Rect& pixels) const;
    Rect getFrameArea(int frame) const;

    std::vector<engine::Quad> quads_;
};

}  // namespace cc

/*
 * Turns the particle data of the base class into textured quads and hands them to the renderer.
 * Slot i of the particle arrays and slot i of quads_ belong together, and quads_ is sized to the
 * particle capacity, so growing the arrays must be followed by allocMemory. Each update rewrites
 * corners and colours, while texture coordinates persist in the quads until the texture, its
 * rectangle or an animation frame changes. Drawing then passes on the first particleCount_ quads
 * as they stand.
 */
#include "zokCore/component/extension/particle/ParticleSystemQuadExtend.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteFrame.h"

namespace cc {

using engine::Quad;

namespace {

// Expects shares of the texture with v growing downwards, so the top corners take minY: the area
// {0, 0, 1, 1} gives v = 0 at the top and v = 1 at the bottom.
void showArea(Quad& quad, const Rect& area) {
    quad.topLeft.u = quad.bottomLeft.u = area.minX();
    quad.topRight.u = quad.bottomRight.u = area.maxX();
    quad.topLeft.v = quad.topRight.v = area.minY();
    quad.bottomLeft.v = quad.bottomRight.v = area.maxY();
}

void put(engine::Vertex& vertex, Vec2 place) {
    vertex.x = place.x;
    vertex.y = place.y;
}

// Colours may run past their ends.
uint8_t toByte(float value) {
    // The clamp has to come before the cast, because converting a float outside the range of
    // uint8_t is undefined in C++. Fractions are cut off, so 127.5 becomes 127.
    return uint8_t(std::min(255.0f, std::max(0.0f, value)));
}

// One update of a particle's way through its frames.
void advanceFrame(const ParticleDynamicTextrueData& frames, int& index, int& hold) {
    const bool loops = frames.playMode == ParticleDynamicTextrueData::Loop;
    const bool plays = loops || frames.playMode == ParticleDynamicTextrueData::Once;
    // A hold of 3 counts 2, 1, 0 and moves on at the third update. A negative hold means the
    // particle has stopped; an entry with a hold count of 0 drops to -1 here and so stays for
    // good, even in a loop.
    if (hold < 0 || --hold != 0 || !plays) return;

    const int count = int(frames.sequence.size());
    if (!loops && index + 1 == count) {
        // The index is left on the last entry, so the quad keeps showing that frame for the rest
        // of the particle's life.
        hold = -1;
    } else {
        index = (index + 1) % count;
        hold = frames.sequence[size_t(index)].holdCount;
    }
}

}  // namespace

ParticleSystemQuadExtend* ParticleSystemQuadExtend::createWithTotalParticles(int count) {
    // Autoreleased before it is initialised, so a failed init can return null without deleting
    // anything by hand.
    auto* system = engine::autoreleased(new ParticleSystemQuadExtend);
    return system->initWithTotalParticles(count) ? system : nullptr;
}

ParticleSystemQuadExtend* ParticleSystemQuadExtend::create(const std::string& file) {
    auto* system = engine::autoreleased(new ParticleSystemQuadExtend);
    return system->initWithFile(file) ? system : nullptr;
}

ParticleSystemQuadExtend* ParticleSystemQuadExtend::create(const Value& list) {
    auto* system = engine::autoreleased(new ParticleSystemQuadExtend);
    return system->initWithDictionary(list) ? system : nullptr;
}

bool ParticleSystemQuadExtend::initWithTotalParticles(int count) {
    // The base goes first because allocMemory reads the capacity that it sets up.
    if (!ParticleSystemExtend::initWithTotalParticles(count)) return false;
    allocMemory();
    return true;
}

void ParticleSystemQuadExtend::allocMemory() {
    // Replaces every quad, so all texture coordinates are lost and are set again to the whole
    // texture. Without a texture they stay at their defaults until one is set.
    quads_.assign(size_t(particles_.capacity), {});
    updateTexCoords();
}

void ParticleSystemQuadExtend::setTotalParticles(int count) {
    if (count > particles_.capacity) {
        // When there is no room to be had, it leaves before the count and the rate change, so the
        // old settings stay in force.
        if (!allocateParticles(count)) return;
        allocMemory();
    }
    totalParticles_ = count;
    // Spreads the births over one average life: 100 particles that live 2 seconds give 50 a
    // second. A life of 0 would divide by zero, so the rate becomes 0.
    emissionRate_ = values_.life.middle > 0 ? float(count) / values_.life.middle : 0;
    resetSystem();
}

std::string ParticleSystemQuadExtend::getDescription() const {
    return engine::formatText("<ParticleSystemQuadExtend | Tag = %d, Total Particles = %d>",
                              getTag(), totalParticles_);
}

// --- the picture

void ParticleSystemQuadExtend::setTexture(Texture* texture) {
    ParticleSystemExtend::setTexture(texture);
    updateTexCoords();
}

void ParticleSystemQuadExtend::setTextureWithRect(Texture* texture, const Rect& rect) {
    // The texture must be set before the rectangle, whose pixels are divided by the size of the
    // current texture.
    ParticleSystemExtend::setTexture(texture);
    initTexCoordsWithRect(rect);
}

void ParticleSystemQuadExtend::setDisplayFrame(SpriteFrame* frame) {
    if (!frame) return;
    ENGINE_ASSERT(frame->getOffset() == Vec2(),
                  "QuadParticle only supports SpriteFrames with no offsets");
    setTextureWithRect(frame->getTexture(), frame->getRect());
}

void ParticleSystemQuadExtend::updateTexCoords() {
    if (const Texture* texture = getTexture())
        initTexCoordsWithRect({{}, texture->getContentSize()});
}

void ParticleSystemQuadExtend::initTexCoordsWithRect(const Rect& rect) {
    const Rect area = toTextureShares(rect);
    for (Quad& quad : quads_) showArea(quad, area);
}

Rect ParticleSystemQuadExtend::toTextureShares(const Rect& pixels) const {
    // A rectangle of 64 x 32 pixels at (64, 32) in a texture of 256 x 128 becomes {0.25, 0.25,
    // 0.25, 0.25}. Without a texture the rectangle's own size stands in for the whole, so the
    // width and height come out as 1.
    const Size whole = getTexture() ? getTexture()->getContentSize() : pixels.size;
    return {pixels.minX() / whole.width, pixels.minY() / whole.height,
            pixels.size.width / whole.width, pixels.size.height / whole.height};
}

// --- a frame

void ParticleSystemQuadExtend::updateParticleQuads() {
    if (particleCount_ == 0) return;
    placeQuads();
    colorQuads();
    // The sequence must have entries, since advanceFrame takes the index modulo their number.
    // dynamicTexture_ is relied on to be set whenever clipTexture_ is.
    if (clipTexture_ && !dynamicTexture_->sequence.empty()) animateFrames();
}

void ParticleSystemQuadExtend::placeQuads() {
    const ParticleDataExtend& p = particles_;
    const Vec2 reference = getReferencePoint();
    const bool facesItsOrbit = !falls() && getRotationIsDir();
    const LineOverLife across =
        overLife(separateXYSize_ ? Data::WidthOverLife : Data::SizeOverLife);
    const LineOverLife upwards = separateXYSize_ ? overLife(Data::HeightOverLife) : across;

    for (int i = 0; i < particleCount_; ++i) {
        // Moves the particle back by as much as the reference point has moved since the stored
        // start. With a start of 80, a reference of 100 and x = 30, the middle lies at 10.
        const Vec2 middle = Vec2(p.x[i], p.y[i]) - (reference - Vec2(p.startX[i], p.startY[i]));
        // The divisor both halves the size and turns the line's value into a share: a size of 64
        // at a value of 100 gives a half width of 32.
        const float halfWidth = (separateXYSize_ ? p.width[i] : p.size[i]) * across.at(i) / 200;
        const float halfHeight = separateXYSize_ ? p.height[i] * upwards.at(i) / 200 : halfWidth;
        const float degrees = facesItsOrbit
                                  ? toHeading(middle - Vec2(p.previousX[i], p.previousY[i])) + 90
                                  : p.rotation[i];
        const Vec2 axis =
            degrees == 0 ? Vec2(1, 0) : Vec2(1, 0).rotated(-engine::toRadians(degrees));
        // The second vector is the first turned by a quarter, so the corners stay a rectangle at
        // any angle. At 0 degrees they are (halfWidth, 0) and (0, halfHeight).
        const Vec2 right = axis * halfWidth, up = Vec2(-axis.y, axis.x) * halfHeight;

        Quad& quad = quads_[size_t(i)];
        put(quad.bottomLeft, middle - right - up);
        put(quad.bottomRight, middle + right - up);
        put(quad.topLeft, middle - right + up);
        put(quad.topRight, middle + right + up);
    }
}

void ParticleSystemQuadExtend::colorQuads() {
    const auto& [red, green, blue, alpha] = particles_.color;
    const float opacity = getDisplayedOpacity();
    const Color3B tint = getDisplayedColor();
    const bool alphaDims = isOpacityModifyRGB();

    for (int i = 0; i < particleCount_; ++i) {
        const float seen = alpha[i] * opacity;
        // When opacity also dims the colour, the node's tint is left out: red 1 with alpha 0.5 and
        // opacity 255 gives 127 for both red and alpha. Otherwise the tint scales the colour and
        // opacity touches alpha alone.
        const Vec3 light = alphaDims ? Vec3(seen, seen, seen) : Vec3(tint.r, tint.g, tint.b);
        const Color4B color(toByte(red[i] * light.x), toByte(green[i] * light.y),
                            toByte(blue[i] * light.z), toByte(seen));
        Quad& quad = quads_[size_t(i)];
        quad.bottomLeft.color = quad.bottomRight.color = color;
        quad.topLeft.color = quad.topRight.color = color;
    }
}

void ParticleSystemQuadExtend::animateFrames() {
    for (int i = 0; i < particleCount_; ++i) {
        int &index = particles_.frameIndex[i], &hold = particles_.frameHold[i];
        const ParticleDynamicSequenceData& entry = dynamicTexture_->sequence[size_t(index)];
        // Coordinates are written only while the hold is still full, which is the first update of
        // an entry. Showing comes before advancing, so a new entry appears at the next update. In
        // between the quad keeps its picture, and onParticleMoved carries it along when a particle
        // changes slot.
        if (hold == entry.holdCount) showArea(quads_[size_t(i)], getFrameArea(entry.frame));
        advanceFrame(*dynamicTexture_, index, hold);
    }
}

Rect ParticleSystemQuadExtend::getFrameArea(int frame) const {
    if (extendParticalDataPtr_->packedTextureName.empty()) {
        const int columns = clipTexture_->columns;
        const float width = 1 / float(columns), height = 1 / float(clipTexture_->rows);
        // Frames are numbered row by row from the top left: with 4 columns and 2 rows, frame 5 is
        // column 1 of row 1, giving {0.25, 0.5, 0.25, 0.5}.
        return {float(frame % columns) * width, float(frame / columns) * height, width, height};
    }
    if (!packedFrameRects_) return {0, 0, 1, 1};
    const int last = int(packedFrameRects_->size()) - 1;
    // Packed frames have their own pixel rectangles, and a number past the end shows the last one.
    return toTextureShares((*packedFrameRects_)[size_t(std::clamp(frame, 0, last))]);
}

void ParticleSystemQuadExtend::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    if (particleCount_ == 0 || !getTexture()) return;
    renderer->addQuads(getEffectiveGlobalZOrder(),
                       {getTexture(), getGLProgramState(), getBlendFunc()}, quads_.data(),
                       particleCount_, transform);
}

}  // namespace cc

/*
 * Shows a rectangle of a texture as one quad. The setters store texture, rectangle, offset and
 * flips, and `layOut` turns these into a place in the node's space and four texture corners;
 * `draw` and `getVertex` only read that result. So a change to one of these inputs has to end in
 * `layOut`, and the texture must be set before the rectangle, since the corners are fractions of
 * its size. The `create` functions share one path and give null when the init fails.
 */
#include "engine/draw/Sprite.h"

#include <utility>

namespace engine {

namespace {

template <class Init>
Sprite* createWith(Init init) {
    // Autoreleased before the init, so a sprite that fails to set up needs no delete here.
    auto* sprite = autoreleased(new Sprite);
    return init(*sprite) ? sprite : nullptr;
}

}  // namespace

Sprite* Sprite::create() {
    return createWith([](Sprite& sprite) { return sprite.init(); });
}

Sprite* Sprite::create(const std::string& file) {
    return createWith([&](Sprite& sprite) { return sprite.initWithFile(file); });
}

Sprite* Sprite::createWithTexture(Texture* texture) {
    return createWith([&](Sprite& sprite) { return sprite.initWithTexture(texture); });
}

Sprite* Sprite::createWithTexture(Texture* texture, const Rect& rect, bool rotated) {
    return createWith(
        [&](Sprite& sprite) { return sprite.initWithTexture(texture, rect, rotated); });
}

Sprite* Sprite::createWithSpriteFrameName(const std::string& name) {
    return createWith([&](Sprite& sprite) { return sprite.initWithSpriteFrameName(name); });
}

Sprite::Sprite() {
    setAnchorPoint({0.5f, 0.5f});
}

bool Sprite::init() {
    reset();
    setTexture(nullptr);
    return true;
}

void Sprite::reset() {
    flippedX_ = flippedY_ = false;
    wrapState_ = nullptr;
}

bool Sprite::initWithFile(const std::string& file) {
    return initWithTexture(TextureCache::get().addImage(file));
}

bool Sprite::initWithTexture(Texture* texture) {
    return texture && initWithTexture(texture, Rect({}, texture->getContentSize()));
}

bool Sprite::initWithTexture(Texture* texture, const Rect& rect, bool rotated) {
    if (!texture) return false;
    reset();
    setTexture(texture);
    // After `setTexture`, which selects the whole texture.
    setTextureRect(rect, rotated, rect.size);
    return true;
}

bool Sprite::initWithSpriteFrame(SpriteFrame* frame) {
    if (!frame) return false;
    reset();
    setSpriteFrame(frame);
    return true;
}

bool Sprite::initWithSpriteFrameName(const std::string& name) {
    return initWithSpriteFrame(SpriteFrameCache::get().getSpriteFrameByName(name));
}

// --- picture

void Sprite::setTexture(Texture* texture) {
    replaceTexture(texture);
    blend_ = texture ? texture->getDefaultBlendFunc() : BlendFunc::kPremultiplied;
    setTextureRect(texture ? Rect({}, texture->getContentSize()) : Rect());
}

void Sprite::replaceTexture(Texture* texture) {
    // The same texture leaves `opacityModifiesColor_` as the caller set it; a new one decides it
    // anew.
    if (texture_ == texture) return;
    texture_ = texture;
    opacityModifiesColor_ = !texture || texture->hasPremultipliedAlpha();
}

void Sprite::setTextureRect(const Rect& rect, bool rotated, Size untrimmedSize) {
    rect_ = rect;
    rotated_ = rotated;
    untrimmedSize_ = untrimmedSize;
    offset_ = {};
    setContentSize(untrimmedSize);
    layOut();
}

void Sprite::setSpriteFrame(SpriteFrame* frame) {
    if (!frame) return;
    showFrame(frame);
    blend_ = frame->getTexture()->getDefaultBlendFunc();
}

void Sprite::showFrame(SpriteFrame* frame) {
    replaceTexture(frame->getTexture());
    setTextureRect(frame->getRect(), frame->isRotated(), frame->getOriginalSize());
    // `setTextureRect` has cleared the offset, so it can only be set now, and the layout is made
    // again with it.
    offset_ = frame->getOffset();
    layOut();
}

void Sprite::setFlippedX(bool flipped) {
    flippedX_ = flipped;
    layOut();
}

void Sprite::setFlippedY(bool flipped) {
    flippedY_ = flipped;
    layOut();
}

void Sprite::setTextureWrap(Wrap horizontal, Wrap vertical, Color4B border) {
    // The border has to match the texture's pixels: when they are premultiplied, red 1 at alpha
    // 0.5 becomes 0.5. This is worked out once; a later change of texture keeps the wrap state as
    // it is.
    Color4F color(border);
    if (opacityModifiesColor_)
        color = {color.r * color.a, color.g * color.a, color.b * color.a, color.a};
    wrapState_ = createWrapState(horizontal, vertical, color);
}

void Sprite::layOut() {
    // The offset runs from centre to centre. For a part 60 wide in an untrimmed width of 100 and
    // an offset of 5, the left edge is at 5 + 20 = 25; flipped it is at -5 + 20 = 15, the margin
    // that was on the right.
    const Vec2 offset(flippedX_ ? -offset_.x : offset_.x, flippedY_ ? -offset_.y : offset_.y);
    place_ = {offset.x + (untrimmedSize_.width - rect_.size.width) / 2,
              offset.y + (untrimmedSize_.height - rect_.size.height) / 2, rect_.size.width,
              rect_.size.height};

    // Without a texture, the size of 1 avoids a division by zero.
    const Size whole = texture_ ? texture_->getContentSize() : Size(1, 1);
    const float left = rect_.minX() / whole.width, top = rect_.minY() / whole.height;
    // The rectangle has the size of the upright picture; a rotated one lies on its side in the
    // texture, so its height runs across.
    const float across = (rotated_ ? rect_.size.height : rect_.size.width) / whole.width;
    const float down = (rotated_ ? rect_.size.width : rect_.size.height) / whole.height;
    const float right = left + across, bottom = top + down;
    Vec2& bottomLeft = corners_[0] = {left, bottom};
    Vec2& bottomRight = corners_[1] = {right, bottom};
    Vec2& topLeft = corners_[2] = {left, top};
    Vec2& topRight = corners_[3] = {right, top};
    if (rotated_) {
        // Turned clockwise, the picture's top is at the right.
        bottomLeft = {left, top};
        bottomRight = {left, bottom};
        topLeft = {right, top};
        topRight = {right, bottom};
    }
    // After the rotation, so that flips mirror the picture as it is seen.
    if (flippedX_) {
        std::swap(bottomLeft, bottomRight);
        std::swap(topLeft, topRight);
    }
    if (flippedY_) {
        std::swap(bottomLeft, topLeft);
        std::swap(bottomRight, topRight);
    }
}

Color4B Sprite::getTint() const {
    const Color3B color = getDisplayedColor();
    const uint8_t opacity = getDisplayedOpacity();
    // At 255 the multiplication would change nothing.
    if (!opacityModifiesColor_ || opacity == 255) return Color4B(color, opacity);
    return premultiplied(color, opacity);
}

Material Sprite::getMaterial() const {
    return {texture_.get(), getGLProgramState() ? getGLProgramState() : wrapState_.get(), blend_};
}

Vertex Sprite::getVertex(Vec2 place, Vec2 picturePoint) const {
    // Takes the point as a fraction of the picture and blends the four corners with it. In a
    // picture 60 wide placed at x = 25, point 40 is a quarter across. Rotation and flips need no
    // case here, because the corners contain them. The picture must not be empty.
    const float x = (picturePoint.x - place_.minX()) / place_.size.width;
    const float y = (picturePoint.y - place_.minY()) / place_.size.height;
    const Vec2 below = corners_[0].lerp(corners_[1], x), above = corners_[2].lerp(corners_[3], x);
    const Vec2 texture = below.lerp(above, y);
    return {place.x, place.y, 0, getTint(), texture.x, texture.y};
}

void Sprite::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    if (rect_.size.width == 0 || rect_.size.height == 0) return;
    if (!renderer->isVisible(transform.apply(place_))) return;

    // Worked out once for all four vertices. Their texture corners are taken as they are;
    // `getVertex` would only blend its way back to them.
    const Color4B tint = getTint();
    Quad& quad = *renderer->addQuads(getEffectiveGlobalZOrder(), getMaterial(), 1);
    const auto set = [&](Vertex& vertex, float x, float y, Vec2 corner) {
        const Vec2 place = transform.apply(Vec2(x, y));
        vertex = {place.x, place.y, 0, tint, corner.x, corner.y};
    };
    set(quad.bottomLeft, place_.minX(), place_.minY(), corners_[0]);
    set(quad.bottomRight, place_.maxX(), place_.minY(), corners_[1]);
    set(quad.topLeft, place_.minX(), place_.maxY(), corners_[2]);
    set(quad.topRight, place_.maxX(), place_.maxY(), corners_[3]);
}

}  // namespace engine

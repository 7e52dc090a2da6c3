/*
 * Draws one picture as nine quads that fill the content size. For each direction, cut finds four
 * lines in the picture and their places in the box; draw combines both sets into a grid of three
 * by three. The insets are kept as distances from the picture's edges and are applied anew at each
 * drawing, so a changed content size needs no other step.
 */
#include "engine/draw/NineSliceSprite.h"

namespace engine {

namespace {

// Four lines that cut the picture across one direction, in the picture and in the box.
struct Cuts {
    float picture[4];
    float box[4];
};

// `first` and `last` bound what a trimmed picture has left.
Cuts cut(float pictureSize, float first, float last, float lowInset, float highInset, float box) {
    // A box that is too small for the corners shrinks them.
    const float shrink = std::min(1.0f, box / std::max(lowInset + highInset, 1.0f));
    // With insets of 20 and 20, a box of 30 gives a shrink of 0.75 and corners of 15 each. The
    // lower limit of 1 above keeps two zero insets from dividing by zero.
    const float low = lowInset, high = pictureSize - highInset;
    const float lowInBox = lowInset * shrink, highInBox = box - highInset * shrink;
    const auto toBox = [&](float place) {
        if (place <= low) return place * shrink;
        if (place >= high) return box - (pictureSize - place) * shrink;
        // A picture of 30 with insets of 10 in a box of 100 takes place 15 to 10 + 5 / 10 * 80 =
        // 50. Here low < place < high, so the divisor is above 0.
        return lowInBox + (place - low) / (high - low) * (highInBox - lowInBox);
    };
    const float start = toBox(first), end = toBox(last);
    // When trimming removed a whole corner, two lines fall together and its quads are empty.
    return {{first, std::clamp(low, first, last), std::clamp(high, first, last), last},
            {start, std::clamp(lowInBox, start, end), std::clamp(highInBox, start, end), end}};
}

}  // namespace

NineSliceSprite* NineSliceSprite::create(const std::string& file) {
    auto* sprite = autoreleased(new NineSliceSprite);
    return sprite->initWithFile(file) ? sprite : nullptr;
}

NineSliceSprite* NineSliceSprite::createWithSpriteFrame(SpriteFrame* frame) {
    auto* sprite = autoreleased(new NineSliceSprite);
    return sprite->initWithSpriteFrame(frame) ? sprite : nullptr;
}

void NineSliceSprite::setInsets(float left, float right, float top, float bottom) {
    insets_ = {left, right, top, bottom};
}

void NineSliceSprite::setCapInsets(const Rect& middle) {
    // The distances are worked out from the picture of this moment, so the picture has to be set
    // first.
    const Size picture = getUntrimmedSize();
    insets_.reset();
    if (middle.size == Size()) return;
    setInsets(middle.minX(), picture.width - middle.maxX(), middle.minY(),
              picture.height - middle.maxY());
}

void NineSliceSprite::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    const Size box = getContentSize();
    if (!renderer->isVisible(transform.apply(Rect({}, box)))) return;

    const Size picture = getUntrimmedSize();
    const Rect& drawn = getPictureRect();
    Insets insets = insets_.value_or(
        Insets{picture.width / 3, picture.width / 3, picture.height / 3, picture.height / 3});
    if (isFlippedX()) std::swap(insets.left, insets.right);
    if (isFlippedY()) std::swap(insets.top, insets.bottom);
    const Cuts x =
        cut(picture.width, drawn.minX(), drawn.maxX(), insets.left, insets.right, box.width);
    // Here y grows upwards, so the bottom inset is the low one.
    const Cuts y =
        cut(picture.height, drawn.minY(), drawn.maxY(), insets.bottom, insets.top, box.height);

    const auto vertex = [&](int column, int row) {
        return getVertex({x.box[column], y.box[row]}, {x.picture[column], y.picture[row]});
    };
    Quad quads[9];
    for (int i = 0; i < 9; ++i) {
        const int column = i % 3, row = i / 3;
        quads[i] = {vertex(column, row), vertex(column + 1, row), vertex(column, row + 1),
                    vertex(column + 1, row + 1)};
    }
    renderer->addQuads(getEffectiveGlobalZOrder(), getMaterial(), quads, 9, transform);
}

}  // namespace engine

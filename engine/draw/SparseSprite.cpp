/*
 * Finds the cells of a picture that are not fully transparent, joins them into rectangles and
 * draws one quad for each instead of one for the whole picture. `readPicture` does the search once
 * for a full path, while it has the pixels in memory, and hands the image on to the texture cache.
 * `create` then looks up the list, and sprites of the same file share it.
 */
#include "engine/draw/SparseSprite.h"

#include <algorithm>
#include <map>

#include "engine/base/Lists.h"
#include "engine/service/Files.h"

namespace engine {

namespace {

constexpr int kCell = 16;  // pixels

// Smoothing takes colour from one pixel beyond the cell.
bool isFilled(const Image& image, int left, int top) {
    const int first = std::max(left - 1, 0), last = std::min(left + kCell, image.width - 1);
    for (int y = std::max(top - 1, 0); y <= std::min(top + kCell, image.height - 1); ++y) {
        const uint8_t* row = &image.pixels[size_t(y) * image.width * 4];
        for (int x = first; x <= last; ++x) {
            if (row[x * 4 + 3] != 0) return true;
        }
    }
    return false;
}

// Neighbours in a row of cells are joined.
std::vector<Rect> findFilledParts(const Image& image) {
    std::vector<Rect> parts;
    for (int top = 0; top < image.height; top += kCell) {
        const int height = std::min(kCell, image.height - top);
        for (int left = 0; left < image.width; left += kCell) {
            const int first = left;
            while (left < image.width && isFilled(image, left, top)) left += kCell;
            // `left` is now at an empty cell, which the outer loop then steps over, or past the
            // edge: 48 in a full row 40 wide, hence the minimum.
            const int width = std::min(left, image.width) - first;
            if (width > 0) parts.emplace_back(first, top, width, height);
        }
    }
    return parts;
}

// By full path; of every picture that was read here.
std::map<std::string, std::vector<Rect>>& knownParts() {
    // Sprites point into this map. Its entries keep their address when others come, and none is
    // replaced or removed.
    static auto* const known = new std::map<std::string, std::vector<Rect>>;
    return *known;
}

}  // namespace

SparseSprite* SparseSprite::create(const std::string& file) {
    auto* sprite = autoreleased(new SparseSprite);
    if (!sprite->initWithTexture(readPicture(file))) return nullptr;
    sprite->filledParts_ = findValue(knownParts(), Files::get().fullPath(file));
    return sprite;
}

Texture* SparseSprite::readPicture(const std::string& file) {
    TextureCache& cache = TextureCache::get();
    const std::string path = Files::get().fullPath(file);
    // The cache also has pictures without a file; they are drawn whole.
    if (path.empty() || knownParts().count(path)) return cache.addImage(file);
    const Image picture = Image::load(path);
    knownParts()[path] = findFilledParts(picture);
    return cache.addReadImage(file, picture);
}

void SparseSprite::draw(Renderer* renderer, const Transform& transform, uint32_t flags) {
    if (!filledParts_) return Sprite::draw(renderer, transform, flags);
    if (!renderer->isVisible(transform.apply(getPictureRect()))) return;

    const Size size = getPictureRect().size;
    const auto vertexAt = [&](float x, float y) {
        // Parts measure y downwards, nodes upwards: at height 100, y = 16 becomes 84. In a sprite
        // flipped in x, 10 of 100 becomes 90, and `getVertex` finds column 10 there again, as its
        // corners are swapped.
        const Vec2 point(isFlippedX() ? size.width - x : x, isFlippedY() ? y : size.height - y);
        return getVertex(transform.apply(point), point);
    };
    // For a fully empty picture the count is 0, and nothing is added.
    Quad* quad =
        renderer->addQuads(getEffectiveGlobalZOrder(), getMaterial(), int(filledParts_->size()));
    for (const Rect& part : *filledParts_) {
        *quad++ = {vertexAt(part.minX(), part.maxY()), vertexAt(part.maxX(), part.maxY()),
                   vertexAt(part.minX(), part.minY()), vertexAt(part.maxX(), part.minY())};
    }
}

}  // namespace engine

/*
 * Packs painted glyphs into a few shared textures and remembers where each one went. Callers look
 * a key up with find and, if it is unknown, paint a mask and pass it to add. place copies the mask
 * into the last page, where findRoom arranges glyphs in rows from the top down. getGeneration
 * reports a number that changes when a new scale or a recreated renderer has emptied the atlas.
 */
#include "engine/text/GlyphAtlas.h"

#include <algorithm>

#include "engine/draw/Texture.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/text/GlyphMask.h"

namespace engine {

namespace {

constexpr size_t kMostPages = 4;

// A sharper frame needs more room for the same texts.
int pageSize(float scale) {
    return scale > 1.5f ? 2048 : 1024;
}

}  // namespace

GlyphAtlas& GlyphAtlas::get() {
    static auto* instance = new GlyphAtlas;
    return *instance;
}

GlyphAtlas::GlyphAtlas() {
    // The atlas is never destroyed, so the listener may hold `this`.
    Director::get().getEventDispatcher()->addCustomListener("event_renderer_recreated",
                                                            [this](CustomEvent*) {
                                                                clear();
                                                                ++generation_;
                                                            });
}

// Hash has to mix the same fields: a field compared here but not mixed there costs speed, the
// reverse would lose entries.
bool GlyphAtlas::Key::operator==(const Key& other) const {
    return source == other.source && glyph == other.glyph && style == other.style &&
           look.size == other.look.size && look.stroke == other.look.stroke &&
           look.blur == other.look.blur && look.quarter == other.look.quarter &&
           look.silhouette == other.look.silhouette;
}

size_t GlyphAtlas::Hash::operator()(const Key& key) const {
    uint64_t hash = std::hash<const void*>()(key.source);
    const auto mix = [&hash](uint64_t value) { hash = (hash ^ value) * 0x9E3779B97F4A7C15u; };
    mix(key.glyph);
    // The silhouette takes bit 0, the quarter, 0 to 3, bits 1 and 2, and the style the bits above:
    // style 1, quarter 2 and a silhouette make 13.
    mix(key.style << 3 | unsigned(key.look.quarter) << 1 | unsigned(key.look.silhouette));
    for (const float length : {key.look.size, key.look.stroke, key.look.blur}) {
        mix(std::hash<float>()(length));
    }
    // Multiplying carries differences upwards only, so the upper half is folded into the lower.
    return size_t(hash ^ hash >> 32);
}

const GlyphPicture* GlyphAtlas::find(const Key& key) const {
    const auto found = pictures_.find(key);
    return found == pictures_.end() ? nullptr : &found->second;
}

GlyphPicture GlyphAtlas::add(const Key& key, const GlyphMask& mask) {
    // place comes first, because it may clear pictures_ when it adds a page. A mask that got no
    // room is stored as an empty picture too.
    const GlyphPicture picture = place(mask);
    return pictures_[key] = picture;
}

GlyphPicture GlyphAtlas::solid() {
    // No font has the atlas's own address as its source, so this key cannot meet that of a glyph.
    const Key key{this, 0, 0, {}};
    if (const GlyphPicture* known = find(key)) return *known;

    GlyphMask spot(0, 0, 4, 4);
    std::fill(spot.coverage.begin(), spot.coverage.end(), uint8_t(255));
    GlyphPicture picture = place(spot);
    // Its middle only, away from the empty border.
    picture.source.origin += Vec2(picture.source.size.width, picture.source.size.height) / 2;
    picture.source.size = {};
    return pictures_[key] = picture;
}

unsigned GlyphAtlas::getGeneration(float scale) {
    // The size of a page depends on the scale, so pages of different sizes never stand side by
    // side.
    if (scale_ != scale) {
        scale_ = scale;
        clear();
        ++generation_;
    }
    return generation_;
}

void GlyphAtlas::clear() {
    pages_.clear();
    pictures_.clear();
}

GlyphPicture GlyphAtlas::place(const GlyphMask& mask) {
    if (mask.coverage.empty()) return {};

    // An empty border keeps neighbours apart and lets a glyph between two pixels fade softly.
    const int width = mask.width + 2, height = mask.height + 2;
    // What passes here fits on an empty page, so the second findRoom succeeds.
    if (std::max(width, height) > pageSize(scale_)) return {};
    int x = 0, y = 0;
    if (!findRoom(width, height, x, y)) {
        addPage();
        findRoom(width, height, x, y);
    }

    std::vector<uint8_t> white(size_t(width) * size_t(height) * 4);
    for (int row = 0; row < mask.height; ++row) {
        uint8_t* to = &white[(size_t(row + 1) * size_t(width) + 1) * 4];
        const uint8_t* from = &mask.coverage[size_t(row) * size_t(mask.width)];
        for (int column = 0; column < mask.width; ++column, to += 4) {
            // Four equal bytes are white already multiplied by its coverage.
            std::fill(to, to + 4, from[column]);
        }
    }
    Texture* texture = pages_.back().texture.get();
    texture->update(x, y, width, height, white.data());

    const float page = float(texture->getPixelsWide());
    GlyphPicture picture;
    picture.texture = texture;
    picture.source = {Vec2(float(x), float(y)) / page, Size(float(width), float(height)) / page};
    // The box includes the border: a mask with top 10 and 10 rows is 12 high and begins at -1, one
    // pixel below the baseline.
    picture.box =
        Rect(float(mask.left - 1), float(mask.top + 1 - height), float(width), float(height));
    return picture;
}

void GlyphAtlas::addPage() {
    if (pages_.size() == kMostPages) clear();
    const int size = pageSize(scale_);
    pages_.push_back({Texture::createEmpty(size, size), {}});
}

// In the last page only: the others are full.
bool GlyphAtlas::findRoom(int width, int height, int& x, int& y) {
    if (pages_.empty()) return false;
    std::vector<Row>& rows = pages_.back().rows;
    const int size = pages_.back().texture->getPixelsWide();

    // The lowest row that wastes little.
    Row* best = nullptr;
    for (Row& row : rows) {
        // A glyph 12 high accepts rows from 12 to 20, so a low glyph does not use up a high row.
        const bool fits =
            row.height >= height && row.height <= height + height / 3 + 4 && row.x + width <= size;
        if (fits && (!best || row.height < best->height)) best = &row;
    }
    if (!best) {
        const int top = rows.empty() ? 0 : rows.back().y + rows.back().height;
        // The width needs no test for a new row, as place has turned away what is wider than a
        // page.
        if (top + height > size) return false;
        rows.push_back({top, height, 0});
        best = &rows.back();
    }
    x = best->x;
    y = best->y;
    best->x += width;
    return true;
}

}  // namespace engine

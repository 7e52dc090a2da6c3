#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/text/Font.h"

namespace engine {

struct GlyphMask;

// The glyphs that labels have painted, of all fonts, sizes and effects, side by side in one large
// texture or a few: neighbouring labels become one draw call.
//
// When the textures are full the atlas begins anew. A label holds those that it shows, so they
// live on until it has painted itself again.
class GlyphAtlas {
public:
    static GlyphAtlas& get();

    struct Key {
        const void* source = nullptr;  // whose glyph it is
        uint32_t glyph = 0;
        uint32_t style = 0;
        GlyphLook look;

        bool operator==(const Key& other) const;
    };

    // Null when the glyph has not been painted yet.
    const GlyphPicture* find(const Key& key) const;
    // An empty shape gives a picture without texture.
    GlyphPicture add(const Key& key, const GlyphMask& mask);

    // A white spot, to fill rectangles beside the glyphs.
    GlyphPicture solid();

    // Tells the atlas how many pixels a design unit has. The answer changes whenever labels have
    // to paint themselves again: with the scale, and when the GL context was lost.
    unsigned getGeneration(float scale);

private:
    // Glyphs stand in rows; a row is as high as its first glyph.
    struct Row {
        int y, height, x;
    };
    struct Page {
        RefPtr<Texture> texture;
        std::vector<Row> rows;
    };
    struct Hash {
        size_t operator()(const Key& key) const;
    };

    GlyphAtlas();
    GlyphPicture place(const GlyphMask& mask);
    bool findRoom(int width, int height, int& x, int& y);
    void addPage();
    void clear();

    std::vector<Page> pages_;
    std::unordered_map<Key, GlyphPicture, Hash> pictures_;
    float scale_ = 1;
    unsigned generation_ = 1;
};

}  // namespace engine

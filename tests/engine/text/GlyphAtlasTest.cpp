#include <gtest/gtest.h>

#include "engine/text/GlyphAtlas.h"
#include "engine/text/GlyphMask.h"

using engine::GlyphAtlas;

// Otherwise each number that changes would be painted anew, until the textures are full.
TEST(GlyphAtlasTest, KnowsEachGlyphAgainByItsLook) {
    const int font = 0;
    const auto digit = [&font](uint32_t glyph, float size) {
        return GlyphAtlas::Key{&font, glyph, 0, {size}};
    };
    GlyphAtlas& atlas = GlyphAtlas::get();
    for (uint32_t glyph = 0; glyph < 100; ++glyph) atlas.add(digit(glyph, 20), {});
    for (uint32_t glyph = 0; glyph < 100; ++glyph) {
        EXPECT_TRUE(atlas.find(digit(glyph, 20))) << glyph;
        EXPECT_FALSE(atlas.find(digit(glyph, 21))) << glyph;
    }
}

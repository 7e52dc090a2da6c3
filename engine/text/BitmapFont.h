#pragma once

#include <unordered_map>
#include <vector>

#include "engine/draw/Image.h"
#include "engine/text/Font.h"

namespace engine {

// Glyphs drawn by hand in one or more pictures, listed in a text file with the lines "info",
// "common", "page", "char" and "kerning".
class BitmapFont : public Font {
public:
    // Null, with a log line, when the file is missing or lists no glyph.
    static BitmapFont* get(const std::string& file, bool italic = false);

    // The size of an em at which a pixel of the pictures is a design unit.
    float getNativeSize() const { return nativeSize_; }

    std::vector<Glyph> shape(const std::u32string& text) const override;
    GlyphPicture paint(const Glyph& glyph, const GlyphLook& look) override;

private:
    // In pixels of the page; the offset counts from the pen at the top of the line.
    struct Character {
        int x = 0, y = 0, width = 0, height = 0;
        int offsetX = 0, offsetY = 0, advance = 0;
        size_t page = 0;
    };
    struct Page {
        std::string file;
        Image picture;  // read when the first shadow falls
    };

    static BitmapFont* read(const std::string& file);
    GlyphPicture paintSilhouette(uint32_t number, const Character& character,
                                 const GlyphLook& look);

    std::unordered_map<uint32_t, Character> characters_;
    std::unordered_map<uint64_t, int> kernings_;  // by both characters
    std::vector<Page> pages_;
    float nativeSize_ = 0;
    float base_ = 0;  // from the top of the line down to the baseline
    float slant_ = 0;
};

}  // namespace engine

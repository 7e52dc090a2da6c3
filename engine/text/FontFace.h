#pragma once

#include <cstdint>
#include <string>

#include "engine/text/Font.h"
#include "engine/text/GlyphMask.h"

struct FT_FaceRec_;
struct hb_font_t;

namespace engine {

// Changes that a font without such faces gets by calculation.
struct FontStyle {
    bool bold = false;
    bool italic = false;

    constexpr bool operator==(FontStyle o) const { return bold == o.bold && italic == o.italic; }
};

// One font file: what it can write, and the shapes of its glyphs.
class FontFace {
public:
    // By how many ems a bold glyph is wider.
    static constexpr float kBoldGrowth = 1 / 28.0f;

    // How far an italic glyph leans to the right for each unit upwards.
    static constexpr float kItalicSlant = 0.2f;

    // The same file gives the same face, and it is never closed. Null when it is no font.
    static FontFace* open(const std::string& file);

    bool hasCharacter(char32_t character) const;
    FontMetrics getMetrics() const;
    float getUnitsPerEm() const;
    hb_font_t* getShaper() const { return shaper_; }

    GlyphMask paint(uint32_t glyph, FontStyle style, const GlyphLook& look) const;

private:
    FontFace(FT_FaceRec_* outlines, hb_font_t* shaper) : outlines_(outlines), shaper_(shaper) {}

    FT_FaceRec_* outlines_;
    hb_font_t* shaper_;
};

}  // namespace engine

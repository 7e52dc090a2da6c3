#pragma once

#include <vector>

#include "engine/text/FontFace.h"

namespace engine {

// A font file in front of the system's fonts, which write what it has no glyph for.
class TrueTypeFont : public Font {
public:
    // Without a name, or with one that no file has, the system's fonts alone.
    static TrueTypeFont* get(const std::string& file, FontStyle style = {});

    std::vector<Glyph> shape(const std::u32string& text) const override;
    GlyphPicture paint(const Glyph& glyph, const GlyphLook& look) override;

private:
    TrueTypeFont(const std::string& file, FontStyle style);
    uint16_t faceFor(char32_t character) const;
    void shapeRun(const std::u32string& text, size_t begin, size_t end, uint16_t face,
                  std::vector<Glyph>& glyphs) const;

    std::vector<FontFace*> faces_;
    FontStyle style_;
};

}  // namespace engine

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

class Texture;

// A glyph of a text, in the order in which the pen writes. Lengths count in ems, so they hold for
// every size.
struct Glyph {
    uint32_t number = 0;     // in its face
    uint16_t face = 0;       // which of the font's faces has it
    uint32_t character = 0;  // the first character of the text that it stands for
    float advance = 0;       // how far it moves the pen; kerning is included
    Vec2 offset;             // from the pen
};

// In ems from the baseline, y up.
struct FontMetrics {
    float ascent = 0;
    float descent = 0;     // below 0
    float lineHeight = 0;  // from baseline to baseline
    float underline = 0;   // middle of the line
    float strikeThrough = 0;
    float lineThickness = 0;
};

// How a glyph is painted. Lengths in pixels of the frame.
struct GlyphLook {
    float size = 0;           // of an em
    float stroke = 0;         // by which the shape grows on all sides
    float blur = 0;           // how far the edge runs out
    int quarter = 0;          // quarters of a pixel by which it is moved to the right
    bool silhouette = false;  // only the shape, in white; a font with colours of its own has both
};

// A painted glyph. An empty one, such as that of a space, has no texture.
struct GlyphPicture {
    Texture* texture = nullptr;
    Rect source;      // part of the texture: 0 to 1, from the top left
    Rect box;         // where it stands, in pixels from the pen, y up
    float slant = 0;  // how far the picture leans to the right for each pixel upwards
};

// What labels write with. Fonts are few and stay loaded, so a plain pointer to one is safe.
class Font {
public:
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    const FontMetrics& getMetrics() const { return metrics_; }

    // Line feeds give no glyph.
    virtual std::vector<Glyph> shape(const std::u32string& text) const = 0;
    // Needs a GL context.
    virtual GlyphPicture paint(const Glyph& glyph, const GlyphLook& look) = 0;

protected:
    Font() = default;
    virtual ~Font() = default;

    FontMetrics metrics_;
};

}  // namespace engine

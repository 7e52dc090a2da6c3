#pragma once

#include <string>
#include <vector>

#include "engine/text/Font.h"

namespace engine {

enum class TextHAlignment { Left, Center, Right };
enum class TextVAlignment { Top, Center, Bottom };

// What a text is fitted into. Lengths in design units; 0 leaves a length to the text.
struct TextFormat {
    float size = 12;        // of an em
    float kerning = 0;      // added between characters
    float lineSpacing = 0;  // added between lines
    float margin = 0;       // kept free on all sides, for outlines
    Size box;
    float maxLineWidth = 0;  // lines are broken at the smaller of this and the box's width
    bool wrap = true;
    // Makes the text smaller until it fits the box, with all its words whole.
    bool shrink = false;
    // Makes the lines of a paragraph as even as their number allows.
    bool balance = false;
    TextHAlignment horizontal = TextHAlignment::Left;
    TextVAlignment vertical = TextVAlignment::Top;
};

struct TextLine {
    size_t begin = 0, end = 0;  // its characters, without the blanks at which it was broken
    float width = 0;
    Vec2 start;  // of the baseline, from the lower left corner of the box
};
// Of the widest.
float widthOf(const std::vector<TextLine>& lines);

struct TextLayout {
    struct PlacedGlyph {
        Glyph glyph;
        Vec2 pen;
    };

    std::vector<TextLine> lines;
    std::vector<PlacedGlyph> glyphs;
    Size size;
    float scale = 1;  // below 1 when the text was made smaller

    // Where a text of one line is parted when something is put before the given character.
    float getCaret(size_t character) const;
};

// Lines are broken after blanks, and between the characters of Chinese and Japanese, or at the
// marks of a text that has some (see LineBreaker); a word that is longer than a line is broken
// anywhere.
TextLayout layOutText(const Font& font, const std::u32string& text, const TextFormat& format);

}  // namespace engine

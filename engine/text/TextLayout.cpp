/*
 * Turns a text into broken lines and placed glyphs. layOutText shapes the text once and measures
 * it at its full size, finds the scale, and only then breaks the lines for good; placeLines sets
 * their baselines and placeGlyphs moves a pen along each. Line widths are those of the full size
 * until placeLines has scaled them, so these steps cannot change places.
 */
#include "engine/text/TextLayout.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/text/LineBreaker.h"

namespace engine {

namespace {

constexpr float kUnlimited = std::numeric_limits<float>::max();
constexpr float kTolerance = 0.01f;
// Texts that are made smaller come in few sizes, so that they share their glyphs.
constexpr float kSizeStep = 0.5f;

// An accent above another glyph moves nothing.
float advanceOf(const Glyph& glyph, const TextFormat& format) {
    return glyph.advance > 0 ? glyph.advance * format.size + format.kerning : 0;
}

float heightOf(const std::vector<TextLine>& lines, const Font& font, const TextFormat& format) {
    const float count = float(lines.size());
    // Three lines of height 1.2 at size 10 with a spacing of 2 take 3 * 12 + 2 * 2 = 40.
    return count * font.getMetrics().lineHeight * format.size + (count - 1) * format.lineSpacing;
}

// The width that is left for a line, seen from the text at its full size.
float lineWidth(const TextFormat& format, float scale) {
    if (!format.wrap) return kUnlimited;
    float width = kUnlimited;
    for (const float limit : {format.box.width, format.maxLineWidth}) {
        // The limit grows instead of the text shrinking: a box of 100 at scale 0.5 with a margin
        // of 2 leaves 200 - 4 = 196, and (196 + 4) * 0.5 is 100 again.
        if (limit > 0) width = std::min(width, limit / scale - 2 * format.margin);
    }
    return std::max(0.0f, width);
}

float findScale(LineBreaker& text, const Font& font, const TextFormat& format) {
    const auto fits = [&](float scale) {
        // The false is what layOutText passes too when it shrinks, so a size is tried under the
        // rule by which the text is broken in the end.
        const auto lines = text.breakInto(lineWidth(format, scale), false);
        const float width = (widthOf(lines) + 2 * format.margin) * scale;
        const float height = (heightOf(lines, font, format) + 2 * format.margin) * scale;
        return (format.box.width <= 0 || width <= format.box.width + kTolerance) &&
               (format.box.height <= 0 || height <= format.box.height + kTolerance);
    };
    if (!format.shrink || fits(1)) return 1;

    // Halves the range between a step taken as fitting and one known to be too large. Size 12 has
    // 24 steps, and the last has just failed; the first try is step 12, or size 6. If 17 is the
    // largest that fits, the scale is 8.5 / 12. Step 1 is never tried: it is the answer when
    // nothing fits.
    int fitting = 1, tooLarge = int(std::ceil(format.size / kSizeStep));
    while (tooLarge - fitting > 1) {
        const int middle = (fitting + tooLarge) / 2;
        (fits(float(middle) * kSizeStep / format.size) ? fitting : tooLarge) = middle;
    }
    return float(fitting) * kSizeStep / format.size;
}

void placeLines(TextLayout& layout, const Font& font, const TextFormat& format) {
    const float scale = layout.scale, margin = format.margin * scale;
    const float textHeight = heightOf(layout.lines, font, format) * scale;
    // Has to come before the loop below, which scales the widths that widthOf reads here.
    layout.size = {
        format.box.width > 0 ? format.box.width : widthOf(layout.lines) * scale + 2 * margin,
        format.box.height > 0 ? format.box.height : textHeight + 2 * margin};

    // Shares of the room that is left over.
    const float before = float(format.horizontal) / 2, above = float(format.vertical) / 2;
    const FontMetrics& metrics = font.getMetrics();
    const float size = format.size * scale;
    // What a line is higher than its letters is divided between above and below.
    const float gap = (metrics.lineHeight - metrics.ascent + metrics.descent) * size / 2;
    // One line of height 1.3, ascent 0.9 and descent -0.2 at size 20, centred in a box of 100
    // without margin: the text is 26 high, the gap is 2, and the baseline lies at 100 - 37 - 2 -
    // 18 = 43.
    float baseline = layout.size.height - margin -
                     (layout.size.height - 2 * margin - textHeight) * above - gap -
                     metrics.ascent * size;
    for (TextLine& line : layout.lines) {
        line.width *= scale;
        // The share is 0, 0.5 or 1 by the order of the enumerators in TextHAlignment, which must
        // therefore stay as it is.
        line.start = {margin + (layout.size.width - 2 * margin - line.width) * before, baseline};
        baseline -= metrics.lineHeight * size + format.lineSpacing * scale;
    }
}

void placeGlyphs(TextLayout& layout, const std::vector<Glyph>& glyphs, const TextFormat& format) {
    std::vector<Vec2> pens;
    for (const TextLine& line : layout.lines) pens.push_back(line.start);

    const float size = format.size * layout.scale;
    layout.glyphs.reserve(glyphs.size());
    // Not simply from first to last: the glyphs of a right-to-left text come in reverse.
    for (const Glyph& glyph : glyphs) {
        const auto line =
            std::partition_point(layout.lines.begin(), layout.lines.end(),
                                 [&](const TextLine& l) { return l.end <= glyph.character; });
        // The blanks at which a line was broken belong to no line and get no place.
        if (line == layout.lines.end() || glyph.character < line->begin) continue;
        Vec2& pen = pens[size_t(line - layout.lines.begin())];
        layout.glyphs.push_back({glyph, pen + glyph.offset * size});
        pen.x += advanceOf(glyph, format) * layout.scale;
    }
}

}  // namespace

float widthOf(const std::vector<TextLine>& lines) {
    float width = 0;
    for (const TextLine& line : lines) width = std::max(width, line.width);
    return width;
}

float TextLayout::getCaret(size_t character) const {
    for (const PlacedGlyph& placed : glyphs) {
        // A character that was not placed, such as a blank at a break, gets the place of the next
        // one that was; past the last glyph it is the end of the last line.
        if (placed.glyph.character >= character) return placed.pen.x;
    }
    return lines.empty() ? 0 : lines.back().start.x + lines.back().width;
}

TextLayout layOutText(const Font& font, const std::u32string& text, const TextFormat& format) {
    TextLayout layout;
    layout.size = format.box;
    if (text.empty()) return layout;

    const std::vector<Glyph> glyphs = font.shape(text);
    std::vector<float> advances(text.size());
    // Added up, since several glyphs may come from one character. A character without a glyph
    // keeps the width 0.
    for (const Glyph& glyph : glyphs) advances[glyph.character] += advanceOf(glyph, format);
    LineBreaker breaker(text, std::move(advances), format.kerning);
    layout.scale = findScale(breaker, font, format);
    const float width = lineWidth(format, layout.scale);
    layout.lines = format.balance ? breaker.breakEvenly(width, !format.shrink)
                                  : breaker.breakInto(width, !format.shrink);
    placeLines(layout, font, format);
    placeGlyphs(layout, glyphs, format);
    return layout;
}

}  // namespace engine

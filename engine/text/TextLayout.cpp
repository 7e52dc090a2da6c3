#include "engine/text/TextLayout.h"

#include <linebreak.h>

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

namespace {

constexpr float kUnlimited = std::numeric_limits<float>::max();
constexpr float kTolerance = 0.01f;
// Texts that are made smaller come in few sizes, so that they share their glyphs.
constexpr float kSizeStep = 0.5f;

bool isBlank(char32_t character) {
    return character == ' ' || character == 0x3000;  // 0x3000 is as wide as a Chinese character
}

// An accent above another glyph moves nothing.
float advanceOf(const Glyph& glyph, const TextFormat& format) {
    return glyph.advance > 0 ? glyph.advance * format.size + format.kerning : 0;
}

// The text at its full size, ready to be broken at any width.
class Paragraphs {
public:
    Paragraphs(const std::u32string& text, const std::vector<Glyph>& glyphs,
               const TextFormat& format)
        : text_(text), advances_(text.size()), breaks_(text.size()), kerning_(format.kerning) {
        for (const Glyph& glyph : glyphs) {
            advances_[glyph.character] += advanceOf(glyph, format);
        }
        static const bool prepared = (init_linebreak(), true);
        (void)prepared;
        set_linebreaks_utf32(reinterpret_cast<const utf32_t*>(text.data()), text.size(), nullptr,
                             breaks_.data());
    }

    std::vector<TextLine> breakInto(float width, bool breakWords) {
        lines_.clear();
        line_ = {};
        for (size_t begin = 0; begin < text_.size();) {
            const size_t end = endOfWord(begin);
            addWord(begin, end, width, breakWords);
            begin = end;
            if (text_[end - 1] == '\n') finishLine(end);
        }
        finishLine(text_.size());
        return std::move(lines_);
    }

private:
    // A word reaches to the next place where a line may be broken, blanks included.
    size_t endOfWord(size_t begin) const {
        size_t end = begin;
        while (end < text_.size() && text_[end] != '\n' && breaks_[end] != LINEBREAK_ALLOWBREAK) {
            ++end;
        }
        return std::min(end + 1, text_.size());
    }

    float widthOf(size_t begin, size_t end) const {
        float width = 0;
        for (size_t i = begin; i < end; ++i) width += advances_[i];
        return width;
    }

    void addWord(size_t begin, size_t end, float width, bool breakWords) {
        size_t ink = end;
        while (ink > begin && (isBlank(text_[ink - 1]) || text_[ink - 1] == '\n')) --ink;
        const float inkWidth = widthOf(begin, ink) - kerning_;
        if (line_.end > line_.begin && line_.width + inkWidth > width + kTolerance) {
            finishLine(begin);
        }
        if (breakWords && inkWidth > width + kTolerance) {
            for (; begin < ink; ++begin) {
                const bool full = line_.width + advances_[begin] - kerning_ > width + kTolerance;
                // An accent has no width and stays with its letter.
                if (full && line_.end > line_.begin && advances_[begin] > 0) finishLine(begin);
                line_.width += advances_[begin];
                line_.end = begin + 1;
            }
        }
        line_.width += widthOf(begin, end);
        line_.end = end;
    }

    void finishLine(size_t next) {
        const bool broken = next < text_.size() && text_[next - 1] != '\n';
        if (line_.end > line_.begin && text_[line_.end - 1] == '\n') --line_.end;
        while (broken && line_.end > line_.begin && isBlank(text_[line_.end - 1])) --line_.end;
        line_.width = std::max(0.0f, widthOf(line_.begin, line_.end) - kerning_);
        lines_.push_back(line_);
        line_ = {};
        line_.begin = line_.end = next;
    }

    const std::u32string& text_;
    std::vector<float> advances_;  // by character
    std::vector<char> breaks_;
    float kerning_;
    std::vector<TextLine> lines_;
    TextLine line_;
};

float heightOf(const std::vector<TextLine>& lines, const Font& font, const TextFormat& format) {
    const float count = float(lines.size());
    return count * font.getMetrics().lineHeight * format.size + (count - 1) * format.lineSpacing;
}

float widthOf(const std::vector<TextLine>& lines) {
    float width = 0;
    for (const TextLine& line : lines) width = std::max(width, line.width);
    return width;
}

// The width that is left for a line, seen from the text at its full size.
float lineWidth(const TextFormat& format, float scale) {
    if (!format.wrap) return kUnlimited;
    float width = kUnlimited;
    for (const float limit : {format.box.width, format.maxLineWidth}) {
        if (limit > 0) width = std::min(width, limit / scale - 2 * format.margin);
    }
    return std::max(0.0f, width);
}

float findScale(Paragraphs& text, const Font& font, const TextFormat& format) {
    const auto fits = [&](float scale) {
        const auto lines = text.breakInto(lineWidth(format, scale), false);
        const float width = (widthOf(lines) + 2 * format.margin) * scale;
        const float height = (heightOf(lines, font, format) + 2 * format.margin) * scale;
        return (format.box.width <= 0 || width <= format.box.width + kTolerance) &&
               (format.box.height <= 0 || height <= format.box.height + kTolerance);
    };
    if (!format.shrink || fits(1)) return 1;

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
    layout.size = {
        format.box.width > 0 ? format.box.width : widthOf(layout.lines) * scale + 2 * margin,
        format.box.height > 0 ? format.box.height : textHeight + 2 * margin};

    // Shares of the room that is left over.
    const float before = float(format.horizontal) / 2, above = float(format.vertical) / 2;
    const FontMetrics& metrics = font.getMetrics();
    const float size = format.size * scale;
    // What a line is higher than its letters is divided between above and below.
    const float gap = (metrics.lineHeight - metrics.ascent + metrics.descent) * size / 2;
    float baseline = layout.size.height - margin -
                     (layout.size.height - 2 * margin - textHeight) * above - gap -
                     metrics.ascent * size;
    for (TextLine& line : layout.lines) {
        line.width *= scale;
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
        if (line == layout.lines.end() || glyph.character < line->begin) continue;
        Vec2& pen = pens[size_t(line - layout.lines.begin())];
        layout.glyphs.push_back({glyph, pen + glyph.offset * size});
        pen.x += advanceOf(glyph, format) * layout.scale;
    }
}

}  // namespace

float TextLayout::getCaret(size_t character) const {
    for (const PlacedGlyph& placed : glyphs) {
        if (placed.glyph.character >= character) return placed.pen.x;
    }
    return lines.empty() ? 0 : lines.back().start.x + lines.back().width;
}

TextLayout layOutText(const Font& font, const std::u32string& text, const TextFormat& format) {
    TextLayout layout;
    layout.size = format.box;
    if (text.empty()) return layout;

    const std::vector<Glyph> glyphs = font.shape(text);
    Paragraphs paragraphs(text, glyphs, format);
    layout.scale = findScale(paragraphs, font, format);
    layout.lines = paragraphs.breakInto(lineWidth(format, layout.scale), !format.shrink);
    placeLines(layout, font, format);
    placeGlyphs(layout, glyphs, format);
    return layout;
}

}  // namespace engine

/*
 * Reads a text description of hand-drawn glyphs and serves them as a font. read fills the tables
 * of characters, kernings and pages in pixels of the pictures; shape looks characters up and gives
 * advances in ems; paint scales a glyph's rectangle to the wanted size. Coloured glyphs come
 * straight from the page's texture, while silhouettes are cut from the page's alpha and kept in
 * the shared GlyphAtlas. nativeSize_ links the units: dividing pixels by it gives ems.
 */
#include "engine/text/BitmapFont.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <map>
#include <sstream>

#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "engine/service/Files.h"
#include "engine/text/FontFace.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/GlyphMask.h"

namespace engine {

namespace {

// Bounds the resize of pages_ below, which follows an id from the file.
constexpr int kMostPages = 64;
// Keeps sums such as offset plus height far from the limits of an int.
constexpr int kLargestMeasure = 16384;  // pixels

// A line of the file: a word, then names with values.
class Line {
public:
    // From `page id=0 file="my font.png"` come the word "page", id "0" and file "my font.png";
    // quotes let a value hold spaces. Without a further equals sign reading stops, and what was
    // found so far stays. If a name comes twice, the later value wins.
    explicit Line(const std::string& text) {
        size_t at = text.find_first_of(" \t\r");
        word_ = text.substr(0, at);
        while ((at = text.find_first_not_of(" \t\r", at)) != std::string::npos) {
            const size_t equals = text.find('=', at);
            if (equals == std::string::npos) return;
            const bool quoted = text[equals + 1] == '"';
            const size_t start = equals + (quoted ? 2 : 1);
            const size_t end =
                std::min(text.find_first_of(quoted ? "\"" : " \t\r", start), text.size());
            values_[text.substr(at, equals - at)] = text.substr(start, end - start);
            at = end + (quoted ? 1 : 0);
            if (at >= text.size()) return;
        }
    }

    const std::string& word() const { return word_; }
    std::string text(const char* name) const {
        const auto found = values_.find(name);
        return found == values_.end() ? std::string() : found->second;
    }
    // A missing name or a text that is no number gives 0, so isWithin accepts a missing measure
    // too.
    int number(const char* name) const { return int(std::strtol(text(name).c_str(), nullptr, 10)); }
    bool isWithin(int limit, std::initializer_list<const char*> names) const {
        return std::all_of(names.begin(), names.end(), [&](const char* name) {
            return number(name) >= -limit && number(name) <= limit;
        });
    }

private:
    std::string word_;
    std::map<std::string, std::string> values_;
};

// The order counts: "AV" and "VA" are different keys, with the first character in the upper 32
// bits.
uint64_t pairOf(uint32_t first, uint32_t second) {
    return uint64_t(first) << 32 | second;
}

}  // namespace

// The upright and the italic font of one file are separate objects, each read for itself, and they
// differ in slant_ alone. A failure is not remembered, so the next call reads the file again.
BitmapFont* BitmapFont::get(const std::string& file, bool italic) {
    static auto* fonts = new std::map<std::pair<std::string, bool>, BitmapFont*>;
    const auto known = fonts->find({file, italic});
    if (known != fonts->end()) return known->second;

    BitmapFont* font = read(file);
    if (!font) {
        log("no bitmap font %s", file.c_str());
        return nullptr;
    }
    if (italic) font->slant_ = FontFace::kItalicSlant;
    return (*fonts)[{file, italic}] = font;
}

BitmapFont* BitmapFont::read(const std::string& file) {
    auto* font = new BitmapFont;
    // Without a slash, npos + 1 wraps to 0 and the folder is empty; "fonts/a.fnt" gives "fonts/".
    const std::string folder = file.substr(0, file.rfind('/') + 1);
    float lineHeight = 0;
    std::istringstream lines(Files::get().readText(file));
    for (std::string text; std::getline(lines, text);) {
        const Line line(text);
        if (line.word() == "info") {
            // A size of -32 counts as 32. The wider type lets even the lowest int lose its sign
            // without overflow.
            font->nativeSize_ = float(std::abs(int64_t{line.number("size")}));
        } else if (line.word() == "common") {
            lineHeight = float(line.number("lineHeight"));
            font->base_ = float(std::clamp(line.number("base"), -kLargestMeasure, kLargestMeasure));
        } else if (line.word() == "page") {
            const int id = line.number("id");
            if (id < 0 || id >= kMostPages) continue;
            // Pages may come in any order; an id that is left out keeps a page without a file
            // name.
            font->pages_.resize(std::max(font->pages_.size(), size_t(id) + 1));
            font->pages_[size_t(id)].file = folder + line.text("file");
        } else if (line.word() == "char") {
            if (!line.isWithin(kLargestMeasure,
                               {"x", "y", "width", "height", "xoffset", "yoffset"})) {
                log("%s has a character that no picture can hold", file.c_str());
                continue;
            }
            // A negative page turns into a huge size_t, which the page check in paint then
            // refuses.
            font->characters_[uint32_t(line.number("id"))] = {
                line.number("x"),        line.number("y"),           line.number("width"),
                line.number("height"),   line.number("xoffset"),     line.number("yoffset"),
                line.number("xadvance"), size_t(line.number("page"))};
        } else if (line.word() == "kerning") {
            font->kernings_[pairOf(uint32_t(line.number("first")),
                                   uint32_t(line.number("second")))] = line.number("amount");
        }
    }
    if (font->characters_.empty()) {
        delete font;
        return nullptr;
    }
    // From here on the size is above 0, so the divisions by it, here and in shape and paint, hold.
    if (font->nativeSize_ == 0) font->nativeSize_ = std::max(1.0f, lineHeight);

    const float em = font->nativeSize_;
    FontMetrics& metrics = font->metrics_;
    // With base 26, line height 32 and size 32, the ascent is 0.8125, the descent -0.1875 and the
    // line height 1.
    metrics.ascent = font->base_ / em;
    metrics.descent = (font->base_ - lineHeight) / em;
    metrics.lineHeight = lineHeight / em;
    // Fixed shares of an em, since none of the values read above tells where such lines belong.
    metrics.underline = -0.12f;
    metrics.strikeThrough = 0.3f;
    metrics.lineThickness = 0.06f;
    return font;
}

std::vector<Glyph> BitmapFont::shape(const std::u32string& text) const {
    std::vector<Glyph> glyphs;
    glyphs.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        const auto character = characters_.find(text[i]);
        // A character without a picture gives no glyph and no advance. The next glyph still
        // carries its own index in the text.
        if (character == characters_.end()) continue;
        Glyph glyph;
        glyph.number = text[i];
        glyph.character = uint32_t(i);
        glyph.advance = float(character->second.advance) / nativeSize_;
        if (i + 1 < text.size()) {
            // Kerning goes into the advance of the first of the two: advance 20 and kerning -2 at
            // native size 40 make 0.45 em.
            const auto kerning = kernings_.find(pairOf(text[i], text[i + 1]));
            if (kerning != kernings_.end()) glyph.advance += float(kerning->second) / nativeSize_;
        }
        glyphs.push_back(glyph);
    }
    return glyphs;
}

GlyphPicture BitmapFont::paint(const Glyph& glyph, const GlyphLook& look) {
    // The number has to come from shape of this same font; at() throws for an unknown one.
    const Character& character = characters_.at(glyph.number);
    if (character.width <= 0 || character.height <= 0 || character.page >= pages_.size()) return {};

    // Both branches give the box in pixels of the page, and the zoom is applied once, after them.
    const float zoom = look.size / nativeSize_;
    GlyphPicture picture;
    if (look.silhouette) {
        picture = paintSilhouette(glyph.number, character, look);
    } else {
        picture.texture = TextureCache::get().addImage(pages_[character.page].file);
        if (!picture.texture) return {};
        const Size page = picture.texture->getContentSize();
        picture.source =
            Rect(float(character.x) / page.width, float(character.y) / page.height,
                 float(character.width) / page.width, float(character.height) / page.height);
        // The file measures down from the top of the line, the box up from the baseline. With base
        // 26, offset 6 and height 20 the bottom is 0, so the glyph stands on the baseline.
        picture.box =
            Rect(float(character.offsetX), base_ - float(character.offsetY + character.height),
                 float(character.width), float(character.height));
    }
    picture.box = Rect(picture.box.origin * zoom, picture.box.size * zoom);
    // The pictures cannot be moved by a part of a pixel, but their place can.
    picture.box.origin.x += float(look.quarter) / 4;
    picture.slant = slant_;
    return picture;
}

GlyphPicture BitmapFont::paintSilhouette(uint32_t number, const Character& character,
                                         const GlyphLook& look) {
    // The silhouette is kept at native size, so one entry serves different sizes as long as the
    // blur is in proportion. For native size 32, size 64 and blur 4 the mask is blurred by 2, and
    // the zoom of 2 in paint makes that 4 again.
    GlyphLook native;
    native.size = nativeSize_;
    native.blur = look.blur * nativeSize_ / look.size;
    const GlyphAtlas::Key key{this, number, 0, native};
    GlyphAtlas& atlas = GlyphAtlas::get();
    if (const GlyphPicture* known = atlas.find(key)) return *known;

    Page& page = pages_[character.page];
    if (page.picture.empty()) page.picture = Image::load(page.file);
    const Image& picture = page.picture;
    // The rectangle comes from the text file and may not match the picture, so it is checked
    // before pixels are read.
    if (character.x < 0 || character.y < 0 || character.x + character.width > picture.width ||
        character.y + character.height > picture.height) {
        return {};
    }
    GlyphMask mask(character.offsetX, int(base_) - character.offsetY, character.width,
                   character.height);
    uint8_t* to = mask.coverage.data();
    for (int y = character.y; y < character.y + character.height; ++y) {
        const uint8_t* from =
            &picture.pixels[(size_t(y) * size_t(picture.width) + size_t(character.x)) * 4];
        // Pixels have four bytes, of which the last, alpha, becomes the coverage. The mask's rows
        // follow each other without gaps, so `to` simply runs on.
        for (int x = 0; x < character.width; ++x) *to++ = from[x * 4 + 3];
    }
    return atlas.add(key, native.blur > 0 ? mask.blurred(native.blur) : mask);
}

}  // namespace engine

/*
 * Writes a text with a list of font faces, the named file first and the system's fonts behind it.
 * shape() cuts the text into runs of one face and one script and has HarfBuzz turn each into
 * glyphs; a glyph remembers the index of its face in faces_, by which paint() finds it again, so a
 * glyph must be painted by the font that shaped it. Pictures are kept in the shared GlyphAtlas and
 * painted only when it has none for the same look.
 */
#include "engine/text/TrueTypeFont.h"

#include <hb.h>

#include <algorithm>
#include <map>
#include <tuple>

#include "engine/base/Log.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/SystemFonts.h"

namespace engine {

namespace {

// What is larger or softer is painted smaller and stretched: nobody sees it, and it saves room.
constexpr float kLargestSize = 256;
constexpr float kLargestBlur = 4;

hb_script_t scriptOf(char32_t character) {
    return hb_unicode_script(hb_unicode_funcs_get_default(), character);
}

}  // namespace

TrueTypeFont* TrueTypeFont::get(const std::string& file, FontStyle style) {
    static auto* fonts = new std::map<std::tuple<std::string, bool, bool>, TrueTypeFont*>;
    // A new key gives a null pointer, which is filled in through the reference. Fonts are never
    // deleted, and a name without a file is kept too, so its log line comes once for each style.
    TrueTypeFont*& font = (*fonts)[{file, style.bold, style.italic}];
    if (!font) font = new TrueTypeFont(file, style);
    return font;
}

TrueTypeFont::TrueTypeFont(const std::string& file, FontStyle style) : style_(style) {
    if (FontFace* own = FontFace::open(file)) {
        faces_.push_back(own);
    } else if (!file.empty()) {
        log("no font %s, the system font is used", file.c_str());
    }
    for (const std::string& path : systemFonts()) {
        if (FontFace* face = FontFace::open(path)) faces_.push_back(face);
    }
    // The first face alone gives the metrics, so lines keep their height when another face writes
    // some of their characters.
    if (!faces_.empty()) metrics_ = faces_.front()->getMetrics();
}

uint16_t TrueTypeFont::faceFor(char32_t character) const {
    for (size_t i = 0; i < faces_.size(); ++i) {
        if (faces_[i]->hasCharacter(character)) return uint16_t(i);
    }
    // No face has the character: the first one writes whatever it shows for a missing glyph.
    return 0;
}

std::vector<Glyph> TrueTypeFont::shape(const std::u32string& text) const {
    std::vector<Glyph> glyphs;
    if (faces_.empty()) return glyphs;
    glyphs.reserve(text.size());

    // A run is what one face writes in one script.
    size_t begin = 0;
    uint16_t face = 0;
    hb_script_t script = HB_SCRIPT_COMMON;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '\n') {
            // The line break itself is in no run and so gets no glyph.
            shapeRun(text, begin, i, face, glyphs);
            begin = i + 1;
            continue;
        }
        const hb_script_t next = scriptOf(text[i]);
        // Accents and joiners belong to the character before them.
        if (next == HB_SCRIPT_INHERITED && i > begin) continue;
        const uint16_t nextFace = faceFor(text[i]);
        // Blanks, digits and punctuation are of the common script and fit into any run: "ab, cd"
        // stays whole, while a Latin letter followed by a Greek one starts a new run even in the
        // same face.
        const bool otherScript =
            next != HB_SCRIPT_COMMON && script != HB_SCRIPT_COMMON && next != script;
        if (i > begin && (nextFace != face || otherScript)) {
            shapeRun(text, begin, i, face, glyphs);
            begin = i;
        }
        // A common character does not overwrite the script of its run, or the change after "ab, "
        // would go unnoticed.
        if (i == begin || next != HB_SCRIPT_COMMON) script = next;
        face = nextFace;
    }
    shapeRun(text, begin, text.size(), face, glyphs);
    return glyphs;
}

void TrueTypeFont::shapeRun(const std::u32string& text, size_t begin, size_t end, uint16_t face,
                            std::vector<Glyph>& glyphs) const {
    if (begin == end) return;
    static hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    // HarfBuzz gets the whole text with the run marked in it. Letters at its edges can then join
    // by their neighbours, and the clusters count from the start of the text, as Glyph::character
    // needs.
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(text.data()), int(text.size()),
                        unsigned(begin), int(end - begin));
    hb_buffer_guess_segment_properties(buffer);

    // One character, one glyph: letters can be spaced out, and a caret stands between them.
    static const hb_feature_t kNoLigatures[] = {
        {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
        {HB_TAG('c', 'l', 'i', 'g'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END}};
    hb_shape(faces_[face]->getShaper(), buffer, kNoLigatures, 2);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    const float em = faces_[face]->getUnitsPerEm();
    for (unsigned i = 0; i < count; ++i) {
        Glyph glyph;
        glyph.number = infos[i].codepoint;
        glyph.face = face;
        glyph.character = infos[i].cluster;
        glyph.advance = float(positions[i].x_advance) / em;
        // Accents without an advance stay without one, or they would push the next letter away.
        if (style_.bold && glyph.advance > 0) glyph.advance += FontFace::kBoldGrowth;
        glyph.offset = Vec2(float(positions[i].x_offset), float(positions[i].y_offset)) / em;
        glyphs.push_back(glyph);
    }
}

GlyphPicture TrueTypeFont::paint(const Glyph& glyph, const GlyphLook& look) {
    // One ratio for all lengths keeps their proportions: size 512 with blur 4 gives max(1, 2, 1) =
    // 2, and is painted at size 256 with blur 2. It is never below 1, so small glyphs are not
    // enlarged first.
    const float ratio = std::max({1.0f, look.size / kLargestSize, look.blur / kLargestBlur});
    GlyphLook painted = look;
    painted.silhouette = false;
    painted.size /= ratio;
    painted.stroke /= ratio;
    painted.blur /= ratio;
    // Soft glyphs share one picture for all quarter positions; the shift is made up for below by
    // moving the box.
    if (look.blur > 0) painted.quarter = 0;

    const FontFace* face = faces_[glyph.face];
    // The silhouette was cleared above, so a glyph and its silhouette share one picture.
    const GlyphAtlas::Key key{face, glyph.number, style_.bold * 2u + style_.italic, painted};
    GlyphAtlas& atlas = GlyphAtlas::get();
    const GlyphPicture* known = atlas.find(key);
    GlyphPicture picture =
        known ? *known : atlas.add(key, face->paint(glyph.number, style_, painted));
    picture.box = Rect(picture.box.origin * ratio, picture.box.size * ratio);
    // Added after the stretching, because the quarter counts in the size that was asked for, not
    // in the painted one.
    picture.box.origin.x += float(look.quarter - painted.quarter) / 4;
    return picture;
}

}  // namespace engine

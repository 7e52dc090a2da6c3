/*
 * Opens font files and paints their glyphs as coverage masks. Two libraries share the content of
 * one file: HarfBuzz answers for characters and metrics and is handed out for shaping, FreeType
 * supplies the outlines. paint loads an outline into the face's single glyph slot, changes it
 * there step by step, and only then turns it into bitmaps, which are united in a GlyphMask. The
 * library, the stroker and the opened faces are made once and kept.
 */
#include "engine/text/FontFace.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <cmath>
#include <unordered_map>

#include "engine/service/Files.h"

namespace engine {

namespace {

FT_Library library() {
    static FT_Library instance = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return instance;
}

// FreeType counts in 64ths of a pixel: 1.5 pixels become 96.
FT_Pos toFixed(float pixels) {
    return std::lround(pixels * 64);
}

// In ems. The strokes of a regular face are too thin to be read within an outline, or on a picture.
constexpr float kWeight = 1 / 36.0f;

// Evenly to all sides, so that the glyph keeps its place.
void thicken(FT_Outline& outline, float pixels) {
    // FreeType lets the outline grow to the right and upwards, so half of the growth is taken
    // back. At size 36 the weight is one pixel, half a pixel on each side.
    FT_Outline_Embolden(&outline, toFixed(pixels));
    FT_Outline_Translate(&outline, -toFixed(pixels / 2), -toFixed(pixels / 2));
}

// A bitmap that FreeType has made, with its place from the pen.
struct Bitmap {
    // Owned by this object, hence no copies: two owners would free it twice.
    FT_Glyph glyph;

    // Takes the outline over.
    explicit Bitmap(FT_Glyph outline) : glyph(outline) {
        // On success the bitmap replaces the outline, which is freed. On failure the outline stays
        // in `glyph`, which is why empty() looks at the format before get() may be used.
        FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true);
    }
    ~Bitmap() { FT_Done_Glyph(glyph); }
    Bitmap(const Bitmap&) = delete;
    Bitmap& operator=(const Bitmap&) = delete;

    bool empty() const {
        return glyph->format != FT_GLYPH_FORMAT_BITMAP || get()->bitmap.width == 0;
    }
    FT_BitmapGlyph get() const { return reinterpret_cast<FT_BitmapGlyph>(glyph); }
    GlyphMask emptyMask() const {
        const FT_Bitmap& bitmap = get()->bitmap;
        return {get()->left, get()->top, int(bitmap.width), int(bitmap.rows)};
    }
    void addTo(GlyphMask& mask) const {
        if (empty()) return;
        const FT_Bitmap& bitmap = get()->bitmap;
        mask.unite(bitmap.buffer, bitmap.pitch, get()->left, get()->top, int(bitmap.width),
                   int(bitmap.rows));
    }
};

// The band of the given width on both sides of the glyph's edge.
FT_Glyph stroked(FT_GlyphSlot slot, float width) {
    // This is a copy, so the outline in the slot stays as it was.
    FT_Glyph band = nullptr;
    if (FT_Get_Glyph(slot, &band) != 0) return nullptr;
    static FT_Stroker stroker = [] {
        FT_Stroker made = nullptr;
        FT_Stroker_New(library(), &made);
        return made;
    }();
    // The width is a radius: 2 pixels give a band 4 pixels wide, half of it outside the edge. The
    // stroker is shared, so it is set anew for each glyph.
    FT_Stroker_Set(stroker, toFixed(width), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_Stroke(&band, stroker, true);
    return band;
}

}  // namespace

FontFace* FontFace::open(const std::string& file) {
    static auto* faces = new std::unordered_map<std::string, FontFace*>;
    const std::string path = Files::get().fullPath(file);
    if (path.empty()) return nullptr;
    const auto known = faces->find(path);
    if (known != faces->end()) return known->second;

    // The entry is made before loading and holds null until the end. A file that fails is
    // therefore remembered as null and not tried again.
    FontFace*& face = (*faces)[path];
    hb_blob_t* content = hb_blob_create_from_file_or_fail(path.c_str());
    if (!content) return nullptr;
    unsigned size = 0;
    const char* data = hb_blob_get_data(content, &size);
    FT_Face outlines = nullptr;
    // FreeType does not copy the bytes, so the blob has to live as long as the face.
    if (FT_New_Memory_Face(library(), reinterpret_cast<const FT_Byte*>(data), FT_Long(size), 0,
                           &outlines) != 0) {
        hb_blob_destroy(content);
        return nullptr;
    }
    // The shaper keeps the content alive for both.
    hb_face_t* tables = hb_face_create(content, 0);
    hb_blob_destroy(content);
    face = new FontFace(outlines, hb_font_create(tables));
    // The font holds its own reference to the tables, and they hold one to the content, so both
    // local references can go.
    hb_face_destroy(tables);
    return face;
}

bool FontFace::hasCharacter(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(shaper_, character, &glyph);
}

float FontFace::getUnitsPerEm() const {
    return float(hb_face_get_upem(hb_font_get_face(shaper_)));
}

FontMetrics FontFace::getMetrics() const {
    const auto measure = [this](hb_ot_metrics_tag_t tag) {
        hb_position_t position = 0;
        hb_ot_metrics_get_position_with_fallback(shaper_, tag, &position);
        // The shaper's scale is left at its default, units per em, so this division gives ems:
        // 1900 of 2000 units are 0.95.
        return float(position) / getUnitsPerEm();
    };
    FontMetrics metrics;
    metrics.ascent = measure(HB_OT_METRICS_TAG_HORIZONTAL_ASCENDER);
    metrics.descent = measure(HB_OT_METRICS_TAG_HORIZONTAL_DESCENDER);
    // The descent is below 0, so subtracting it adds its depth. A negative gap counts as 0.
    metrics.lineHeight = metrics.ascent - metrics.descent +
                         std::fmax(0.0f, measure(HB_OT_METRICS_TAG_HORIZONTAL_LINE_GAP));
    metrics.underline = measure(HB_OT_METRICS_TAG_UNDERLINE_OFFSET);
    metrics.strikeThrough = measure(HB_OT_METRICS_TAG_STRIKEOUT_OFFSET);
    metrics.lineThickness = measure(HB_OT_METRICS_TAG_UNDERLINE_SIZE);
    return metrics;
}

// Although const, this changes the size and the glyph slot of the shared FreeType face, so two
// calls on one face must not overlap. What cannot be loaded as an outline gives an empty mask.
GlyphMask FontFace::paint(uint32_t glyph, FontStyle style, const GlyphLook& look) const {
    // Light hinting pulls the shapes to whole pixel rows and leaves the widths alone.
    const FT_Int32 hinting = look.blur > 0 ? FT_LOAD_NO_HINTING : FT_LOAD_TARGET_LIGHT;
    // At 72 dots per inch a point is a pixel, so the size can be passed in pixels.
    if (FT_Set_Char_Size(outlines_, 0, toFixed(look.size), 72, 72) != 0 ||
        FT_Load_Glyph(outlines_, glyph, FT_LOAD_NO_BITMAP | hinting) != 0 ||
        outlines_->glyph->format != FT_GLYPH_FORMAT_OUTLINE) {
        return {};
    }
    FT_Outline& outline = outlines_->glyph->outline;
    if (!(outlines_->style_flags & FT_STYLE_FLAG_BOLD)) thicken(outline, look.size * kWeight);
    // Only the width grows. At size 56 that is 2 pixels, added on the right as nothing is shifted
    // back.
    if (style.bold) FT_Outline_EmboldenXY(&outline, toFixed(look.size * kBoldGrowth), 0);
    if (style.italic) {
        // In 16.16 fixed point, where 0x10000 is 1: a point 10 pixels up moves 2 pixels to the
        // right.
        const FT_Matrix lean = {0x10000, FT_Fixed(kItalicSlant * 0x10000), 0, 0x10000};
        FT_Outline_Transform(&outline, &lean);
    }
    // A quarter is 16 of the 64ths, so 3 quarters shift by 0.75 pixels. It follows the lean and
    // comes before the copies, so fill and band move together.
    FT_Outline_Translate(&outline, look.quarter * 16, 0);

    FT_Glyph shape = nullptr;
    if (FT_Get_Glyph(outlines_->glyph, &shape) != 0) return {};
    const Bitmap fill(shape);
    if (fill.empty()) return {};
    GlyphMask mask;
    if (look.stroke > 0) {
        const Bitmap band(stroked(outlines_->glyph, look.stroke));
        // The band reaches beyond the edge of the fill, so its size has room for both. The fill
        // then closes the hole in the middle.
        mask = band.emptyMask();
        band.addTo(mask);
    } else {
        mask = fill.emptyMask();
    }
    fill.addTo(mask);
    return look.blur > 0 ? mask.blurred(look.blur) : mask;
}

}  // namespace engine

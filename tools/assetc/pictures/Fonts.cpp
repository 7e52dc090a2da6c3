/*
 * Writes the fonts named in a table by one of two ways. A row with characters becomes a bitmap
 * font: each character is set into an SVG pattern, the resulting pictures are packed by Atlas, and
 * a text list tells where each lies. Other rows look up an installed TrueType font through
 * fontconfig and copy its file. Glyphs, advances and spots are parallel lists, so their order must
 * stay the same from makeBitmapFont to describe.
 */
#include "tools/assetc/pictures/Fonts.h"

#include <fontconfig/fontconfig.h>

#include <cmath>
#include <pugixml.hpp>
#include <sstream>

#include "tools/assetc/base/Text.h"
#include "tools/assetc/pictures/Atlas.h"

namespace assetc {

namespace {

// The file of an installed font of exactly that family and style; empty when there is none.
std::string installedFont(const std::string& family, const std::string& style) {
    // FcFontList gives only fonts that agree with all parts of the pattern, while a match request
    // would offer the nearest substitute.
    FcPattern* pattern = FcPatternCreate();
    const auto add = [pattern](const char* key, const std::string& value) {
        FcPatternAddString(pattern, key, reinterpret_cast<const FcChar8*>(value.c_str()));
    };
    add(FC_FAMILY, family);
    add(FC_STYLE, style);
    add(FC_FONTFORMAT, "TrueType");
    FcObjectSet* wanted = FcObjectSetBuild(FC_FILE, nullptr);
    FcFontSet* found = FcFontList(nullptr, pattern, wanted);
    std::string path;
    FcChar8* file = nullptr;
    if (found->nfont > 0 &&
        FcPatternGetString(found->fonts[0], FC_FILE, 0, &file) == FcResultMatch) {
        // Copied before the font set is destroyed, since the pointer leads into memory of that
        // set.
        path = reinterpret_cast<const char*>(file);
    }
    FcFontSetDestroy(found);
    FcObjectSetDestroy(wanted);
    FcPatternDestroy(pattern);
    return path;
}

// How far the pen moves after the character, not how wide its ink is: a blank has no ink but still
// an advance. The surface is there only because cairo needs one to measure on.
double advanceOf(pugi::xml_node text, const std::string& character) {
    const Image scratch(1, 1);
    cairo_t* context = cairo_create(scratch.surface());
    // Family and size come from the pattern, while upright and bold are fixed here, as they are in
    // the list that describe writes.
    cairo_select_font_face(context, text.attribute("font-family").value(), CAIRO_FONT_SLANT_NORMAL,
                           CAIRO_FONT_WEIGHT_BOLD);
    cairo_set_font_size(context, text.attribute("font-size").as_double());
    cairo_text_extents_t extents;
    cairo_text_extents(context, character.c_str(), &extents);
    cairo_destroy(context);
    return extents.x_advance;
}

// The list of a bitmap font: where each character is on the page, and how far it moves the pen.
std::string describe(const std::string& name, pugi::xml_node text,
                     const std::vector<Picture>& glyphs, const std::vector<int>& advances,
                     const Atlas& page) {
    std::ostringstream list;
    // Line height and baseline are taken from the pattern: the height of its root and the y of its
    // text.
    list << "info face=\"" << name << "\" size=" << text.attribute("font-size").as_int()
         << " bold=1 italic=0 padding=0,0,0,0 spacing=0,0\n"
         << "common lineHeight=" << text.parent().attribute("height").as_int()
         << " base=" << text.attribute("y").as_int() << " scaleW=" << page.width()
         << " scaleH=" << page.height() << " pages=1 packed=0\n"
         << "page id=0 file=\"" << name << ".png\"\n"
         << "chars count=" << glyphs.size() << '\n';
    for (size_t i = 0; i < glyphs.size(); ++i) {
        // The negative xoffset takes back the margin on the left of each picture, so the character
        // starts at the pen. Each picture is as high as the line, so yoffset can stay 0.
        list << "char id=" << static_cast<int>(glyphs[i].name[0]) << " x=" << page.spots()[i].x
             << " y=" << page.spots()[i].y << " width=" << glyphs[i].width
             << " height=" << glyphs[i].height << " xoffset=" << -text.attribute("x").as_int()
             << " yoffset=0 xadvance=" << advances[i] << " page=0 chnl=15\n";
    }
    return list.str();
}

// The pattern shows one character; its text stands `x` from the left, which leaves room for
// outlines.
void makeBitmapFont(Workshop& workshop, const std::string& name, const std::string& characters,
                    const Place& place) {
    const std::string path = workshop.sources + "/fonts/" + name + ".svg";
    pugi::xml_document pattern;
    pattern.load_file(path.c_str());
    pugi::xml_node root = pattern.child("svg");
    pugi::xml_node text = root.child("text");
    // A pattern that could not be loaded ends here too, because an empty document has no text node
    // either.
    if (!text) {
        workshop.problems.add(place, "the pattern \"" + path + "\" has no text");
        return;
    }
    const int height = root.attribute("height").as_int();
    const int margin = text.attribute("x").as_int();

    std::vector<Picture> glyphs;
    std::vector<int> advances;
    // Each byte counts as one character, so the characters must be plain ASCII.
    for (const char c : characters) {
        const std::string character(1, c);
        const double advance = advanceOf(text, character);
        Picture glyph;
        glyph.name = character;
        glyph.place = place;
        // The picture has the margin on both sides, but the pen moves by the advance alone: an
        // advance of 20.3 with a margin of 4 gives a picture 29 wide and a step of 20.
        glyph.width = static_cast<int>(std::ceil(advance)) + 2 * margin;
        glyph.height = height;
        // The same pattern is changed for each character, so its text must be saved before the
        // next turn.
        root.attribute("width") = glyph.width;
        text.text().set(character.c_str());
        std::ostringstream svg;
        pattern.save(svg, "", pugi::format_raw);
        glyph.svg = svg.str();
        glyphs.push_back(glyph);
        advances.push_back(static_cast<int>(std::lround(advance)));
    }

    // Pointers are taken only now that the list is complete; a growing vector would move its
    // pictures and leave them dangling.
    std::vector<const Picture*> pictures;
    for (const Picture& glyph : glyphs) pictures.push_back(&glyph);
    const Atlas page(pictures, workshop.problems);
    // The list names its page as the font's name with ".png", so both must be written under the
    // same name.
    page.makePage("fonts/" + name + ".png", workshop);

    workshop.output.write("fonts/" + name + ".fnt", describe(name, text, glyphs, advances, page));
}

}  // namespace

void makeFonts(Workshop& workshop) {
    const std::string path = workshop.sources + "/fonts/fonts.csv";
    const Table table(path, readText(path), workshop.problems);
    for (const Table::Row& row : table.rows()) {
        // The characters decide the way: a row that has them is drawn from a pattern and needs no
        // family or style.
        if (!row["characters"].empty()) {
            makeBitmapFont(workshop, baseName(row["file"]), row["characters"], row.place());
            continue;
        }
        const std::string font = installedFont(row["family"], row["style"]);
        if (font.empty()) {
            workshop.problems.add(row.place(), "the font \"" + row["family"] + " " + row["style"] +
                                                   "\" is not installed");
        }
        workshop.output.write("fonts/" + row["file"], readText(font));
    }
}

}  // namespace assetc

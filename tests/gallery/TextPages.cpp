/*
 * Shows labels with their effects, their layout inside a box and their sizes. The first two pages
 * walk a table of texts and changes and place them in two columns; the third stacks growing sizes
 * downwards. Text comes from a named font file, from the label's default font or from a bitmap
 * font, and addLabel puts each label on the page.
 */
#include "engine/scene/ColorLayer.h"
#include "engine/text/Label.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

constexpr const char* kFont = "fonts/ziti_2.ttf";
constexpr Color4B kNight(10, 16, 48, 255), kFire(255, 90, 40, 255), kGold(255, 211, 107, 255);

// Returns the label it was given, so that creating, placing and changing can be chained in one
// expression.
Label* addLabel(Node& page, Label* label, Vec2 position) {
    label->setPosition(position);
    page.addChild(label);
    return label;
}

void showEffects(Node& page) {
    const struct {
        const char* text;
        void (*change)(Label&);
    } effects[] = {
        {"Plain", [](Label&) {}},
        {"Colour", [](Label& l) { l.setTextColor(kGold); }},
        {"Bold", [](Label& l) { l.setBold(true); }},
        {"Italic", [](Label& l) { l.setItalic(true); }},
        {"Outline", [](Label& l) { l.enableOutline(kFire, 3); }},
        {"Glow", [](Label& l) { l.enableGlow(kFire); }},
        {"Shadow",
         [](Label& l) {
             l.enableShadow({0, 0, 0, 255}, {4, -4});
         }},
        {"Soft shadow",
         [](Label& l) {
             // Same colour and offset as the shadow before; the third argument is the one
             // difference.
             l.enableShadow({0, 0, 0, 255}, {4, -4}, 4);
         }},
        {"Underline", [](Label& l) { l.setUnderline(true); }},
        {"Strike", [](Label& l) { l.setStrikethrough(true); }},
        {"Kerning", [](Label& l) { l.setAdditionalKerning(6); }},
        {"Half seen", [](Label& l) { l.setOpacity(110); }},
        {"All of it",
         [](Label& l) {
             l.setTextColor(kGold);
             l.enableOutline(kNight, 3);
             l.enableShadow(kFire, {0, -5}, 3);
             l.setItalic(true);
             l.setUnderline(true);
         }},
        {"Turned", [](Label& l) { l.setRotation(-12); }},
    };
    int place = 0;
    for (const auto& effect : effects) {
        // Two columns, filled row by row: place 0 is at (130, 790), place 3 at (350, 678), and the
        // last, 13, at (350, 118).
        const Vec2 position(130 + 220 * float(place % 2), 790 - 112 * float(place / 2));
        // The change is made after the label has joined the page, unlike in showLayout, where it
        // comes first.
        effect.change(*addLabel(page, Label::createWithTTF({kFont, 38}, effect.text), position));
        ++place;
    }
}

// Each text in a box of its own, which shows where its lines may go.
void showLayout(Node& page) {
    constexpr const char* kText = "The sky is not the limit.\nIt is where we begin.";
    // One size for the coloured box and the label's dimensions, so the box marks exactly the room
    // the text has.
    constexpr Size kBox(200, 130);
    const struct {
        const char* text;
        void (*change)(Label&);
    } examples[] = {
        {kText, [](Label&) {}},
        {kText, [](Label& l) { l.setAlignment(TextHAlignment::Center, TextVAlignment::Center); }},
        {kText, [](Label& l) { l.setAlignment(TextHAlignment::Right, TextVAlignment::Bottom); }},
        {kText, [](Label& l) { l.setLineSpacing(-6); }},
        {"So many words that they would never fit into a box of this size, unless they shrink, as "
         "these here do.",
         [](Label& l) { l.setShrink(true); }},
        {"Not broken at all", [](Label& l) { l.setWrap(false); }},
        {"战机升级，火力全开！获得金币。", [](Label&) {}},
        {"전투기를 강화하고 하늘을 지배하세요", [](Label&) {}},
        {"宇宙の果てまで飛んで行こう。", [](Label&) {}},
        {"Déjà vu, ça va? Größe, naïve", [](Label&) {}},
    };
    int place = 0;
    for (const auto& example : examples) {
        // The lower left corner of each box. The tenth example, place 9, is in row 4 at (250, 80).
        const Vec2 corner(30 + 220 * float(place % 2), 700 - 155 * float(place / 2));
        ColorLayer* box = ColorLayer::create({40, 90, 160, 110}, kBox);
        box->setPosition(corner);
        page.addChild(box);
        Label* label = Label::create(example.text, 22);
        // The dimensions come before the change, so that alignment, wrapping and shrinking already
        // have a box to work with.
        label->setDimensions(kBox.width, kBox.height);
        example.change(*label);
        // The layer is placed by its corner and the label by its centre, so half a box is added:
        // corner (30, 700) gives (130, 765).
        addLabel(page, label, corner + Vec2(kBox.width / 2, kBox.height / 2));
        ++place;
    }
}

void showSizes(Node& page) {
    // The top of the next line. A label is centred half its size below it, then the line takes 1.2
    // times the size plus 8. Size 10 has its centre at 795 and leaves 780 for size 12.
    float y = 800;
    for (float size : {10, 12, 14, 18, 24, 32, 44, 60, 80}) {
        addLabel(page, Label::createWithTTF({kFont, size}, "Go 27"), {130, y - size / 2});
        // The same text and size without a named font, beside the one from the file.
        addLabel(page, Label::create("Go 27", size), {350, y - size / 2});
        y -= size * 1.2f + 8;
    }
    // The bitmap numbers go on below the last line, as y is carried over from the loop above.
    for (float size : {18, 36, 60}) {
        Label* label = Label::createWithBMFont("fonts/numbers.fnt", "12,345 x3");
        label->setBMFontSize(size);
        addLabel(page, label, {240, y - size / 2});
        y -= size * 1.2f + 8;
    }
}

const Pages pages{
    {"text-effects", 1, showEffects}, {"text-layout", 1, showLayout}, {"text-sizes", 1, showSizes}};

}  // namespace

}  // namespace gallery

/*
 * Builds four gallery pages that put the text controls of forms through their settings: labels,
 * bitmap numbers, rich texts and edit boxes. Each page function describes one form in a local
 * Layouts, naming the elements, giving them boxes and setting their fields as strings, and then
 * hands it to showForm. That draws the elements' boxes on the page and opens the form over
 * openForm, which loads the layouts first. A form therefore has to be described in full before
 * showForm is called; what changes afterwards, like the rolling numbers, goes through the controls
 * of the opened form. The page functions reach the gallery through the table at the end.
 */
#include "engine/draw/DrawNode.h"
#include "tests/gallery/Page.h"
#include "tests/support/Layouts.h"
#include "zokCore/component/ui/UILabelFNT.h"

namespace gallery {

namespace {

constexpr const char *kFont = "fonts/ziti_2.ttf", *kNumbers = "fonts/numbers.fnt";

// With the outlines of the controls' boxes.
cc::UIBase* showForm(engine::Node& page, const Layouts& layouts) {
    // Each page here describes a single form, so front() is the same one that addLabel reaches
    // with back().
    const assetc::UIForm& form = layouts.files.forms.front();
    auto* outlines = engine::DrawNode::create();
    outlines->setLineWidth(1);
    for (const assetc::UIElement& element : form.elements) {
        // The layout is an array indexed by the kX, kY, kWidth and kHeight constants, and its
        // values become floats for the drawing.
        const auto at = [&](int type) { return float(element.layout[size_t(type)]); };
        // Layouts count y downwards from the top of the 854 units, the page counts it upwards from
        // the bottom. An element with kY 40 and kHeight 60 gets its corner at 814, and the
        // negative height leads down from there to 754.
        const engine::Vec2 corner(at(cc::UIManager::kX), 854 - at(cc::UIManager::kY));
        const engine::Vec2 way(at(cc::UIManager::kWidth), -at(cc::UIManager::kHeight));
        outlines->drawRect(corner, corner + way, {0.6f, 0.8f, 1, 0.3f});
    }
    page.addChild(outlines);
    return openForm(page, layouts, form.name);
}

// Adds a label with the common font and size and returns the layouts, so that a caller can chain
// further fields or replace these, as showLabels does with the font size.
Layouts& addLabel(Layouts& layouts, const std::string& text, const engine::Rect& box) {
    // The number comes from the count of elements the form already has: the first label of an
    // empty form is tb1. This keeps the names apart without the callers having to think of any.
    const std::string name = "tb" + std::to_string(layouts.files.forms.back().elements.size() + 1);
    return layouts.add(name, "label", box)
        .set("text", text)
        .set("font", kFont)
        .set("fontSize", "26");
}

// From the top down: nine anchors in a grid, ten looks in two columns, and one long sentence in
// three boxes that treat it differently.
void showLabels(engine::Node& page) {
    Layouts layouts;
    layouts.form("labels");
    // The position of a word in this array is the anchor value it describes: 0 is the middle, 4 is
    // bottom right. The order must stay as it is, or the labels would name the wrong anchor.
    const char* const kWords[] = {"middle", "top left", "bottom left", "top right", "bottom right",
                                  "top",    "bottom",   "left",        "right"};
    // Puts each anchor at the place in the grid that it names, row by row. Cell 0 takes anchor 1,
    // top left; cell 4 takes 0, the middle; cell 8 takes 4, bottom right.
    const int kOrder[] = {1, 5, 3, 7, 0, 8, 2, 6, 4};
    for (int i = 0; i < 9; ++i) {
        // The column is i % 3 and the row i / 3, with 15 units between the boxes both ways. For i
        // = 5 the box starts at x 320 and y 115.
        const engine::Rect box(30 + 145.f * float(i % 3), 40 + 75.f * float(i / 3), 130, 60);
        addLabel(layouts, kWords[kOrder[i]], box)
            .set("fontSize", "18")
            .set("anchor", std::to_string(kOrder[i]));
    }

    // A text and the fields that give it its look, as pairs of name and value. A further look
    // needs no more than another row here.
    const struct {
        const char* text;
        std::vector<std::pair<const char*, const char*>> looks;
    } kLooks[] = {
        {"Bold", {{"bold", "1"}}},
        {"Italic", {{"italic", "1"}}},
        {"Underlined", {{"underline", "1"}}},
        {"Struck out", {{"strikeThrough", "1"}}},
        {"Outlined", {{"outline", "1"}, {"outlineColour", "0xFFB03020"}, {"outlineSize", "2"}}},
        {"Glowing", {{"glow", "1"}, {"glowColour", "0xFF30A0FF"}}},
        {"In the shade",
         {{"shadow", "1"},
          {"shadowColour", "0xC0000000"},
          {"shadowX", "3"},
          {"shadowY", "-3"},
          {"shadowBlur", "2"}}},
        {"Half gold", {{"colour", "0x80FFD45A"}}},
        {"W i d e", {{"kerning", "4"}}},
        {"System", {{"systemFont", "1"}}},
    };
    // Ten looks make five rows, the last from y 514 to 560, which leaves the space from 590 on to
    // the long texts. An eleventh would reach down to 616 and run into them.
    for (size_t i = 0; i < std::size(kLooks); ++i) {
        addLabel(layouts, kLooks[i].text,
                 {30 + 215.f * float(i % 2), 290 + 56.f * float(i / 2), 205, 46});
        // These go to the label that was added just before, so they have to be set before the next
        // one is added.
        for (const auto& [field, value] : kLooks[i].looks) layouts.set(field, value);
    }

    // The same sentence three times: wrapped in a tall box, shrunk in a low one, and both shrunk
    // and wrapped in one of middle height.
    const char* const kLong = "The last of the stars is guarded by the queen of the violet abyss";
    addLabel(layouts, kLong, {30, 590, 205, 220}).set("wrap", "1").set("lineSpacing", "6");
    addLabel(layouts, kLong, {245, 590, 205, 40}).set("shrink", "1");
    addLabel(layouts, kLong, {245, 650, 205, 80}).set("shrink", "1").set("wrap", "1");
    showForm(page, layouts);
}

// Two of them are on their way to another number.
void showNumbers(engine::Node& page) {
    Layouts layouts;
    layouts.form("numbers");
    const char* const kSizes[] = {"24", "36", "60"};
    for (int i = 0; i < 3; ++i) {
        layouts.add("size" + std::to_string(i), "bitmapLabel", {40, 40 + 90.f * float(i), 400, 80})
            .set("text", "12,450")
            .set("font", kNumbers)
            .set("fontSize", kSizes[i]);
    }
    // The first letter of the name decides the place and the colour: up stands at y 400, down at
    // 500.
    for (const char* name : {"up", "down"}) {
        layouts.add(name, "bitmapLabel", {40, *name == 'u' ? 400.f : 500.f, 400, 80})
            .set("text", "1000")
            .set("font", kNumbers)
            .set("fontSize", "50")
            .set("colour", *name == 'u' ? "0xFF5DFFC0" : "0xFFFF7A6A")
            .set("rollingFrames", "60");
    }
    layouts.add("looks", "bitmapLabel", {40, 640, 400, 120})
        .set("text", "1 000 000 000")
        .set("font", kNumbers)
        .set("fontSize", "44")
        .set("italic", "1")
        .set("wrap", "1")
        .set("shadow", "1")
        .set("shadowColour", "0xFF000000")
        .set("shadowX", "3")
        .set("shadowY", "-3")
        .set("anchor", "7");
    cc::UIBase* form = showForm(page, layouts);
    // Set only after the form is open, so the labels start from the 1000 of their layout. They
    // roll for 60 frames while the page's picture is taken after 31, which catches both numbers
    // between their two values.
    form->findChildByName<cc::UILabelFNT*>("up")->setString(2500);
    form->findChildByName<cc::UILabelFNT*>("down")->setString(0);
}

void showRichTexts(engine::Node& page) {
    Layouts layouts;
    layouts.form("texts");
    // The return type is spelled out because a lambda would otherwise return a copy of the
    // layouts, and the fields chained to the call would be set on that copy and lost.
    const auto add = [&](const char* name, const std::string& text,
                         const engine::Rect& box) -> Layouts& {
        return layouts.add(name, "richText", box)
            .set("text", text)
            .set("font", kFont)
            .set("fontSize", "22")
            .set("lineSpacing", "4");
    };
    add("looks",
        "Commander! The <font color='#ffd45a'>hornets</font> <aniplayer name='hornet' "
        "scaleX='0.5' scaleY='0.5'/> come in <b>three waves</b>. Each of them leaves "
        "<font size='30' color='#5dffc0'>500</font> <netImage default='mark.png' height='26'/> "
        "behind.",
        {40, 40, 400, 180});
    add("anchor", "From the <i>top left</i><br/>in <u>pale blue</u>", {40, 240, 400, 100})
        .set("anchor", "1")
        .set("colour", "0xFFB9CAFF");
    // The space at the end keeps the two copies apart where they are joined for the long box.
    const std::string kLong =
        "This text is longer than its box, so the player scrolls it: it tells of the belt, of the "
        "nebula behind it, of the gate that nobody has passed, and of the <font "
        "color='#ff7a6a'>queen</font>, who waits for whoever finds the way through. ";
    add("long", kLong + kLong, {40, 380, 400, 200}).set("scrollable", "1");
    // A single copy is enough here, since the whole text has to go on one line in a box 400 wide.
    add("line", kLong, {40, 620, 400, 60}).set("scrollable", "1").set("oneLine", "1");
    showForm(page, layouts);
}

// One with a text, one with its hint, a password and a number.
void showEditBoxes(engine::Node& page) {
    Layouts layouts;
    layouts.form("edit boxes");
    // The flag is 1 for the password alone and the mode 2 for the number alone; the first two
    // boxes share both values and differ in their text.
    const struct {
        const char *text, *flag, *mode;
    } kBoxes[] = {
        {"Ace of the belt", "0", "1"}, {"", "0", "1"}, {"secret", "1", "1"}, {"250", "0", "2"}};
    for (int i = 0; i < 4; ++i) {
        // Boxes 60 high every 100 units leave 40 between them: they start at y 100, 200, 300 and
        // 400.
        layouts.add("box" + std::to_string(i), "editBox", {80, 100 + 100.f * float(i), 320, 60})
            .set("picture", "kit/slot.png")
            .set("text", kBoxes[i].text)
            .set("hint", "What is your name?")
            .set("hintColour", "0x80B9CAFF")
            .set("fontSize", "26")
            .set("hintFontSize", "22")
            .set("inputFlag", kBoxes[i].flag)
            .set("inputMode", kBoxes[i].mode);
    }
    showForm(page, layouts);
}

// Defining this object registers the pages, before the program's launch code asks for them. The
// numbers wait 31 frames to be caught while rolling; the others stand still and need one.
const Pages pages{{"form-edit-boxes", 1, showEditBoxes},
                  {"form-labels", 1, showLabels},
                  {"form-numbers", 31, showNumbers},
                  {"form-rich-texts", 1, showRichTexts}};

}  // namespace

}  // namespace gallery

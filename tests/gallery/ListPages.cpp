/*
 * Shows scrolling lists and rich text on two pages. The lists are filled with boxes built here:
 * rows with a ship, two labels and a button for the vertical one, plain cards for the horizontal
 * one. The rich texts are laid out first and then measured, so that each can be put into a bubble
 * of its own size. The boxes share their background through dress.
 */
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/Button.h"
#include "engine/widget/ListView.h"
#include "engine/widget/RichText.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

constexpr const char* kFont = "fonts/ziti_2.ttf";
constexpr Color4B kGold(255, 211, 107, 255), kPale(170, 200, 235, 255);

// The anchor is at the left edge and half the height, so texts of different lengths start at the
// same x.
void addLabel(Node& parent, const std::string& text, float size, Color4B color, Vec2 position) {
    Label* label = Label::createWithTTF({kFont, size}, text);
    label->setAnchorPoint({0, 0.5f});
    label->setTextColor(color);
    label->setPosition(position);
    parent.addChild(label);
}

void dress(Box& box, const char* picture) {
    box.setBackgroundPicture(findPicture(picture, TextureKind::File));
    // Keeps 30 units at each edge out of the stretching, so one picture fits rows, cards and
    // bubbles.
    box.setBackgroundInsets(30, 30, 30, 30);
}

Box* createRow(int number) {
    Box* cell = Box::create({420, 96});
    cell->setTouchEnabled(true);
    // The panel is 8 lower than its cell and sits 4 above its bottom, which leaves a gap of 8
    // between neighbouring rows even without a margin in the list.
    Box* panel = Box::create({420, 88});
    panel->setPosition(0, 4);
    dress(*panel, "panel.png");
    cell->addChild(panel);

    Sprite* ship = addPicture(*panel, "ship.png", {50, 44});
    // Makes the ship 60 high whatever the size of its picture.
    ship->setScale(60 / ship->getContentSize().height);
    // Shifts the colour from row to row. Row 20 gets a red of 75 and a green of 240; from row 24
    // on the green would pass 255 and wrap around.
    ship->setColor({uint8_t(255 - 9 * number), uint8_t(140 + 5 * number), 255});
    addLabel(*panel, "Wing " + std::to_string(number), 26, {255, 255, 255, 255}, {100, 56});
    // Mixes the levels so that they don't follow the rows, within 1 to 30: row 4 has level 29, row
    // 5 has 6.
    addLabel(*panel, "Level " + std::to_string(number * 7 % 30 + 1), 17, kPale, {100, 27});
    Button* button = Button::create("mark.png");
    button->setContentSize({52, 52});
    button->setPosition(376, 44);
    panel->addChild(button);
    return cell;
}

// One list goes down and springs back at its ends; the other one goes to the side, and its items
// come to rest in the middle.
void showLists(Node& page) {
    ListView* rows = ListView::create({420, 560});
    rows->setPosition(30, 260);
    rows->setBounceEnabled(true);
    rows->setScrollBarEnabled(true);
    for (int i = 1; i <= 20; ++i) rows->addItem(createRow(i));
    page.addChild(rows);

    ListView* ships = ListView::create({480, 200}, ScrollView::Direction::Horizontal);
    ships->setPosition(0, 30);
    ships->setBounceEnabled(true);
    ships->setItemsMargin(20);
    ships->setMagneticType(ListView::Magnetic::Center);
    ships->setMagneticAllowedOutOfBoundary(true);
    for (int i = 0; i < 8; ++i) {
        Box* card = Box::create({180, 200});
        dress(*card, "panel.png");
        Sprite* ship = addPicture(*card, "ship.png", {90, 100});
        // The eighth card, i = 7, has a green of 80 and a blue of 225, so both stay within a byte.
        ship->setColor({255, uint8_t(255 - 25 * i), uint8_t(120 + 15 * i)});
        ships->addItem(card);
    }
    // Brings the middle of the third card to the middle of the list. It comes after the loop
    // because the item has to exist.
    ships->jumpToItem(2, {0.5f, 0.5f}, {0.5f, 0.5f});
    page.addChild(ships);
}

// Puts the marked-up text into a bubble centred on the page, whose upper edge is at top. The
// bubble grows downwards with the text.
void addText(Node& page, const std::string& markup, float top, float width = 400) {
    RichText* text = RichText::create();
    text->setFontFace(kFont);
    text->setFontSize(22);
    text->setFontColor("#dfeaff");
    text->setWrapWidth(width);
    text->setVerticalSpace(4);
    // Font, colour, width and line space are set before this, as the defaults for whatever the
    // markup leaves open.
    text->initWithXML(markup);

    // A bubble as large as the text.
    const Size size = text->getRealSize();
    // Leaves 20 units at the left and right of the text and 18 above and below it.
    Box* bubble = Box::create({size.width + 40, size.height + 36});
    dress(*bubble, "panel.png");
    // A box is placed by its lower left corner, hence half the width and the full height are taken
    // off. A bubble 440 wide starts at x 20.
    bubble->setPosition(240 - bubble->getContentSize().width / 2,
                        top - bubble->getContentSize().height);
    text->setPosition(bubble->getContentSize().width / 2, bubble->getContentSize().height / 2);
    bubble->addChild(text);
    page.addChild(bubble);
}

void showRichText(Node& page) {
    // The upper edges are at 820, 590, 390 and 210, so these bubbles have at most 230, 200 and 180
    // units of height before they touch the next one.
    addText(page,
            "Commander! Take <img src='ship.png' height='34'/> <font color='#ffd36b'>the new "
            "wing</font> and <b>hold the line</b>. Every boss leaves "
            "<font color='#ffd36b' size='32'>500</font> <img src='mark.png' height='26'/> behind.",
            820);
    addText(page,
            "<big>Big</big>, normal, <small>small</small><br/><b>bold</b> <i>italic</i> "
            "<u>underlined</u> <del>deleted</del><br/><outline color='#c03020' size='2'>outlined"
            "</outline> <glow color='#30a0ff'>glowing</glow> <shadow color='#000000' "
            "offsetWidth='3' offsetHeight='-3' blurRadius='2'>in the shade</shadow>",
            590);
    // Chinese text has no spaces, so its lines have to break between characters, here with a
    // picture among them.
    addText(page,
            "恭喜获得<font color='#ffd36b'>新战机</font>，快去<img src='ship.png' height='30'/>"
            "机库看看吧！每天登录还能领取更多奖励。",
            390);
    // An escaped sign, and a tag that is left open at the end of the text.
    addText(page, "1 &lt; 2 <b>is not closed", 210);
}

const Pages pages{{"lists", 2, showLists}, {"rich-text", 1, showRichText}};

}  // namespace

}  // namespace gallery

#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/Box.h"
#include "tests/gallery/Page.h"
#include "tests/support/Layouts.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"
#include "zokCore/component/ui/UIFlowLayoutPanel.h"
#include "zokCore/component/ui/UIListView.h"

using namespace engine;
using cc::UIBase;
using cc::UIManager;

namespace gallery {

namespace {

constexpr Color4B kCream(255, 244, 226, 255), kPale(185, 202, 255, 255);

void addText(Node* parent, const std::string& text, float size, Color4B color, Vec2 position) {
    Label* label = Label::createWithTTF({"fonts/ziti_2.ttf", size}, text);
    label->setAnchorPoint({0, 0.5f});
    label->setTextColor(color);
    label->setPosition(position);
    parent->addChild(label);
}

UIBase* createCard(Size size, const std::string& picture) {
    UIBase* card = UIBase::create();
    card->setContentSize(size);
    Box* ground = Box::create(size);
    ground->setBackgroundPicture(findPicture(picture, TextureKind::File));
    ground->setBackgroundInsets(16, 16, 16, 16);
    ground->setPosition(-size.width / 2, -size.height / 2);
    card->addChild(ground, -1);
    return card;
}

UIBase* createRow(Size size) {
    UIBase* row = createCard(size, "kit/card.png");
    addPicture(*row, "ship.png", {40 - size.width / 2, 0})->setScale(0.35f);
    addText(row, "", 22, kCream, {80 - size.width / 2, 10});
    addText(row, "", 15, kPale, {80 - size.width / 2, -14});
    return row;
}

void fillRow(Node* row, int index) {
    const auto& children = row->getChildren();
    static_cast<Sprite&>(*children[1])
        .setColor({uint8_t(255 - 40 * (index % 5)), uint8_t(150 + 30 * (index % 4)), 255});
    static_cast<Label&>(*children[2]).setString("Wing " + std::to_string(index + 1));
    static_cast<Label&>(*children[3]).setString("Level " + std::to_string(index * 7 % 30 + 1));
}

// Two hundred rows, of which no more exist than can be seen, and a list that moves to the side and
// lets its cards rest in the middle.
void showLists(Node& page) {
    Layouts layouts;
    layouts.form("lists")
        .add("rows", "list", {40, 40, 400, 560})
        .set("margin", "8")
        .set("scrollBar", "1")
        .add("cards", "list", {0, 630, 480, 190})
        .set("direction", "2")
        .set("margin", "14")
        .set("magnet", "1");
    UIBase* form = openForm(page, layouts, "lists");
    auto* rows = form->findChildByName<cc::UIListView*>("rows");
    rows->setUseItemPoolMode(
        7, 200,
        [] {
            return createRow({390, 76});
        },
        fillRow);
    auto* cards = form->findChildByName<cc::UIListView*>("cards");
    for (int i = 0; i < 9; ++i) {
        UIBase* card = createCard({150, 190}, i % 3 ? "kit/card-bright.png" : "kit/card-gold.png");
        addPicture(*card, "ship.png", {0, 10})->setScale(0.8f);
        cards->pushBackCustomItem(card);
    }
    cards->jumpToItem(4, {0.5f, 0.5f}, {0.5f, 0.5f});
}

// The bar of the main menu. The fourth tab is locked, and the second page has a list.
void showTabs(Node& page) {
    Layouts layouts;
    const char* const kPages[] = {"Shop", "Hangar", "Map", "Duel", "Events"};
    for (const char* name : kPages) layouts.form(name).add("title", "", {0, 0, 0, 0});
    layouts.form("Hangar").add("rows", "list", {40, 120, 400, 620}).set("margin", "8");
    layouts.files.animations = {"menu"};
    layouts.form("menu")
        .add("tabs", "tabGroup", {0, 770, 480, 84})
        .layout(UIManager::kAnimation, 0)
        .layout(UIManager::kAnimationAction, 0)
        .set("tabs", "5")
        .set("selected", "2")
        .set("selectedWidth", "28")
        .set("picture", "kit/menu-tab.png")
        .set("selectedPicture", "kit/menu-tab-on.png")
        .set("lockedPicture", "kit/menu-tab-locked.png")
        .set("icons", "0|1|2|3|4|5|6|7|8|9|10|11|12|13|14")
        .set("selectedIconY", "14")
        .set("iconDuration", "0.15")
        .set("duration", "0.15")
        .set("pages", "Shop|Hangar|Map|Duel|Events")
        .set("locked", "3");
    // What no page takes is not for the gallery, either.
    Box* ground = Box::create({480, 854});
    ground->setTouchEnabled(true);
    page.addChild(ground);

    UIBase* form = openForm(page, layouts, "menu");
    auto* tabs = form->findChildByName<cc::UIDynamicCheckBoxGroup*>("tabs");
    for (int i = 0; i < 5; ++i) {
        UIBase* each = tabs->getFormById<UIBase*>(i);
        addText(each, kPages[i], 40, kCream, {60, 780});
        if (i != 1) addPicture(*each, "ship.png", {240, 430})->setScale(2.5f);
    }
    auto* rows = tabs->getFormById<UIBase*>(1)->findChildByName<cc::UIListView*>("rows");
    rows->setUseItemPoolMode(
        8, 40,
        [] {
            return createRow({390, 76});
        },
        fillRow);
}

// The same cards from the left, in the middle and from the right; each row is aligned in its own
// way, too.
void showFlow(Node& page) {
    using Panel = cc::UIFlowLayoutPanel;
    for (int i = 0; i < 3; ++i) {
        Panel* panel = Panel::create();
        panel->initWith({420, 230}, Panel::FlowHorizontalLayoutType(i),
                        Panel::FlowVerticalLayoutType(i), Panel::FlowVerticalLayoutType::Top, 10,
                        10);
        panel->setPosition(240, 690 - 265.0f * float(i));
        for (int card = 0; card < 9; ++card) {
            const Size size(70 + 33.0f * float(card * 5 % 4), 44 + 9.0f * float(card * 7 % 4));
            panel->pushBack(createCard(size, card % 2 ? "kit/card.png" : "kit/card-bright.png"));
        }
        page.addChild(panel);
    }
}

const Pages pages{
    {"form-lists", 2, showLists}, {"form-flow", 1, showFlow}, {"form-tabs", 2, showTabs}};

}  // namespace

}  // namespace gallery

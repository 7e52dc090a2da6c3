/*
 * Shows controls that arrange or copy other elements: lists, tabs, flow panels and a group that
 * folds out. Page functions describe their forms in a Layouts object, open them and then fill the
 * controls they find. Where rows or cards are needed, addTemplates puts patterns into a form of
 * their own, and copy makes elements from them once openForm has been called. Lists with a pool
 * use fillRow to give a row its content.
 */
#include "engine/draw/Sprite.h"
#include "engine/widget/Box.h"
#include "tests/gallery/Page.h"
#include "tests/support/Layouts.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/UIAniBox.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"
#include "zokCore/component/ui/UIFlowLayoutPanel.h"
#include "zokCore/component/ui/UILabelBase.h"
#include "zokCore/component/ui/UIListView.h"

using namespace engine;
using cc::UIBase;
using cc::UIManager;

namespace gallery {

namespace {

// Touches that the page's form lets pass are not for the gallery, except at the upper edge.
void keepTouches(Node& page) {
    // The box is 800 high on a page of 854, which leaves the topmost 54 free.
    Box* ground = Box::create({480, 800});
    ground->setTouchEnabled(true);
    page.addChild(ground);
}

void addText(Layouts& layouts, const std::string& name, const std::string& text, int size,
             const Rect& box, const std::string& father = "") {
    layouts.add(name, "label", box, father)
        .set("text", text)
        .set("font", "fonts/ziti_2.ttf")
        .set("fontSize", std::to_string(size))
        .set("anchor", "7");
}

void addCard(Layouts& layouts, const std::string& name, const std::string& picture, Size size) {
    layouts.add(name, "nineSliceBox", {{}, size}, "templates").set("picture", picture);
    for (const char* side : {"Left", "Right", "Top", "Bottom"}) {
        layouts.set("inset" + std::string(side), "16");
    }
}

// What lists copy: the row of a hangar, and cards.
void addTemplates(Layouts& layouts) {
    // Layouts name animations by their index here: 0 is "menu" and 1 "goods". The assignment
    // replaces the whole list, so it has to come before anything is added to it.
    layouts.files.animations = {"menu", "goods"};
    layouts.form("templates").add("templates", "", {});
    addCard(layouts, "card", "kit/card-bright.png", {150, 190});
    addCard(layouts, "row", "kit/card.png", {390, 76});
    layouts.add("icon", "animationBox", {14, 12, 52, 52}, "row").layout(UIManager::kAnimation, 1);
    layouts.layout(UIManager::kScaleX, 60).layout(UIManager::kScaleY, 60);
    addText(layouts, "name", "", 22, {84, 12, 280, 30}, "row");
    addText(layouts, "level", "", 15, {84, 40, 280, 22}, "row");
}

// Finds the pattern by its form and its own name, so the "templates" form must have been handed
// over with openForm before.
UIBase* copy(const std::string& name) {
    return UIManager::getInstance().createUIControlByName<UIBase*>("templates", name, true);
}

// A row can be used again for another index, so everything that depends on the index is set anew.
// Index 13 gives "Wing 14", "Level 2" and action 1.
void fillRow(Node* node, int index) {
    auto* row = static_cast<UIBase*>(node);
    row->findChildByName<cc::UILabelBase*>("name")->setString("Wing " + std::to_string(index + 1));
    row->findChildByName<cc::UILabelBase*>("level")->setString("Level " +
                                                               std::to_string(index * 7 % 30 + 1));
    row->findChildByName<cc::UIAniBox*>("icon")->getAniPlayer()->getInnerPlayer()->setActionID(
        index % 12, true);
}

// Two hundred rows, of which no more exist than can be seen, and a list that moves to the side and
// lets its cards rest in the middle.
void showLists(Node& page) {
    Layouts layouts;
    addTemplates(layouts);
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
    // A row takes 76 and its margin 8, so a height of 560 has room for about 6.7 of them, in
    // keeping with the 7 here; 200 is the number of items.
    rows->setUseItemPoolMode(
        true, false, 7, 200, [] { return copy("row"); }, fillRow);
    auto* cards = form->findChildByName<cc::UIListView*>("cards");
    for (int i = 0; i < 9; ++i) {
        UIBase* card = copy("card");
        addPicture(*card, "ship.png", {0, 10})->setScale(0.7f + 0.2f * float(i % 3));
        cards->pushBackCustomItem(card);
    }
    // Comes after the loop, for the card must be in the list before the list can go to it. Counted
    // from 0, number 4 is the middle one of nine.
    cards->jumpToItem(4, {0.5f, 0.5f}, {0.5f, 0.5f});
}

// The bar of the main menu. The fourth tab is locked, and the second page has a list.
void showTabs(Node& page) {
    Layouts layouts;
    const char* const kPages[] = {"Shop", "Hangar", "Map", "Duel", "Events"};
    addTemplates(layouts);
    for (const char* name : kPages) {
        layouts.form(name).add("icon", "animationBox", {210, 390, 60, 60});
        layouts.layout(UIManager::kAnimation, 1).layout(UIManager::kScaleX, 300);
        layouts.layout(UIManager::kScaleY, 300);
        // Made a string first, so that the letters are compared and not two pointers.
        if (name == std::string("Hangar")) {
            layouts.form(name).add("rows", "list", {40, 120, 400, 620}).set("margin", "8");
        }
        addText(layouts, "title", name, 40, {60, 40, 300, 60});
    }
    layouts.form("menu").add("templates", "", {});
    addText(layouts, "style", "", 14, {}, "templates");
    // Tabs are counted from 0: "selected" 2 is the Map and "locked" 3 the Duel. The names in
    // "pages" are those of the forms made above, and "labelStyle" names the form and the label
    // just added.
    layouts.add("tabs", "tabGroup", {0, 770, 480, 84})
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
        .set("locked", "3")
        .set("texts", "Shop|Hangar|Map|Duel|Events")
        .set("labelStyle", "menu|style")
        .set("labelY", "-30")
        .set("labelVisibility", "2");
    // Added before the form, so that the ground lies beneath it and gets only what the form lets
    // pass.
    keepTouches(page);
    UIBase* form = openForm(page, layouts, "menu");
    auto* tabs = form->findChildByName<cc::UIDynamicCheckBoxGroup*>("tabs");
    // Page 1 is the Hangar, the only one for which a list was added; a change in the order of the
    // pages must be followed here.
    auto* rows = tabs->getFormById<UIBase*>(1)->findChildByName<cc::UIListView*>("rows");
    rows->setUseItemPoolMode(
        true, false, 8, 40, [] { return copy("row"); }, fillRow);
}

// The same cards from the left, in the middle and from the right; each row is aligned in its own
// way, too.
void showFlow(Node& page) {
    Layouts layouts;
    addTemplates(layouts);
    layouts.form("flow");
    for (int i = 0; i < 3; ++i) {
        const std::string alignment = std::to_string(i);
        layouts.add("panel" + alignment, "flowPanel", {30, 40 + 265 * float(i), 420, 230})
            .set("gapX", "10")
            .set("gapY", "10")
            .set("rowAlignment", alignment)
            .set("alignmentInRow", alignment);
    }
    UIBase* form = openForm(page, layouts, "flow");
    // The cast below holds only as long as the form has nothing but flow panels at its top level.
    for (UIBase* panel : form->getElements()) {
        for (int i = 0; i < 9; ++i) {
            UIBase* card = copy("card");
            // Sizes are mixed so that alignment shows within a row too: the first four cards are
            // 70 by 44, 103 by 71, 136 by 62 and 169 by 53.
            card->setContentSize({70 + 33.0f * float(i * 5 % 4), 44 + 9.0f * float(i * 7 % 4)});
            static_cast<cc::UIFlowLayoutPanel*>(panel)->pushBack(card);
        }
    }
}

// Goods that come out of a check box; those of higher levels are still missing.
void showShrinkGroup(Node& page) {
    Layouts layouts;
    layouts.files.animations = {"goods"};
    layouts.form("fold")
        .add("toggle", "checkBox", {210, 730, 60, 60})
        .layout(UIManager::kAnimation, 0)
        .layout(UIManager::kAnimationAction, 11)
        .layout(UIManager::kSecondAnimation, 0)
        .layout(UIManager::kSecondAnimationAction, 12)
        .add("group", "shrinkGroup", {0, 0, 480, 854})
        .set("toggle", "toggle")
        .set("level", "5")
        .set("duration", "0.4");
    std::string children;
    for (int i = 0; i < 9; ++i) {
        const std::string name = "good" + std::to_string(i);
        // An arc of radius 200 around the middle of the check box, (240, 760). With y going down,
        // the fifth good, i = 4, stands straight above it at (240, 560), and the others are turned
        // by 0.37 radians each.
        const Vec2 place = Vec2(240, 760) + Vec2(0, -200).rotated(0.37f * float(i - 4));
        layouts.add(name, "animationBox", {place.x - 30, place.y - 30, 60, 60}, "group")
            .layout(UIManager::kAnimation, 0)
            .layout(UIManager::kAnimationAction, i);
        // Three entries for each good, with a bar between all of them; the last one adds
        // "good8|1|8".
        children += (i ? "|" : "") + name + "|" + std::to_string(i % 7) + "|" + std::to_string(i);
    }
    // The group is the second element of the form, after the toggle. It is reached by index
    // because set would now change the last good.
    layouts.files.forms.back().elements[1].set("children", children);
    keepTouches(page);
    openForm(page, layouts, "fold");
}

const Pages pages{{"form-lists", 2, showLists},
                  {"form-flow", 1, showFlow},
                  {"form-tabs", 2, showTabs},
                  {"form-shrink-group", 2, showShrinkGroup}};

}  // namespace

}  // namespace gallery

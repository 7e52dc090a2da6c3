/*
 * Checks a bar of tabs that switches between pages, from the layout through touches, swipes and
 * calls to the pages that end up in view. The fixture registers the control creators, lays out
 * five page forms and a menu, and open() loads them and hooks up the callbacks. Layout settings
 * and the static switches of the group must therefore be in place before open(). Reports gather in
 * one list that told() empties, so a check sees what came since the last one.
 */
#include <gmock/gmock.h>

#include "engine/text/Label.h"
#include "tests/support/ActionRecords.h"
#include "tests/support/Finger.h"
#include "tests/support/Layouts.h"
#include "tests/support/Stage.h"
#include "tests/zokCore/component/ui/PlainControl.h"
#include "zokCore/component/ui/UIControlCreators.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"

using cc::UIBase;
using cc::UIDynamicCheckBoxGroup;
using cc::UIManager;
using engine::Rect;
using engine::Size;
using engine::Vec2;
using testing::ElementsAre;

namespace {

// The form "menu" with five tabs at the lower edge, of which the selected one is 192 wide and the
// others 72, and their pages "page0" to "page4".
class UIDynamicCheckBoxGroupTest : public Stage {
protected:
    UIDynamicCheckBoxGroupTest() {
        PlainControl::standForAll();
        cc::registerUIDefaultCreater();
        manager.initUISystem(scene.get());
        for (int i = 0; i < 5; ++i) {
            layouts.form("page" + std::to_string(i)).add("bt1", "button", {100, 100, 100, 50});
        }
        layouts.form("page0").add("title", "label", {0, 0, 80, 20});
        // The later set calls belong to the tab group, as it is the last control added. Its lower
        // edge is at 774 + 80 = 854, the bottom of the screen, so taps at a height of 40 hit the
        // middle of the tabs. A selected width of 40 percent is 192 of 480, which leaves 288 / 4 =
        // 72 for each other tab.
        layouts.form("menu")
            .add("tabs", "tabGroup", {0, 774, 480, 80})
            .set("tabs", "5")
            .set("selected", "2")
            .set("selectedWidth", "40")
            .set("duration", "0.1")
            .set("pages", "page0|page1|page2|page3|page4")
            .set("locked", "3");
    }

    UIDynamicCheckBoxGroup* open() {
        layouts.load();
        auto* group = manager.popUpFormByName("menu", false)
                          ->findChildByName<UIDynamicCheckBoxGroup*>("tabs");
        // The callbacks are set after the form has popped up, so a report made during the opening
        // itself would not be recorded.
        group->setPageChangedCallback([this](int tab) { changes.push_back(tab); });
        // A touch on a locked tab is stored as a negative number to tell it from a change. This
        // works here because the locked tab is 3 and not 0.
        group->setLockedTabCallback([this](int tab) { changes.push_back(-tab); });
        return group;
    }
    // The pages that can be seen.
    std::vector<int> seen(const UIDynamicCheckBoxGroup* group) {
        std::vector<int> pages;
        for (int i = 0; i < 5; ++i) {
            const UIBase* page = group->getFormById<UIBase*>(i);
            // A page counts as seen when it hangs in the scene with its origin at the corner of
            // the screen. One that is parked beside the screen, or has no parent, is left out.
            if (page->getParent() && page->convertToWorldSpace({}) == Vec2()) pages.push_back(i);
        }
        return pages;
    }
    std::vector<int> told() { return std::exchange(changes, {}); }

    Layouts layouts;
    UIManager& manager = forms();
    Finger finger;
    std::vector<int> changes;
};

TEST_F(UIDynamicCheckBoxGroupTest, TouchSelectsATab) {
    const UIDynamicCheckBoxGroup* group = open();
    EXPECT_THAT(seen(group), ElementsAre(2));
    frames();
    EXPECT_THAT(told(), ElementsAre());

    const struct {
        float x;
        int selected;
        std::vector<int> told;
    } cases[] = {
        {240, 2, {}}, {100, 1, {1}}, {420, 4, {4}}, {250, 4, {-3}}, {350, 4, {}},
        {-20, 4, {}}, {40, 0, {0}},  {100, 0, {}},  {230, 1, {1}},  {300, 2, {2}},
    };
    for (const auto& each : cases) {
        finger.tap({each.x, 40});
        frames();
        // The report comes within one frame of the tap, while the pages are still moving. The
        // check after the longer wait shows that arriving brings no second report.
        EXPECT_THAT(told(), each.told) << each.x;
        frames(20);
        EXPECT_EQ(group->getCurLayerIndex(), each.selected) << each.x;
        EXPECT_THAT(seen(group), ElementsAre(each.selected)) << each.x;
        EXPECT_THAT(told(), ElementsAre()) << each.x;
    }
}

TEST_F(UIDynamicCheckBoxGroupTest, SwipeSelectsTheNextOpenTab) {
    const UIDynamicCheckBoxGroup* group = open();
    const auto swipe = [&](float way) {
        finger.press({240, 400});
        finger.moveEvenly({way, 0}, 6);
        finger.lift();
        frames(40);
    };
    // A finger going left leads to a higher tab, and locked tab 3 is passed over. The next swipe
    // has nowhere to go, changes nothing and isn't reported, so three reports come from four
    // swipes.
    swipe(-100);
    EXPECT_THAT(seen(group), ElementsAre(4));
    swipe(-100);
    EXPECT_THAT(seen(group), ElementsAre(4));
    swipe(100);
    swipe(100);
    EXPECT_THAT(seen(group), ElementsAre(1));
    EXPECT_THAT(told(), ElementsAre(4, 2, 1));
}

TEST_F(UIDynamicCheckBoxGroupTest, MarkGoesWithThePages) {
    // The picture must be in the cache under this name before open(), because the layout refers to
    // it by name.
    engine::TextureCache::get().addImage(plainPicture(kGreen, 32, 40), "mark.png");
    layouts.set("background", "mark.png");
    UIDynamicCheckBoxGroup* group = open();
    // In steps of 24, from the left.
    const auto bar = [&] {
        frames();
        // One letter stands for 480 / 20 = 24 units, so the mark of 192 fills eight letters and
        // starts at 144, the sixth letter from the left edge onwards.
        return sketch({0, 30, 480, 20}, 20, 1);
    };
    EXPECT_EQ(bar(), "......gggggggg......");
    finger.press({240, 400});
    // Tab 4 lies two screens of 480 away, so 320 of 960 is a third. The mark has 288 - 144 = 144
    // to go and has done 48 of it, which is two letters.
    finger.moveBy({-320, 0});  // a third of the way to the fifth tab
    EXPECT_EQ(bar(), "........gggggggg....");
    // Holding still first takes the speed out of the drag. With a third of the way done and no
    // speed, lifting lets the pages slide back to tab 2.
    frames(10);  // not a fling
    finger.lift();
    frames(40);
    EXPECT_EQ(bar(), "......gggggggg......");
    group->setCurLayerIndex(0);
    // bar() runs a frame of its own, so this reading is taken after five frames and the last one
    // after ten. The first must show the mark on its way and the second at its goal.
    frames(4);
    const std::string between = bar();
    EXPECT_NE(between, "......gggggggg......");
    EXPECT_NE(between, "gggggggg............");
    frames(4);
    EXPECT_EQ(bar(), "gggggggg............");
}

TEST_F(UIDynamicCheckBoxGroupTest, ComesBackBeforeItHasArrived) {
    UIDynamicCheckBoxGroup* group = open();
    group->setCurLayerIndex(4);
    frames(2);
    // The second call comes while the pages are still moving and must win. If it were ignored, or
    // compared with the old resting place, the group would end on tab 4.
    group->setCurLayerIndex(2);
    frames(40);
    EXPECT_EQ(group->getCurLayerIndex(), 2);
    EXPECT_THAT(seen(group), ElementsAre(2));
}

TEST_F(UIDynamicCheckBoxGroupTest, LocksAndUnlocksTabs) {
    UIDynamicCheckBoxGroup* group = open();
    UIBase* page = group->getFormById<UIBase*>(1);
    int ticks = 0;
    page->schedule("clock", [&](float) { ++ticks; });
    // Tab 1 is locked while the group stands on tab 2, so the change to tab 0 passes over it. Its
    // clock must stand still all that time, which shows that a locked page isn't updated.
    group->setControlUnOpen(1);
    EXPECT_THAT(seen(group), ElementsAre(2));
    group->setCurLayerIndex(0);
    frames(20);
    EXPECT_THAT(seen(group), ElementsAre(0));
    EXPECT_EQ(std::exchange(ticks, 0), 0);

    group->removeControlUnOpen(1);
    group->removeControlUnOpen(3);
    // Unlocking a tab that is already open must do nothing, so the call is made twice on purpose.
    group->removeControlUnOpen(3);
    EXPECT_THAT(seen(group), ElementsAre(0));
    group->setCurrentListViewIndex(3);
    frames(20);
    EXPECT_EQ(group->getCurLayerIndex(), 3);
    EXPECT_THAT(seen(group), ElementsAre(3));
    EXPECT_GT(ticks, 0);
    // Locking keeps the page object: the pointer taken at the start is still the one found by
    // name. An unknown name or number gives null instead.
    EXPECT_EQ(group->getFormByName<UIBase*>("page1"), page);
    EXPECT_FALSE(group->getFormByName<UIBase*>("page5"));
    EXPECT_FALSE(group->getFormById<UIBase*>(-1));
}

TEST_F(UIDynamicCheckBoxGroupTest, PagesMayLieOneAboveTheOther) {
    // The switch is read while the form opens, so it is set just before and put back right after,
    // to keep it from reaching other tests.
    UIDynamicCheckBoxGroup::bTouchScroll = false;
    layouts.set("hiddenPagesBehind", "1").set("pageDepth", "5");
    UIDynamicCheckBoxGroup* group = open();
    UIDynamicCheckBoxGroup::bTouchScroll = true;
    const auto depths = [&] {
        std::vector<int> found;
        for (int i = 0; i < 5; ++i) {
            const UIBase* page = group->getFormById<UIBase*>(i);
            // A page without a parent is noted as 0, which can't be mistaken here, as the depths
            // in use are 5 and -995.
            found.push_back(page->getParent() ? page->getLocalZOrder() : 0);
        }
        return found;
    };
    EXPECT_THAT(depths(), ElementsAre(0, 0, 5, 0, 0));
    int entered = 0;
    group->getFormById<UIBase*>(2)->enterActionStarted += [&](UIBase*) { entered += 1; };
    group->getFormById<UIBase*>(4)->enterActionStarted += [&](UIBase*) { entered += 10; };
    group->setCurLayerIndex(4);
    frames();
    // The page that was left goes 1000 below the page depth, 5 - 1000 = -995, and stays where it
    // was. That is why two pages count as seen.
    EXPECT_THAT(depths(), ElementsAre(0, 0, -995, 0, 5));
    EXPECT_THAT(seen(group), ElementsAre(2, 4));
    group->runEnterAction();
    // Page 2 adds 1 and page 4 adds 10, so 20 stands for two starts of page 4, by the change and
    // by the call, and none of page 2.
    EXPECT_EQ(entered, 20);
    group->removeFromParent();
    // A group that has gone must leave no mark for its pages in the manager, or a later form of
    // that name would miss its enter action.
    EXPECT_FALSE(manager.isElementSkipEnterAction("page2", "page2"));
}

TEST_F(UIDynamicCheckBoxGroupTest, ChangesWithActions) {
    ActionRecords records;
    const auto moveBy = [&](const char* way) {
        return std::to_string(records.add(step("moveBy", {{"duration", "0.1"}, {"by", way}})));
    };
    std::string actions = moveBy("10 0");
    for (const char* way : {"20 0", "30 0", "40 0"}) actions += "|" + moveBy(way);
    layouts.set("pageActions", actions).set("changeAction", moveBy("1 0"));
    records.load();
    UIDynamicCheckBoxGroup::bTouchScroll = false;
    UIDynamicCheckBoxGroup* group = open();
    UIDynamicCheckBoxGroup::bTouchScroll = true;

    const Vec2 home = group->getPosition();
    const auto select = [&](int tab) {
        group->setCurLayerIndex(tab);
        frames(20);
    };
    const auto place = [&](int tab) {
        // A page's position is relative to the group, so the group's first place is added to get
        // the place on the screen. The group's own moves stay out of the sum.
        return group->getFormById<UIBase*>(tab)->getPositionX() + home.x;
    };
    EXPECT_EQ(place(2), 0);
    // The lengths show which action ran. Going up, the new page takes the third (30) and the old
    // one the fourth (40). Going down, the new page takes the first and the old one the second.
    select(4);
    EXPECT_FLOAT_EQ(place(2), 40);
    EXPECT_FLOAT_EQ(place(4), 30);
    select(2);
    // A page that enters starts from home again, so this is 0 + 10 and not 40 + 10. A page that
    // leaves goes on from where it is: 30 + 20 = 50.
    EXPECT_FLOAT_EQ(place(2), 10);
    EXPECT_FLOAT_EQ(place(4), 50);
    EXPECT_FLOAT_EQ(group->getPositionX(), home.x + 2);
}

TEST_F(UIDynamicCheckBoxGroupTest, NamesItsTabs) {
    layouts.set("texts", "Shop|Hangar|Map|Duel").set("labelStyle", "page0|title");
    const struct {
        const char* visibility;
        // Five tabs have four texts, so the last label is empty but still there. Tab 2, "Map", is
        // the selected one, which is how modes 2 and 3 differ.
        std::vector<std::string> seen;
    } cases[] = {{"0", {"Shop", "Hangar", "Map", "Duel", ""}},
                 {"1", {}},
                 {"2", {"Map"}},
                 {"3", {"Shop", "Hangar", "Duel", ""}}};
    for (const auto& each : cases) {
        layouts.set("labelVisibility", each.visibility);
        // The last child of the group holds the tabs, and the labels are among the children of a
        // tab.
        const engine::Node& bar = *open()->getChildren().back();
        std::vector<std::string> texts;
        for (const auto& tab : bar.getChildren()) {
            for (const auto& part : tab->getChildren()) {
                const auto* label = dynamic_cast<const engine::Label*>(part.get());
                if (label && label->isVisible()) texts.push_back(label->getString());
            }
        }
        EXPECT_EQ(texts, each.seen) << each.visibility;
    }
}

TEST_F(UIDynamicCheckBoxGroupTest, CarriesTipIcons) {
    UIDynamicCheckBoxGroup::tipNodeOffsetXInSelect = 20;
    UIDynamicCheckBoxGroup* group = open();
    for (int type = 0; type < 9; ++type) {
        // The type picks the place on the tab and is also used as the tag by which the icon is
        // found again.
        group->setNodeTipIcon(UIBase::create(), type < 5 ? 0 : 2, type, type);
    }
    const auto place = [&](int tab, int tag) {
        return group->getTipIcon(tab, tag)->convertToWorldSpace({});
    };
    // The middles of these tabs are at 36 and 240.
    EXPECT_EQ(place(0, 0), Vec2(36 - 24, 40));
    EXPECT_EQ(place(0, 1), Vec2(36 - 24, 80));
    EXPECT_EQ(place(0, 3), Vec2(36, 40));
    EXPECT_EQ(place(2, 5), Vec2(240 + 20, 0));
    // The selected tab adds the static 20. The step to the side is 24 here too, although this tab
    // is 192 wide and tab 0 is 72. An icon is hidden until it is shown by a call.
    EXPECT_EQ(place(2, 7), Vec2(240 + 20 + 24, 80));
    EXPECT_FALSE(group->getTipIcon(2, 7)->isVisible());
    group->showNodeTipIcon(2, 7, true);
    EXPECT_TRUE(group->getTipIcon(2, 7)->isVisible());
    group->setNodeTipIconPosOffset(2, 7, {1, 2});
    EXPECT_EQ(place(2, 7), Vec2(285, 82));
    EXPECT_FALSE(group->getTipIcon(0, 7));
    // There is no tab 9, and the call has to return without doing anything.
    group->showNodeTipIcon(9, 7, true);

    group->setCurLayerIndex(0);
    frames(20);
    // Tab 2 now begins at 192 + 72 = 264 and is 72 wide, so its middle is at 300. The icon keeps
    // its 24 and its own offset of 1, but loses the 20 of a selected tab.
    EXPECT_EQ(place(2, 7).x, 192 + 72 + 36 + 25);
    UIDynamicCheckBoxGroup::tipNodeOffsetXInSelect = 0;
}

TEST_F(UIDynamicCheckBoxGroupTest, FollowsTheScreen) {
    setWindowSize({960, 1040});
    view.setDesignResolution({960, 1040}, engine::ResolutionPolicy::FixedWidth);
    manager.setScreenScale({2, 1040 / 854.0f});
    // By its way to adapt: where its middle is and how large, and where its second tab begins.
    const struct {
        int adapt;
        Vec2 place;
        float width, secondTab;
    } cases[] = {{0, {240, 226}, 480, 72},
                 {1, {480, 49.5f}, 480, 312},
                 {2, {480, 49.5f}, 960, 144},
                 {3, {480, 49.5f}, 960, 312}};
    for (const auto& each : cases) {
        layouts.layout(UIManager::kAdapt, each.adapt);
        UIDynamicCheckBoxGroup* group = open();
        EXPECT_EQ(group->getPosition(), each.place) << each.adapt;
        EXPECT_EQ(group->getContentSize().width, each.width) << each.adapt;
        EXPECT_THAT(seen(group), ElementsAre(2)) << each.adapt;
        for (const float aside : {-1, 1}) {
            // Tab 2 is selected again before each tap, because the border between the first two
            // tabs is where the table says only while neither of them is the wide one.
            group->setCurLayerIndex(2);
            frames(20);
            finger.tap({each.secondTab + aside, each.place.y});
            frames();
            EXPECT_EQ(group->getCurLayerIndex(), aside < 0 ? 0 : 1) << each.adapt;
        }
        manager.removePopUpForm();
    }
    manager.setScreenScale({1, 1});
}

}  // namespace

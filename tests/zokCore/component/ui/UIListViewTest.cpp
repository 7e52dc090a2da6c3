/*
 * Exercises a scrolling list in a form: dragging by finger, laying out controls, hiding cells,
 * growing with the screen, and a pool mode in which a few rows stand for many items. Tests set up
 * layouts, call open() to load them and pop up the form, then move the list by finger or by call
 * and read positions in world coordinates. In pool mode, usePool() stores the item's index in the
 * row's tag, and seen() reads these tags back. Many numbers follow from the list's upper edge, 54
 * + 700 = 754, and from rows 100 high, of which seven fit.
 */
#include <gmock/gmock.h>

#include "tests/support/Finger.h"
#include "tests/support/Layouts.h"
#include "tests/support/Stage.h"
#include "tests/zokCore/component/ui/PlainControl.h"
#include "zokCore/component/ui/UIControlCreators.h"
#include "zokCore/component/ui/UIListView.h"

using cc::UIBase;
using cc::UIListView;
using cc::UIManager;
using engine::ListView;
using engine::Node;
using engine::Size;
using engine::Vec2;
using testing::ElementsAre;

namespace {

constexpr Vec2 kMiddle(0.5f, 0.5f);

// The form "shop" with a list of 400 x 700, whose lower left corner is at (40, 54).
class UIListViewTest : public Stage {
protected:
    UIListViewTest() {
        PlainControl::standForAll();
        cc::registerUIDefaultCreater();
        manager.initUISystem(scene.get());
        layouts.form("shop").add("list", "list", {40, 100, 400, 700}).set("bounce", "0");
    }

    UIListView* open() {
        layouts.load();
        return manager.popUpFormByName("shop", false)->findChildByName<UIListView*>("list");
    }
    // Takes note of what the rows show.
    void usePool(UIListView* list, int count) {
        // Seven rows of 100 fill the height of 700. The first function makes a row and counts it
        // in rowsMade, and the second is called with an item's index whenever a row has to stand
        // for that item.
        list->setUseItemPoolMode(
            true, false, 7, count,
            [this] {
                ++rowsMade;
                Node* row = Node::create();
                row->setContentSize({400, 100});
                return row;
            },
            [](Node* row, int index) { row->setTag(index); });
    }
    // From the top: the items that are seen.
    std::vector<int> seen(const UIListView* list) const {
        // Sorted by negated height, so the uppermost row comes first. A multimap keeps two rows
        // that stand at the same height, so a doubled row would show up in the result instead of
        // vanishing.
        std::multimap<float, int> found;
        for (const auto& cell : list->getListView()->getItem(0)->getChildren()) {
            if (!cell->isVisible()) continue;
            // A visible cell has to hold its row, as front() reads the first child without a
            // check. Hidden cells were skipped before this.
            const Node& row = *cell->getChildren().front();
            found.emplace(-row.convertToWorldSpace({}).y, row.getTag());
        }
        std::vector<int> items;
        for (const auto& [place, item] : found) items.push_back(item);
        return items;
    }
    static float place(const UIListView* list) {
        // At the top this is the view's height less the content's, for example 700 - 3500 = -2800
        // with 35 rows, and it rises to 0 at the end.
        return list->getListView()->getInnerContainerPosition().y;
    }

    Layouts layouts;
    UIManager& manager = forms();
    Finger finger;
    int rowsMade = 0;
};

// The buttons swallow their touches, and the list hears of them all the same.
TEST_F(UIListViewTest, IsDraggedByItsButtonsAndPressesNothingWhileItMoves) {
    // The buttons share one place in the layout, and the list sets them below each other: 20 rows
    // of 100 make 2000 to scroll in a view of 700.
    for (int i = 0; i < 20; ++i) {
        layouts.add("row" + std::to_string(i), "button", {40, 100, 400, 100}, "list");
    }
    UIListView* list = open();
    int taps = 0;
    for (UIBase* row : list->getElements()) {
        ASSERT_TRUE(row->isSwallowTouches());
        row->setTouchEndCallback([&](UIBase*) { ++taps; });
    }
    frames();
    const float top = place(list);
    finger.press({240, 300});
    finger.moveEvenly({0, 60}, 6);
    EXPECT_EQ(place(list), top + 60);
    // 30 a step instead of 10: the faster end of the drag gives the list the speed with which it
    // runs on after the finger has left.
    finger.moveEvenly({0, 60}, 2);
    finger.lift();
    frames(5);
    const float before = place(list);
    frames();
    EXPECT_GT(place(list), before + 5);
    // This press catches the list in motion. It must stop it at once, hold it for as long as the
    // finger stays, and not count as a tap on the button below.
    finger.press({240, 300});
    const float stopped = place(list);
    frames(20);
    finger.lift();
    EXPECT_EQ(place(list), stopped);
    EXPECT_EQ(taps, 0);
    frames();
    finger.tap({240, 300});
    EXPECT_EQ(taps, 1);

    // Where the eye sees it stand, it does.
    list->getListView()->startAutoScrollToDestination({0, place(list) + 19}, 1, false);
    frames();
    // The list is still moving, but a drift of 19 units is slow enough for the tap to reach the
    // button, unlike the press that caught it in full motion.
    finger.tap({240, 300});
    EXPECT_EQ(taps, 2);

    // A row that leaves takes its finger off the list, which the next one then drags.
    frames();
    finger.press({240, 300});
    // A copy, so that removeItem() cannot change the vector that the loop walks. The loop also
    // ends right after the removal, because the indices behind the removed row have shifted.
    const std::vector<UIBase*> rows = list->getElements();
    for (size_t i = 0; i < rows.size(); ++i) {
        if (!rows[i]->getTouchRectInWorldTransform().contains({240, 300})) continue;
        list->removeItem(static_cast<int>(i));
        break;
    }
    frames();
    finger.lift();
    const float last = place(list);
    finger.press({240, 300});
    finger.moveEvenly({0, 60}, 6);
    // The full 60 shows that nothing of the finger lifted after the removal still holds the list.
    EXPECT_EQ(place(list), last + 60);
}

TEST_F(UIListViewTest, TakesTheEditorsControlsByTheirDepth) {
    // Wherever the list's own anchor is.
    layouts.set("margin", "10")
        .set("anchor", "4")
        .add("a", "button", {60, 120, 100, 50}, "list")
        .layout(UIManager::kDepth, 2)
        .add("b", "button", {60, 220, 200, 80}, "list")
        .layout(UIManager::kDepth, 1);
    const UIListView* list = open();
    // b was added second but has the lower depth, so it comes first. The places given in the
    // layout play no part in the list.
    const UIBase* first = list->getElements()[0];
    EXPECT_EQ(first->getElementName(), "b");
    // The origin of a control is its middle here: b is 200 x 80, so it lies 100 from the left edge
    // and 40 below the upper edge at 754.
    EXPECT_EQ(first->convertToWorldSpace({}), Vec2(40 + 100, 754 - 40));
    // Below the upper edge come b's height of 80, the margin of 10 and half of a's height of 50,
    // which makes 639.
    EXPECT_EQ(list->getElements()[1]->convertToWorldSpace({}), Vec2(40 + 50, 754 - 80 - 10 - 25));
}

TEST_F(UIListViewTest, SetsControlsByTheirAnchors) {
    UIListView* list = open();
    for (int anchor = UIBase::kCenter; anchor <= UIBase::kRightCenter; ++anchor) {
        UIBase* item = UIBase::create();
        item->setAnchorType(anchor);
        item->setContentSize({100, 50});
        // Inserted in front, each new item stands uppermost, and its lower left corner is at 754 -
        // 50 = 704 whatever its anchor.
        list->insertCustomItem(item, 0);
        list->forceDoLayout();
        EXPECT_EQ(item->getTouchRectInWorldTransform().origin, Vec2(40, 704)) << anchor;
        // The enter action must not shift a control that the list has already placed.
        item->runEnterAction();
        EXPECT_EQ(item->getTouchRectInWorldTransform().origin, Vec2(40, 704)) << anchor;
    }
    list->removeItem(0);
    // Nine anchors gave nine items, and one was removed.
    EXPECT_EQ(list->getListView()->getItemCount(), 8);
}

TEST_F(UIListViewTest, HidesCellsThatCannotBeSeen) {
    UIListView* list = open();
    for (int i = 0; i < 20; ++i) {
        UIBase* item = UIBase::create();
        item->setContentSize({400, 100});
        list->pushBackCustomItem(item);
    }
    list->doSetAllChildDetectVisble();
    const auto seenCells = [cells = list->getListView()] {
        std::string seen;
        for (int i = 0; i < cells->getItemCount(); ++i) {
            seen += cells->getItem(i)->isVisible() ? '#' : '.';
        }
        return seen;
    };
    // 20 rows make 2000, so the way to scroll is 1300 and half of it is 650. The view covers 650
    // to 1350, which rows 6 to 13 reach into.
    list->jumpToPercent(50);  // 650 below the top
    EXPECT_EQ(seenCells(), "......########......");
    list->removeItem(0);
    list->jumpToPercent(100);
    // 19 rows make 1900, and the view covers 1200 to 1900. Row 11 ends exactly at 1200 and still
    // counts as seen, hence eight cells and not seven.
    EXPECT_EQ(seenCells(), "...........########");
}

TEST_F(UIListViewTest, GrowsWithTheScreen) {
    // The usual height is 54 + 700 + 100 = 854. The screen is 186 higher here, and a list that
    // grows takes all of that: 700 + 186 = 886.
    setWindowSize({480, 1040});
    view.setDesignResolution({480, 1040}, engine::ResolutionPolicy::FixedWidth);
    // The switch for all lists, the list's own field, and the height.
    const struct {
        bool all;
        const char* own;
        float height;
    } cases[] = {{false, "0", 700}, {false, "1", 886}, {false, "2", 700},
                 {true, "0", 886},  {true, "1", 886},  {true, "2", 700}};
    for (const auto& each : cases) {
        UIListView::bListViewContentSizeIsAdapterScreen = each.all;
        layouts.set("adaptScreen", each.own);
        const UIListView* list = open();
        const engine::Rect touched = list->getTouchRectInWorldTransform();
        EXPECT_EQ(touched.size, Size(400, each.height)) << each.all << each.own;
        // The upper edge keeps its distance of 100 from the top of the screen, so a grown list
        // ends at 940 - 886 = 54 below.
        EXPECT_EQ(touched.maxY(), 1040 - 100) << each.all << each.own;
        EXPECT_EQ(list->getListView()->getContentSize(), touched.size);
        EXPECT_EQ(list->getListView()->convertToWorldSpace({}), touched.origin);
    }
    // The switch is static and would otherwise carry over into later tests.
    UIListView::bListViewContentSizeIsAdapterScreen = false;
}

TEST_F(UIListViewTest, StandsStillWhileATutorialPoints) {
    UIListView* list = open();
    usePool(list, 35);
    const auto drag = [&] {
        list->jumpToPercent(0);
        finger.press({200, 300});
        finger.moveBy({0, 50});
        finger.lift();
        // With 35 rows the top is at -2800, so this is the distance that the drag moved the list.
        return place(list) + 2800;
    };
    EXPECT_EQ(drag(), 50);
    manager.setIgnoreScrollCheck(true);
    // A list that is already open gets a frame to take up the change. The one opened below, while
    // the check is on, must stand still from the start.
    frames();
    EXPECT_EQ(drag(), 0);
    list = open();
    usePool(list, 35);
    EXPECT_EQ(drag(), 0);
    manager.setIgnoreScrollCheck(false);
    frames();
    EXPECT_EQ(drag(), 50);
}

// Also when there is room between them, and to the side.
TEST_F(UIListViewTest, ShowsTheLastRowWhole) {
    for (const char* direction : {"1", "2"}) {
        layouts.set("margin", "10").set("direction", direction);
        UIListView* list = open();
        usePool(list, 35);
        const auto edgeOf = [&](int index) {
            for (const auto& cell : list->getListView()->getItem(0)->getChildren()) {
                const Node& row = *cell->getChildren().front();
                if (cell->isVisible() && row.getTag() == index) return row.convertToWorldSpace({});
            }
            // Stands for a row that is not visible. (0, 0) is none of the expected corners, so the
            // comparison fails in that case.
            return Vec2();
        };
        const bool vertical = *direction == '1';
        // The first of the stacked rows has its lower edge at 754 - 100 = 654. Side by side, the
        // rows start at the list's lower left corner.
        EXPECT_EQ(edgeOf(0), vertical ? Vec2(40, 654) : Vec2(40, 54)) << direction;
        list->jumpToPercent(100);
        EXPECT_EQ(edgeOf(34), Vec2(40, 54)) << direction;
    }
}

TEST_F(UIListViewTest, ShowsALongListWithAFewRows) {
    UIListView* list = open();
    usePool(list, 35);
    EXPECT_EQ(list->getInnerContainer()->getContentSize(), Size(400, 3500));
    EXPECT_EQ(place(list), -2800);
    EXPECT_THAT(seen(list), ElementsAre(0, 1, 2, 3, 4, 5, 6));

    finger.press({200, 300});
    finger.moveBy({0, 150});
    // 150 further down the view covers 150 to 850, with rows 1 and 8 cut in half, so eight rows
    // are needed at once.
    EXPECT_THAT(seen(list), ElementsAre(1, 2, 3, 4, 5, 6, 7, 8));
    finger.lift();
    list->jumpToItem(20, kMiddle, kMiddle);
    EXPECT_FLOAT_EQ(list->getCurrentScrollPercent(), 60);
    // 60 percent of the way of 2800 is 1680. The view covers 1680 to 2380, from the last 20 of row
    // 16 to most of row 23.
    EXPECT_THAT(seen(list), ElementsAre(16, 17, 18, 19, 20, 21, 22, 23));
    list->scrollToItem(10, 0.1f, kMiddle, kMiddle);
    frames(10);
    // Item 10 has its middle at 1050. With that in the middle of the view, 350 down, the view
    // starts at 700, on the edge of row 7.
    EXPECT_THAT(seen(list), ElementsAre(7, 8, 9, 10, 11, 12, 13));
    list->scrollToPercent(100, 0.1f, false);
    frames(10);
    EXPECT_THAT(seen(list), ElementsAre(28, 29, 30, 31, 32, 33, 34));
    // The eight rows that a view with cut edges needs have served for all the places above.
    EXPECT_EQ(rowsMade, 8);
    list->setItemPoolAllShowCount(40);
    // A list that stands at its end stays there when it becomes longer, and so shows the new last
    // item.
    EXPECT_EQ(list->getCurrentScrollPercent(), 100);
    EXPECT_EQ(seen(list).back(), 39);

    // Fewer than fit, and none.
    list->setItemPoolAllShowCount(2);
    EXPECT_THAT(seen(list), ElementsAre(0, 1));
    list->setItemPoolAllShowCount(0);
    EXPECT_THAT(seen(list), ElementsAre());
}

TEST_F(UIListViewTest, MovesItsRowsWhenItGetsAnotherLength) {
    UIListView* list = open();
    usePool(list, 35);
    for (const int count : {20, 40}) {
        list->setItemPoolAllShowCount(count);
        EXPECT_THAT(seen(list), ElementsAre(0, 1, 2, 3, 4, 5, 6));
        for (const auto& cell : list->getListView()->getItem(0)->getChildren()) {
            const Node& row = *cell->getChildren().front();
            if (cell->isVisible()) {
                // Row places count from the bottom of the content, whose length changes with the
                // number of items: row 3 is at 3500 - 400 = 3100 with 35 items but at 1600 with
                // 20. On the screen it must be at 654 - 300 = 354 both times.
                EXPECT_EQ(row.convertToWorldSpace({}).y, 654 - 100 * row.getTag()) << count;
            }
        }
    }
}

TEST_F(UIListViewTest, TellsWhereThePoolsItemsAre) {
    UIListView* list = open();
    usePool(list, 35);
    list->jumpToBottom();
    EXPECT_EQ(list->getLengthOfListview(), 3500);
    // At the end the view covers 2800 to 3500, which is items 28 to 34.
    EXPECT_EQ(list->getCurMinAndMaxIndex(), std::pair(28, 34));
    EXPECT_EQ(list->getItemContainerPosXorYByIndex(3), 3100);
    EXPECT_EQ(list->getItemIndexByContainerPos({0, 3100}), 3);

    // A row that was taken out of its cell is not filled.
    list->getListView()->getItem(0)->getChildren().front()->removeAllChildren();
    list->jumpToTop();
    list->clearDataInPoolMode();
    frames();
    EXPECT_THAT(seen(list), ElementsAre(0, 1, 2, 3, 4, 5, 6));
}

TEST_F(UIListViewTest, DoesFourTasksInAFrame) {
    UIListView* list = open();
    int done = 0, completions = 0;
    for (int i = 0; i < 6; ++i) list->addTask([&] { ++done; });
    // Tasks wait for a frame, so the callback may still be set after they were added. Six tasks
    // take two frames, 4 and then 2, and completion is reported once, with the last.
    list->setLoadCompleteCallback([&] { ++completions; });
    frames();
    EXPECT_EQ(std::pair(done, completions), std::pair(4, 0));
    frames();
    EXPECT_EQ(std::pair(done, completions), std::pair(6, 1));
    EXPECT_TRUE(list->isLoadingAllItemComplete());
}

TEST_F(UIListViewTest, StaysDisabledWhenItEntersAgain) {
    UIListView* list = open();
    list->getListView()->setEnabled(false);
    Node* form = list->getParent();
    list->removeFromParentAndCleanup(false);
    // Being added again makes the list enter a second time, which must leave the inner view's
    // switch as it was set.
    form->addChild(list);
    EXPECT_FALSE(list->getListView()->isEnabled());
}

}  // namespace

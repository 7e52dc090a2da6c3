/*
 * Checks how a scroll view of 300 x 400 lines up its controls and how a finger moves its content.
 * The first test compares places and content sizes worked out by hand for each direction and
 * alignment. The second turns the automatic layout off, drags a large control, and turns the
 * layout on again.
 */
#include <gmock/gmock.h>

#include "tests/support/Finger.h"
#include "tests/support/LiveScene.h"
#include "zokCore/component/ui/UIScrollView.h"

using cc::UIBase;
using cc::UIScrollView;
using engine::Size;
using engine::Vec2;
using testing::ElementsAre;

namespace {

class UIScrollViewTest : public LiveScene {
protected:
    UIScrollView* createView(UIScrollView::Direction direction) {
        auto* view = UIScrollView::create(Size(300, 400), direction);
        view->setPosition(150, 200);
        scene->addChild(view);
        return view;
    }
    static UIBase* add(UIScrollView* view, Size size) {
        UIBase* control = UIBase::create();
        control->setContentSize(size);
        view->addChild(control);
        return control;
    }
};

TEST_F(UIScrollViewTest, SetsItsChildrenInLines) {
    using Direction = UIScrollView::Direction;
    // Places are the middles of the controls. In the first case the column is as wide as its
    // widest control, 100, and begins at half the spacing: 5 + 50 = 55. The third control opens
    // the next column: 5 + 100 + 10 + 25 = 140. Downwards, 400 - 20 = 380 and 400 - 40 - 10 - 30 =
    // 320.
    const struct {
        Direction direction;
        UIScrollView::Alignment alignment;
        Vec2 first, second, third;
    } cases[] = {
        {Direction::Horizontal, UIScrollView::kStart, {55, 380}, {55, 320}, {140, 380}},
        {Direction::Horizontal, UIScrollView::kMiddle, {55, 235}, {55, 175}, {140, 200}},
        {Direction::Horizontal, UIScrollView::kEnd, {55, 90}, {55, 30}, {140, 20}},
        {Direction::Vertical, UIScrollView::kStart, {140, 35}, {50, 35}, {25, 95}},
        {Direction::Vertical, UIScrollView::kEnd, {270, 35}, {180, 35}, {275, 95}},
    };
    // For kMiddle the first column is 40 + 10 + 60 = 110 high and so spans 145 to 255, which puts
    // the middles at 235 and 175.
    for (const auto& each : cases) {
        UIScrollView* view = createView(each.direction);
        view->setSpacing(10);
        view->setItemsPerLine(2);
        view->setAlignment(each.alignment);
        UIBase* first = add(view, {60, 40});
        UIBase* second = add(view, {100, 60});
        UIBase* third = add(view, {50, 40});
        EXPECT_THAT(
            (std::vector<Vec2>{first->getPosition(), second->getPosition(), third->getPosition()}),
            ElementsAre(each.first, each.second, each.third));
        // Thirteen controls at two per line make seven lines. The first is 60 high or 100 wide,
        // the other six 100.
        for (int i = 0; i < 10; ++i) add(view, {100, 100});
        const Size content = view->getScrollView()->getInnerContainerSize();
        const bool vertical = each.direction == Direction::Vertical;
        // Each line adds one spacing: 60 + 600 + 70 = 730 upwards, 100 + 600 + 70 = 770 sideways.
        // Across the lines the view's own size stays.
        EXPECT_EQ(content, vertical ? Size(300, 730) : Size(770, 400));
    }
}

TEST_F(UIScrollViewTest, ScrollsWhatItHolds) {
    UIScrollView* view = createView(UIScrollView::Direction::Vertical);
    // Without this the view would choose the place and the content size that the test sets itself.
    view->setAutoLayout(false);
    view->getScrollView()->setInnerContainerSize({300, 1000});
    UIBase* map = add(view, {300, 1000});
    EXPECT_EQ(map->getPosition(), Vec2());
    view->getScrollView()->jumpToBottom();
    // Reads the place right after lifting, with no frame in between, so only the finger's own way
    // counts.
    const auto drag = [&] {
        Finger finger;
        finger.press({150, 200});
        finger.moveBy({0, -50});
        finger.lift();
        return view->getScrollView()->getInnerContainerPosition().y;
    };
    EXPECT_EQ(drag(), -50);
    view->setTouchEnable(false);
    // The drag leaves the content where the last one put it, at -50, and the next allowed one goes
    // on from there.
    EXPECT_EQ(drag(), -50);
    view->setTouchEnable(true);
    EXPECT_EQ(drag(), -100);

    view->setAutoLayout(true);
    view->removeChild(map);
    // An emptied view shrinks its content from 1000 to its own height, not to nothing.
    EXPECT_EQ(view->getScrollView()->getInnerContainerSize().height, 400);
}

}  // namespace

/*
 * Checks how two nested lists share fingers: pages that move sideways, and rows that move up and
 * down on the second page. Each test drags with a finger and reads the positions back as page and
 * row numbers, where decimals mean a place in between. The pages are set up to snap to their
 * middles, to turn by one page for a fling and to give way a little at the ends.
 */
#include <cmath>

#include "tests/support/Finger.h"
#include "tests/support/LiveScene.h"
#include "zokCore/component/ui/CustomListView.h"

using cc::CustomListView;
using engine::Box;
using engine::ListView;
using engine::ScrollView;
using engine::Vec2;

namespace {

constexpr Vec2 kMiddle(0.5f, 0.5f);

CustomListView* createList(ScrollView::Direction direction, int items, engine::Size item) {
    auto* list = engine::create<CustomListView>();
    list->setContentSize({480, 800});
    list->setDirection(direction);
    for (int i = 0; i < items; ++i) list->addItem(Box::create(item));
    return list;
}

// Pages that lie far apart, as a tab group has them, and on the second one a list of rows.
class CustomListViewTest : public LiveScene {
protected:
    CustomListViewTest() {
        pages->setMagneticType(ListView::Magnetic::Center);
        pages->setMagneticAllowedOutOfBoundary(true);
        pages->setFlingItemLimit(1);
        pages->setBoundaryAllowance(120);
        // Notes the speed of a fling for the tests and makes each one last 0.25 seconds, which is
        // 15 frames.
        pages->setAttenuatingAutoScrollTimeFunc([this](float speed) {
            flingSpeed = speed;
            return 0.25f;
        });
        // Centres the rows, 480 wide, on a page of 960.
        rows->setPosition(240, 0);
        pages->getItem(1)->addChild(rows);
        scene->addChild(pages);
        pages->jumpToItem(1, kMiddle, kMiddle);
        rows->jumpToTop();
    }

    // The page in the middle; as decimals on the way to the next one.
    float page() { return (240 - pages->getInnerContainerPosition().x) / 960 - 0.5f; }
    // At the top the container stands at 800 - 2000 = -1200, which gives row 0; each 100 upwards
    // is one row more.
    float row() { return 12 + rows->getInnerContainerPosition().y / 100; }

    CustomListView* pages = createList(ScrollView::Direction::Horizontal, 5, {960, 800});
    CustomListView* rows = createList(ScrollView::Direction::Vertical, 20, {480, 100});
    Finger finger;
    float flingSpeed = 0;
};

// The first clear direction decides which list gets the finger, and it keeps it until the lift. 50
// upwards are half a row, and the 100 sideways after them move no page; 48 to the left are 48 /
// 960 = 0.05 of a page.
TEST_F(CustomListViewTest, OneFingerDragsOneList) {
    int selected = 0;
    rows->setSelectionHandler([&](ListView*, ListView::Selection kind) {
        selected += kind == ListView::Selection::Ended;
    });
    finger.press({240, 300});
    finger.moveBy({10, 50});
    finger.moveBy({100, 0});
    EXPECT_FLOAT_EQ(row(), 0.5f);
    EXPECT_FLOAT_EQ(page(), 1);
    finger.lift();

    finger.press({240, 300});
    finger.moveBy({-48, 10});
    finger.moveBy({0, 100});
    EXPECT_FLOAT_EQ(row(), 0.5f);
    EXPECT_FLOAT_EQ(page(), 1.05f);
    // Another finger has to wait.
    Finger second(1);
    second.press({240, 200});
    second.moveBy({0, 100});
    EXPECT_FLOAT_EQ(row(), 0.5f);
    finger.lift();
    second.lift();
    // None of the drags may count as choosing a row, though they began on one.
    EXPECT_EQ(selected, 0);
    frames(60);
    EXPECT_FLOAT_EQ(page(), 1);
    finger.tap({240, 300});
    EXPECT_EQ(selected, 1);
}

TEST_F(CustomListViewTest, FlingTurnsOnePage) {
    // Speed decides, not distance: 60 in 2 frames are 1800 a second and turn the page, 30 in 6
    // frames are 300 and let it fall back.
    const struct {
        float way;
        int frames;
        float page;
    } cases[] = {{-300, 3, 2}, {-300, 3, 3}, {300, 3, 2}, {-60, 2, 3}, {-30, 6, 3}};
    for (const auto& each : cases) {
        finger.press({240, 300});
        finger.moveEvenly({each.way, 0}, each.frames);
        finger.lift();
        // One frame short of the 15, so the page must still be moving.
        frames(14);
        EXPECT_NE(page(), each.page) << each.way;
        frames(2);
        EXPECT_FLOAT_EQ(page(), each.page) << each.way;
        EXPECT_NEAR(flingSpeed, std::abs(each.way) / float(each.frames) * 60, 1);
    }
}

TEST_F(CustomListViewTest, GoesALittleBeyondItsEdges) {
    pages->jumpToItem(0, kMiddle, kMiddle);
    finger.press({100, 300});
    // The first page is centred at -240, so this brings its edge exactly to 0. The next 100 are
    // followed in full, but of the last 100 only 20 are left up to the allowance of 120.
    finger.moveBy({240, 0});
    finger.moveBy({100, 0});
    EXPECT_EQ(pages->getInnerContainerPosition().x, 100);
    finger.moveBy({100, 0});
    EXPECT_EQ(pages->getInnerContainerPosition().x, 120);
    finger.lift();
    frames(30);
    EXPECT_FLOAT_EQ(page(), 0);
}

}  // namespace

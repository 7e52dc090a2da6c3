/*
 * Turns the pages of a small view by calls and by finger. Every page counts its own frames and
 * notes its taps, which shows whether a page that is taken out and put back keeps its timers and
 * handlers.
 */
#include "engine/widget/PageView.h"
#include "tests/support/Finger.h"
#include "tests/support/LiveScene.h"

using namespace engine;

namespace {

// Three offers of which the last one moves to the front every 90 frames.
class PageViewTest : public LiveScene {
protected:
    PageViewTest() {
        scene->addChild(view);
        for (int i = 0; i < 3; ++i) {
            Box* page = Box::create();
            page->setTouchHandler([=](Widget*, Widget::TouchEvent event) {
                if (event == Widget::TouchEvent::Ended) tapped = i;
            });
            page->schedule("blink", [=](float) { ++blinks[i]; });
            view->addItem(page);
        }
        view->setTouchEnabled(false);
        view->setCurrentPage(0);
    }

    void rotate() {
        // The reference keeps the page alive between its removal and its return.
        const RefPtr<Node> last(view->getItem(2));
        view->removePage(last.get());
        view->insertItem(last.get(), 0);
        // The page seen so far now has index 1. Jumping there hides the change, and the scroll
        // then brings in the new first page.
        view->setCurrentPage(1);
        view->scrollToPage(0);
        for (int i = 0; i < 3; ++i) {
            // The current page is still 1 while the scroll runs, so this enables page 0, the one
            // coming in.
            static_cast<Box*>(view->getItem(i))->setTouchEnabled(i == view->getCurrentPage() - 1);
        }
    }

    PageView* view = PageView::create({200, 100});
    Finger finger;
    int tapped = -1;
    int blinks[3] = {};
};

TEST_F(PageViewTest, RotatingPageKeepsWhatItHas) {
    for (const int shown : {2, 1, 0, 2}) {
        rotate();
        EXPECT_EQ(view->getCurrentPage(), 1);
        frames(89);
        EXPECT_EQ(view->getCurrentPage(), 0);
        finger.tap({100, 50});
        EXPECT_EQ(tapped, shown);
        frames();
    }
    // Four turns of 89 + 1 frames, with none lost while a page was out.
    for (int count : blinks) EXPECT_EQ(count, 360);
}

TEST_F(PageViewTest, FingerTurnsOnePage) {
    view->setTouchEnabled(true);
    finger.press({180, 50});
    finger.moveEvenly({-60, 0}, 3);
    finger.lift();
    frames(60);
    EXPECT_EQ(view->getCurrentPage(), 1);
    EXPECT_EQ(view->getInnerContainerPosition(), Vec2(-200, 0));
    // Let go slowly it stays with the page that is nearer.
    finger.press({20, 50});
    finger.moveBy({80, 0});
    // Waiting lets the speed of the move die away, and 80 of 200 is less than half a page.
    frames(10);
    finger.lift();
    frames(60);
    EXPECT_EQ(view->getCurrentPage(), 1);
}

}  // namespace

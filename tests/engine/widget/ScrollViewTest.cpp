/*
 * Drives a ScrollView with a made-up finger and a counted number of frames, and checks where its
 * inner container stands and which events it tells. The container hangs below the view's top, so
 * with 3500 units in a view of 700 the top is at y = 700 - 3500 = -2800 and the bottom at 0. A
 * scroll or fling advances only while frames run, sixty to the second, whereas jumps and drags
 * take effect at once. The last test draws a real picture to check clipping.
 */
#include <gmock/gmock.h>

#include "engine/widget/ScrollView.h"
#include "tests/support/Finger.h"
#include "tests/support/LiveScene.h"
#include "tests/support/Stage.h"

using namespace engine;
using testing::ElementsAre;
using Scrolled = ScrollView::ScrollEvent;

namespace {

// A view of 400 x 700 onto 3500 units of height, at the top.
class ScrollViewTest : public LiveScene {
protected:
    ScrollViewTest() { add(*view); }

    void add(ScrollView& one) {
        one.setContentSize({400, 700});
        one.setInnerContainerSize({400, 3500});
        scene->addChild(&one);
    }
    static float placeOf(ScrollView& one) { return one.getInnerContainerPosition().y; }
    float place() { return placeOf(*view); }

    // Replaces the handler a test may have set before. Places set earlier leave no trace in the
    // list, so a test arranges its start first and records afterwards.
    void record() {
        view->setScrollHandler([this](ScrollView*, Scrolled event) { events.push_back(event); });
    }
    int count(Scrolled event) const { return int(std::count(events.begin(), events.end(), event)); }

    ScrollView* view = ScrollView::create();
    Finger finger;
    std::vector<Scrolled> events;
};

TEST_F(ScrollViewTest, PercentagesLeadFromTheTopToTheBottom) {
    EXPECT_EQ(place(), -2800);
    view->jumpToBottom();
    EXPECT_EQ(place(), 0);
    // A percentage counts from the top: -2800 * (1 - 0.25) = -2100.
    view->jumpToPercentVertical(25);
    EXPECT_EQ(place(), -2100);
    // The way from -2100 to -1400 takes one second, so after 30 of 60 frames it is half done, at
    // -1750. The 31 frames that follow leave one to spare for the end.
    view->scrollToPercentVertical(50, 1, false);
    frames(30);
    EXPECT_NEAR(place(), -1750, 0.1f);
    frames(31);
    EXPECT_EQ(place(), -1400);
    view->jumpToTop();
    EXPECT_EQ(place(), -2800);

    ScrollView* wide = ScrollView::create({400, 100}, ScrollView::Direction::Horizontal);
    wide->setInnerContainerSize({1000, 100});
    EXPECT_EQ(wide->getInnerContainerPosition(), Vec2(0, 0));
    // To the right the place falls instead of rising: 400 - 1000 = -600 is the far end, and 50
    // percent is half of that.
    wide->jumpToRight();
    EXPECT_EQ(wide->getInnerContainerPosition(), Vec2(-600, 0));
    wide->jumpToPercentHorizontal(50);
    EXPECT_EQ(wide->getInnerContainerPosition(), Vec2(-300, 0));
}

// A tap during a fast scroll only stops it, and the item below hears nothing. Once the content
// rests, or hardly moves, the same tap reaches the item.
TEST_F(ScrollViewTest, TheTouchThatStopsItPressesNothingInIt) {
    Box* item = Box::create({400, 3500});
    item->setTouchEnabled(true);
    int presses = 0;
    item->setTouchHandler(
        [&](Widget*, Widget::TouchEvent event) { presses += event == Widget::TouchEvent::Began; });
    view->addChild(item);
    view->scrollToPercentVertical(50, 1, false);
    frames(30);
    finger.tap({200, 300});
    const float stopped = place();
    frames(10);
    EXPECT_EQ(place(), stopped);
    EXPECT_EQ(presses, 0);
    finger.tap({200, 300});
    EXPECT_EQ(presses, 1);

    // A fling that has nearly come to the edge hardly moves anything.
    view->setBounceEnabled(false);
    // 96.25 percent is -2800 * 0.0375 = -105. The drag of 100 leads to -5, so the fling has only 5
    // units left before the edge.
    view->jumpToPercentVertical(96.25f);
    finger.press({200, 300});
    finger.moveEvenly({0, 100}, 4);
    finger.lift();
    EXPECT_NEAR(place(), -5, 0.1f);
    EXPECT_TRUE(view->isAutoScrolling());
    finger.tap({200, 300});
    // One press came from the tap on the resting view, one from the start of the drag and one from
    // this last tap, although the view was still scrolling by itself.
    EXPECT_EQ(presses, 3);
}

TEST_F(ScrollViewTest, ContentIsAtLeastAsLargeAsTheViewAndKeepsItsSize) {
    view->setContentSize({480, 900});
    EXPECT_EQ(view->getInnerContainerSize(), Size(480, 3500));
    // The view stays at the top when its height changes: 900 - 3500 = -2600.
    EXPECT_EQ(place(), -2600);
    // A container smaller than the view is raised to the view's size in both directions, which
    // leaves nothing to scroll and puts it at 0.
    view->setInnerContainerSize({10, 10});
    EXPECT_EQ(view->getInnerContainerSize(), Size(480, 900));
    EXPECT_EQ(place(), 0);
}

TEST_F(ScrollViewTest, ChildrenLiveInTheContainer) {
    Node* child = Node::create();
    view->addChild(child, 3, "row");
    EXPECT_EQ(child->getParent(), view->getInnerContainer());
    // The call goes through the base class on purpose: the lookup has to reach the container's
    // children even for a caller who knows only a Node.
    EXPECT_EQ(static_cast<Node*>(view)->getChildByName("row"), child);
    view->removeAllChildren();
    EXPECT_EQ(child->getParent(), nullptr);
    // Removing the children must leave the container itself in place, or there would be nothing
    // left to scroll here.
    view->jumpToBottom();
    EXPECT_EQ(place(), 0);
}

// Three writes give two events: the second one repeats the place and is silent, while the third
// goes past the view to the container and is told all the same.
TEST_F(ScrollViewTest, EveryChangeOfThePlaceIsToldAtOnce) {
    record();
    view->setInnerContainerPosition({0, -100});
    view->setInnerContainerPosition({0, -100});
    view->getInnerContainer()->setPositionY(-200);
    EXPECT_THAT(events, ElementsAre(Scrolled::ContainerMoved, Scrolled::ContainerMoved));
}

TEST_F(ScrollViewTest, HandlerMayPutTheContainerElsewhere) {
    int calls = 0;
    view->setScrollHandler([&](ScrollView* moved, Scrolled event) {
        if (event != Scrolled::ContainerMoved) return;
        ++calls;
        // Setting the place inside the handler calls the handler again before the outer call
        // returns. The condition ends this: the second call finds -2000, which is not below the
        // limit, so there are two calls.
        if (placeOf(*moved) < -2000) moved->setInnerContainerPosition({0, -2000});
    });
    // The view itself takes every place.
    view->setInnerContainerPosition({0, -9999});
    EXPECT_EQ(place(), -2000);
    EXPECT_EQ(calls, 2);
    view->setInnerContainerPosition({0, 50});
    EXPECT_EQ(place(), 50);
}

TEST_F(ScrollViewTest, FollowsTheFingerUpToItsEdges) {
    finger.press({200, 300});
    // A move that goes mainly sideways does not start a vertical scroll. Its 3 units are not lost,
    // though: with the next 97 the content has moved 100.
    finger.moveBy({40, 3});
    EXPECT_EQ(place(), -2800);
    finger.moveBy({-40, 97});
    EXPECT_EQ(place(), -2700);
    // Without bouncing the content stops at the edge, and the 400 units the finger went too far
    // are forgotten rather than owed on the way back.
    finger.moveBy({0, -500});
    EXPECT_EQ(place(), -2800);
    // It turns with the finger, wherever that is.
    finger.moveBy({0, 10});
    EXPECT_EQ(place(), -2790);
    finger.lift();
    frames(60);
    EXPECT_EQ(place(), -2790);
}

TEST_F(ScrollViewTest, BouncingContentIsPulledAtHalfTheSpeedAndSpringsBack) {
    record();
    view->setBounceEnabled(true);
    finger.press({200, 300});
    finger.moveBy({0, 20});
    // From -2780 the first 20 units to the edge count in full and the other 100 by half: -2800 -
    // 50 = -2850. The way back is halved too, so 60 units of the finger give 30.
    finger.moveBy({0, -120});
    EXPECT_EQ(place(), -2850);
    finger.moveBy({0, 60});
    EXPECT_EQ(place(), -2820);
    finger.moveBy({0, -100});
    finger.lift();
    EXPECT_EQ(count(Scrolled::BouncedTop), 1);
    frames(20);
    EXPECT_NEAR(place(), -2800, 0.01f);
    EXPECT_EQ(count(Scrolled::AutoScrollEnded), 1);
}

TEST_F(ScrollViewTest, FlingGoesOnForThreeQuartersOfASecondOfItsSpeed) {
    const auto fling = [this](float speed) {
        const float before = place();
        finger.press({200, 300});
        // The path takes 15 of 60 frames, a quarter of a second, so a quarter of the speed is its
        // length. At 600 units a second that is 150, and the fling adds 0.75 * 600 = 450.
        finger.moveEvenly({0, speed / 4}, 15);
        finger.lift();
        frames(100);
        EXPECT_FALSE(view->isAutoScrolling());
        return place() - before - speed / 4;
    };
    EXPECT_NEAR(fling(600), 450, 1);
    // Three quarters of 40 would be 30, but so slow a finger starts no fling at all.
    EXPECT_NEAR(fling(40), 0, 0.01f);
    view->setInertiaScrollEnabled(false);
    EXPECT_NEAR(fling(600), 0, 0.01f);
}

TEST_F(ScrollViewTest, RestingFingerDoesNotFling) {
    finger.press({200, 300});
    finger.moveEvenly({0, 200}, 10);
    // The pause before the lift uses up the speed, so only the 200 units of the drag remain.
    frames(8);
    finger.lift();
    frames(60);
    EXPECT_NEAR(place(), -2600, 0.01f);
}

TEST_F(ScrollViewTest, FlingEndsAtTheEdgeOrRunsOverItAndReturns) {
    float furthest = 0;
    view->setScrollHandler([&](ScrollView*, Scrolled) { furthest = std::max(furthest, place()); });
    for (const bool bounces : {false, true}) {
        view->setBounceEnabled(bounces);
        view->jumpToPercentVertical(95);
        // Starting from 0, the bottom edge, the maximum notes only places beyond it.
        furthest = 0;
        finger.press({200, 300});
        // The start is at -140 and the drag ends at -40, so a fling at this speed would run far
        // past the edge. Only the bouncing view may cross it, by more than 10 but less than 150
        // units, and both come to rest at 0.
        finger.moveEvenly({0, 100}, 4);
        finger.lift();
        frames(120);
        EXPECT_NEAR(place(), 0, 0.01f);
        EXPECT_EQ(furthest > 10, bounces) << furthest;
        EXPECT_LT(furthest, 150);
    }
}

TEST_F(ScrollViewTest, HandlerMaySwitchTheTouchOffWhileTheFingerDrags) {
    view->setScrollHandler([](ScrollView* dragged, Scrolled event) {
        // Switching the touch off from within the event ends the drag before the content has
        // moved, so the view must look at its state again after calling the handler.
        if (event == Scrolled::ScrollingBegan) dragged->setTouchEnabled(false);
    });
    finger.press({200, 300});
    finger.moveBy({0, 100});
    EXPECT_EQ(place(), -2800);
    EXPECT_FALSE(view->isPressed());
    EXPECT_FALSE(view->isScrolling());

    view->setTouchEnabled(true);
    view->setScrollHandler({});
    // The finger is still down from before, but its touch was dropped. It takes a new press to
    // scroll again.
    finger.moveBy({0, 100});
    finger.lift();
    EXPECT_EQ(place(), -2800);
    finger.press({200, 300});
    finger.moveBy({0, 100});
    EXPECT_EQ(place(), -2700);
}

TEST_F(ScrollViewTest, TellsWhatHappensInOrder) {
    // Set before recording, so that this move is not in the list. The drag of 50 then ends exactly
    // at the bottom.
    view->setInnerContainerPosition({0, -50});
    record();
    finger.press({200, 300});
    finger.moveBy({0, 50});
    finger.lift();
    frames(2);
    EXPECT_THAT(events,
                ElementsAre(Scrolled::ScrollingBegan, Scrolled::ContainerMoved, Scrolled::Scrolling,
                            Scrolled::ReachedBottom, Scrolled::ScrollingEnded));
}

// Lets its content go further than it reaches.
class Generous : public ScrollView {
public:
    static constexpr float kAllowance = 120;

protected:
    // Takes up to 120 units off what the base class reports and keeps the sign: 500 past an edge
    // is reported as 380, so the view pulls the content back only to 120 past it.
    Vec2 getHowMuchOutOfBoundary(Vec2 movement) override {
        const Vec2 back = ScrollView::getHowMuchOutOfBoundary(movement);
        if (std::abs(back.y) <= kAllowance) return {};
        return {0, back.y - std::copysign(kAllowance, back.y)};
    }
};

TEST_F(ScrollViewTest, DragsFlingsAndBouncesAskForTheBounds) {
    // The fixture's own view has to go, since both views would lie in the same place under the
    // finger.
    view->removeFromParent();
    Generous* generous = create<Generous>();
    add(*generous);
    finger.press({200, 300});
    finger.moveBy({0, -500});
    EXPECT_NEAR(placeOf(*generous), -2920, 0.01f);
    finger.lift();
    frames(60);
    EXPECT_NEAR(placeOf(*generous), -2920, 0.01f);

    generous->jumpToBottom();
    finger.press({200, 300});
    finger.moveEvenly({0, 60}, 3);
    finger.lift();
    frames(120);
    EXPECT_NEAR(placeOf(*generous), 120, 0.01f);

    generous->setBounceEnabled(true);
    finger.press({200, 300});
    finger.moveBy({0, 100});
    // The allowance shifts the point where resistance begins: from 120 the drag of 100 counts by
    // half, giving 170, and the spring leads back to 120, not to 0.
    EXPECT_NEAR(placeOf(*generous), 170, 0.01f);
    finger.lift();
    frames(60);
    EXPECT_NEAR(placeOf(*generous), 120, 0.01f);
}

TEST_F(ScrollViewTest, GoesOnWhenItIsPutElsewhereMeanwhile) {
    view->scrollToPercentVertical(100, 1, false);
    frames(30);
    // Holds the view while it has no parent. Its scroll stands still at -1400 for that time and
    // later finishes the remaining half second.
    const RefPtr<ScrollView> guard(view);
    view->removeFromParent();
    frames(30);
    EXPECT_NEAR(place(), -1400, 1);
    scene->addChild(view);
    frames(40);
    EXPECT_NEAR(place(), 0, 0.01f);
}

using ScrollViewPicture = Stage;

TEST_F(ScrollViewPicture, ShowsAndTouchesOnlyWhatLiesInside) {
    ScrollView* view = ScrollView::create({200, 200});
    view->setPosition(100, 100);
    view->setInnerContainerSize({200, 400});
    Box* upper = Box::create({200, 200});
    upper->setBackgroundColor(kRed);
    upper->setPosition(0, 200);
    Box* lower = Box::create({200, 200});
    lower->setBackgroundColor(kGreen);
    lower->setTouchEnabled(true);
    int taps = 0;
    lower->setTouchHandler([&](Widget*, Widget::TouchEvent) { ++taps; });
    view->addChild(upper);
    view->addChild(lower);
    scene->addChild(view);
    frames();
    EXPECT_EQ(sketch({0, 0, 400, 400}, 4, 4), ".... .rr. .rr. ....");
    Finger finger;
    // The lower box reaches from -100 to 100 in the scene here, so the point is on the box but
    // below the view, which starts at 100.
    finger.tap({200, 50});
    EXPECT_EQ(taps, 0);

    view->jumpToPercentVertical(50);
    frames();
    EXPECT_EQ(sketch({0, 0, 400, 400}, 4, 4), ".... .rr. .gg. ....");
    finger.tap({200, 150});
    // The handler counts events, not taps: one tap gives a beginning and an end.
    EXPECT_EQ(taps, 2);
}

}  // namespace

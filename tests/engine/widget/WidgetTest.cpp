/*
 * Taps and drags a plain Widget in a live scene and checks when it hears the finger. The touch
 * handler collects events in a list that the tests compare or empty. A touch has to pass the
 * widget's own state, that of its parents and the clipping around it, and it belongs to one finger
 * from press to lift.
 */
#include <gmock/gmock.h>

#include "engine/draw/ClippingNode.h"
#include "engine/widget/Widget.h"
#include "tests/support/Finger.h"
#include "tests/support/LiveScene.h"

using namespace engine;
using testing::ElementsAre;
using Touched = Widget::TouchEvent;

namespace {

// A widget of 100 x 50 around (240, 400), in another one that is as large as the scene.
class WidgetTest : public LiveScene {
protected:
    WidgetTest() {
        widget->setContentSize({100, 50});
        widget->setPosition(240, 400);
        widget->setTouchEnabled(true);
        widget->setTouchHandler([this](Widget*, Touched event) { events.push_back(event); });
        parent->addChild(widget);
        scene->addChild(parent);
    }

    // Empties the list first, so events from before are lost. It counts as taken if the handler
    // heard anything at all.
    bool takesTap(Vec2 point) {
        events.clear();
        finger.tap(point);
        return !events.empty();
    }

    Widget* parent = create<Widget>();
    Widget* widget = create<Widget>();
    Finger finger;
    std::vector<Touched> events;
};

TEST_F(WidgetTest, TellsWhatTheFingerDoes) {
    // The widget covers x from 190 to 290, so the first tap is just inside and the second just
    // outside.
    finger.tap({195, 380});
    finger.tap({295, 400});
    EXPECT_THAT(events, ElementsAre(Touched::Began, Touched::Ended));

    events.clear();
    finger.press({240, 400});
    // This ends at x = 300, off the widget, so the lift is told as a cancelled touch and not as an
    // ended one.
    finger.moveBy({60, 0});
    finger.lift();
    EXPECT_THAT(events, ElementsAre(Touched::Began, Touched::Moved, Touched::Cancelled));
}

// Many controls grow from nothing when a form opens.
TEST_F(WidgetTest, IsNowhereWhileItIsScaledToNothing) {
    parent->setScale(0);
    EXPECT_FALSE(takesTap({10, 10}));
    EXPECT_FALSE(takesTap({240, 400}));
}

TEST_F(WidgetTest, IsDeafWhenItOrWhatItStandsInIsOff) {
    // Each switch is turned back on before the next is tried, and the last tap proves that nothing
    // stays off.
    for (Widget* one : {widget, parent}) {
        one->setVisible(false);
        EXPECT_FALSE(takesTap({240, 400}));
        one->setVisible(true);
        one->setEnabled(false);
        EXPECT_FALSE(takesTap({240, 400}));
        one->setEnabled(true);
        EXPECT_TRUE(takesTap({240, 400}));
    }
}

TEST_F(WidgetTest, IsDeafWhereItIsCutOff) {
    // The window ends at x = 240, through the middle of the widget, so only its left half can be
    // touched.
    ClippingView* window = ClippingView::create({240, 854});
    scene->addChild(window);
    parent->removeFromParent();
    window->addChild(parent);
    EXPECT_TRUE(takesTap({230, 400}));
    EXPECT_FALSE(takesTap({250, 400}));
}

TEST_F(WidgetTest, LetsGoWhenItIsSwitchedOffDuringATouch) {
    widget->setTouchHandler([this](Widget* touched, Touched event) {
        events.push_back(event);
        if (event == Touched::Began) touched->setTouchEnabled(false);
    });
    finger.press({240, 400});
    EXPECT_FALSE(widget->isPressed());

    // The old finger has no part in what another one does.
    widget->setTouchEnabled(true);
    widget->setTouchHandler([this](Widget*, Touched event) { events.push_back(event); });
    Finger other(1);
    other.press({240, 400});
    // This finger lost its touch when the widget was switched off. Its lift must not release the
    // widget, which the other finger now holds; the list therefore has two beginnings but one end.
    finger.lift();
    EXPECT_TRUE(widget->isPressed());
    other.lift();
    EXPECT_THAT(events, ElementsAre(Touched::Began, Touched::Began, Touched::Ended));
}

}  // namespace

/*
 * Checks how a screen comes in, holds and goes out, and how it takes touches. A small subclass
 * notes each hook that is called, and the tests compare these notes after a number of frames.
 * Reading the notes also empties them, so each expectation sees only what is new.
 */
#include <gmock/gmock.h>

#include "engine/input/EventDispatcher.h"
#include "layers/LayerBase.h"
#include "tests/support/Finger.h"
#include "tests/support/KitLayouts.h"
#include "tests/support/LiveScene.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Screen : LayerBase {
    void AniActionInEndLogic() override { steps.push_back("in"); }
    void AniActionHoldEndLogic() override { steps.push_back("held"); }
    void AniActionOutEndLogic() override { steps.push_back("out"); }
    void onTouchMoved(Touch*, Event*) override { steps.push_back("moved"); }
    void onTouchEnded(Touch*, Event*) override { steps.push_back("ended"); }
    void onTouchCancelled(Touch*, Event*) override { steps.push_back("cancelled"); }

    Node* mark() const { return root_->getChildByName("Mark"); }
    std::vector<std::string> take() { return std::exchange(steps, {}); }

    std::vector<std::string> steps;
};

class LayerBaseTest : public LiveScene {
protected:
    LayerBaseTest() { scene->addChild(screen.get()); }

    KitLayouts layouts;
    // Holds the screen even after it has been removed from the scene, and exists before the
    // constructor adds it.
    RefPtr<Screen> screen = engine::create<Screen>();
};

TEST_F(LayerBaseTest, ComesStaysAndGoes) {
    layouts.add("screen.csb", R"(, {"type": "node", "name": "Panel_bg", "position": [3, 4]})");
    screen->LoadRootFile("screen.csb");
    // In the layout the panel lies below the root, but after loading it is found directly in the
    // screen.
    const Node* background = screen->getChildByName("Panel_bg");
    ASSERT_TRUE(background);
    EXPECT_EQ(background->getPosition(), Vec2(3, 4));

    frames(9);
    EXPECT_THAT(screen->take(), IsEmpty());
    frames(2);
    EXPECT_THAT(screen->take(), ElementsAre("in"));
    // Stays as long as it likes, and reports only the first round.
    frames(25);
    EXPECT_THAT(screen->take(), ElementsAre("held"));
    EXPECT_LT(screen->mark()->getPositionX(), 20);

    screen->AniActionOut();
    // The mark jumps to the start of the last part at once, before any frame has passed.
    EXPECT_EQ(screen->mark()->getPositionX(), 20);
    frames(40);
    EXPECT_THAT(screen->take(), ElementsAre("out"));
}

TEST_F(LayerBaseTest, GoesOnWithoutItsLayout) {
    screen->LoadRootFile("missing.csb");
    // Without an animation both hooks are called during loading, so that code waiting for them
    // goes on.
    EXPECT_THAT(screen->take(), ElementsAre("in", "held"));
    screen->AniActionOut();
    EXPECT_THAT(screen->take(), ElementsAre("out"));
}

TEST_F(LayerBaseTest, HearsWhatAFingerDoes) {
    Finger finger;
    finger.tap({100, 100});
    finger.press({100, 100});
    finger.moveBy({5, 0});
    finger.cancel();
    EXPECT_THAT(screen->take(), ElementsAre("ended", "moved", "cancelled"));
}

TEST_F(LayerBaseTest, KeepsTouchesFromWhatLiesBelow) {
    int touches = 0;
    TouchListener* below = TouchListener::create();
    // The count is above 0 after the increment, so this listener claims any touch that reaches it.
    below->onTouchBegan = [&](Touch*, Event*) { return ++touches > 0; };
    scene->getEventDispatcher()->addListener(below, scene.get());
    Finger().tap({100, 100});
    EXPECT_EQ(touches, 0);
    screen->removeFromParent();
    Finger().tap({100, 100});
    EXPECT_EQ(touches, 1);
}

}  // namespace

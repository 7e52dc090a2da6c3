/*
 * Taps the screen over a scene that holds the layer and a listener beneath it, then checks that
 * both react. The skeleton written to disk supplies the animation that decides how long the mark
 * stays visible.
 */
#include "core/startup/scene/effectsLayer.h"
#include "engine/input/EventDispatcher.h"
#include "tests/support/Animations.h"
#include "tests/support/Finger.h"
#include "tests/support/LiveScene.h"
#include "tests/support/Skeletons.h"

namespace {

class EffectsLayerTest : public LiveScene {};

TEST_F(EffectsLayerTest, MarksTheLastTouchWithoutTakingIt) {
    const AnimationFiles files;
    files.addSkeleton("dianji", smallSkeleton(R"("7": {"bones": {"root": {"translate":
                                [{}, {"time": 0.1, "x": 1}]}}})"),
                      {});
    int below = 0;
    TouchListener* touches = TouchListener::create();
    touches->onTouchBegan = [&](Touch*, Event*) { return ++below > 0; };
    scene->getEventDispatcher()->addListener(touches, scene.get());
    effectsLayer* layer = effectsLayer::create();
    scene->addChild(layer, effectsLayer::kAboveAll);

    Finger().tap({10, 20});
    frames(4);
    Finger().tap({30, 40});
    // Both taps reach the listener although the layer lies above it and marks them too.
    EXPECT_EQ(below, 2);
    ASSERT_EQ(layer->getChildrenCount(), 1u);
    const Node* mark = layer->getChildren()[0].get();
    EXPECT_EQ(mark->getPosition(), Vec2(30, 40));
    frames(4);
    // Eight frames after the first tap but four after the second, so the time counts from the
    // latest touch.
    EXPECT_TRUE(mark->isVisible()) << "the second touch began anew";
    frames(4);
    EXPECT_FALSE(mark->isVisible());
    Finger().tap({50, 60});
    EXPECT_TRUE(mark->isVisible());
    frames();
    EXPECT_TRUE(mark->isVisible());
}

}  // namespace

#pragma once

#include <gtest/gtest.h>

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

// A test of logic: an empty scene runs without a window, and frames are stepped by hand.
class LiveScene : public testing::Test {
protected:
    LiveScene() {
        engine::Director::get().runScene(scene.get());
        frames();
    }
    // While the test's own members are still there.
    void TearDown() override { engine::Director::get().shutDown(); }

    // Steps of 1/60 s.
    static void frames(int count = 1) {
        for (int i = 0; i < count; ++i) engine::Director::get().step(1 / 60.0f);
    }

    engine::RefPtr<engine::Scene> scene = engine::Scene::create();
};

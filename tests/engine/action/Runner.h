#pragma once

#include <gtest/gtest.h>

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

// A test with a node in the running scene, and frames stepped by hand. No window.
class ActionTest : public testing::Test {
protected:
    ActionTest() : scene(engine::Scene::create()), node(engine::Node::create()) {
        scene->addChild(node.get());
        engine::Director::get().runScene(scene.get());
        frames();
    }
    ~ActionTest() override { engine::Director::get().shutDown(); }

    void frames(int count = 1) {
        for (int i = 0; i < count; ++i) engine::Director::get().step(1 / 60.0f);
    }
    // The first step applies time 0, so the end of an action comes one frame later.
    void seconds(float seconds) { frames(static_cast<int>(seconds * 60 + 0.5f) + 1); }

    engine::RefPtr<engine::Scene> scene;
    engine::RefPtr<engine::Node> node;
};

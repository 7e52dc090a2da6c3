#pragma once

#include "tests/support/LiveScene.h"

// A test with a node in the running scene, and frames stepped by hand. No window.
class ActionTest : public LiveScene {
protected:
    ActionTest() { scene->addChild(node.get()); }

    // The first step applies time 0, so the end of an action comes one frame later.
    void seconds(float seconds) { frames(static_cast<int>(seconds * 60 + 0.5f) + 1); }

    engine::RefPtr<engine::Node> node = engine::Node::create();
};

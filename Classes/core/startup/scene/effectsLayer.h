#pragma once

#include "core/EngineNames.h"
#include "engine/scene/Layer.h"

namespace cc {
class Spine;
}

// Marks where the player touches. The touches go on to whatever lies below.
class effectsLayer : public Layer {
public:
    // For its place in a scene.
    static constexpr int kAboveAll = 100000;

    static effectsLayer* create();
    bool init() override;

    bool onTouchBegan(Touch* touch, Event* event) override;

private:
    void creatEffcetLayer();

    cc::Spine* mark_ = nullptr;  // a child, made for the first touch
};

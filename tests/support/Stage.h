#pragma once

#include <gtest/gtest.h>

#include "engine/draw/Image.h"
#include "engine/draw/View.h"
#include "engine/scene/Scene.h"

// A test with a window, without a display: an empty scene runs, frames are stepped by hand, and
// what was drawn can be read.
class Stage : public testing::Test {
protected:
    // A window of `pixels` that shows 480 x 854 design units.
    explicit Stage(engine::Size pixels = {480, 854});
    ~Stage() override;

    // Steps of 1/60 s.
    void frames(int count = 1);
    // The last frame, the top row first.
    engine::Image picture() const;
    // What the last frame shows at a point in world coordinates.
    engine::Color4B pixel(float x, float y) const;

    void setWindowSize(engine::Size pixels);

    engine::View view;
    engine::RefPtr<engine::Scene> scene;
};

// How two colours compare when blending and scaling have rounded.
testing::AssertionResult isNear(engine::Color4B actual, engine::Color4B expected,
                                int tolerance = 2);

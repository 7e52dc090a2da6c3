#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/draw/Image.h"
#include "engine/draw/View.h"
#include "engine/scene/Scene.h"

// A test with a window, without a display: an empty scene runs, frames are stepped by hand, and
// what was drawn can be read.
class Stage : public testing::Test {
protected:
    // A window of `pixels` that shows 480 x 854 design units.
    explicit Stage(engine::Size pixels = {480, 854});
    // While the test's own members are still there.
    void TearDown() override;

    // Steps of 1/60 s.
    void frames(int count = 1);
    // The last frame, the top row first.
    engine::Image picture() const;
    // What the last frame shows at a point in world coordinates.
    engine::Color4B pixel(float x, float y) const;
    // An area in rough: for each cell the letter of its middle, r, g, b, w(hite) or a dot for dark.
    // Rows from above, separated by spaces.
    std::string sketch(const engine::Rect& area, int columns, int rows) const;

    void setWindowSize(engine::Size pixels);
    // As a phone does it when it needs the memory; `meanwhile` runs without a window.
    void loseGLContext(const std::function<void()>& meanwhile = [] {});

    engine::View view;
    engine::RefPtr<engine::Scene> scene;

private:
    engine::Color4B pixelIn(const engine::Image& image, float x, float y) const;
};

constexpr engine::Color4B kRed(255, 0, 0, 255), kGreen(0, 255, 0, 255), kBlue(0, 0, 255, 255),
    kWhite(255, 255, 255, 255), kBlack(0, 0, 0, 255), kClear(0, 0, 0, 0);

engine::Image plainPicture(engine::Color4B color, int width, int height);
// Four equal parts: red and green above, blue and white below.
engine::Image fourColours(int width, int height);

// How two colours compare when blending and scaling have rounded.
testing::AssertionResult isNear(engine::Color4B actual, engine::Color4B expected,
                                int tolerance = 2);

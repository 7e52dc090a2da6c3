/*
 * Checks how a View fits a design size into a frame of pixels: the scale a policy gives, the area
 * it reports, the place of its viewport and the conversion of points. A case builds a View with a
 * frame, sets the design resolution and reads the results back. Sizes and rectangles are compared
 * exactly, so a change in rounding shows here.
 */
#include <gtest/gtest.h>

#include "engine/draw/View.h"

using namespace engine;

namespace {

TEST(View, FitsTheDesignIntoTheFrame) {
    constexpr auto kShowAll = ResolutionPolicy::ShowAll, kFixedWidth = ResolutionPolicy::FixedWidth;
    // In the last row the smaller ratio counts, 2048 / 854 = 2.3981 and not 1536 / 480 = 3.2. The
    // width of 1151.1 is rounded up to 1152, and half of the 384 pixels left over makes the 192 on
    // the left.
    const struct {
        Size frame;
        ResolutionPolicy policy;
        float scale;
        Size reported;
        Rect viewport;
    } kRows[] = {
        {{480, 854}, kShowAll, 1, {480, 854}, {0, 0, 480, 854}},
        {{1080, 1920}, kShowAll, 2.2482f, {480, 854}, {0, 0, 1080, 1920}},
        {{1080, 2340}, kFixedWidth, 2.25f, {480, 1040}, {0, 0, 1080, 2340}},
        {{1536, 2048}, kShowAll, 2.3981f, {480, 854}, {192, 0, 1152, 2048}},
    };
    for (const auto& row : kRows) {
        View view("", row.frame);
        EXPECT_EQ(view.getDesignResolution(), row.frame);
        view.setDesignResolution({480, 854}, row.policy);
        EXPECT_NEAR(view.getScale(), row.scale, 1e-4f);
        EXPECT_EQ(view.getDesignResolution(), row.reported);
        EXPECT_EQ(view.getViewport(), Rect({}, row.reported));
        EXPECT_EQ(view.getViewportInPixels(), row.viewport);
    }
}

TEST(View, LeavesNoDarkLineAtTheEdgesOfATallFrame) {
    for (const Size frame : {Size(485, 864), Size(628, 1118), Size(944, 1680), Size(1170, 2532)}) {
        View view("", frame);
        view.setDesignResolution({480, 854}, ResolutionPolicy::FixedWidth);
        EXPECT_EQ(view.getViewportInPixels(), Rect({}, frame));
    }
}

TEST(View, ShowsTheSameAreaInAnotherFrame) {
    View view("", {1080, 2340});
    view.setDesignResolution({480, 854}, ResolutionPolicy::FixedWidth);
    // Now the height decides: 520 / 1040 = 0.5 gives a width of 240, which starts at (1366 - 240)
    // / 2 = 563.
    view.setFrameSize({1366, 520});  // maximised
    EXPECT_EQ(view.getDesignResolution(), Size(480, 1040));
    EXPECT_EQ(view.getViewportInPixels(), Rect(563, 0, 240, 520));
    view.setFrameSize({0, 0});  // minimised
    EXPECT_EQ(view.getFrameSize(), Size(1366, 520));
}

TEST(View, ConvertsBetweenPixelsAndDesignUnits) {
    View tall("", {1080, 2340});
    tall.setDesignResolution({480, 854}, ResolutionPolicy::FixedWidth);
    EXPECT_EQ(tall.frameToView({540, 585}), Vec2(240, 260));
    // World y counts from the bottom: 1040 - 260 = 780.
    EXPECT_EQ(tall.viewToWorld({240, 260}), Vec2(240, 780));

    // The scale is 2 here, so a bar of (1160 - 960) / 2 = 100 pixels lies on either side.
    View wide("", {1160, 1708});
    wide.setDesignResolution({480, 854}, ResolutionPolicy::ShowAll);
    EXPECT_EQ(wide.frameToView({100, 0}), Vec2(0, 0));
    EXPECT_EQ(wide.viewToFrame({480, 854}), Vec2(1060, 1708));
}

}  // namespace

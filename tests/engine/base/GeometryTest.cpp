#include <gtest/gtest.h>

#include "engine/base/Geometry.h"

using namespace engine;

namespace {

TEST(Geometry, EdgesBelongToRectangles) {
    const Rect rect(10, 20, 30, 40);
    for (Vec2 inside : {Vec2(10, 20), Vec2(40, 60), Vec2(10, 60)}) {
        EXPECT_TRUE(rect.contains(inside));
    }
    for (Vec2 outside : {Vec2(9.9f, 30), Vec2(40.1f, 30), Vec2(20, 60.1f)}) {
        EXPECT_FALSE(rect.contains(outside));
    }
}

// All boxes of this flat world touch in z; none would ever overlap otherwise.
TEST(Geometry, BoxesThatTouchOverlap) {
    const AABB box({0, 0, 0}, {10, 10, 0});
    EXPECT_TRUE(box.intersects({{5, 5, 0}, {15, 15, 0}}));
    EXPECT_TRUE(box.intersects({{10, 0, 0}, {20, 10, 0}}));
    EXPECT_FALSE(box.intersects({{10.1f, 0, 0}, {20, 10, 0}}));
}

}  // namespace

/*
 * Checks filled and outlined shapes by sketches of 6 x 6 cells, 10 units each with the top row
 * first, and the blending by single pixels.
 */
#include "engine/draw/DrawNode.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

struct DrawNodeTest : Stage {
    DrawNodeTest() : node(DrawNode::create()) { scene->addChild(node); }
    std::string look() {
        frames();
        return sketch({0, 0, 60, 60}, 6, 6);
    }
    DrawNode* node;
};

TEST_F(DrawNodeTest, DrawsShapesOverEachOtherUntilTheyAreCleared) {
    node->setLineWidth(10);
    node->drawRect({55, 5}, {5, 55}, {0, 1, 0, 1});
    node->drawSolidRect({30, 30}, {50, 50}, {0, 0, 1, 1});
    node->drawSolidCircle({20, 20}, 10, {1, 0, 0, 1});
    EXPECT_EQ(look(), "gggggg g..bbg g..bbg grr..g grr..g gggggg");
    node->clear();
    node->drawSolidRect({0, 0}, {10, 10}, {1, 1, 1, 1});
    EXPECT_EQ(look(), "...... ...... ...... ...... ...... w.....");
}

TEST_F(DrawNodeTest, FillsOutlinesThatBendInwardsWhicheverWayTheyRun) {
    std::vector<Vec2> outline = {{0, 0},   {60, 0},  {60, 60}, {40, 60},
                                 {40, 20}, {20, 20}, {20, 60}, {0, 60}};
    const std::string cup = "rr..rr rr..rr rr..rr rr..rr rrrrrr rrrrrr";
    node->drawSolidPolygon(outline, {1, 0, 0, 1});
    EXPECT_EQ(look(), cup);
    node->clear();
    // The list runs counterclockwise at first; reversed, it must fill the same cup.
    std::reverse(outline.begin(), outline.end());
    node->drawSolidPolygon(outline, {1, 0, 0, 1});
    EXPECT_EQ(look(), cup);
}

TEST_F(DrawNodeTest, FadesWithItsNode) {
    node->drawSolidRect({0, 0}, {20, 20}, {1, 0.5f, 0, 0.5f});
    frames();
    EXPECT_TRUE(isNear(pixel(10, 10), {128, 64, 0, 255}));
    node->setOpacity(128);
    frames();
    // 128 of 255 halves the alpha of 0.5 again: 255 x 0.25 is about 64.
    EXPECT_TRUE(isNear(pixel(10, 10), {64, 32, 0, 255}));
}

}  // namespace

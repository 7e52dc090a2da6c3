/*
 * Draws coloured rectangles through the engine and reads single pixels back to check their size,
 * scaling and draw order. The tests hang layers or plain nodes under the fixture's scene, call
 * frames() and then compare; a later change to a node is looked at after another frames(). Probes
 * near an edge stand one point inside or outside it.
 */
#include "engine/scene/ColorLayer.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

constexpr Color4B kBlack(0, 0, 0, 255), kRed(255, 0, 0, 255), kBlue(0, 0, 255, 255);

class ColorLayerTest : public Stage {};

TEST_F(ColorLayerTest, CoversTheWindowUnlessASizeIsGiven) {
    // Red at alpha 128 over black gives 255 * 128 / 255 = 128.
    scene->addChild(ColorLayer::create(Color4B(255, 0, 0, 128)));
    ColorLayer* small = ColorLayer::create(kBlue, {20, 10});
    small->setAnchorPoint({1, 1});
    // The layer fills 100 to 120 across and 100 to 110 up, so (119, 109) is inside and (121, 101)
    // is not.
    small->setPosition(100, 100);
    scene->addChild(small);
    frames();
    for (Vec2 corner : {Vec2(1, 1), Vec2(479, 853)}) {
        EXPECT_TRUE(isNear(pixel(corner.x, corner.y), {128, 0, 0, 255}));
    }
    EXPECT_EQ(pixel(101, 101), kBlue);  // its corner lies there, whatever its anchor
    EXPECT_EQ(pixel(119, 109), kBlue);
    EXPECT_NE(pixel(121, 101), kBlue);
}

TEST_F(ColorLayerTest, IsScaledAboutItsCentre) {
    ColorLayer* layer = ColorLayer::create(kRed, {2, 2});
    layer->setPosition(239, 426);
    scene->addChild(layer);
    // The centre (240, 427) stays, and 2 * 10 = 20 points span 230 to 250 and 417 to 437.
    layer->setScale(10);
    frames();
    EXPECT_EQ(pixel(231, 418), kRed);
    EXPECT_EQ(pixel(249, 436), kRed);
    EXPECT_EQ(pixel(251, 427), kBlack);
    layer->setScale(10000);
    frames();
    EXPECT_EQ(pixel(1, 1), kRed);
    EXPECT_EQ(pixel(479, 853), kRed);
}

// How the tree decides what lies on top, seen in the picture.
TEST_F(ColorLayerTest, AGlobalZHoldsForTheWholeSubtree) {
    Node* button = Node::create();
    scene->addChild(button);
    Node* inner = Node::create();
    button->addChild(inner);
    inner->addChild(ColorLayer::create(kRed));
    scene->addChild(ColorLayer::create(kBlue), 5);
    frames();
    EXPECT_EQ(pixel(10, 10), kBlue);
    // Set on the grandparent, this still lifts the red layer over the blue one's local 5.
    button->setGlobalZOrder(1000);
    frames();
    EXPECT_EQ(pixel(10, 10), kRed);
    button->setGlobalZOrder(-1);
    frames();
    EXPECT_EQ(pixel(10, 10), kBlue);
}

TEST_F(ColorLayerTest, ChildrenBelowZeroLieUnderTheirParent) {
    ColorLayer* parent = ColorLayer::create(kRed);
    scene->addChild(parent);
    Node* child = ColorLayer::create(kBlue);
    parent->addChild(child, -1);
    frames();
    EXPECT_EQ(pixel(10, 10), kRed);
    child->setLocalZOrder(0);
    frames();
    EXPECT_EQ(pixel(10, 10), kBlue);
    // With this mask the child drops out of the picture, and the parent's red shows again.
    child->setCameraMask(2);
    frames();
    EXPECT_EQ(pixel(10, 10), kRed);
}

}  // namespace

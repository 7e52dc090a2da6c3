/*
 * Checks the arithmetic of single nodes and small trees without a scene, a window or frames. The
 * first tests send points through convertToWorldSpace and back and compare them with places worked
 * out by hand. The others look at how the setters of the position reach one virtual method, and
 * how opacity and colour pass from parent to child. Getters are asked right after a setter, so a
 * changed parent has to show in its descendants at once.
 */
#include <gmock/gmock.h>

#include "engine/scene/Node.h"

using namespace engine;

namespace {

MATCHER_P2(IsAt, x, y, "") {
    // Sines and cosines of right angles are not exact in floats, so a small difference is allowed.
    return std::abs(arg.x - x) < 0.001f && std::abs(arg.y - y) < 0.001f;
}

// Where the points (10, 0) and (0, 10) of a node at (100, 100) come to lie.
TEST(NodePlace, TurnsScalesAndSkewsAboutItsAnchor) {
    // Positive angles turn clockwise with y pointing up: 90 degrees take (10, 0) to (0, -10),
    // which lies at (100, 90). Scaling comes before turning: with a scale of 2 in x the same point
    // goes to (20, 0), then to (0, -20), and lies at (100, 80).
    const struct {
        const char* what;
        std::function<void(Node&)> change;
        Vec2 right, up;
    } kRows[] = {
        {"nothing", [](Node&) {}, {110, 100}, {100, 110}},
        {"a clockwise turn", [](Node& n) { n.setRotation(90); }, {100, 90}, {110, 100}},
        {"more than a full turn", [](Node& n) { n.setRotation(450); }, {100, 90}, {110, 100}},
        {"upside down", [](Node& n) { n.setRotationSkewX(180); }, {110, 100}, {100, 90}},
        {"scales", [](Node& n) { n.setScale(2, -1); }, {120, 100}, {100, 90}},
        {"scale, then turn",
         [](Node& n) { n.setScaleX(2), n.setRotation(90); },
         {100, 80},
         {110, 100}},
        {"skew", [](Node& n) { n.setSkewX(45); }, {110, 100}, {110, 110}},
        {"about x",
         [](Node& n) {
             // Seen from the front, the height shrinks to 10 * cos 60 = 5.
             n.setRotation3D({60, 0, 0});
         },
         {110, 100},
         {100, 105}},
        {"about y",
         [](Node& n) {
             // Half a turn about the upright axis mirrors x and leaves y alone.
             n.setRotation3D({0, 180, 0});
         },
         {90, 100},
         {100, 110}},
        {"anchor",
         [](Node& n) {
             // The anchor is (20, 40) in a node of 40 by 40 and lies on the position. (10, 0) is
             // (-10, -40) away from it and so lands at (90, 60).
             n.setAnchorPoint({0.5f, 1});
         },
         {90, 60},
         {80, 70}},
        {"anchor, turned half",
         [](Node& n) {
             // The same offset with both signs turned, (10, 40), gives (110, 140).
             n.setAnchorPoint({0.5f, 1}), n.setRotation(180);
         },
         {110, 140},
         {120, 130}},
        {"corner at the position",
         [](Node& n) {
             n.setAnchorPoint({0.5f, 0.5f});
             // The unscaled corner goes to (100, 100) and the anchor to (120, 120), and scaling is
             // still about the anchor. (10, 0) lies (-10, -20) from it, doubled (-20, -40), and so
             // lands at (100, 80).
             n.setIgnoreAnchorPointForPosition(true);
             n.setScale(2);
         },
         {100, 80},
         {80, 100}},
    };
    for (const auto& row : kRows) {
        const auto node = RefPtr<Node>::adopt(new Node);
        node->setContentSize({40, 40});
        node->setPosition(100, 100);
        row.change(*node);
        EXPECT_THAT(node->convertToWorldSpace({10, 0}), IsAt(row.right.x, row.right.y)) << row.what;
        EXPECT_THAT(node->convertToWorldSpace({0, 10}), IsAt(row.up.x, row.up.y)) << row.what;
    }
}

TEST(NodePlace, ConvertsThroughAllParentsOutsideAScene) {
    const auto top = RefPtr<Node>::adopt(new Node), middle = RefPtr<Node>::adopt(new Node),
               node = RefPtr<Node>::adopt(new Node);
    top->addChild(middle.get());
    middle->addChild(node.get());
    top->setPosition(100, 0);
    top->setRotation(90);
    middle->setScale(2);
    node->setPosition(10, 5);
    node->setContentSize({10, 10});
    node->setAnchorPoint({0.5f, 0.5f});

    // The anchor moves the node's corner by (-5, -5) to (5, 0), the scale makes that (10, 0), the
    // turn (0, -10) and the top's position (100, -10).
    EXPECT_THAT(node->convertToWorldSpace({}), IsAt(100, -10));
    EXPECT_THAT(node->convertToNodeSpace({110, -20}), IsAt(5, 5));

    middle->setPosition(0, 7);  // a list that scrolls
    // The 7 is added after the middle's scale and before the top's turn, which makes (10, 7) into
    // (7, -10). A place remembered from the check above would be wrong here.
    EXPECT_THAT(node->convertToWorldSpace({}), IsAt(107, -10));
    // The box is in the parent's space, so neither the scale nor the turn above the node counts;
    // getRotation likewise gives the node's own angle.
    EXPECT_EQ(node->getBoundingBox(), Rect(5, 0, 10, 10));
    EXPECT_EQ(node->getRotation(), 0);
    EXPECT_EQ(top->getRotation(), 90);
}

// Bullets, backdrop and trails hang on these two.
TEST(NodePlace, EverySetterOfThePositionPassesTheVirtualOne) {
    struct Counting : Node {
        // An override hides the other overloads of its name; the using line below brings back the
        // one with two numbers.
        void setPosition(Vec2 position) override {
            ++count;
            Node::setPosition(position);
        }
        using Node::setPosition;
        int count = 0;
    };
    const auto node = RefPtr<Counting>::adopt(new Counting);
    node->setPosition(1, 2);
    node->setPositionX(3);
    node->setPositionY(4);
    node->setPosition3D({3, 4, 5});
    // One for each call above: a setter that wrote the position directly would be missed, and one
    // that went through twice would count double.
    EXPECT_EQ(node->count, 4);
    EXPECT_EQ(node->getPosition(), Vec2(3, 4));
    EXPECT_EQ(node->getPositionZ(), 5);
}

TEST(NodeColour, ChildrenTakeAShareOnlyWhileTheSwitchIsOn) {
    const auto parent = RefPtr<Node>::adopt(new Node), child = RefPtr<Node>::adopt(new Node);
    parent->addChild(child.get());
    parent->setOpacity(128);
    parent->setColor({128, 255, 0});
    child->setOpacity(128);
    child->setColor({128, 10, 255});
    EXPECT_EQ(child->getDisplayedOpacity(), 128);
    EXPECT_EQ(child->getDisplayedColor(), Color3B(128, 10, 255));

    parent->setCascadeOpacityEnabled(true);
    parent->setCascadeColorEnabled(true);
    // Shares are multiplied: 128 * 128 / 255 = 64, and for the colour below red 64, green 10 * 255
    // / 255 = 10 and blue 0.
    EXPECT_EQ(child->getDisplayedOpacity(), 64);
    EXPECT_EQ(child->getDisplayedColor(), Color3B(64, 10, 0));

    parent->setOpacity(255);
    EXPECT_EQ(child->getDisplayedOpacity(), 128);
    parent->setOpacity(0);
    const auto late = RefPtr<Node>::adopt(new Node);
    parent->addChild(late.get());
    // A child added later takes its share on joining, while its own opacity stays 255.
    EXPECT_EQ(late->getDisplayedOpacity(), 0);
    EXPECT_EQ(late->getOpacity(), 255);

    parent->setCascadeOpacityEnabled(false);
    // The child's own value was never overwritten, so it is back once the switch is off.
    EXPECT_EQ(child->getDisplayedOpacity(), 128);
}

}  // namespace

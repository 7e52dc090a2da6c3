
/*
 * Writes layout texts into a temporary folder, builds nodes from them and checks the result by
 * name, by property, by pixel and by touch. The pictures that the layouts mention are plain
 * colours put into the frame cache beforehand, so a pixel tells which element lies there. The last
 * case feeds in damaged texts and tells those that still give a node from those that give none.
 */
#include "engine/base/Log.h"
#include "engine/layout/Layout.h"
#include "engine/layout/Timeline.h"
#include "engine/text/Label.h"
#include "engine/widget/Button.h"
#include "engine/widget/ScrollView.h"
#include "tests/support/Finger.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

using namespace engine;

namespace {

class LayoutTest : public Stage {
protected:
    LayoutTest() {
        // Layouts refer to pictures by the names registered here. At 40 by 20 units a picture is
        // smaller than some elements, so stretching can be seen.
        for (const auto& [name, color] : {std::pair("red", kRed), {"green", kGreen}}) {
            Texture* texture = Texture::create(plainPicture(color, 40, 20));
            SpriteFrameCache::get().addSpriteFrame(SpriteFrame::create(texture, {0, 0, 40, 20}),
                                                   name);
        }
    }

    // Writes to the same file each time. The case of a layout that holds itself relies on this
    // name, as it has to mention its own path.
    Node* build(const std::string& text) { return createLayout(folder.write("layout.csb", text)); }

    TempFolder folder;
};

TEST_F(LayoutTest, BuildsEveryKindOfElement) {
    Node* root = build(R"({"root": {"type": "node", "size": [480, 854], "children": [
        {"type": "panel", "name": "Panel_bg", "color": "#0000ff", "size": [480, 854], "z": -1},
        {"type": "sprite", "name": "Mark", "picture": "red", "position": [100, 700],
         "anchor": [0, 0], "scale": [2, 1], "rotation": 0, "opacity": 255},
        {"type": "node", "name": "Holder", "position": [100, 500], "color": "#00ff00", "children": [
            {"type": "label", "name": "Number", "text": "12", "fontSize": 40, "size": [200, 60]},
            {"type": "button", "name": "Press", "normal": "green", "size": [60, 60]}]},
        {"type": "scroll", "name": "Items", "size": [100, 50], "innerSize": [100, 300],
         "visible": false, "children": [{"type": "button", "name": "Item", "normal": "red"}]}
    ]}})");
    ASSERT_TRUE(root);
    scene->addChild(root);
    frames();

    EXPECT_EQ(pixel(10, 10), kBlue);
    // The mark starts at x = 100 and is 40 * 2 = 80 wide, so it ends at 180: red at 178, and the
    // panel behind it at 182.
    EXPECT_EQ(pixel(178, 718), kRed);
    EXPECT_EQ(pixel(182, 718), kBlue);
    // The picture alone would reach from the button's centre (100, 500) to (120, 510). Green at
    // (125, 525) shows that it fills the 60 by 60 of the layout.
    EXPECT_EQ(pixel(125, 525), kGreen);

    Node* holder = root->getChildByName("Holder");
    auto* number = dynamic_cast<Label*>(holder->getChildByName("Number"));
    ASSERT_TRUE(number);
    EXPECT_EQ(number->getString(), "12");
    EXPECT_EQ(number->getContentSize(), Size(200, 60));
    // The label has no colour of its own in the layout; it shows that of its parent.
    EXPECT_EQ(number->getDisplayedColor(), Color3B(0, 255, 0));

    int taps = 0;
    auto* button = dynamic_cast<Button*>(holder->getChildByName("Press"));
    ASSERT_TRUE(button);
    button->setTouchHandler(
        [&](Widget*, Widget::TouchEvent event) { taps += event == Widget::TouchEvent::Ended; });
    Finger().tap({75, 475});
    EXPECT_EQ(taps, 1);

    auto* items = dynamic_cast<ScrollView*>(root->getChildByName("Items"));
    ASSERT_TRUE(items);
    EXPECT_FALSE(items->isVisible());
    EXPECT_EQ(items->getInnerContainerSize(), Size(100, 300));
    // Elements inside a scroll view are found through the view itself, although they lie in its
    // inner container.
    EXPECT_TRUE(items->getChildByName("Item"));
}

// So the game loads a timeline from the embedded file and runs it on the node that it finds.
TEST_F(LayoutTest, TheRootOfAnEmbeddedLayoutStandsThereItself) {
    const std::string inner = folder.write("inner.csb", R"({
        "root": {"type": "node", "name": "own", "rotation": 30, "children": [
            {"type": "sprite", "name": "Ring", "picture": "red"}]},
        "timeline": {"end": 60, "tracks": [
            {"node": "Ring", "key": "rotation", "frames": [[0, 10], [60, 370]]}]}})");
    Node* root = build(R"({"root": {"type": "node", "children": [
        {"type": "layout", "name": "Loading", "file": ")" +
                       inner + R"(", "position": [7, 8], "scale": 0.5}]}})");
    ASSERT_TRUE(root);
    Node* embedded = root->getChildByName("Loading");
    ASSERT_TRUE(embedded);
    // What the embedding element states, its name, position and scale, wins over the embedded
    // root. The rotation of 30 is stated by the root alone and stays.
    EXPECT_EQ(embedded->getPosition(), Vec2(7, 8));
    EXPECT_EQ(embedded->getScaleY(), 0.5f);
    EXPECT_EQ(embedded->getRotation(), 30);

    Node* ring = embedded->getChildByName("Ring");
    ASSERT_TRUE(ring);
    // Building a layout does not start the timeline in its file; the caller has to run it.
    EXPECT_EQ(embedded->getNumberOfRunningActions(), 0u);
    auto* timeline = Timeline::create(inner);
    embedded->runAction(timeline);
    timeline->playAll(true);
    // No frame has passed: playing shows the first pose at once.
    EXPECT_EQ(ring->getRotation(), 10);
}

TEST_F(LayoutTest, DamagedFilesGiveNoNodeAndALine) {
    const std::string self = folder.file("layout.csb");
    const struct {
        const char* what;
        std::string text;
        // False where there is no usable root. With a usable root, faults further in cost a log
        // line but still give a node.
        bool gives;
    } cases[] = {
        {"empty", "", false},
        {"cut off", R"({"root": {"type": "node")", false},
        {"without a root", R"({"root": []})", false},
        {"of an unknown type", R"({"root": {"type": "hologram"}})", true},
        {"with a missing picture", R"({"root": {"type": "sprite", "picture": "x.png"}})", true},
        {"holding itself",
         R"({"root": {"type": "node", "children": [{"type": "layout", "file": ")" + self + "\"}]}}",
         true},
        {"with wrong kinds of values",
         R"({"root": {"type": "node", "position": "far", "scale": [], "opacity": 900,
             "children": [3, null, "x", {"type": "scroll", "innerSize": -5}]}})",
         true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // A capture for each case, so that the lines of one damaged text cannot cover up the
        // silence of another.
        LogCapture log;
        // For the layout that holds itself, coming back from this call at all is part of the
        // check.
        EXPECT_EQ(bool(build(c.text)), c.gives);
        EXPECT_GE(log.lines().size(), 1u);
    }
    EXPECT_FALSE(createLayout("no/such.csb"));
    EXPECT_FALSE(Timeline::create("no/such.csb"));
}

}  // namespace

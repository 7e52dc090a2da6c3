/*
 * Checks what the skeleton node adds around the drawing of a skeleton: nodes hung into slots, the
 * clipping of those nodes, stencils made from outlines, and a warning about tracks that disturb
 * each other. The fixture builds one skeleton whose slots all sit on the bone "arm", and the tests
 * read small squares of the stage back as colours. The last test puts a skeleton of its own in its
 * place.
 */
#include "engine/base/Log.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Texture.h"
#include "engine/skeleton/Atlas.h"
#include "tests/support/Skeletons.h"
#include "tests/support/Stage.h"
#include "zokCore/component/baseAniplayer/ClippingNode.h"
#include "zokCore/component/baseAniplayer/SkeletonAnimation.h"

using namespace cc;

namespace {

// 20 x 20 around its own origin, the same size as the area that around() looks at.
engine::DrawNode* square(Color4B color) {
    auto* node = engine::DrawNode::create();
    node->drawSolidRect({-10, -10}, {10, 10}, Color4F(color));
    return node;
}

class SkeletonAnimationTest : public Stage {
protected:
    // A slot "a" without a picture, the slot "mask" that clips "b" and "c" to the left half, and
    // "d" with a blue picture of 20 x 20. The bone "arm" is at (100, 0) and stands up.
    SkeletonAnimationTest() {
        engine::TextureCache::get().addImage(plainPicture(kBlue, 2, 2), "blue.png");
        // The picture has 2 x 2 pixels and is stretched by the attachment to 20 x 20.
        const auto* atlas = engine::skeleton::Atlas::createFromText(
            "blue.png\nsize: 2,2\nfilter: Nearest,Nearest\nblue\n  xy: 0, 0\n  size: 2, 2\n", "");
        node = SkeletonAnimation::createWithData(readSkeleton(R"({
            "bones": [{"name": "root"}, {"name": "arm", "parent": "root", "x": 100, "rotation": 90}],
            "slots": [{"name": "a", "bone": "arm", "color": "ff0000ff"},
                      {"name": "mask", "bone": "arm", "attachment": "half"},
                      {"name": "b", "bone": "arm"}, {"name": "c", "bone": "arm"},
                      {"name": "d", "bone": "arm", "attachment": "blue"}],
            "skins": {"default": {
                "mask": {"half": {"type": "clipping", "end": "c", "vertexCount": 4,
                                  "vertices": [-40, 0, 40, 0, 40, 20, -40, 20]}},
                "d": {"blue": {"width": 20, "height": 20}}}}})",
                                                              atlas));
        // The bone is therefore at (300, 300) on the stage. As it is turned by 90 degrees, x in a
        // slot goes up on the screen and y goes to the left.
        node->setPosition(200, 300);
        scene->addChild(node.get());
    }
    std::string around(Vec2 place) const {
        return sketch(Rect(place - Vec2(10, 10), Size(20, 20)), 2, 2);
    }

    RefPtr<SkeletonAnimation> node;
};

TEST_F(SkeletonAnimationTest, NodesInSlotsFollowTheBoneBetweenThePictures) {
    auto* child = square(kWhite);
    // 50 along the bone is 50 upwards, hence (300, 350).
    child->setPosition(50, 0);
    node->getSlotNode("a")->addChild(child);
    frames();
    EXPECT_EQ(around({300, 350}), "ww ww");
    // The slot's own colour, red, reaches the white square only from here on.
    node->getSlotNode("a")->setCascadeColorEnabled(true);
    frames();
    EXPECT_EQ(around({300, 350}), "rr rr");

    // Now it lies where "d" draws its picture. Slot "a" comes earlier in the order, so the blue
    // picture covers it, while a node in "d" itself lies above that picture.
    child->setPosition(0, 0);
    frames();
    EXPECT_EQ(around({300, 300}), "bb bb");
    node->getSlotNode("d")->addChild(square(kGreen));
    frames();
    EXPECT_EQ(around({300, 300}), "gg gg");
}

TEST_F(SkeletonAnimationTest, AClippingAttachmentCutsThemUnlessSwitchedOff) {
    auto* child = square(kGreen);
    child->setPosition(20, 0);  // above the picture of "d"
    node->getSlotNode("b")->addChild(child);
    frames();
    // The mask spans -40 to 40 along the bone and 0 to 20 across it. On the stage that is x from
    // 280 to 300, so of a square from 290 to 310 only the left half is left.
    EXPECT_EQ(around({300, 320}), "g. g.");
    // Slots count from 0 in the order of the skeleton, so 2 is "b".
    node->getClipNode(2)->stencilEnabled = false;
    frames();
    EXPECT_EQ(around({300, 320}), "gg gg");
}

TEST_F(SkeletonAnimationTest, AStencilHasTheShapeOfItsOutline) {
    // The outline is the lower left quarter of the square, and only that may be seen.
    auto* clip = ClippingNode::create(
        SkeletonAnimation::createStencil({{-10, -10}, {0, -10}, {0, 0}, {-10, 0}}));
    clip->setPosition(100, 100);
    clip->addChild(square(kGreen));
    scene->addChild(clip);
    frames();
    EXPECT_EQ(around({100, 100}), ".. g.");
}

TEST_F(SkeletonAnimationTest, WarnsWhenTracksChangeTheSameSlots) {
    // Makes an animation's part that changes the colour of one slot, which is enough for a track
    // to lay claim to it.
    const auto fade = [](const std::string& slot) {
        return R"("slots": {")" + slot + R"(": {"color": [{"color": "ffffffff"}]}})";
    };
    node = SkeletonAnimation::createWithData(readSkeleton(
        smallSkeleton("\"low\": {" + fade("b") + "}, \"high\": {" + fade("c") + "}", "abc")));
    const engine::LogCapture log;
    node->setAnimation(0, "low", true);
    node->setAnimation(1, "high", true);
    node->checkTrackIndex(1, "figure");
    // "low" changes "b" and "high" changes "c", so the two tracks do not meet.
    EXPECT_EQ(log.count("Spine:"), 0);
    // Both tracks now change "b". The one warning names the track and the label passed in.
    node->setAnimation(1, "low", true);
    node->checkTrackIndex(1, "figure");
    EXPECT_EQ(log.count("Spine:1:figure"), 1);
}

}  // namespace

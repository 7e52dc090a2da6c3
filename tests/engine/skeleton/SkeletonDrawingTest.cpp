/*
 * Shows small skeletons on a stage and compares what appears on the screen. Most tests build JSON
 * from strings, with helpers such as slots and square, and hand it to show, which puts the node at
 * (100, 200) and runs frames. The result is read back either as letters, one for each cell from
 * the top row down, or as single pixels where exact blending matters. Pictures come from a page of
 * four pixels that the fixture puts into the texture cache before each test, so its atlas needs no
 * files.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/service/Files.h"
#include "engine/skeleton/Atlas.h"
#include "tests/support/Skeletons.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

using namespace engine;
using namespace engine::skeleton;

namespace {

// A picture from letters: red, green, blue, white or a dot for nothing.
Image drawn(const std::vector<std::string>& rows) {
    // The first row alone sets the width, so there must be at least one row and all must be
    // equally long.
    Image image = plainPicture(kClear, int(rows[0].size()), int(rows.size()));
    // Pixels here are either opaque or zero in all four channels, so multiplying by alpha would
    // change nothing.
    image.premultiplied = true;
    uint8_t* pixel = image.pixels.data();
    for (const std::string& row : rows) {
        for (char letter : row) {
            // A letter without a colour of its own gives opaque black; only the dot is clear.
            const bool white = letter == 'w';
            *pixel++ = letter == 'r' || white ? 255 : 0;
            *pixel++ = letter == 'g' || white ? 255 : 0;
            *pixel++ = letter == 'b' || white ? 255 : 0;
            *pixel++ = letter == '.' ? 0 : 255;
        }
    }
    return image;
}

class SkeletonDrawingTest : public Stage {
protected:
    // Has to run before an atlas is made from colours(), which finds the page by this name.
    SkeletonDrawingTest() { TextureCache::get().addImage(drawn({"rg", "bw"}), "colours.png"); }

    // Pictures of one colour, and all four.
    static const Atlas* colours() {
        // Positions count from the upper left corner, so blue at 0, 1 is the lower left pixel. The
        // Nearest filter keeps the edges hard when one pixel is stretched over many units, so a
        // cell shows one pure colour.
        return Atlas::createFromText(
            "colours.png\nsize: 2,2\nfilter: Nearest,Nearest\n"
            "all\n  xy: 0, 0\n  size: 2, 2\nred\n  xy: 0, 0\n  size: 1, 1\n"
            "green\n  xy: 1, 0\n  size: 1, 1\nblue\n  xy: 0, 1\n  size: 1, 1\n"
            "white\n  xy: 1, 1\n  size: 1, 1\n",
            "");
    }
    SkeletonNode* show(const std::string& json, const Atlas* atlas = colours()) {
        // The text must be a readable skeleton, as the node is used without a check.
        SkeletonNode* node = SkeletonNode::createWithData(readSkeleton(json, atlas));
        node->setPosition(100, 200);
        scene->addChild(node);
        frames();
        return node;
    }
    // The square of 40 units around the node.
    std::string seen(int columns = 4, int rows = 4) const {
        // By default each letter stands for 10 by 10 units.
        return sketch({80, 180, 40, 40}, columns, rows);
    }
};

// One slot for each line of attachments, all at the root; each shows its first one.
std::string slots(const std::vector<std::string>& lines, const std::string& more = "") {
    // Slots are named s0, s1 and so on in the order of the lines, and later ones are drawn over
    // earlier ones. The extra text is put behind the skins as it is, so it must begin with a
    // comma.
    std::string list, attachments;
    for (size_t i = 0; i < lines.size(); ++i) {
        const std::string name = "s" + std::to_string(i), comma = i > 0 ? ", " : "";
        list += comma + R"({"name": ")" + name + R"(", "bone": "root", "attachment": "a"})";
        attachments += comma + '"' + name + R"(": {"a": )" + lines[i] + "}";
    }
    return R"({"bones": [{"name": "root"}], "slots": [)" + list +
           R"(], "skins": [{"name": "default", "attachments": {)" + attachments + "}}]" + more +
           "}";
}

std::string square(const std::string& name, const std::string& more = "") {
    // The path names the picture because the attachment itself is called "a" in each slot. Extra
    // fields must begin with a comma here too.
    return R"({"path": ")" + name + R"(", "width": 40, "height": 40)" + more + "}";
}

// --- atlases

TEST_F(SkeletonDrawingTest, APictureStandsUprightHoweverItsPageHoldsIt) {
    // Four columns and three rows; the left one and the lowest one are empty and cut off.
    const std::string whole = ".rgb .wwr ....";
    // The stored letters are the part turned counterclockwise by the given angle: at 90 the right
    // column "b", "r" becomes the top row "br". "true" means the same as 90.
    const struct {
        const char* rotate;
        std::vector<std::string> stored;
    } rows[] = {
        {"false", {"rgb", "wwr"}}, {"true", {"br", "gw", "rw"}}, {"90", {"br", "gw", "rw"}},
        {"180", {"rww", "bgr"}},   {"270", {"wr", "wg", "rb"}},
    };
    for (const auto& [rotate, stored] : rows) {
        const std::string page = std::string("turned") + rotate;
        Image image = drawn({"......", "......", "......", "......", "......"});
        for (size_t y = 0; y < stored.size(); ++y) {
            const Image row = drawn({stored[y]});
            // Puts the part at column 2 and row 1, matching "xy: 2, 1", with 4 bytes for each
            // pixel of a page 6 wide. The clear pixels around it would show up as dots if the
            // wrong area were read.
            std::copy(row.pixels.begin(), row.pixels.end(), &image.pixels[((y + 1) * 6 + 2) * 4]);
        }
        TextureCache::get().addImage(image, page);
        // Both spellings describe the same part. The size is that of the upright picture, 3 by 2,
        // even where the page holds it as 2 by 3. The offset counts from the left and from the
        // bottom, which accounts for the empty left column and lowest row.
        const std::string older =
            "\n" + page +
            "\nsize: 6,5\nformat: RGBA8888\nfilter: Nearest,Nearest\n"
            "repeat: none\nlogo\n  rotate: " +
            rotate + "\n  xy: 2, 1\n  size: 3, 2\n  orig: 4, 3\n  offset: 1, 1\n  index: -1\n";
        const std::string newer = page +
                                  "\r\nsize:6,5\r\nfilter:Nearest,Nearest\r\nlogo\r\n"
                                  "bounds:2,1,3,2\r\noffsets:1,1,4,3\r\nrotate:" +
                                  rotate + "\r\n";
        for (const std::string& text : {older, newer}) {
            SCOPED_TRACE(text);
            const RefPtr<Atlas> atlas = Atlas::createFromText(text, "");
            ASSERT_TRUE(atlas.get());
            SkeletonNode* region =
                show(slots({R"({"path": "logo", "width": 40, "height": 30})"}), atlas.get());
            // The 40 by 30 units belong to the whole picture of 4 by 3, so the parts cut off still
            // take up their room.
            EXPECT_EQ(sketch({80, 185, 40, 30}, 4, 3), whole);
            region->removeFromParent();

            // The same part of the picture on a mesh.
            SkeletonNode* mesh = show(slots({R"({"type": "mesh", "path": "logo",
                "uvs": [0.25, 0, 1, 0, 1, 0.6667, 0.25, 0.6667], "triangles": [0, 1, 2, 2, 3, 0],
                "vertices": [-10, 15, 20, 15, 20, -5, -10, -5]})"}),
                                      atlas.get());
            EXPECT_EQ(sketch({80, 185, 40, 30}, 4, 3), whole);
            mesh->removeFromParent();
        }
    }
}

TEST_F(SkeletonDrawingTest, OnlyAPageThatSaysSoIsTakenAsPremultiplied) {
    TempFolder folder;
    const auto write = [&](const char* name, const std::string& text) {
        Files::get().writeSafely(folder.file(name), text.data(), text.size());
        return folder.file(name);
    };
    // Both pictures hold the same pixels; only the atlas text differs. Two names keep the cache
    // from handing the first texture to the second round.
    plainPicture({100, 0, 0, 100}, 2, 2).savePng(folder.file("a.png"));
    plainPicture({100, 0, 0, 100}, 2, 2).savePng(folder.file("b.png"));
    const std::string json = write("x.json", slots({square("a")}));
    // Over black, a premultiplied red of 100 is shown as it is. Otherwise it is multiplied by its
    // alpha first: 100 * 100 / 255 is about 39.
    for (const auto& [text, red] : {std::pair("a.png\npma: true\na\nsize: 2, 2", uint8_t(100)),
                                    std::pair("b.png\na\nsize: 2, 2", uint8_t(39))}) {
        SkeletonNode* node = SkeletonNode::createWithFiles(json, write("x.atlas", text));
        ASSERT_NE(node, nullptr);
        node->setPosition(100, 200);
        scene->addChild(node);
        frames();
        EXPECT_TRUE(isNear(pixel(100, 200), {red, 0, 0, 255})) << text;
        node->removeFromParent();
    }
}

TEST_F(SkeletonDrawingTest, MissingPicturesLeaveTheRestToPlay) {
    LogCapture log;
    const Atlas* atlas = Atlas::createFromText("gone.png\na\nsize: 2, 2", "");
    // Two different gaps: "a" is in the atlas but its page has no picture, while "b" is not in the
    // atlas at all. Each is logged, and the node is still made.
    SkeletonNode* node = show(slots({square("a"), square("b")}), atlas);
    EXPECT_EQ(seen(), ".... .... .... ....");
    EXPECT_EQ(log.count("no picture in gone.png"), 1);
    EXPECT_EQ(log.count("there is no picture \"b\""), 1);
    EXPECT_NE(node, nullptr);
    EXPECT_EQ(Atlas::createFromText("", ""), nullptr);
    EXPECT_EQ(Atlas::createFromFile("gone.atlas"), nullptr);
    EXPECT_EQ(log.count("no atlas in gone.atlas"), 1);
}

// --- attachments

TEST_F(SkeletonDrawingTest, APictureHasItsOwnPlaceOnTheBone) {
    show(slots(
        {R"({"path": "all", "width": 20, "height": 20, "x": 10, "rotation": 90, "scaleY": 2})"}));
    // The picture becomes 20 by 40 and then, turned counterclockwise, 40 by 20 around x = 10. It
    // reaches from -10 to 30, so the last column of letters lies outside the sketch. Green and
    // white, once the right side, are now on top.
    EXPECT_EQ(seen(), ".... .ggw .rrb ....");
}

TEST_F(SkeletonDrawingTest, LinkedMeshesShowOtherPicturesOnOneShape) {
    // The corners lie at 25 and -25 rather than 20 so that the slanted edge runs between the
    // centres of the cells and no letter depends on rounding.
    const std::string mesh = R"({"type": "mesh", "path": "red", "uvs": [0, 0, 1, 0, 0, 1],
        "triangles": [0, 1, 2], "vertices": [-20, 20, 25, 20, -20, -25]})";
    // The skin "blue" comes before the default one that holds its parent mesh, so links can only
    // be resolved once all skins are read.
    const std::string json = R"({"bones": [{"name": "root"}],
        "slots": [{"name": "s", "bone": "root", "attachment": "a"}],
        "skins": [{"name": "blue", "attachments": {"s": {"a": {"type": "linkedmesh", "path": "blue",
                      "parent": "a", "skin": "default"}}}},
                  {"name": "default", "attachments": {"s": {"a": )" +
                             mesh + R"(}}}],
        "animations": {"flip": {"deform": {"default": {"s": {"a": [
            {"offset": 4, "vertices": [40]}, {"time": 1, "offset": 4, "vertices": [40]}]}}}}}})";
    SkeletonNode* node = show(json);
    EXPECT_EQ(seen(), "rrrr rrr. rr.. r...");
    node->setSkin("blue");
    frames();
    EXPECT_EQ(seen(), "bbbb bbb. bb.. b...");
    node->setAnimation(0, "flip", false);
    frames();
    // Offset 4 is the fifth number, the x of the third corner, which moves from -20 to 20. The
    // keys name the mesh of the default skin, yet the linked one in "blue" must follow them.
    EXPECT_EQ(seen(), "bbbb .bbb ..bb ...b");
}

TEST_F(SkeletonDrawingTest, AClippingSlotCutsThoseUpToItsLastOne) {
    // An L; the first slot lies before it, the last one after its end.
    const std::string clip = R"({"type": "clipping", "end": "s3", "vertexCount": 6,
        "vertices": [-20, -20, 20, -20, 20, -10, -10, -10, -10, 20, -20, 20]})";
    const std::string animation = R"(, "animations": {"move": {"drawOrder": [
        {"offsets": [{"slot": "s1", "offset": 1}]}]}})";
    // Clipping starts at s1 and ends after s3. The L is concave, so cutting by one convex shape
    // would not do.
    SkeletonNode* node =
        show(slots({square("blue", R"(, "x": 10, "y": 30)"), clip, square("red"), square("green"),
                    R"({"path": "white", "width": 10, "height": 10, "x": 15, "y": 15})"},
                   animation));
    // Red is cut to the same L as green and lies hidden beneath it. Blue before the clipping slot
    // and white after its end stay whole.
    EXPECT_EQ(seen(), "gbbw g... g... gggg");

    // Now the red one comes before the clipping slot.
    node->setAnimation(0, "move", false);
    frames();
    // The offset of 1 moves the clipping slot behind red, which now covers the whole square; only
    // green is still cut.
    EXPECT_EQ(seen(), "grrw grrr grrr gggg");

    // Mirroring turns the order of the corners from counterclockwise to clockwise, and the
    // clipping must work for both.
    node->getSkeleton()->setScaleX(-1);
    frames();
    EXPECT_EQ(seen(), "wrrg rrrg rrrg gggg");
}

// --- skins

const char* const kSkins = R"({"bones": [{"name": "root"}],
    "slots": [{"name": "s", "bone": "root", "attachment": "body"}, {"name": "t", "bone": "root"}],
    "skins": [{"name": "default", "attachments": {"t": {"same": {"path": "white", "width": 20, "height": 20}}}},
              {"name": "cn", "attachments": {"s": {"body": {"path": "red", "width": 40, "height": 40}},
                                             "t": {"mark": {"path": "green", "width": 20, "height": 20}}}},
              {"name": "en", "attachments": {"s": {"body": {"path": "blue", "width": 40, "height": 40}}}}],
    "animations": {"jinchang": {"slots": {"t": {"attachment": [{"name": "mark"}]}}},
                   "plain": {"slots": {"t": {"attachment": [{"name": "same"}]}}}}})";

TEST_F(SkeletonDrawingTest, ASkinAndAnAnimationShowTogetherInEitherOrder) {
    for (const bool skinFirst : {true, false}) {
        SkeletonNode* node = show(kSkins);
        // The slot asks for "body", which the default skin does not have, so nothing shows until a
        // skin is set.
        EXPECT_EQ(seen(), ".... .... .... ....");
        // Also before the next update.
        node->unscheduleUpdate();
        // With updates off, the two calls must bring about the change themselves. If the animation
        // comes first, "mark" is found in no skin yet, and setSkin has to look it up again.
        if (skinFirst) node->setSkin("cn");
        node->setAnimation(0, "jinchang", false);
        if (!skinFirst) node->setSkin("cn");
        frames();
        EXPECT_EQ(seen(), "rrrr rggr rggr rrrr");

        // An unknown name is reported by the result and leaves the current skin in place.
        EXPECT_FALSE(node->setSkin("fr"));
        frames();
        EXPECT_EQ(seen(), "rrrr rggr rggr rrrr");
        // In the middle of the animation; this skin has no mark.
        EXPECT_TRUE(node->setSkin("en"));
        frames();
        // The mark of "cn" must go, not stay behind from the skin before.
        EXPECT_EQ(seen(), "bbbb bbbb bbbb bbbb");
        // The default skin helps out.
        node->setAnimation(0, "plain", false);
        frames();
        // "same" is missing in "en" and is then looked for in the default skin.
        EXPECT_EQ(seen(), "bbbb bwwb bwwb bbbb");
        node->removeFromParent();
    }
}

TEST_F(SkeletonDrawingTest, SomeBonesAndConstraintsComeWithASkin) {
    SkeletonNode* node =
        show(R"({"bones": [{"name": "root"}, {"name": "wing", "parent": "root", "skin": true},
                                            {"name": "goal", "parent": "root", "y": 10}],
        "slots": [{"name": "s", "bone": "wing", "attachment": "a"}],
        "transform": [{"name": "lift", "bones": ["wing"], "target": "goal", "skin": true}],
        "skins": [{"name": "default", "attachments": {"s": {"a": {"path": "red", "width": 40, "height": 20}}}},
                  {"name": "low", "attachments": {}, "bones": ["wing"]},
                  {"name": "high", "attachments": {}, "bones": ["wing"], "transform": ["lift"]}]})");
    // A bone marked with "skin" is active only while the current skin lists it, and a slot on an
    // inactive bone is not drawn, even though its attachment is in the default skin.
    EXPECT_EQ(seen(), ".... .... .... ....");
    node->setSkin("low");
    frames();
    EXPECT_EQ(seen(), ".... rrrr rrrr ....");
    node->setSkin("high");
    frames();
    // "high" also lists the constraint, which pulls the wing to the goal 10 units up: one row of
    // letters higher.
    EXPECT_EQ(seen(), "rrrr rrrr .... ....");
}

// --- colours

TEST_F(SkeletonDrawingTest, ColoursMultiplyAndFadeWithTheNodesAbove) {
    SkeletonNode* node = show(R"({"bones": [{"name": "root"}],
        "slots": [{"name": "s", "bone": "root", "attachment": "a", "color": "ff80ffff"}],
        "skins": {"default": {"s": {"a": {"path": "white", "width": 40, "height": 40, "color": "ffff80ff"}}}}})");
    // Slot and attachment colours multiply by channel: green is 128 from the slot and blue is 128
    // from the attachment, since 80 is 128 in hexadecimal.
    EXPECT_TRUE(isNear(pixel(100, 200), {255, 128, 128, 255}));
    scene->setCascadeOpacityEnabled(true);
    scene->setOpacity(128);
    node->setColor({128, 255, 255});
    frames();
    // The node's colour brings red down to 128 as well, and the scene's opacity of 128 halves all
    // three to 64.
    EXPECT_TRUE(isNear(pixel(100, 200), {64, 64, 64, 255}));
    node->setOpacityModifyRGB(false);
    frames();
    // Now opacity no longer darkens the colour itself but only the alpha, which cannot be seen
    // over black, so 128 comes back.
    EXPECT_TRUE(isNear(pixel(100, 200), {128, 128, 128, 255}));
}

TEST_F(SkeletonDrawingTest, SlotsBlendInTheirWays) {
    // Half red over grey.
    const struct {
        const char* blend;
        Color4B result;
    } rows[] = {
        {"normal", {178, 50, 50, 255}},
        {"additive", {228, 100, 100, 255}},
        {"multiply", {100, 50, 50, 255}},
        {"screen", {178, 100, 100, 255}},
    };
    scene->addChild(
        Sprite::createWithTexture(Texture::create(plainPicture({100, 100, 100, 255}, 960, 1700))));
    // With alpha 128, normal gives 128 + 100 * 127 / 255, about 178, for red and 50 for the
    // others. Additive keeps the grey whole: 128 + 100 = 228.
    for (const auto& [blend, result] : rows) {
        SkeletonNode* node = show(R"({"bones": [{"name": "root"}],
            "slots": [{"name": "s", "bone": "root", "attachment": "red", "color": "ffffff80", "blend": ")" +
                                  std::string(blend) + R"("}],
            "skins": {"default": {"s": {"red": {"width": 40, "height": 40}}}}})");
        EXPECT_TRUE(isNear(pixel(100, 200), result)) << blend;
        // The node's own pair takes the place of the normal one.
        node->setBlendFunc({0, 1});
        frames();
        const bool normal = blend == std::string("normal");
        EXPECT_TRUE(isNear(pixel(100, 200), normal ? Color4B(100, 100, 100, 255) : result))
            << blend;
        node->removeFromParent();
    }
}

TEST_F(SkeletonDrawingTest, ASecondColourTakesTheDarkParts) {
    SkeletonNode* node = show(R"({"bones": [{"name": "root"}],
        "slots": [{"name": "s", "bone": "root", "attachment": "all", "color": "ff0000ff", "dark": "0000ff"}],
        "skins": {"default": {"s": {"all": {"width": 40, "height": 40}}}},
        "animations": {"swap": {"slots": {"s": {"twoColor": [{"light": "0000ffff", "dark": "00ff00"}]}}}}})");
    // Each channel is texture * light + (1 - texture) * dark. On the red quarter, red comes from
    // the light colour and blue from the dark one, giving magenta. On the blue quarter both terms
    // are zero, hence black.
    EXPECT_EQ(pixel(90, 210), Color4B(255, 0, 255, 255));
    EXPECT_EQ(pixel(110, 210), kBlue);
    EXPECT_EQ(pixel(90, 190), kBlack);
    EXPECT_EQ(pixel(110, 190), kRed);
    node->setAnimation(0, "swap", false);
    node->setOpacity(128);
    frames();
    // The animation replaces both colours: the red quarter now gets its green from the dark one.
    // That part has to fade with the node's opacity just like the light one.
    EXPECT_TRUE(isNear(pixel(90, 210), {0, 128, 0, 255}));
    EXPECT_TRUE(isNear(pixel(110, 190), {0, 0, 128, 255}));
}

}  // namespace

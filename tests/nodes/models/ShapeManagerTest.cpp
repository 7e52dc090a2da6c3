/*
 * Checks what ShapeManager tells about pictures and about the edges of the screen. Box sizes come
 * from a dictionary or, failing that, from the sprite frame; points and polygons are tested
 * against the edges with several margins. Animations are put together from numbered pictures in
 * the texture cache, as the rows of a bullet sheet ask for them. The early tests fill managers of
 * their own, while the last one reads the shared manager of a battle.
 */
#include <gmock/gmock.h>

#include "engine/action/Appearance.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteFrame.h"
#include "nodes/models/ShapeManager.h"
#include "tests/support/Battle.h"
#include "tests/support/Workbook.h"

using namespace zok;
using testing::ElementsAre;

namespace {

using ShapeManagerTest = Stage;
using BulletImageTest = Battle;

// Builds one entry of the "shapes" list. The sizes are half extents, as are those that
// getShapeSize returns.
Value shape(const char* picture, int type, double halfWidth, double halfHeight) {
    return Value::Object{
        {"src", picture},
        {"shape",
         Value::Object{{"type", type}, {"width_half", halfWidth}, {"height_half", halfHeight}}}};
}

TEST_F(ShapeManagerTest, APictureHasItsListedBoxOrThatOfItsFrame) {
    const engine::LogCapture log;
    ShapeManager shapes;
    auto* frame = SpriteFrame::create(Texture::create(fourColours(64, 64)), {0, 0, 30, 9});
    engine::SpriteFrameCache::get().addSpriteFrame(frame, "round");
    // "box" is listed twice and the later entry holds. "round" has type 1, which gives no box, so
    // half of its frame of 30 by 9 is used: 15 by 4.5.
    shapes.initWithDictionary(
        Value::Object{{"shapes", Value::Array{shape("box", 0, 1, 1), shape("box", 0, 7.5, 3),
                                              shape("round", 1, 2, 2)}}});
    EXPECT_FALSE(shapes.initWithFile("missing.plist"));

    EXPECT_EQ(shapes.getShapeSize("box"), Size(7.5f, 3));
    EXPECT_EQ(shapes.getShapeSize("round"), Size(15, 4.5f));
    EXPECT_EQ(shapes.getShapeSize(frame, "round"), Size(15, 4.5f));
    EXPECT_EQ(shapes.getShapeSize("unknown"), Size());
    // Two lookups of "round" fall back to the frame, but the message is logged only once.
    EXPECT_EQ(log.count("No shape relatived with round."), 1);
}

TEST_F(ShapeManagerTest, TheEdgesOfTheScreenForPoints) {
    const ShapeManager screen;
    // The points sit on the limits: 544 is 480 + 64 and still within that margin, -256 is within
    // and -257 beyond. checkOutScreen256 looks at the lower edge alone, as the last point shows,
    // and checkOutScreen512 also turns true at -257. wayBack holds for each axis the sign of the
    // direction inwards; a point on an edge gets one although it isn't out, so (0, 854) gives (1,
    // -1).
    const struct {
        Vec2 point;
        bool out, out64, below256, out512;
        Vec2 wayBack;
    } cases[] = {{{240, 400}, false, false, false, false, {0, 0}},
                 {{0, 854}, false, false, false, false, {1, -1}},
                 {{544, 400}, true, false, false, false, {-1, 0}},
                 {{240, -256}, true, true, false, false, {0, 1}},
                 {{240, -257}, true, true, true, true, {0, 1}},
                 {{-257, 3000}, true, true, false, true, {1, -1}}};
    for (const auto& [point, out, out64, below256, out512, wayBack] : cases) {
        SCOPED_TRACE(std::to_string(point.x) + ", " + std::to_string(point.y));
        EXPECT_EQ(screen.checkOutScreen(point), out);
        EXPECT_EQ(screen.specialScreen(point), out);
        EXPECT_EQ(screen.checkOutScreen64(point), out64);
        EXPECT_EQ(screen.checkOutScreen256(point), below256);
        EXPECT_EQ(screen.checkOutScreen512(point), out512);
        EXPECT_EQ(screen.getScreenPos(point), wayBack);
    }
}

TEST_F(ShapeManagerTest, TheEdgesOfTheScreenForPolygons) {
    const ShapeManager screen;
    using Test = bool (ShapeManager::*)(const b2PolygonShape*, const b2Transform&) const;
    const struct {
        Test isOutside;
        float aside, above;
    } cases[] = {{&ShapeManager::checkOutScreen, 0, 0},
                 {&ShapeManager::checkOutScreen64, 64, 64},
                 {&ShapeManager::checkOutScreen96, 96, 96},
                 {&ShapeManager::checkOutScreen128, 128, 128},
                 {&ShapeManager::specialScreen, 0, 50}};
    b2PolygonShape box;
    box.SetAsBox(10, 10);
    for (const auto& [isOutside, aside, above] : cases) {
        // The box reaches 10 to each side, so with a gap of 9 it still juts 1 into the margin and
        // with 11 it is wholly beyond. For a margin of 64 its centre is at -73 and then at -75.
        for (const float gap : {9.0f, 11.0f}) {
            EXPECT_EQ((screen.*isOutside)(&box, {{-aside - gap, 400}, b2Rot(0)}), gap > 10);
            EXPECT_EQ((screen.*isOutside)(&box, {{240, 854 + above + gap}, b2Rot(0)}), gap > 10);
        }
    }
}

TEST_F(ShapeManagerTest, AnAnimationSkipsWhatIsMissingAndEndsWithTheLastPictureThereCanBe) {
    std::vector<engine::Texture*> pictures;
    for (const char* file : {"bolt_02.png", "bolt_04.png", "bolt_99.png", "bolt_100.png"}) {
        pictures.push_back(engine::TextureCache::get().addImage(plainPicture(kRed, 4, 4), file));
    }
    // The sheet has 16 columns, the first for text and the others for whole numbers; the rows fill
    // only nine of them.
    std::vector<int> kinds(16, Workbook::kInteger);
    kinds[0] = Workbook::kText;
    Workbook book;
    // The last but one number says how many pictures to try, beginning with the named one. Three
    // tries from 01 end at 03 and find only 02. Two billion must not be tried one by one: the
    // search ends at 99, the highest number with two digits, so 100 stays out.
    book.sheet(BulletImageInfo::kSheet, kinds)
        .row({"bolt_01.png", 0, 0, 0, 4, 4, 0, 2000000000, 5})
        .row({"bolt_01.png", 0, 0, 0, 4, 4, 0, 3, 5})
        .row({"none_01.png", 0, 0, 0, 4, 4, 0, 2000000000, 5});
    book.load();
    ShapeManager shapes;
    shapes.initBulletImageInfo();
    const auto picturesOf = [&](int id) {
        std::vector<engine::Texture*> shown;
        for (const auto& frame : shapes.getBulletImageInfo(id)->animation->getFrames()) {
            shown.push_back(frame->getTexture());
        }
        return shown;
    };
    EXPECT_THAT(picturesOf(1), ElementsAre(pictures[0], pictures[1], pictures[2]));
    EXPECT_THAT(picturesOf(2), ElementsAre(pictures[0]));
    // Without a single picture there is no animation at all rather than an empty one, so users
    // have to check for null.
    EXPECT_FALSE(shapes.getBulletImageInfo(3)->animation);
}

TEST_F(BulletImageTest, TheRowsOfTheSheetCountFromOne) {
    ShapeManager& shapes = the<ShapeManager>();
    const BulletImageInfo& bolt = *shapes.getBulletImageInfo(1);
    EXPECT_EQ(bolt.rect, Rect(0, 0, 40, 14));
    EXPECT_EQ(bolt.animation->getFrames().size(), 4u);
    // Each picture stays for 4 frames of a sixtieth of a second.
    EXPECT_FLOAT_EQ(bolt.animation->getSecondsPerFrame(), 4 / 60.0f);

    BulletImageInfo& needle = *shapes.getBulletImageInfo(3);
    // A bullet with a still picture has no animation, but its frame and texture must be there.
    EXPECT_FALSE(needle.animation);
    EXPECT_TRUE(needle.getFrame() && needle.getTexture());

    const BulletImageInfo& spark = *shapes.getBulletImageInfo(6);
    EXPECT_TRUE(spark.circling);
    EXPECT_EQ(spark.circleSpeed, 1);
    EXPECT_EQ(spark.circleRadius, 24);
    EXPECT_EQ(shapes.getBulletImageInfo(7)->edgeBounces, 1);
    EXPECT_EQ(shapes.getBulletImageInfo(14)->hitBounces, 3);

    // Ids start at 1, so 0 and an id past the last row give null, and each logs one failed
    // assertion.
    EXPECT_FALSE(shapes.getBulletImageInfo(0));
    EXPECT_FALSE(shapes.getBulletImageInfo(1000));
    EXPECT_EQ(log.count("Assert failed: ShapeManager::getBulletImageInfo"), 2);
}

}  // namespace

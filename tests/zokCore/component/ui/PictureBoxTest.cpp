/*
 * Opens picture controls in a form and compares a 4 x 4 sketch of the box, or a world position,
 * with what is expected. Fields are written into the layouts first, since open() loads them as
 * they stand. Cases in a loop write the form anew before adding their control.
 */
#include "engine/draw/NineSliceSprite.h"
#include "tests/zokCore/component/ui/FormTest.h"

using cc::UIBase;
using cc::UIManager;
using engine::Rect;
using engine::Size;
using engine::Vec2;

namespace {

// Pictures are of 40 x 40, and each box of 80 x 80 has its lower left corner at (100, 100).
class PictureBoxTest : public FormTest {
protected:
    PictureBoxTest() {
        auto& textures = engine::TextureCache::get();
        textures.addImage(plainPicture(kWhite, 40, 40), "white.png");
        textures.addImage(fourColours(40, 40), "quarters.png");
    }
    void add(const std::string& type, const std::string& father = "") {
        // Layouts count y from the top, so the lower edge is at 854 - 674 - 80 = 100.
        layouts.add(type, type, {100, 674, 80, 80}, father);
    }
    std::string drawn() {
        open();
        frames(2);
        return sketch({100, 100, 80, 80}, 4, 4);
    }
};

TEST_F(PictureBoxTest, TilesAreWrappedRoundTheMiddleOne) {
    // The middle tile covers 20 to 60 of the 80, so half a tile shows on either side. With wrap 0
    // the top row is the lower half of the tile above, shifted by half a tile: wbwb.
    const struct {
        const char *wrap, *look;
    } cases[] = {{"0", "wbwb grgr wbwb grgr"},
                 {"1", "rrgg rrgg bbww bbww"},
                 {"2", "rrgg rrgg bbww bbww"},
                 {"3", "gggg grgg gbwg gggg"}};
    for (const auto& each : cases) {
        layouts.form("shop");
        add("tiledPicture");
        layouts.set("picture", "quarters.png")
            .set("wrapX", each.wrap)
            .set("wrapY", each.wrap)
            .set("borderColour", "0xFF00FF00");
        EXPECT_EQ(drawn(), each.look) << each.wrap;
    }
}

TEST_F(PictureBoxTest, ANineSlicePictureFillsItsBox) {
    add("nineSliceBox");
    // The left 30 columns keep their size: 20 red, then 10 green. The 5 green ones after them are
    // stretched, so one red column in four remains.
    layouts.set("picture", "quarters.png")
        .set("insetLeft", "30")
        .set("insetRight", "5")
        .set("insetTop", "5")
        .set("insetBottom", "30");
    EXPECT_EQ(drawn(), "rggg rggg rggg bwww");
}

TEST_F(PictureBoxTest, AStencilCutsWhatStandsInTheBox) {
    const struct {
        const char *colour, *picture, *inverted, *look;
    } cases[] = {{"0xFF000000", "", "0", "wwww wwww wwww wwww"},
                 {"0", "white.png", "0", ".... .ww. .ww. ...."},
                 {"0", "white.png", "1", "wwww w..w w..w wwww"}};
    for (const auto& each : cases) {
        layouts.form("shop");
        add("clipBox");
        layouts.set("stencilColour", each.colour)
            .set("stencilPicture", each.picture)
            .set("inverted", each.inverted)
            .add("content", "animationBox", {0, 0, 480, 854}, "clipBox")
            .set("background", "0xFFFFFFFF");
        EXPECT_EQ(drawn(), each.look) << each.colour << each.picture;
        // The content is larger than the box, so a point outside the box shows whether inverting
        // opens the surroundings too.
        EXPECT_EQ(pixel(90, 90), *each.inverted == '1' ? kWhite : kBlack);
        manager.removePopUpForm();
        frames();
    }
}

TEST_F(PictureBoxTest, ARelativeBoxKeepsToItsCornerAndToTheScreen) {
    // The panel spans x from 100 to 600, so placement 4 would put the middle at 560; the screen's
    // edge holds it at 480 - 40 = 440.
    const struct {
        const char *placement, *father;
        Vec2 place;
    } cases[] = {
        {"1", "", {40, 814}},       {"4", "", {440, 40}},       {"5", "", {240, 814}},
        {"7", "", {40, 427}},       {"1", "panel", {140, 614}}, {"4", "panel", {440, 394}},
        {"6", "panel", {350, 394}}, {"8", "panel", {440, 504}},
    };
    for (const auto& each : cases) {
        // The panel goes beyond the right edge of the screen.
        layouts.form("shop").add("panel", "animationBox", {100, 200, 500, 300});
        add("relativeBox", each.father);
        layouts.set("placement", each.placement);
        const UIBase* box = open()->findChildByName("relativeBox");
        EXPECT_EQ(box->convertToWorldSpace({}), each.place) << each.placement << each.father;
    }
}

}  // namespace

/*
 * Fills bars to some percentage and reads pixels on both sides of the edge. The picture has red
 * and green above, blue and white below, so a pixel tells which part of it is shown and which way
 * up. A plain bar uncovers its picture, while a nine-slice bar is squeezed into the filled part.
 */
#include <cmath>

#include "engine/draw/Sprite.h"
#include "engine/widget/LoadingBar.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

// Grows upwards, as the vertical bars of the game do.
class RisingBar : public LoadingBar {
public:
    RisingBar() { setGrowth({{0.5f, 0}, true, false, true}); }
};

class LoadingBarTest : public Stage {
protected:
    // Its lower left corner lies at (100, 100).
    LoadingBar* add(LoadingBar* bar) {
        bar->setAnchorPoint({0, 0});
        bar->setPosition(100, 100);
        scene->addChild(bar);
        return bar;
    }
    // Draws a frame first, then reads in the bar's own coordinates, since its corner lies at (100,
    // 100).
    Color4B at(float x, float y) {
        frames();
        return pixel(100 + x, 100 + y);
    }

    RefPtr<SpriteFrame> quarters =
        SpriteFrame::create(Texture::create(fourColours(40, 40)), {0, 0, 40, 40});
};

TEST_F(LoadingBarTest, UncoversItsPictureFromTheLeft) {
    LoadingBar* bar = add(LoadingBar::create());
    bar->loadTexture(quarters.get());
    EXPECT_EQ(bar->getContentSize(), Size(40, 40));

    bar->setPercent(75);
    // 75 of 100 uncover 30 of the 40, so 25 is still picture and 35 is not.
    EXPECT_EQ(at(5, 35), kRed);
    EXPECT_EQ(at(25, 5), kWhite);
    EXPECT_EQ(at(35, 5), kBlack);

    // A size of its own stretches the picture.
    bar->setContentSize({80, 40});
    // With a width of 80 the edge moves to 60.
    EXPECT_EQ(at(55, 5), kWhite);
    EXPECT_EQ(at(65, 5), kBlack);
}

TEST_F(LoadingBarTest, KeepsAnyPercentageAndShowsWhatIsPossible) {
    LoadingBar* bar = add(LoadingBar::create());
    bar->loadTexture(quarters.get());
    // The value is kept as it was given and limited for drawing alone. NaN, which compares false
    // with every number, has to end as an empty bar.
    bar->setPercent(250);
    EXPECT_EQ(bar->getPercent(), 250);
    EXPECT_EQ(at(39, 5), kWhite);
    EXPECT_EQ(at(41, 5), kBlack);
    for (const float nothing : {-5.0f, std::nanf("")}) {
        bar->setPercent(nothing);
        EXPECT_EQ(at(1, 5), kBlack);
    }
}

TEST_F(LoadingBarTest, GrowsFromTheRightWithItsPictureTurnedOver) {
    LoadingBar* bar = add(LoadingBar::create());
    bar->setDirection(LoadingBar::Direction::Right);
    bar->loadTexture(quarters.get());
    bar->setPercent(75);
    // Mirrored, the red left half lies on the right, and the bar covers 10 to 40.
    EXPECT_EQ(at(35, 35), kRed);
    EXPECT_EQ(at(15, 35), kGreen);
    EXPECT_EQ(at(5, 35), kBlack);
}

TEST_F(LoadingBarTest, UncoversPicturesThatAreStoredTurned) {
    RefPtr<SpriteFrame> turned =
        SpriteFrame::create(quarters->getTexture(), {0, 0, 40, 40}, true, {}, {40, 40});
    LoadingBar* bar = add(LoadingBar::create());
    bar->loadTexture(turned.get());
    // The edge must follow the picture as it is seen, not as it lies in the texture.
    bar->setPercent(75);
    // Upright, its left half is green above and red below, its right half white and blue.
    EXPECT_EQ(at(5, 35), kGreen);
    EXPECT_EQ(at(5, 5), kRed);
    EXPECT_EQ(at(25, 35), kWhite);
    EXPECT_EQ(at(25, 5), kBlue);
    EXPECT_EQ(at(35, 5), kBlack);

    // From below, upside down: the picture's upper edge comes first.
    bar->removeFromParent();
    bar = add(create<RisingBar>());
    bar->loadTexture(turned.get());
    bar->setPercent(75);
    EXPECT_EQ(at(5, 5), kGreen);
    EXPECT_EQ(at(35, 5), kWhite);
    EXPECT_EQ(at(5, 25), kRed);
    EXPECT_EQ(at(5, 35), kBlack);
}

TEST_F(LoadingBarTest, NineSliceBarIsStretchedAndKeepsItsCorners) {
    LoadingBar* bar = add(create<RisingBar>());
    bar->loadTexture(quarters.get());
    bar->setScale9Enabled(true);
    bar->setCapInsets({10, 10, 20, 20});
    bar->setContentSize({200, 200});
    bar->setPercent(50);
    // Half of 200 is filled, and the red and green upper corners appear right below y = 100: the
    // whole picture is fitted into that height, not cut off.
    EXPECT_EQ(at(5, 95), kRed);
    EXPECT_EQ(at(5, 5), kBlue);
    EXPECT_EQ(at(195, 95), kGreen);
    EXPECT_EQ(at(100, 102), kBlack);

    LoadingBar* copy = bar->clone();
    bar->removeFromParent();
    // The copy fills from below like its model, so it has kept its kind as well as its insets,
    // size and percentage.
    add(copy);
    EXPECT_EQ(at(195, 95), kGreen);
    EXPECT_EQ(at(100, 102), kBlack);
}

}  // namespace

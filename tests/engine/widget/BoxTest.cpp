/*
 * Draws a box and reads the screen back as one letter per 10 x 10 cell, to pin down how
 * background, picture and children cover each other.
 */
#include "engine/draw/SpriteFrame.h"
#include "engine/widget/Box.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

using BoxTest = Stage;

TEST_F(BoxTest, ShowsItsBackgroundBehindItsChildren) {
    Box* box = Box::create({40, 40});
    box->setPosition(10, 10);
    box->setBackgroundColor(kBlue);
    Box* child = Box::create({40, 20});
    child->setBackgroundColor(kRed);
    child->setPosition(20, 0);
    box->addChild(child);
    scene->addChild(box);
    frames();
    EXPECT_EQ(sketch({0, 0, 80, 60}, 8, 6),
              "........ .bbbb... .bbbb... .bbrrrr. .bbrrrr. ........");

    // The child reaches from x = 30 to 70. Clipping cuts it off at the box's edge at 50, and it
    // still covers the picture.
    box->setClippingEnabled(true);
    const Image picture = fourColours(20, 20);
    box->setBackgroundPicture(SpriteFrame::create(Texture::create(picture), {0, 0, 20, 20}));
    frames();
    EXPECT_EQ(sketch({0, 0, 80, 60}, 8, 6),
              "........ .rrgg... .rrgg... .bbrr... .bbrr... ........");
    EXPECT_EQ(box->getChildrenCount(), 1u);

    // The tint multiplies the picture: its red quarter stays red at half strength, its green
    // quarter turns black.
    box->setColor({255, 0, 0});
    box->setOpacity(128);
    frames();
    EXPECT_TRUE(isNear(pixel(15, 45), {128, 0, 0, 255}));
    EXPECT_TRUE(isNear(pixel(45, 45), kBlack));
}

}  // namespace

/*
 * Presses, lifts, disables and resizes a button, and reads a pixel at its centre after each change
 * to see which of its pictures is drawn.
 */
#include "engine/widget/Button.h"
#include "tests/support/Finger.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

using ButtonTest = Stage;

SpriteFrame* frameOf(Color4B color) {
    return SpriteFrame::create(Texture::create(plainPicture(color, 40, 20)), {0, 0, 40, 20});
}

TEST_F(ButtonTest, ShowsWhatItsStateIs) {
    Button* button = create<Button>();
    button->setPictures(frameOf(kRed), frameOf(kGreen), nullptr);
    button->setPosition(100, 100);
    scene->addChild(button);
    // A frame has to be drawn before the pixel is read, or it would show the state before the
    // change.
    const auto look = [&] {
        frames();
        return pixel(100, 100);
    };
    EXPECT_EQ(button->getContentSize(), Size(40, 20));
    EXPECT_EQ(look(), kRed);
    Finger finger;
    finger.press({100, 100});
    EXPECT_EQ(look(), kGreen);
    finger.lift();
    EXPECT_EQ(look(), kRed);

    // The normal picture stands for the missing one.
    button->setEnabled(false);
    EXPECT_EQ(look(), kRed);
    button->setPictures(frameOf(kRed), nullptr, frameOf(kBlue));
    EXPECT_EQ(look(), kBlue);

    button->setContentSize({80, 80});
    EXPECT_EQ(look(), kBlue);
    // A width of 80 around x = 100 covers 60 to 140, so 65 is inside and 55 outside.
    EXPECT_EQ(pixel(65, 135), kBlue);
    EXPECT_EQ(pixel(55, 135), kBlack);
}

}  // namespace

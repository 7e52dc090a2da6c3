/*
 * Checks a Slider by the pixels it draws and by the percentage that touches give it. The fixture
 * registers three plain pictures as named frames before the slider loads them by those names. The
 * bar runs from x = 140 to 340, and progress, ball and touches are measured along it.
 */
#include "engine/draw/Sprite.h"
#include "engine/widget/Slider.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

class SliderTest : public Stage {
protected:
    // 200 long around (240, 400), with a ball of 20.
    SliderTest() {
        addPicture("bar", plainPicture(kRed, 200, 10));
        addPicture("progress", plainPicture(kGreen, 200, 10));
        addPicture("ball", plainPicture(kBlue, 20, 20));
        slider->loadBarTexture("bar", TextureKind::Frame);
        slider->loadProgressBarTexture("progress", TextureKind::Frame);
        slider->loadSlidBallTextures("ball", "", "", TextureKind::Frame);
        slider->setPosition(240, 400);
        scene->addChild(slider);
    }

    // The frame covers the whole texture, so the size of the picture is the size of the part on
    // screen.
    static void addPicture(const std::string& name, const Image& image) {
        Texture* texture = Texture::create(image);
        SpriteFrameCache::get().addSpriteFrame(
            SpriteFrame::create(texture, Rect({}, texture->getContentSize())), name);
    }

    Slider* slider = Slider::create();
};

TEST_F(SliderTest, ShowsItsPercentageBetweenProgressAndBar) {
    slider->setMaxPercent(50);
    // 25 of 50 is half the way, so the ball stands at 240. It reaches 10 units up and the bar only
    // 5, which is why the pixel at 408 can only be the ball's.
    slider->setPercent(25);
    frames();
    EXPECT_EQ(pixel(200, 400), kGreen);
    EXPECT_EQ(pixel(240, 408), kBlue);
    EXPECT_EQ(pixel(300, 400), kRed);

    slider->getBarRenderer()->setVisible(false);
    frames();
    EXPECT_EQ(pixel(200, 400), kGreen);
    EXPECT_EQ(pixel(300, 400), kBlack);

    // Values above the maximum are cut down to it.
    slider->setPercent(99);
    EXPECT_EQ(slider->getPercent(), 50);
}

TEST_F(SliderTest, BallFollowsTheFinger) {
    // Touches count y from the top, so 454 is the bar's middle at 400. The percentage is (190 -
    // 140) / 200 = 25; later moves use x alone and stop at the bar's end.
    view.touchBegin(0, {190, 454});
    EXPECT_EQ(slider->getPercent(), 25);
    view.touchMove(0, {290, 300});
    EXPECT_EQ(slider->getPercent(), 75);
    view.touchMove(0, {900, 454});
    view.touchEnd(0, {900, 454});
    EXPECT_EQ(slider->getPercent(), 100);

    // The ball can be taken where it hangs over the bar.
    view.touchBegin(0, {348, 446});
    EXPECT_TRUE(slider->isPressed());
    view.touchEnd(0, {348, 446});

    slider->setEnabled(false);
    view.touchBegin(0, {190, 454});
    EXPECT_EQ(slider->getPercent(), 100);
}

}  // namespace

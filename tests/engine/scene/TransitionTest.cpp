/*
 * Runs scene changes by number on a small stage and judges them by the colours in the drawn
 * picture. Every test lets start() show a red scene and begin a change of one second to a blue
 * one, then moves the clock on with step() and measures with share() or pixel(). The steps in a
 * test add up to that whole second, so the next start() meets a finished change.
 */
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "engine/scene/Transition.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

constexpr Color4B kRed(255, 0, 0, 255), kBlue(0, 0, 255, 255);

class TransitionTest : public Stage {
protected:
    TransitionTest() : Stage({240, 427}) {}

    // Its colour lies above everything else that is drawn with it.
    static Scene* sceneOf(Color4B color) {
        Scene* scene = Scene::create();
        Node* layer = ColorLayer::create(color);
        layer->setGlobalZOrder(1000);
        scene->addChild(layer);
        return scene;
    }
    void start(int number) {
        Director::get().runScene(sceneOf(kRed));
        frames();
        Director::get().replaceScene(Transition::create(number, 1, sceneOf(kBlue)));
        frames();
    }
    // How much of the last frame has a colour, from 0 to 1.
    double share(Color4B color) const {
        const Image image = picture();
        size_t count = 0;
        for (size_t i = 0; i < image.pixels.size(); i += 4) {
            const uint8_t* p = &image.pixels[i];
            count += Color4B(p[0], p[1], p[2], p[3]) == color;
        }
        // Four bytes make one pixel, hence the factor: 2 matching pixels in 16 bytes give 2 * 4 /
        // 16 = 0.5.
        return double(count) * 4 / double(image.pixels.size());
    }
};

TEST_F(TransitionTest, EveryNumberLeadsFromTheOldPictureToTheNewOne) {
    for (int number = 0; number <= 40; ++number) {
        SCOPED_TRACE(number);
        start(number);
        EXPECT_GT(share(kRed), 0.99);
        Director::get().step(0.4f);
        EXPECT_LT(share(kRed), 0.99);
        // At 0.4 s neither colour may fill the picture, or the change would have jumped.
        EXPECT_LT(share(kBlue), 0.99);
        Director::get().step(0.59f);
        EXPECT_LT(share(kRed), 0.05);
        Director::get().step(0.01f);
        EXPECT_EQ(share(kBlue), 1);
    }
}

TEST_F(TransitionTest, AFadeHasItsColourInTheMiddle) {
    for (const auto& [number, color] : {std::pair(17, Color4B(0, 0, 0, 255)), {18, Color4B()}}) {
        start(number);
        Director::get().step(0.25f);
        // After a quarter of the time red is mixed half and half with the middle colour; for black
        // that is (255 + 0) / 2 = 127.
        EXPECT_TRUE(isNear(pixel(9, 9), {uint8_t((255 + color.r) / 2), uint8_t(color.g / 2),
                                         uint8_t(color.b / 2), 255}));
        Director::get().step(0.25f);
        EXPECT_EQ(pixel(9, 9), color);
        Director::get().step(0.25f);
        EXPECT_TRUE(isNear(pixel(9, 9), {uint8_t(color.r / 2), uint8_t(color.g / 2),
                                         uint8_t((255 + color.b) / 2), 255}));
        Director::get().step(0.25f);
    }
}

}  // namespace

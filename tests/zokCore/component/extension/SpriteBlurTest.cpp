#include "engine/base/Log.h"
#include "tests/support/Stage.h"
#include "zokCore/component/extension/SpriteBlur.h"

using namespace engine;

namespace {

// A white line on black, 64 x 64, with a texel for each point of the stage.
class SpriteBlurTest : public Stage {
protected:
    SpriteBlurTest() {
        Image line = plainPicture(kBlack, 64, 64);
        for (size_t row = 0; row < 64; ++row) {
            for (size_t i = 0; i < 16; ++i) line.pixels[(row * 64 + 30) * 4 + i] = 255;
        }
        sprite = SpriteBlur::createWithTexture(Texture::create(line), 0, 0);
        sprite->setPosition(32, 32);
        scene->addChild(sprite);
    }
    // How bright the picture is at a distance from the line's left edge.
    int at(int distance) {
        frames();
        return pixel(30.5f + float(distance), 32).r;
    }

    SpriteBlur* sprite = nullptr;
};

TEST_F(SpriteBlurTest, SpreadsEveryPointWithinTheRadius) {
    EXPECT_EQ(at(0), 255);
    EXPECT_EQ(at(-1), 0);

    // Samples at -8, -6, ... 6 with the weights 0, 2, 4, 6, 8, 6, 4, 2: a line of 4 takes two.
    sprite->setBlurRadius(8);
    sprite->setBlurSampleNum(4);
    EXPECT_NEAR(at(0), 255 * 14 / 32, 2);
    EXPECT_NEAR(at(-4), 255 * 6 / 32, 2);
    EXPECT_EQ(at(-8), 0);
    EXPECT_EQ(at(12), 0);

    sprite->setBlurSampleNum(1);
    EXPECT_EQ(at(-1), 0);
}

TEST_F(SpriteBlurTest, NeedsAPicture) {
    const LogCapture log;
    EXPECT_FALSE(SpriteBlur::createWithTexture(nullptr, 1, 2));
    EXPECT_EQ(log.count("Invalid texture for sprite"), 1);
    EXPECT_FALSE(SpriteBlur::create("none.png"));
}

TEST_F(SpriteBlurTest, CanBeBlurredWhenItWasSetUpWithoutARadius) {
    sprite->setGLProgramState(nullptr);
    sprite->initWithTexture(sprite->getTexture(), {0, 0, 64, 64});
    sprite->setBlurRadius(8);
    sprite->setBlurSampleNum(4);
    EXPECT_NEAR(at(0), 255 * 14 / 32, 2);
}

}  // namespace

#include "engine/draw/Sprite.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

constexpr Color4B kRed(255, 0, 0, 255), kGreen(0, 255, 0, 255), kBlue(0, 0, 255, 255),
    kWhite(255, 255, 255, 255), kBlack(0, 0, 0, 255);

// Red and green above, blue and white below; each quarter 10 x 10.
Texture* fourColours() {
    Image image;
    image.width = image.height = 20;
    for (int y = 0; y < 20; ++y) {
        for (int x = 0; x < 20; ++x) {
            const Color4B c = y < 10 ? (x < 10 ? kRed : kGreen) : (x < 10 ? kBlue : kWhite);
            for (uint8_t channel : {c.r, c.g, c.b, c.a}) image.pixels.push_back(channel);
        }
    }
    return Texture::create(image);
}

class SpriteTest : public Stage {};

TEST_F(SpriteTest, ShowsItsPictureUprightAtItsPlace) {
    Sprite* sprite = Sprite::createWithTexture(fourColours());
    sprite->setPosition(100, 200);
    scene->addChild(sprite);
    frames();

    EXPECT_EQ(pixel(95, 205), kRed);
    EXPECT_EQ(pixel(105, 205), kGreen);
    EXPECT_EQ(pixel(95, 195), kBlue);
    EXPECT_EQ(pixel(105, 195), kWhite);
    EXPECT_EQ(pixel(115, 200), kBlack);
}

}  // namespace

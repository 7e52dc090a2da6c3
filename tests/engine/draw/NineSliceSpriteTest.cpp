#include "engine/draw/NineSliceSprite.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

struct NineSliceSpriteTest : Stage {
    // Red, green, blue and white corners of 10 x 10 on a dark picture of 30 x 30.
    NineSliceSpriteTest() {
        Image picture = plainPicture(kBlack, 30, 30);
        const Image corners = fourColours(20, 20);
        for (int y = 0; y < 20; ++y) {
            for (int x = 0; x < 20; ++x) {
                const int toX = x < 10 ? x : x + 10, toY = y < 10 ? y : y + 10;
                std::copy_n(&corners.pixels[size_t(y * 20 + x) * 4], 4,
                            &picture.pixels[size_t(toY * 30 + toX) * 4]);
            }
        }
        texture = Texture::create(picture);
        texture->setSmooth(false);
    }
    NineSliceSprite* show(SpriteFrame* frame, Size size) {
        NineSliceSprite* sprite = NineSliceSprite::createWithSpriteFrame(frame);
        sprite->setAnchorPoint({0, 0});
        sprite->setContentSize(size);
        scene->addChild(sprite);
        frames();
        return sprite;
    }
    RefPtr<Texture> texture;
};

TEST_F(NineSliceSpriteTest, CornersKeepTheirSize) {
    NineSliceSprite* sprite = show(SpriteFrame::create(texture.get(), {0, 0, 30, 30}), {60, 50});
    EXPECT_EQ(sketch({0, 0, 60, 50}, 6, 5), "r....g ...... ...... ...... b....w");

    // Too small for them: they shrink together.
    sprite->setContentSize({10, 50});
    frames();
    EXPECT_EQ(sketch({0, 0, 20, 50}, 4, 5), "rg.. .... .... .... bw..");

    sprite->setContentSize({60, 50});
    sprite->setFlippedX(true);
    frames();
    EXPECT_EQ(sketch({0, 0, 60, 50}, 6, 5), "g....r ...... ...... ...... w....b");
}

TEST_F(NineSliceSpriteTest, InsetsSayWhatIsACorner) {
    // The right and lower edges belong to the middle and stretch with it.
    NineSliceSprite* sprite = show(SpriteFrame::create(texture.get(), {0, 0, 30, 30}), {50, 50});
    sprite->setInsets(10, 0, 10, 0);
    frames();
    const std::string look = "r..gg ..... ..... b..ww b..ww";
    EXPECT_EQ(sketch({0, 0, 50, 50}, 5, 5), look);
    sprite->setInsets(1, 1, 1, 1);
    sprite->setCapInsets({10, 10, 20, 20});
    frames();
    EXPECT_EQ(sketch({0, 0, 50, 50}, 5, 5), look);
}

TEST_F(NineSliceSpriteTest, TrimmedPictureLeavesItsEmptyEdgesEmpty) {
    // Only the upper right part of an untrimmed picture of 40 x 40 has anything.
    show(SpriteFrame::create(texture.get(), {0, 0, 30, 30}, false, {5, 5}, {40, 40}), {80, 80})
        ->setInsets(20, 20, 20, 20);
    frames();
    EXPECT_EQ(sketch({0, 0, 80, 80}, 8, 8),
              ".r.....g ........ ........ ........ ........ ........ .b.....w ........");
}

}  // namespace

#include <algorithm>
#include <fstream>

#include "engine/draw/SparseSprite.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

using namespace engine;

namespace {

class SparseSpriteTest : public Stage {
protected:
    // Enlarged and between pixels, so that smoothing spreads every dot.
    std::vector<uint8_t> look(Sprite* sprite, bool flippedX, bool flippedY) {
        sprite->setPosition(200.3f, 300.6f);
        sprite->setScale(3);
        sprite->setFlippedX(flippedX);
        sprite->setFlippedY(flippedY);
        sprite->setOpacity(200);
        scene->removeAllChildren();
        scene->addChild(sprite);
        frames();
        return picture().pixels;
    }
};

TEST_F(SparseSpriteTest, LooksLikeTheWholePictureAndLeavesEmptyPartsOut) {
    // Dots at the edges of cells and of the picture, whose sides are no multiples of a cell.
    constexpr int kWidth = 101, kHeight = 70;
    Image dots = plainPicture(kClear, kWidth, kHeight);
    for (const auto& [x, y] : {std::pair{0, 0}, {31, 15}, {48, 48}, {70, 8}, {100, 69}}) {
        std::fill_n(&dots.pixels[size_t(y * kWidth + x) * 4], 4, 255);
    }
    const TempFolder folder;
    const std::string file = folder.file("dots.png");
    ASSERT_TRUE(dots.savePng(file));
    const RefPtr<Texture> held = SparseSprite::readPicture(file);
    std::ofstream(file) << "is read no more";

    for (const auto& [x, y] : {std::pair{false, false}, {true, false}, {false, true}}) {
        const std::vector<uint8_t> whole = look(Sprite::create(file), x, y);
        const std::vector<uint8_t> sparse = look(SparseSprite::create(file), x, y);
        EXPECT_TRUE(std::equal(whole.begin(), whole.end(), sparse.begin(),
                               [](int a, int b) { return std::abs(a - b) <= 2; }))
            << x << y;
    }

    // With a full picture in its place one sees that the empty parts are not drawn at all.
    Sprite* sprite = SparseSprite::create(file);
    sprite->setTexture(Texture::create(plainPicture(kWhite, kWidth, kHeight)));
    look(sprite, false, false);
    EXPECT_NE(pixel(194, 260), kBlack);
    EXPECT_EQ(pixel(70, 210), kBlack);
}

}  // namespace

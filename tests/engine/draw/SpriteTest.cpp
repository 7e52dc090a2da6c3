/*
 * Checks where a sprite puts its picture and how it colours it. Most tests build small pictures,
 * often with a different colour in each quarter, show them around (100, 200) and read pixels
 * beside that point, so a turn, a flip or a shift changes the colours found. The scene keeps its
 * sprite between steps: after a change a frame has to run before the next pixel is read.
 */
#include <array>

#include "engine/draw/Sprite.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

class SpriteTest : public Stage {
protected:
    // Its middle is at (100, 200).
    Sprite* show(Sprite* sprite) {
        sprite->setPosition(100, 200);
        scene->addChild(sprite);
        frames();
        return sprite;
    }
    // What is seen right and left of the middle, above and below it.
    std::array<Color4B, 4> quarters(float distance = 5) const {
        // In the order above left, above right, below left, below right.
        return {pixel(100 - distance, 200 + distance), pixel(100 + distance, 200 + distance),
                pixel(100 - distance, 200 - distance), pixel(100 + distance, 200 - distance)};
    }
};

using Quarters = std::array<Color4B, 4>;

TEST_F(SpriteTest, ShowsItsPictureUprightAtItsPlace) {
    Sprite* sprite = show(Sprite::createWithTexture(Texture::create(fourColours(20, 20))));
    EXPECT_EQ(quarters(), (Quarters{kRed, kGreen, kBlue, kWhite}));
    EXPECT_EQ(pixel(112, 200), kBlack);

    sprite->setFlippedX(true);
    frames();
    EXPECT_EQ(quarters(), (Quarters{kGreen, kRed, kWhite, kBlue}));

    sprite->setFlippedY(true);
    frames();
    EXPECT_EQ(quarters(), (Quarters{kWhite, kBlue, kGreen, kRed}));

    // The middle of the 40 x 40 area now lies at (100, 200) and its corner at (80, 180). The
    // picture stays 20 x 20 in that corner and ends at x = 100; both flips put green at its lower
    // left.
    sprite->setContentSize({40, 40});  // moves the anchor and leaves the picture's size
    frames();
    EXPECT_EQ(pixel(81, 181), kGreen);
    EXPECT_EQ(pixel(101, 200), kBlack);
}

TEST_F(SpriteTest, ATurnedFrameStandsUprightAndATrimmedOneKeepsItsPlace) {
    // Stored turned clockwise: blue, red above, white, green below.
    Texture* texture = Texture::create(fourColours(20, 20));
    Sprite* sprite = Sprite::create();
    sprite->setSpriteFrame(SpriteFrame::create(texture, {0, 0, 20, 20}, true, {0, 0}, {20, 20}));
    show(sprite);
    // Turned back counterclockwise, the stored upper right corner, green, comes to the upper left
    // and the stored lower right, white, to the upper right.
    EXPECT_EQ(quarters(), (Quarters{kGreen, kWhite, kRed, kBlue}));

    // The green quarter alone, out of a picture of 60 x 60.
    sprite->setSpriteFrame(
        SpriteFrame::create(texture, {10, 0, 10, 10}, false, {20, 10}, {60, 60}));
    frames();
    EXPECT_EQ(sprite->getContentSize(), Size(60, 60));
    // The offset counts from the middle of the whole picture: (100 + 20, 200 + 10). The 10 wide
    // quarter begins at x = 115, so 113 is empty.
    EXPECT_EQ(pixel(120, 210), kGreen);
    EXPECT_EQ(pixel(113, 210), kBlack);

    sprite->setFlippedX(true);
    frames();
    // A flip mirrors the offset as well: 100 - 20 = 80.
    EXPECT_EQ(pixel(80, 210), kGreen);
}

TEST_F(SpriteTest, AMissingPictureGivesNoSprite) {
    EXPECT_EQ(Sprite::create("missing.png"), nullptr);
    EXPECT_EQ(Sprite::createWithTexture(nullptr), nullptr);
    EXPECT_EQ(Sprite::createWithSpriteFrameName("missing"), nullptr);
}

TEST_F(SpriteTest, AnEmptySpriteDrawsNothingAndTakesATextureLater) {
    Sprite* sprite = show(Sprite::create());
    EXPECT_EQ(quarters(1), (Quarters{kBlack, kBlack, kBlack, kBlack}));

    sprite->setTexture(Texture::create(plainPicture(kRed, 4, 4)));
    frames();
    EXPECT_EQ(pixel(101, 200), kRed);
}

TEST_F(SpriteTest, ASpriteCanBeSetUpAgainWithItsOwnPictureAndInItsInit) {
    class Plane : public Sprite {
    public:
        // Calls initWithTexture from within init, so initWithTexture must not go through the
        // virtual init again, or the two would call each other without end.
        bool init() override { return initWithTexture(Texture::create(fourColours(20, 20))); }
    };
    const auto plane = RefPtr<Plane>::adopt(new Plane);
    ASSERT_TRUE(plane->init());
    drainDeferredReleases();  // from here on the sprite alone holds its texture
    plane->setFlippedX(true);
    // The argument is held by nobody but the sprite itself, which therefore must not let go of its
    // old texture before it has taken the new one.
    plane->initWithTexture(plane->getTexture(), {0, 0, 10, 20});
    show(plane.get());
    // The left half is 10 wide and ends 5 from the middle, so the points lie at 4 instead.
    EXPECT_EQ(quarters(4), (Quarters{kRed, kRed, kBlue, kBlue}));
}

TEST_F(SpriteTest, ANewPictureResetsBlendingButNotTheProgramOrTheNextFrameOfAnAnimation) {
    Texture* texture = Texture::create(plainPicture(kRed, 4, 4));
    SpriteFrame* frame = SpriteFrame::create(texture, {0, 0, 4, 4});
    GLProgramState* state =
        GLProgramState::create(GLProgram::getByName(GLProgram::kPositionTextureColorNoMvp));
    Sprite* sprite = Sprite::create();
    sprite->setGLProgramState(state);

    const struct {
        const char* what;
        std::function<void()> change;
        BlendFunc after;
    } changes[] = {
        {"texture", [&] { sprite->setTexture(texture); }, BlendFunc::kNotPremultiplied},
        {"frame", [&] { sprite->setSpriteFrame(frame); }, BlendFunc::kNotPremultiplied},
        {"set up anew", [&] { sprite->initWithSpriteFrame(frame); }, BlendFunc::kNotPremultiplied},
        {"set up empty", [&] { sprite->init(); }, BlendFunc::kPremultiplied},
        {"animation", [&] { sprite->showFrame(frame); }, BlendFunc::kAdditive},
    };
    for (const auto& [what, change, after] : changes) {
        // Additive is what none of the resets yields, so each row shows whether the change touched
        // the blending.
        sprite->setBlendFunc(BlendFunc::kAdditive);
        change();
        EXPECT_EQ(sprite->getBlendFunc(), after) << what;
        EXPECT_EQ(sprite->getGLProgramState(), state) << what;
    }
}

TEST_F(SpriteTest, BlendsWithWhatLiesBelow) {
    // Its middle is at (0, 0), so the upper right quarter, 480 x 854, fills the window.
    scene->addChild(Sprite::createWithTexture(Texture::create(plainPicture(kBlue, 960, 1708))));

    Image half = plainPicture({255, 0, 0, 128}, 20, 20);
    Sprite* straight = show(Sprite::createWithTexture(Texture::create(half)));
    // Red is 255 x 128 / 255 = 128, and 127 / 255 of the blue remains.
    EXPECT_TRUE(isNear(pixel(100, 200), {128, 0, 127, 255}));

    half.premultiply();
    straight->setTexture(Texture::create(half));
    frames();
    // Premultiplied, red is already 128 and must not be multiplied by alpha again.
    EXPECT_TRUE(isNear(pixel(100, 200), {128, 0, 127, 255}));

    straight->setOpacity(128);
    straight->setColor({128, 255, 255});
    frames();
    // Alpha is 128 x 128 / 255 = 64, which leaves 191 of the blue; the tint then halves red from
    // 64 to 32.
    EXPECT_TRUE(isNear(pixel(100, 200), {32, 0, 191, 255}));

    straight->setTexture(Texture::create(plainPicture(kRed, 20, 20)));
    // Has to follow setTexture, which resets the blending. The opacity of 128 still holds, so 128
    // red is added to the full blue.
    straight->setBlendFunc(BlendFunc::kAdditive);
    straight->setColor({255, 255, 255});
    frames();
    EXPECT_TRUE(isNear(pixel(100, 200), {128, 0, 255, 255}));
}

TEST_F(SpriteTest, APictureGoesOnOutsideItsEdges) {
    // No power of two; the rectangle has the picture in its middle.
    Texture* texture = Texture::create(fourColours(20, 20));
    const struct {
        Wrap horizontal, vertical;
        Color4B right, left, above;  // at 12, 12 and 22 units from the middle, 5 off the axis
    } rows[] = {
        {Wrap::Repeat, Wrap::Repeat, kRed, kGreen, kRed},
        {Wrap::MirroredRepeat, Wrap::MirroredRepeat, kGreen, kRed, kBlue},
        {Wrap::Clamp, Wrap::Clamp, kGreen, kRed, kRed},
        {Wrap::ClampToBorder, Wrap::Clamp, kBlue, kBlue, kRed},
        {Wrap::Clamp, Wrap::ClampToBorder, kGreen, kRed, kBlue},
    };
    // The point 12 to the right is column 22 of a picture 20 wide: repeating gives column 2, red;
    // mirroring gives 18, green; clamping gives the last column, also green. The point 22 above is
    // 12 beyond the upper edge.
    Sprite* sprite = show(Sprite::createWithTexture(texture, {-20, -20, 60, 60}));
    for (const auto& row : rows) {
        SCOPED_TRACE(testing::Message() << int(row.horizontal) << " " << int(row.vertical));
        sprite->setTextureWrap(row.horizontal, row.vertical, kBlue);
        frames();
        EXPECT_EQ(quarters(), (Quarters{kRed, kGreen, kBlue, kWhite}));
        EXPECT_EQ(pixel(112, 205), row.right);
        EXPECT_EQ(pixel(88, 205), row.left);
        EXPECT_EQ(pixel(95, 222), row.above);
    }
}

}  // namespace

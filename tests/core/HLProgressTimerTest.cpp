/*
 * Draws a progress bar made from a plain green picture and reads the screen back as ten cells, to
 * see how much of it each percentage shows.
 */
#include "core/HLProgressTimer.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "tests/support/Stage.h"

namespace {

struct HLProgressTimerTest : Stage {};

TEST_F(HLProgressTimerTest, CutsThePictureOffFromTheRight) {
    auto* texture = engine::Texture::create(plainPicture(kGreen, 98, 18));
    auto* bar = zok::HLProgressTimer::create(engine::Sprite::createWithTexture(texture));
    bar->setPosition(100, 100);
    scene->addChild(bar);

    // Ten cells of ten points, in the height of the bar.
    const auto look = [&] {
        frames();
        return sketch({50, 95, 100, 10}, 10, 1);
    };
    // A new bar says 0 but shows its whole picture; only setPercentage cuts it.
    EXPECT_EQ(bar->getPercentage(), 0);
    EXPECT_EQ(look(), "gggggggggg");
    const struct {
        float percentage;
        // -20 is shown like 0, yet getPercentage gives it back unchanged.
        const char* shown;
    } cases[] = {{50, "ggggg....."}, {100, "gggggggggg"}, {0, ".........."}, {-20, ".........."}};
    for (const auto& c : cases) {
        bar->setPercentage(c.percentage);
        EXPECT_EQ(bar->getPercentage(), c.percentage);
        EXPECT_EQ(look(), c.shown) << c.percentage;
    }
    EXPECT_EQ(zok::HLProgressTimer::create(nullptr), nullptr);
}

}  // namespace

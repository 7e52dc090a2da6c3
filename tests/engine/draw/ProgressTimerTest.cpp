/*
 * Sets a timer's type, percentage and direction and compares a sketch of 4 x 4 cells, 10 units
 * each with the top row first. The picture has red and green quarters above blue and white ones,
 * so a cell shows both that it is drawn and which part of the sprite it has. Further tests cover
 * the look of the inner sprite and a timer without a picture.
 */
#include <limits>

#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/draw/ProgressTimer.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

struct ProgressTimerTest : Stage {
    // 40 x 40 with its lower left corner at the origin.
    ProgressTimer* show(ProgressTimer::Type type) {
        ProgressTimer* timer =
            ProgressTimer::create(Sprite::createWithTexture(Texture::create(fourColours(40, 40))));
        timer->setType(type);
        timer->setAnchorPoint({0, 0});
        scene->addChild(timer);
        return timer;
    }
    std::string look() {
        frames();
        return sketch({0, 0, 40, 40}, 4, 4);
    }
};

TEST_F(ProgressTimerTest, BarGrowsFromTheLeft) {
    ProgressTimer* timer = show(ProgressTimer::Type::Bar);
    // The left edge stays fixed and only the width changes: 25 percent of 40 units is one column.
    timer->setMidpoint({0, 0});
    timer->setBarChangeRate({1, 0});
    const struct {
        float percentage;
        const char* look;
    } cases[] = {
        {25, "r... r... b... b..."},
        {75, "rrg. rrg. bbw. bbw."},
        {130, "rrgg rrgg bbww bbww"},
        {0, ".... .... .... ...."},
        {-5, ".... .... .... ...."},
        {std::numeric_limits<float>::quiet_NaN(), ".... .... .... ...."},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.percentage);
        timer->setPercentage(c.percentage);
        EXPECT_EQ(look(), c.look);
    }
    timer->setPercentage(130);
    // Drawn as 100, but the value is kept as it was set.
    EXPECT_EQ(timer->getPercentage(), 130);
}

TEST_F(ProgressTimerTest, SectorGrowsClockwiseFromTheTop) {
    ProgressTimer* timer = show(ProgressTimer::Type::Radial);
    timer->setPercentage(25);
    EXPECT_EQ(look(), "..gg ..gg .... ....");
    timer->setPercentage(75);
    EXPECT_EQ(look(), "..gg ..gg bbww bbww");
    // From the top the other way round: the upper right quarter is now the missing one.
    timer->setReverseDirection(true);
    EXPECT_EQ(look(), "rr.. rr.. bbww bbww");
    timer->setPercentage(100);
    EXPECT_EQ(look(), "rrgg rrgg bbww bbww");
}

TEST_F(ProgressTimerTest, ShowsTheSpriteInItsOwnSizeAndColour) {
    ProgressTimer* timer = show(ProgressTimer::Type::Radial);
    timer->setPercentage(100);
    timer->getSprite()->setScale(0.5f);
    timer->setColor({255, 0, 0});
    // At half size the sprite fills the four middle cells. Multiplied by red, its red and white
    // quarters are red, while green and blue become black.
    EXPECT_EQ(look(), ".... .r.. ..r. ....");
    timer->setOpacity(0);
    EXPECT_EQ(look(), ".... .... .... ....");
}

TEST_F(ProgressTimerTest, EmptySpriteDrawsNothingButTheTimerStillRunsItsActions) {
    bool called = false;
    ProgressTimer* timer = ProgressTimer::create(Sprite::create());
    timer->setPercentage(50);
    scene->addChild(timer);
    timer->runAction(
        Sequence::create({DelayTime::create(0.05f), CallFunc::create([&] { called = true; })}));
    frames(5);
    EXPECT_TRUE(called);
}

}  // namespace

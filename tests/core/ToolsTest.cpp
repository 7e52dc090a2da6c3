/*
 * Checks the helpers for numbers, times, splitting, chance and node transforms. Most are pure
 * functions with fixed answers. Those that draw random numbers are run a thousand times from a
 * fixed seed and checked for their range and rough frequency, and the transforms are checked on a
 * small tree of two nodes.
 */
#include <gmock/gmock.h>

#include <cstdlib>

#include "core/Tools.h"
#include "engine/scene/Node.h"

namespace zok {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(ToolsTest, ShowsBigNumbersWithUnits) {
    const struct {
        std::string digits, shown;
    } cases[] = {
        {"0", "0 "},
        {"123", "123 "},
        {"123456", "123,456 "},
        {"1000000", "1,000K"},
        {"1234567890", "1,234M"},
        {"123456789012", "123,456M"},
        {std::string(30, '7'), "777,777S"},
        {std::string(40, '7'), "7,777,777,777,777,777S"},  // there is no greater unit
    };
    for (const auto& c : cases) {
        // The first call cuts the digits off in threes and adds a unit, or a blank if nothing was
        // cut; the second sets the commas. 1234567890 becomes "1234M" and then "1,234M", cut and
        // not rounded.
        const std::string shortened = Tools::digitalUnit(c.digits, 3);
        EXPECT_EQ(Tools::integerStringWithDigitalUnit(shortened, ","), c.shown) << c.digits;
    }
    // A step of 0 cuts nothing, and a step of 7 leaves only the 1.
    EXPECT_EQ(Tools::digitalUnit("12345678", 0), "12345678 ");
    EXPECT_EQ(Tools::digitalUnit("12345678", 7), "1K");
}

TEST(ToolsTest, ShowsTimes) {
    EXPECT_EQ(Tools::toTimeHMS(59, 0), "59");
    // 3700 seconds are 1:01:40. The second argument says how many larger parts are shown; those
    // left out are dropped and not added to the rest.
    EXPECT_EQ(Tools::toTimeHMS(3700, 0), "40");
    EXPECT_EQ(Tools::toTimeHMS(3700, 1), "01:40");
    EXPECT_EQ(Tools::toTimeHMS(5, 2), "00:00:05");
    // Hours run on past a day here, while toTimeDHMS below turns them into days: 90061 = 86400 +
    // 3600 + 60 + 1.
    EXPECT_EQ(Tools::toTimeHMS(360000, 3), "100:00:00");
    EXPECT_EQ(Tools::toTimeDHMS(90061, "en"), "1day:01:01:01");
    EXPECT_EQ(Tools::toTimeDHMS(59, "cn"), "0天:00:00:59");
    EXPECT_EQ(Tools::toTime(59), "00:59");
    // With no hours to show, the minutes run past 59.
    EXPECT_EQ(Tools::toTime(3700), "61:40");
}

TEST(ToolsTest, SplitsAtWholeSeparatorsWithoutEmptyPieces) {
    EXPECT_THAT(Tools::componentsSeparatedByString(",a,,b,", ","), ElementsAre("a", "b"));
    EXPECT_THAT(Tools::componentsSeparatedByString("a, b,c", ", "), ElementsAre("a", "b,c"));
    EXPECT_THAT(Tools::componentsSeparatedByString("a,b", ""), ElementsAre("a,b"));
    EXPECT_THAT(Tools::componentsSeparatedByString("", ","), IsEmpty());
}

TEST(ToolsTest, ChancesStayInTheirRange) {
    // The first argument is the number of values and the second the lowest one. With no values the
    // result is 0 and not 5.
    EXPECT_EQ(Tools::nextValue(0, 5), 0);
    EXPECT_EQ(Tools::nextPMVave(0), 0);
    EXPECT_TRUE(Tools::canHappen(3, 3));
    EXPECT_FALSE(Tools::canHappen(0, 100));
    EXPECT_FALSE(Tools::canHappen(-1, 0));

    std::srand(1);
    int least = 0, greatest = 0, happened = 0;
    for (int i = 0; i < 1000; ++i) {
        const int value = Tools::nextPMVave(4);
        least = std::min(least, value);
        greatest = std::max(greatest, value);
        happened += Tools::canHappen(30, 100);

        // The sides are cut to whole numbers: 3.9 leaves the offsets 0 to 2, and 0.5 leaves none,
        // so y never moves.
        const engine::Vec2 point = Tools::getRandomPosInRect({10, 20, 3.9f, 0.5f});
        EXPECT_TRUE(point.x >= 10 && point.x <= 12);
        EXPECT_EQ(point.y, 20);
        const int drawn = Tools::nextValue(3, 7);
        EXPECT_TRUE(drawn >= 7 && drawn <= 9);
    }
    // nextPMVave(4) stays strictly between -4 and 4, and a thousand draws are enough to meet both
    // ends.
    EXPECT_EQ(least, -3);
    EXPECT_EQ(greatest, 3);
    // The spread of such a count is about 14.5, so 60 is some four times that.
    EXPECT_NEAR(happened, 300, 60);
}

TEST(ToolsTest, FindsTheFirstOfTheBest) {
    int best = -1, index = 0;
    Tools::findBigNum({}, &best, &index);
    // An empty list leaves both results as they were.
    EXPECT_EQ(best, -1);
    Tools::findBigNum({2, 5, 5, 1}, &best, &index);
    EXPECT_EQ(best, 5);
    EXPECT_EQ(index, 1);
    Tools::findSmallNum({2, 5, 1, 1}, &best, &index);
    EXPECT_EQ(best, 1);
    EXPECT_EQ(index, 2);
    Tools::findSmallNum({0, 5}, &best, &index);
    EXPECT_EQ(best, 0);
    EXPECT_EQ(index, 2);
}

TEST(ToolsTest, AnglesAndScalesAddUpToTheScreen) {
    engine::Node* stage = engine::Node::create();
    engine::Node* gun = engine::Node::create();
    stage->addChild(gun);
    stage->setRotation(30);
    stage->setScale(2, 3);
    gun->setScale(0.5f, 2);

    Tools::setGlobalRotation(gun, 90);
    // The parent already turns by 30, so the gun itself needs only 60.
    EXPECT_EQ(gun->getRotation(), 60);
    EXPECT_EQ(Tools::getGlobalRotation(gun), 90);
    // Scales multiply along the tree: 2 * 0.5 = 1 across and 3 * 2 = 6 upwards.
    EXPECT_EQ(Tools::getGlobalScale(gun), 1);
    EXPECT_EQ(Tools::getGlobalScaleY(gun), 6);
    EXPECT_EQ(Tools::getGlobalRotation(nullptr), 0);
    EXPECT_EQ(Tools::getGlobalScale(nullptr), 1);

    // Angles run clockwise while y grows upwards, so 90 degrees points down.
    const engine::Vec2 down = Tools::angleSpeed2CoorSpeed(90, 10);
    EXPECT_NEAR(down.x, 0, 1e-4);
    EXPECT_NEAR(down.y, -10, 1e-4);
    // No frame runs in this test, so the deferred releases are carried out by hand.
    engine::drainDeferredReleases();
}

}  // namespace
}  // namespace zok

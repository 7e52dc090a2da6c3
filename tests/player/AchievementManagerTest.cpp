/*
 * Checks how achievements are counted and collected, against small tables made for the test. The
 * fixture writes a workbook in which the types share the same six goals, loads it and fills the
 * two tables from it. The tests then change what player() and wingmen() have done and ask the
 * AchievementManager for counts, levels and red points.
 */
#include <gtest/gtest.h>

#include "data/RDAirIDData.h"
#include "data/RunDataManager.h"
#include "player/AchievementManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "tests/support/Workbook.h"

namespace {

// Every type wants 10, 50, 100, 200, 500 and 1000.
class AchievementManagerTest : public testing::Test {
protected:
    AchievementManagerTest() {
        constexpr int kText = Workbook::kText, kInteger = Workbook::kInteger;
        Workbook book;
        // Three rows, so that plane 2 is in the table and plane 3 is not.
        book.sheet(8, {kInteger}).row({0}).row({0}).row({0});
        auto& sheet = book.sheet(13, {kInteger, kInteger, kInteger, kInteger, kInteger, kInteger,
                                      kInteger, kText, kInteger});
        for (int type = 0; type < zok::kAchievementCount; ++type) {
            sheet.row({type, 10, 50, 100, 200, 500, 1000, "", 5});
        }
        book.load();
        auto& tables = the<zok::RunDataManager>();
        tables.initTables<zok::RDAirIDData, zok::RDAchievementData>();
    }

    AchievementManager achievements;
};

TEST_F(AchievementManagerTest, EachLevelIsCollectedOnceItsTargetIsReached) {
    EXPECT_FALSE(achievements.checkShowRedPoint());
    // 120 lies past the goals 10, 50 and 100, so three levels can be collected one after the
    // other, and the fourth asks for 200. The red points count the type once, however many levels
    // wait.
    player().setAccCostCoinCount(120);
    for (int level = 0; level < 3; ++level) {
        EXPECT_TRUE(achievements.isCompleteWithType(6)) << level;
        EXPECT_EQ(achievements.getAchievementRedPointNum(), 1) << level;
        achievements.setComplete(6);
    }
    EXPECT_FALSE(achievements.isCompleteWithType(6));
    EXPECT_EQ(achievements.getNumberByThisTaskNeed(6), 200);

    player().setAccCostCoinCount(1000000);
    for (int level = 3; level < 6; ++level) achievements.setComplete(6);
    // The levels run from 0 to 5 and the last collection leaves it at 5, so isGetComlete is what
    // tells a finished type.
    EXPECT_EQ(achievements.getLevel(6), 5);
    EXPECT_TRUE(achievements.isGetComlete(6));
    EXPECT_FALSE(achievements.isCompleteWithType(6)) << "the last one is collected";
    EXPECT_FALSE(achievements.isCompleteWithType(-1));
    EXPECT_FALSE(achievements.isCompleteWithType(zok::kAchievementCount));
}

TEST_F(AchievementManagerTest, CountsWhatThePlayerHasDone) {
    std::vector<int> expected(zok::kAchievementCount);
    expected[17] = 1;  // the first merge plane
    EXPECT_EQ(achievements.getCurAchievementNumber(), expected);

    for (int level = 1; level <= 10; ++level) player().setIsPassLevelMode(level, 0);
    player().setIsPassLevelMode(11, 1);
    expected[0] = expected[1] = expected[2] = 10;
    player().setPlaneUnclock(2);
    player().setPlaneUnclock(3);  // is not in the table
    expected[4] = 1;
    player().setDiffModeBossDieCount(2);
    expected[10] = 1;
    for (int draw = 0; draw < 10; ++draw) wingmen().set10DrawCount();
    expected[18] = 10;
    wingmen().setWingmanUnclock(7);
    expected[20] = 1;
    for (const int wingman : {7, 8, 9}) wingmen().setWingmanLevelLimit(wingman, wingman + 1);
    expected[21] = 2;  // the levels 9 and 10
    EXPECT_EQ(achievements.getCurAchievementNumber(), expected);
    EXPECT_TRUE(achievements.isCompleteWithType(18));
    // Types 0, 1, 2 and 18 have reached their first goal of 10, but 18 gives no red point here.
    EXPECT_EQ(achievements.getAchievementRedPointNum(), 3) << "without the merge game's";
}

}  // namespace

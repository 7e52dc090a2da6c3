/*
 * Checks the ranked table, where the player's row is sorted among opponents whose scores come from
 * prepared time lines, and the wall clock that ends the match. Frames drive the refresh of the
 * table, while later moves only the wall clock, so the tests call refreshTime themselves. The end
 * of a match and a new wave both slide the rows, which is why their positions are compared.
 */
#include "engine/base/Clock.h"
#include "fightServer/PVEDataManager.h"
#include "game/layer/RankedStandings.h"
#include "tests/support/HudBattle.h"

namespace {

class RankedStandingsTest : public HudBattle {
protected:
    RankedStandingsTest() { startEmpty(Sortie::ranked()); }

    // The own info stands first in the list, as it is sorted with the others; each inner vector
    // holds one opponent's scores, one per refresh.
    static void setOpponents(const std::vector<std::vector<int>>& timeLines) {
        auto& users = rankedPvp().matchOpponents;
        users = {rankedPvp().selfInfo};
        for (const auto& scores : timeLines) {
            users.push_back(std::make_shared<UserInfo>());
            users.back()->country = "US";
            users.back()->score = scores;
        }
    }
    // From the top; "*" marks the player's row and "." a flight that is over.
    static std::string standings() {
        std::string rows;
        for (int row = 0; row < 6; ++row) {
            cc::UIBase& box = control(cc::controlName("or", 45 + row));
            if (!box.isVisible()) continue;
            const bool own = shown(cc::controlName("or", 57 + row));
            EXPECT_EQ(box.getChildByTag(1573) != nullptr, own);
            EXPECT_EQ(control(cc::controlName("or", 51 + row)).getChildrenCount(), 1);
            rows += text(cc::controlName("tb", 16 + row));
            rows += own ? "* " : box.getChildByTag(1574) ? ". " : " ";
        }
        return rows;
    }
    static void later(int seconds) {
        engine::Clock::set(engine::Clock::secondsWithFraction() + seconds);
    }
};

TEST_F(RankedStandingsTest, RowsAreSortedByTheTimeLinesEveryThreeSeconds) {
    setOpponents({{50, 900, 950, 5000, 9999},
                  {400, 410, 9999},
                  {300, 9999},
                  {10, 20, 3000, 3100, 9999},
                  {200, 9999}});
    rankedPvp().matchOpponents.back()->die = 1;
    EXPECT_TRUE(rankedPvp().pvpExit());
    layer().showJewelScore(0);
    ASSERT_TRUE(waitUntil([] { return !rankedPvp().selfInfo->score.empty(); }, 80));
    EXPECT_EQ(standings(), "400 300 200 100* 50 10 ");

    layer().showJewelScore(1);
    layer().showJewelScore(2);
    EXPECT_EQ(text("tb23"), "1100");
    // One frame short of the three seconds, which are 180 frames.
    frames(179);
    EXPECT_EQ(standings(), "400 300 200 100* 50 10 ");
    frames();
    EXPECT_EQ(standings(), "1100* 900 410 300 200 20 ");
    frames(2 * 180);
    EXPECT_EQ(standings(), "5000 3100 1100* 410 300. 200 ");
    EXPECT_EQ(rankedPvp().selfInfo->score, (std::vector<int>{100, 1100, 1100, 1100}));
}

// An empty time line counts as 0. Seven opponents and the player make eight scores for six rows,
// so 1 and 2 drop out, and a line with one entry still gives it at the second refresh.
TEST_F(RankedStandingsTest, TooFewOrTooManyOpponentsAndShortTimeLinesShowWhatThereIs) {
    player().battleScore = 30;
    setOpponents({{}, {70}});
    layer().ranked().refreshRank(0);
    EXPECT_EQ(standings(), "70 30* 0 ");
    EXPECT_EQ(log.count("Assert failed: error"), 1);

    setOpponents({{1}, {2}, {3}, {4}, {5}, {6}, {7}});
    layer().ranked().refreshRank(1);
    EXPECT_EQ(standings(), "30* 7 6 5 4 3 ");
}

TEST_F(RankedStandingsTest, TheWallClockEndsTheMatchAfterThreeMinutes) {
    // A whole second to start from, so that a fraction cannot shift 180 - 164 = 16.
    engine::Clock::set(double(engine::Clock::seconds()));
    layer().ranked().showTime();
    const auto tickAfter = [](int seconds) {
        later(seconds);
        layer().ranked().refreshTime(0);
    };
    tickAfter(164);
    EXPECT_EQ(text("tb22"), "00:16");
    EXPECT_EQ(control("tb22").getNumberOfRunningActions(), 0);
    tickAfter(1);
    tickAfter(15);
    EXPECT_EQ(text("tb22"), "00:00");
    EXPECT_EQ(control("tb22").getNumberOfRunningActions(), 1);
    EXPECT_FALSE(layer().hasEnded());

    const float x = control("or45").getPositionX();
    waitUntil([] { return layer().hasEnded(); }, 130);
    EXPECT_EQ(rankedPvp().pvpTotalCount(), 1) << "who ends the game now has flown the match";
    EXPECT_FALSE(rankedPvp().pvpExit());
    frames(70);
    EXPECT_FALSE(rankedPvp().matchRunning);
    EXPECT_TRUE(wasAskedFor("pvp_end"));
    EXPECT_NEAR(control("or45").getPositionX(), x - 40, 0.01);
}

// The plane's death and the clock both lead to the end. Rows that stand 40 to the left, not 80,
// show that they slid out once.
TEST_F(RankedStandingsTest, TheLastExplosionDoesNotEndAgainWhatTheClockHasEnded) {
    hitPlane();
    ASSERT_TRUE(plane().hasDie());
    const float x = control("or45").getPositionX();
    later(181);
    layer().ranked().refreshTime(0);
    frames(400);
    EXPECT_TRUE(wasAskedFor("pvp_end"));
    EXPECT_NEAR(control("or45").getPositionX(), x - 40, 0.01);
}

TEST_F(RankedStandingsTest, RowsSlideOutAndBackAtANewWave) {
    const float x = control("or50").getPositionX();
    player().setCurWave(1);
    frames(60);
    EXPECT_NEAR(control("or50").getPositionX(), x - 40, 0.01);
    frames(80);
    EXPECT_NEAR(control("or50").getPositionX(), x, 0.01);
}

}  // namespace

/*
 * Scrolls, taps and reads the level map, and follows the way from it through the preparation form
 * into a battle. In these tests enter puts the player at a level and shows the map, lookOf names
 * the parts that a level shows, and newPopUps gives the forms opened since its last call, so it is
 * also called once beforehand to forget earlier ones. Player, money, tables and clock are reached
 * as shared objects, so a test sets them before the step that reads them.
 */
#include <gmock/gmock.h>

#include "data/RDAirIDData.h"
#include "data/RDStarRewardData.h"
#include "data/StageTables.h"
#include "engine/base/Clock.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/map/LevelItem.h"
#include "game/uiform/map/MapProgress.h"
#include "player/ECOManager.h"
#include "tests/support/LevelMapStage.h"
#include "zokCore/component/ui/UILabelBase.h"

namespace {

using testing::ElementsAre;

TEST_F(LevelMap, ALevelLooksAsFarAsThePlayerHasCome) {
    enter(12);
    EXPECT_EQ(lookOf(8), "bt6 or14 or21 ");
    EXPECT_EQ(lookOf(11), "bt6 or13 or21 ");
    EXPECT_EQ(lookOf(12), "bt6 or18 ");
    EXPECT_EQ(lookOf(16), "or15 ");
    EXPECT_EQ(lookOf(20), "or16 ");

    // In hero mode the hero level decides. Level 4 is closed although the campaign has come to 40.
    player().setHeroLevel(3);
    player().heroModeActive = true;
    enter(40);
    EXPECT_EQ(lookOf(2), "bt6 or13 ");
    EXPECT_EQ(lookOf(3), "bt6 or17 ");
    EXPECT_EQ(lookOf(4), "or15 ");
}

TEST_F(LevelMap, EveryLevelPassesTheScreenInItsPlaceUpAndDown) {
    enter(133);
    EXPECT_NEAR(landscape().findLevel(133)->convertToWorldSpace({}).y, 480, 1);

    ScrollView& view = *landscape().getScrollView();
    view.jumpToBottom();
    // From the bottom the view goes up to 0 percent and then back down to 100, since a level may
    // be placed differently when it comes in from the other side.
    for (const float end : {0, 100}) {
        std::map<int, float> heights;
        view.scrollToPercentVertical(end, 4, false);
        // The scroll takes 4 seconds, which are 240 frames, and five more let it come to rest.
        for (int frame = 0; frame < 245; ++frame) {
            for (int level = 1; level <= 260; ++level) {
                const zok::LevelItem* item = landscape().findLevel(level);
                const float y = item ? item->convertToWorldSpace({}).y : -1;
                // A level without an item just now gets -1 and is passed over like one outside the
                // 1040 of the screen.
                if (y < 0 || y > 1040) continue;
                // Without the container's own position the height no longer depends on the
                // scrolling, so heights from different frames can be compared.
                heights[level] = y - view.getInnerContainerPosition().y;
                ASSERT_EQ(item->getVisual()->findChildByName<cc::UILabelBase*>("tb9")->getString(),
                          std::to_string(level));
                ASSERT_EQ(item->getVisual()->isShown("bt6"), level <= 133);
            }
            frames();
        }
        ASSERT_EQ(heights.size(), 260u);
        for (int level = 21; level <= 260; ++level) {
            // The landscape repeats every 20 levels, over four pieces of 854 each. Level 21 must
            // therefore lie 3416 above level 1.
            ASSERT_NEAR(heights[level] - heights[level - 20], 4 * 854, 0.1) << level;
        }
    }
}

TEST_F(LevelMap, ItEndsWithItsLastPage) {
    enter(261);
    draw();
    Finger finger;
    finger.press({240, 700});
    finger.moveEvenly({0, -500}, 20);
    // The container can go no lower than the height of the screen less its own, -43598. This is
    // checked while the finger is still down, as springing back after the lift could hide that it
    // had gone too far.
    EXPECT_NEAR(landscape().getScrollView()->getInnerContainerPosition().y, 1040 - 44638, 0.1);
    finger.lift();
    EXPECT_EQ(lookOf(260), "bt6 or14 or21 ");
}

TEST_F(LevelMap, StarRewardsAreReadyFromTheirNumberOn) {
    // No reward has been fetched yet, so each one whose number is reached counts as ready.
    the<zok::RDStarRewardData>().setStarRewardIsGet(0);
    const struct {
        // The percentage runs from the last reward to the next. With 50 stars it is two of the six
        // from 48 to 54, hence 33. Beyond the last reward, 780, it stays at 100.
        int stars, needed, percent, ready;
    } kCases[] = {{39, 42, 50, 1}, {42, 42, 100, 2}, {50, 54, 33, 3}, {999, 780, 100, 45}};
    for (const auto& row : kCases) {
        const auto progress = zok::StarProgress::at(row.stars);
        EXPECT_EQ(std::tuple(progress.neededStars, int(progress.percent), progress.readyCount),
                  std::tuple(row.needed, row.percent, row.ready));
    }
}

TEST_F(LevelMap, TheOffersTakeTurnsUntilTheLegendaryPackIsOver) {
    player().legendaryPack.begin();
    const auto tapFourTurns = [&] {
        newPopUps();
        for (int turn = 0; turn < 4; ++turn) {
            enter(21);
            // Each turn opens the map afresh and waits 90 frames longer than the one before, so
            // the tap meets the next offer in the row.
            frames(40 + 90 * turn);
            tap(*findLevelMap(), "or31");
        }
        return newPopUps();
    };
    EXPECT_THAT(tapFourTurns(), ElementsAre("tpack", "999bao", "2999bao", "valuepack"));

    // Four hours later the legendary pack is over. Three offers are left, and the fourth tap is
    // back at the first.
    engine::Clock::set(engine::Clock::seconds() + 4 * 3600);
    EXPECT_THAT(tapFourTurns(), ElementsAre("tpack", "999bao", "valuepack", "tpack"));
}

TEST_F(LevelMap, TheBattlePassRestsAtTheEndOfAMonthAndThenBeginsAnew) {
    // Goes on day by day, so it also crosses the end of a month when the day asked for is a
    // smaller number. The two frames let an open map notice the new date.
    const auto stayUntil = [](int day) {
        while (engine::Clock::localTime().tm_mday != day) {
            engine::Clock::set(engine::Clock::secondsWithFraction() + 86400);
        }
        frames(2);
    };
    stayUntil(28);
    // Just enough kills for the first level of the pass, so that there is a reward to point at and
    // a count to be cleared later.
    player().setKillEnemyCount(player().getTargetNumByLevel(0));
    enter(9);
    EXPECT_EQ(player().battlePassLevel(), 1);
    EXPECT_TRUE(findLevelMap()->isShown("or48"));

    // From the 29th on the pass rests: the button opens nothing, the notice appears and the mark
    // of the reward goes.
    stayUntil(29);
    newPopUps();
    tap(*findLevelMap(), "or7");
    EXPECT_THAT(newPopUps(), testing::IsEmpty());
    EXPECT_TRUE(findLevelMap()->isShown("tb7"));
    EXPECT_FALSE(findLevelMap()->isShown("or48"));

    stayUntil(1);
    EXPECT_FALSE(findLevelMap()->isShown("tb7"));
    tap(*findLevelMap(), "or7");
    EXPECT_THAT(newPopUps(), ElementsAre("battlepass"));
    EXPECT_EQ(player().killEnemyCount(), 0);
}

// --- from the map into a battle

TEST_F(LevelMap, TheTakeOffGivesEachModeItsLives) {
    player().setPlaneUnclock(11);
    // With the life prop a level gives three lives and live play only two. Live play is also the
    // one row in which the prop stays selected after the take-off.
    const struct {
        Sortie sortie;
        bool hero, lifeProp;
        int lives;
        bool staysSelected;
    } kCases[] = {
        {Sortie::level(9), true, false, 1, false},   {Sortie::level(9), false, true, 3, false},
        {Sortie::boss(2), false, true, 1, false},    {Sortie::endless(), false, true, 5, false},
        {Sortie::ranked(), false, false, 2, false},  {Sortie::live(), false, true, 2, true},
        {Sortie::activity(), false, true, 3, false},
    };
    for (const auto& row : kCases) {
        SCOPED_TRACE(&row - kCases);
        enter(20);
        prepareSortie(row.sortie);
        const bool isLevel = row.sortie.mode == GameData::kNormalMode;
        // The other modes start with a level left over from before, to show that the take-off sets
        // it to -1.
        if (!isLevel) the<zok::DungeonManager>().normalLevelIndex = 9;
        player().heroModeActive = row.hero;
        player().setPropType(GameData::kLifeProp, row.lifeProp);
        // Both counts start at 2, so a reset can be told from a value that was never touched. Boss
        // mode keeps the kills, and only a level clears its video revivals.
        player().battleKillCount = player().levelVideoReviveCount[9] = 2;

        popUp("_enter");
        ASSERT_TRUE(waitUntil([] { return zok::GameLayer::getCurrent() != nullptr; }, 400));
        EXPECT_EQ(player().battleLifeCount, row.lives);
        EXPECT_EQ(player().propInUse[GameData::kLifeProp], row.lifeProp);
        EXPECT_EQ(player().getPropType(GameData::kLifeProp), row.staysSelected);
        EXPECT_EQ(player().battleKillCount, row.sortie.mode == GameData::kBossMode ? 2 : 0);
        EXPECT_EQ(player().levelVideoReviveCount[9], isLevel ? 0 : 2);
        EXPECT_EQ(the<zok::DungeonManager>().normalLevelIndex, isLevel ? 9 : -1);
        frames(90);
        leaveBattle();
    }
}

TEST_F(LevelMap, TheFeeOfAMatchComesBackOnce) {
    enter(25);
    money().plusCoin(1000);
    const int coins = money().getCoin();
    zok::battlePlan().prepare(zok::BattleChoice::rankedMatch(), 1000);
    EXPECT_EQ(money().getCoin(), coins - 1000);
    cc::UIBase& form = *forms().getTopPopUpForm();
    frames(30);
    // Each round tries every way out of the form, and a second refund on any of them would lift
    // the coins above their old number.
    for (int i = 0; i < 3; ++i) {
        tap(form, "bt1");
        player().goBack();
        frames();
        tap(form, "bt11");
        tap(form, "bt2");
    }
    frames(30);
    EXPECT_EQ(money().getCoin(), coins);
    EXPECT_FALSE(forms().isPopUpFormExit());
}

TEST_F(LevelMap, AWeakPlayerWhoFliesTheOnlyLockedPlaneTakesOff) {
    // Plane 4 stays the only locked one, so there is no other plane to recommend.
    for (int plane = 0; plane < zok::kPlaneCount; ++plane) {
        if (plane != 4) player().setPlaneUnclock(plane);
    }
    // No level of the campaign asks for more than so many planes have.
    const auto& level = the<zok::RDNormalData>().at(260);
    const_cast<int&>(level.attack) = 900000;
    enter(260);
    zok::LevelItem::prepareBattle(260);
    frames(30);
    ASSERT_TRUE(popped("gamein").isShown("tb19"));
    player().setCurPlaneShipIndex(4);
    newPopUps();
    // The first tap may close the form, and the second still needs it, so the test holds it alive.
    // Two taps must open the take-off only once.
    const RefPtr<cc::UIBase> preparation(&popped("gamein"));
    for (int i = 0; i < 2; ++i) tap(*preparation, "bt11");
    frames(2);
    EXPECT_THAT(newPopUps(), ElementsAre("_enter"));
}

TEST_F(LevelMap, APlaneThatTheStarsHaveJustOpenedIsPointedAtOnce) {
    // At 17 the button bt13 takes the place of bt15. The mark beside it shows only on the first
    // visit, so the second 17 has none, and neither has 23.
    for (const auto& [top, reminds] :
         {std::pair(16, false), {17, true}, {17, false}, {23, false}}) {
        enter(top);
        zok::LevelItem::prepareBattle(top);
        EXPECT_EQ(popped("gamein").isShown("or19"), reminds) << top;
        EXPECT_EQ(popped("gamein").isShown("bt13"), top >= 17);
        EXPECT_EQ(popped("gamein").isShown("bt15"), top == 16);
    }
}

}  // namespace

/*
 * Checks which pop-up or lesson the level map brings, in what order and after how many quiet
 * frames. A test sets what is owed to the player, reaches the map by enter() or
 * comeBackFromWinning(), and steps frames; newPopUps() tells what has opened since it was last
 * asked, and comeInTurn() clears each form away to let the next one come. News give way to an open
 * form, a finger on the screen and a running tutorial. What has been shown is remembered by the
 * player, so a second enter() within a test checks that nothing is repeated.
 */
#include <gmock/gmock.h>

#include "data/RDAirIDData.h"
#include "fightServer/PVEDataManager.h"
#include "game/uiform/front/FormMainMenuUI.h"
#include "game/uiform/front/MapNews.h"
#include "player/WingmanManager.h"
#include "tests/support/LevelMapStage.h"
#include "tests/support/ShownForms.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"

namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

constexpr int kQuiet = 32;  // frames until the next may come

class MapNewsTest : public LevelMap {
protected:
    // Whoever comes is sent away, until nobody does for three seconds.
    Names comeInTurn() {
        Names names;
        // 180 frames are three seconds at 60 a second, and each form starts the count anew. News
        // that kept coming back would therefore never let this loop end.
        for (int quiet = 0; quiet < 180; ++quiet) {
            frames();
            if (!forms().isPopUpFormExit()) continue;
            // Only the topmost is named before they are removed together.
            names.push_back(topFormName());
            removeAllPopUps();
            quiet = 0;
        }
        return names;
    }
};

TEST_F(MapNewsTest, ANewTopLevelBringsItsNews) {
    // Otherwise the row for level 7 would find the form "ads", which another test expects there.
    player().setIsPopRewardAD(false);
    // Each row holds the new top level, the forms it opens and the lesson it starts, with -1 for
    // none. Level 31 brings both at once.
    const struct {
        int top;
        Names popUps;
        int tutorial;
    } kMilestones[] = {
        {2, {}, 3},
        {4, {"gamein"}, -1},
        {7, {}, -1},
        {8, {}, 12},
        {10, {"tan_tips1"}, -1},
        {13, {}, 14},
        {21, {"pvptanban"}, -1},
        {22, {"valuepack"}, -1},
        {31, {"plan_tips"}, 0},
    };
    for (const auto& row : kMilestones) {
        SCOPED_TRACE(row.top);
        // Called for its side effect: it forgets the forms of the row before.
        newPopUps();
        // Winning the level below makes the row's level the new top one. For 8 that is level 7,
        // which leaves 3 * 7 = 21 stars.
        comeBackFromWinning(row.top - 1);
        EXPECT_THAT(newPopUps(), IsEmpty());
        EXPECT_TRUE(findLevelMap()->isTouchEnable());
        EXPECT_EQ(money().stars(), 3 * (row.top - 1));
        frames(kQuiet);
        EXPECT_THAT(newPopUps(), ElementsAreArray(row.popUps));
        EXPECT_EQ(tutorials().teachIndex(), row.tutorial);
    }
}

TEST_F(MapNewsTest, ALessonComesAgainUntilItsFirstStepIsTaken) {
    comeBackFromWinning(7);
    frames(kQuiet);
    EXPECT_EQ(tutorials().teachIndex(), 12);

    // As after the next start of the game.
    enter(8);
    frames(kQuiet);
    ASSERT_EQ(tutorials().teachIndex(), 12);
    // Taking the first step is what marks the lesson as done. Just having seen it start, as above,
    // is not enough.
    tutorials().runNextTeachData();
    enter(8);
    frames(kQuiet);
    EXPECT_FALSE(tutorials().isRunning());
}

TEST_F(MapNewsTest, ALessonComesBeforeAnyBattleAndAtOnce) {
    // The top level decides on the lesson and not the chosen one: at top level 3 both level 3 and
    // level 1 bring lesson 8, and the preparation stays closed.
    const struct {
        int top, chosen, tutorial;
    } kTaps[] = {{3, 3, 8}, {3, 1, 8}, {8, 8, 12}, {13, 12, 14}};
    for (const auto& row : kTaps) {
        SCOPED_TRACE(row.top);
        enter(row.top);
        zok::LevelItem::prepareBattle(row.chosen);
        frames(3);
        EXPECT_EQ(tutorials().teachIndex(), row.tutorial);
        EXPECT_THAT(newPopUps(), IsEmpty());
    }
}

// Its hand would only point at the level.
TEST_F(MapNewsTest, WhoGoesOnToTheSecondLevelByHimselfNeedsNoHandThatLeadsThere) {
    // Top level 2 would bring lesson 3 after the quiet time, but the player opens the preparation
    // before that.
    enter(2);
    zok::LevelItem::prepareBattle(2);
    EXPECT_THAT(newPopUps(), ElementsAre("gamein"));
    removeAllPopUps();
    enter(2);
    frames(60);
    EXPECT_FALSE(tutorials().isRunning());
}

TEST_F(MapNewsTest, TheHeroMapIsIntroducedUntilItsLessonHasBegun) {
    comeBackFromWinning(30);
    for (int start = 0; start < 2; ++start) {
        frames(kQuiet);
        ASSERT_EQ(topFormName(), "plan_tips");
        ASSERT_EQ(tutorials().teachIndex(), 0);
        // The first start leaves the lesson untouched, so form and lesson come again. The second
        // takes a step, and after that neither returns.
        if (start == 1) tutorials().runNextTeachData();
        enter(31);
    }
    EXPECT_THAT(comeInTurn(), IsEmpty());
}

// From there the hand leads back into the level, which is a lesson for later.
TEST_F(MapNewsTest, WhoLooksIntoTheHangarWhileTheStarsFlyIsSentThereAfterwards) {
    player().setNewStarPending(2);
    zok::lastResult() = {3, zok::gameStateM::kFromBattle};
    enter(3);
    auto* tabs = forms().getRunningForm(0)->findChildByName<cc::UIDynamicCheckBoxGroup*>("or5");
    // The hangar is visited and left again before the stars have landed, and lesson 8 must start
    // in neither place until they have.
    for (const int page : {zok::FormMainMenuUI::kHangarPage, zok::FormMainMenuUI::kMapPage}) {
        tabs->setCurLayerIndex(page);
        frames(60);
        EXPECT_FALSE(tutorials().isRunning());
    }
    frames(kStarFlight);
    EXPECT_EQ(tutorials().teachIndex(), 8);
}

TEST_F(MapNewsTest, WhoHasFoundTheStarRewardsNeedsNoHandThatLeadsThere) {
    player().setIsLevelTeached(13);
    comeBackFromWinning(7);
    // Winning level 7 owes lesson 12, but this form is opened before the quiet time is over, which
    // makes the lesson needless.
    popUp("xxjiangli");
    frames(2);
    removeAllPopUps();
    frames(60);
    EXPECT_FALSE(tutorials().isRunning());
}

TEST_F(MapNewsTest, WhatIsOwedWaitsForTheMapAndTheNextStart) {
    comeBackFromWinning(9);
    // Leaves the map for the hangar. What is owed must not appear there, but it is kept and comes
    // with the next start.
    broadcast("jumpToPlaneForm");
    frames(120);
    EXPECT_THAT(newPopUps(), IsEmpty());
    enter(10);
    EXPECT_THAT(comeInTurn(), ElementsAre("tan_tips1"));
    enter(10);
    EXPECT_THAT(comeInTurn(), IsEmpty());
}

TEST_F(MapNewsTest, LevelFiveBringsPropsAndLevelSixAPlaneBeforeItsOffers) {
    comeBackFromWinning(4);
    for (int kind = 0; kind < 5; ++kind) EXPECT_EQ(player().getPropCount(kind), 5);
    EXPECT_TRUE(player().isPopEndTeachTip());
    EXPECT_THAT(comeInTurn(), ElementsAre("tan_tips1"));

    // No plane of the sample data has a gift, or comes so early.
    const_cast<int&>(the<zok::RDAirIDData>().at(3).unlockStars) = 15;
    const_cast<int&>(the<zok::RDAirIDData>().at(3).giftCoinNum) = 800;
    player().longBattleCount = 6;
    comeBackFromWinning(5);
    EXPECT_THAT(comeInTurn(), ElementsAre("feijilibao", "newplayer"));
    EXPECT_EQ(player().planeGiftId(), 3);
    EXPECT_TRUE(findLevelMap()->isShown("bt8"));

    // The mark for the offer is cleared when it is shown, and so it comes once.
    comeBackFromWinning(6);
    EXPECT_THAT(comeInTurn(), ElementsAre("ads"));
    EXPECT_FALSE(player().isPopRewardAD());
}

TEST_F(MapNewsTest, EachHasItsTurnAndBoxesAreMentionedAgainWhenMoreHaveCome) {
    player().setEpicBoxCount(1);
    player().showcaseOfferPending = true;
    player().showcasePlaneId = 5;
    player().setIsOldUserShowPvp(true);
    player().setFirstHasShowToday(false);
    player().dailyRewardPending = true;
    wingmen().setIsPopWQZengForm(true);
    enter(25);
    // Everything is owed at the same time, so this list is also the order of precedence.
    EXPECT_THAT(comeInTurn(),
                ElementsAre("wq_zeng", "vipzuan", "signin", "pvptanban", "boxtip", "dazhe399"));
    enter(25);
    EXPECT_THAT(comeInTurn(), IsEmpty());

    // One more box is enough for the reminder to return, although the player was told of the
    // earlier one.
    player().setNormalBoxCount(1);
    // This one is not for sale.
    player().showcaseOfferPending = true;
    player().showcasePlaneId = 11;
    enter(25);
    EXPECT_THAT(comeInTurn(), ElementsAre("boxtip"));
}

TEST_F(MapNewsTest, TheSignInWaitsForThePreparation) {
    player().setFirstHasShowToday(false);
    enter(4);
    frames(100);
    EXPECT_THAT(newPopUps(), IsEmpty());

    enter(22);
    // The sign-in has not come after 80 frames, and opening the preparation then puts it off until
    // that form has gone.
    frames(80);
    zok::LevelItem::prepareBattle(22);
    frames(60);
    EXPECT_THAT(newPopUps(), ElementsAre("gamein"));
    forms().removePopUpFormByName("gamein");
    frames(kQuiet);
    EXPECT_THAT(newPopUps(), ElementsAre("signin"));
}

// Its start has led no further than to the recommendation.
TEST_F(MapNewsTest, TheSignInComesAfterAPreparationOfAWeakPlayer) {
    player().setFirstHasShowToday(false);
    enter(60);
    zok::LevelItem::prepareBattle(60);
    frames(30);
    cc::UIBase& preparation = popped("gamein");
    tap(preparation, "bt11");
    frames(2);
    ASSERT_TRUE(forms().isPopUpFormExit("recommend"));
    forms().removePopUpFormByName("recommend");
    frames(5);
    // Drops the preparation and the recommendation from the record, so that the sign-in stands
    // alone below.
    newPopUps();
    tap(preparation, "bt1");
    frames(120);
    EXPECT_THAT(newPopUps(), ElementsAre("signin"));
}

// It was meant for something else.
TEST_F(MapNewsTest, AFingerKeepsTheNewsBackAndDoesNotHitThem) {
    player().setIsLevelTeached(5);
    player().setFirstHasShowToday(false);
    enter(25);
    view.touchBegin(0, {240, 900});
    frames(200);
    EXPECT_EQ(topFormName(), "");
    view.touchEnd(0, {240, 900});
    // The quiet time starts at the release: nothing after 28 frames, the form after 32.
    frames(28);
    EXPECT_EQ(topFormName(), "");
    frames(4);
    ASSERT_EQ(topFormName(), "signin");

    // Taps the button and tells whether the tap counted. A form that came by itself takes no touch
    // at first, so the tap after 15 frames is lost and a later one works.
    const auto signIn = [] {
        tap(popped("signin"), "or30");
        frames(2);
        return player().hasSignInToday();
    };
    frames(15);
    EXPECT_FALSE(signIn());
    frames(10);
    EXPECT_TRUE(signIn());
}

// The key is no touch, and the lesson begins in the second frame after the form has gone.
TEST_F(MapNewsTest, ALessonThatFollowsAFormComesBeforeTheNextNewsAlsoByTheBackKey) {
    for (const int seen : {3, 4}) player().setIsLevelTeached(seen);
    zok::lastResult().level = 2;
    enter(2);
    popUp("setting");
    frames(60);
    // The reward falls due while the settings are open, so it competes with the lesson once they
    // close. The lesson has to win.
    player().dailyRewardPending = true;
    player().goBack();
    frames(60);
    EXPECT_EQ(tutorials().teachIndex(), 6);
    EXPECT_EQ(topFormName(), "");
}

TEST_F(MapNewsTest, WhatAPopUpBringsAlongComesWhenNobodyTapsAndIsNotSentAwayUnseen) {
    enter(25);
    rankedPvp().setPvp3Win(3);
    zok::lastResult().returnMark = zok::gameStateM::kFromPvpChest;
    popUp("pvp_zhu");
    // Taps 20 frames apart never leave the 32 quiet frames, so for 200 frames the second form
    // stays away.
    for (int tap = 0; tap < 10; ++tap) {
        view.touchBegin(0, {240, 1000});
        view.touchEnd(0, {240, 1000});
        frames(20);
    }
    EXPECT_EQ(topFormName(), "pvp_zhu");
    frames(kQuiet);
    ASSERT_EQ(topFormName(), "supplypack");

    EXPECT_FALSE(popped("supplypack").isTouchEnable());
    // The first press of the back key comes too early and is ignored; after 30 more frames the
    // second one closes the form and uncovers the one below.
    for (const bool isSeen : {false, true}) {
        player().goBack();
        frames(30);
        EXPECT_EQ(topFormName(), isSeen ? "pvp_zhu" : "supplypack");
    }
}

TEST_F(MapNewsTest, WhatAPopUpBringsAlongGoesWithIt) {
    player().setTitanDebrisCount(25);
    enter(25);
    popUp("box");
    frames(20);
    // Removed after 20 frames, before its follower could come. That one must not turn up over the
    // next form, while the offer itself stays on.
    removeAllPopUps();
    popUp("luckybt");
    frames(60);
    EXPECT_EQ(topFormName(), "luckybt");
    EXPECT_TRUE(player().legendaryPack.isOn()) << "the map has it";
}

TEST_F(MapNewsTest, AnswersWaitForTheEndOfATutorialOnly) {
    enter(25);
    int answers = 0;
    // No tutorial is running, so the function is called before answer() returns.
    zok::mapNews().answer([&] { ++answers; });
    EXPECT_EQ(answers, 1);

    tutorials().runTeachByIndex(12);
    zok::mapNews().answer([&] {
        ++answers;
        popUp("boxtip");
    });
    frames(60);
    EXPECT_EQ(answers, 1);
    // The held function runs within the quiet time after the end. It refers to a local counter and
    // so has to run before the test is over.
    tutorials().setTeachEnd();
    frames(kQuiet);
    EXPECT_EQ(answers, 2);
    EXPECT_FALSE(popped("boxtip").isTouchEnable()) << "no tap has led to it";
}

}  // namespace

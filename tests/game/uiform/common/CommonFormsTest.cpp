/*
 * Checks small shared forms through what they show and what a tap on them does: timed notices,
 * questions with two answers, the tip for the map and the collecting of coins. Message boxes are
 * opened through the shared RDMessageBoxData, the others by layout name.
 */
#include <gmock/gmock.h>

#include "data/RDMessageBoxData.h"
#include "game/uiform/common/FormModeTips.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "tests/support/Finger.h"
#include "tests/support/GameForms.h"
#include "zokCore/component/ui/UILabelBase.h"

using zok::MessageBoxId;

namespace {

class CommonFormsTest : public GameForms {
protected:
    zok::RDMessageBoxData& messages = the<zok::RDMessageBoxData>();
};

TEST_F(CommonFormsTest, ANoticeGoesAfterTwoAndAHalfSecondsOfItsOwn) {
    messages.popUpMessageBox(MessageBoxId::Received);
    frames(60);
    messages.popUpMessageBox(MessageBoxId::ReachLevel10);
    // The second notice came at frame 60, so this reaches frame 160, past the 150 of the first.
    // Its own age is then 100, 145 after the next wait and 155 after the last, when it has gone.
    frames(100);
    EXPECT_EQ(textOf("tb1"), "Reach level 10 first.");
    frames(45);
    EXPECT_TRUE(forms().isPopUpFormExit());
    frames(10);
    EXPECT_FALSE(forms().isPopUpFormExit());
}

TEST_F(CommonFormsTest, AQuestionGivesEachButtonItsAnswerAndCloses) {
    std::string answers;
    for (const char* button : {"bt1", "bt2"}) {
        // The callbacks come in the reverse order of the buttons: bt1 runs the second one, bt2 the
        // first.
        messages.popUpMessageBox(
            MessageBoxId::NeedDebris, [&] { answers += "no "; }, [&] { answers += "go "; });
        EXPECT_EQ(textOf("tb1"), "Titan debris");
        tap(button);
        EXPECT_FALSE(forms().isPopUpFormExit());
    }
    EXPECT_EQ(answers, "go no ");
}

TEST_F(CommonFormsTest, TheTipOfTheMapShowsOneOfThreeTexts) {
    const struct {
        int heroLevel;
        bool onHeroMap, justReached;
        std::string shown;
    } kCases[] = {{30, true, false, "tb3"},
                  {30, false, false, "tb4"},
                  {31, true, false, "tb5"},
                  {31, false, true, "tb4"}};
    // On the hero map, levels 30 and 31 get different texts; off it, both cases show tb4.
    for (const auto& each : kCases) {
        player().setHeroLevel(each.heroLevel);
        player().heroModeActive = each.onHeroMap;
        popUp<zok::FormModeTips>("plan_tips")->showInfo(each.justReached);
        for (const char* label : {"tb3", "tb4", "tb5"})
            EXPECT_EQ(top().isShown(label), label == each.shown);
        tap("bt1");
        EXPECT_FALSE(forms().isPopUpFormExit());
    }
}

TEST_F(CommonFormsTest, TheCoinsOfTheLastResultAreCollected) {
    money().lastRewardCoins = 340;
    popUp("money2");
    EXPECT_EQ(textOf("tb2"), "340");
    tap("bt1");
    // The tap puts the coins into the temporary count, which is where this looks for them.
    EXPECT_EQ(money().getTempCoinNum(), 340);
    EXPECT_FALSE(forms().isPopUpFormExit());
}

}  // namespace

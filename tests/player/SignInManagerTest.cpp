/*
 * Plays one sign-in calendar through to its end over many runs of the game, with only the saved
 * progress passing from one run to the next.
 */
#include <gtest/gtest.h>

#include "player/GameData.h"
#include "player/SignInManager.h"
#include "tests/support/GameRun.h"
#include "zokCore/component/SingletonT.h"

namespace {

TEST(SignInManagerTest, TheCalendarStartsAgainAfterTwentyEightSignIns) {
    // Each run of the game is a day.
    const auto day = [](int signedBefore, bool signsIn) {
        runGame([=] {
            player().load();
            auto& signIn = the<SignInManager>();
            signIn.initToday();
            EXPECT_EQ(signIn.getSignInIndex(), signedBefore);
            EXPECT_FALSE(signIn.hasSignInToday());
            if (signsIn) signIn.signInToday();
        });
    };
    for (int i = 0; i < 27; ++i) day(i, true);
    // A day without signing in neither moves the index on nor sets it back.
    day(27, false);
    day(27, true);
    runGame([] {
        player().load();
        auto& signIn = the<SignInManager>();
        // initToday() is not called in this run, so the full calendar stays. The next day's
        // initToday() turns 28 into 0.
        EXPECT_EQ(signIn.getSignInIndex(), 28) << "until the day is over";
        EXPECT_TRUE(signIn.hasSignInToday());
    });
    day(0, true);
    day(1, true);
    runGame([] {
        player().load();
        EXPECT_EQ(the<SignInManager>().getMostDaysSigned(), 28) << "for the goal of 28 days";
    });

    runGame([] {
        player().load();
        // An index beyond the calendar also starts again at 0 on the next day.
        player().resetSignInIndex(40);
    });
    day(0, true);
}

}  // namespace

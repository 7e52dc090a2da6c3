/*
 * Checks the countdown timer by stepping the director by hand. Steps and the end go into one list,
 * so their order shows as well as their number.
 */
#include <gmock/gmock.h>

#include <memory>

#include "core/MyTimer.h"
#include "engine/scene/Director.h"

namespace {

using testing::ElementsAre;

struct MyTimerTest : testing::Test {
    // Reports the end as -1.
    void start(float seconds) {
        timer->secondsLeft = seconds;
        timer->onStep = [this](float left) { reports.push_back(int(left + 0.5f)); };
        timer->onEnd = [this] { reports.push_back(-1); };
        timer->openUpdate();
    }
    void wait(int seconds) {
        // Two frames more than the whole seconds, so that rounding in the sum of sixtieths cannot
        // hold back the last report.
        for (int frame = 0; frame < seconds * 60 + 2; ++frame) {
            engine::Director::get().step(1 / 60.0f);
        }
    }

    std::unique_ptr<MyTimer> timer = std::make_unique<MyTimer>();
    std::vector<int> reports;
};

TEST_F(MyTimerTest, CountsDownAndEndsOnce) {
    start(3);
    // openUpdate itself makes the first report, before any frame.
    EXPECT_THAT(reports, ElementsAre(3));
    wait(5);
    EXPECT_THAT(reports, ElementsAre(3, 2, 1, -1));
}

TEST_F(MyTimerTest, EndsAtOnceWithoutTime) {
    start(0);
    wait(2);
    EXPECT_THAT(reports, ElementsAre(-1));
}

TEST_F(MyTimerTest, ADestroyedTimerIsSilent) {
    start(3);
    timer.reset();
    wait(2);
    EXPECT_THAT(reports, ElementsAre(3));

    timer = std::make_unique<MyTimer>();
    start(1);
    // The timer is destroyed inside its own callback, so it must not touch its members once onEnd
    // has been called.
    timer->onEnd = [this] { timer.reset(); };
    wait(2);
    EXPECT_EQ(timer, nullptr);
}

}  // namespace

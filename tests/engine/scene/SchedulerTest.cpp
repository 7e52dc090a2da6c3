/*
 * Drives schedulers by hand with ticks of a sixtieth of a second and compares what their callbacks
 * write to a log. Targets are known by address alone, so plain characters and the fixture itself
 * can serve as targets. In a tick the updates run by priority and then the timers, which gather
 * the elapsed time until they are due. Many tests change the scheduler from inside a callback, to
 * fix what still runs in the same tick and what waits for the next one.
 */
#include <gtest/gtest.h>

#include "engine/scene/Scheduler.h"

using namespace engine;

namespace {

constexpr float kFrame = 1 / 60.0f;

class SchedulerTest : public testing::Test {
protected:
    // Every target is a letter, which its update writes.
    void update(const char& letter, int priority = 0, std::function<void()> andThen = {}) {
        // The letter is captured by reference and its address is the target, so it must outlive
        // its entry.
        scheduler.scheduleUpdate({&letter}, priority, [=, &letter](float) {
            log += letter;
            if (andThen) andThen();
        });
    }
    std::string tick(int count = 1) {
        // The result holds what these ticks wrote, and nothing from earlier ones.
        log.clear();
        for (int i = 0; i < count; ++i) scheduler.tick(kFrame);
        return log;
    }
    // The ticks, counted from 1, in which a timer calls.
    std::vector<int> callsOf(float interval, int count, float delay, int ticks) {
        std::vector<int> calls;
        int tickNumber = 0;
        scheduler.schedule(
            {this}, "key", [&](float) { calls.push_back(tickNumber); }, interval, count, delay);
        while (tickNumber < ticks) {
            // Raised before the tick, so that a call in the first one is noted as 1.
            ++tickNumber;
            scheduler.tick(kFrame);
        }
        // The callback refers to local variables of this function, so a timer that is still
        // running must end before they go.
        scheduler.unschedule(this, "key");
        return calls;
    }

    Scheduler scheduler;
    std::string log;
    const char a = 'a', b = 'b', c = 'c', d = 'd';
};

TEST_F(SchedulerTest, RunsUpdatesByPriorityAndThenInTheOrderOfScheduling) {
    update(c, 1);
    update(a);
    update(b);
    update(d, Scheduler::kLowestGamePriority);
    // Smaller numbers run first: d at the lowest game priority, a and b at 0, c at 1.
    EXPECT_EQ(tick(), "dabc");

    update(a);  // again with the same priority: no change
    EXPECT_EQ(tick(), "dabc");
    update(a, 2);  // with another one: one entry, at the new place
    EXPECT_EQ(tick(), "dbca");
    scheduler.unscheduleUpdate(&b);
    update(b, 2);
    // b gave up its entry and comes back behind a, which already stood at priority 2.
    EXPECT_EQ(tick(), "dcab");
}

TEST_F(SchedulerTest, TakesChangesWhileItRuns) {
    update(a, 0, [this] {
        scheduler.unscheduleUpdate(&a);
        scheduler.unscheduleUpdate(&b);
        // It has to wait for the next tick, whereas d, whose priority lies ahead, still runs in
        // this one.
        update(c, -1);  // its place has been passed
        update(d, 1);
    });
    update(b);
    // b was taken out before its turn and must not be called, although it was there when the tick
    // began.
    EXPECT_EQ(tick(), "ad");
    EXPECT_EQ(tick(), "cd");
}

TEST_F(SchedulerTest, AnUpdateThatSchedulesItselfAnewRunsOnceAFrameAndThenLast) {
    const std::function<void()> anew = [&] {
        scheduler.unscheduleUpdate(&a);
        // The new entry stands behind b, a place this tick has yet to reach, but the target has
        // had its turn. Running it again would give "aba".
        update(a, 0, anew);
    };
    update(a, 0, anew);
    update(b);
    EXPECT_EQ(tick(), "ab");
    EXPECT_EQ(tick(), "ba");
}

TEST_F(SchedulerTest, KeepsOrderAndTimersWhenManyHaveGone) {
    std::string targets(200, 'x');
    for (char& target : targets) {
        // The index, cut to a char, is what the target writes; 200 indices still give 200
        // different values. The string must not grow or move, since the addresses of its
        // characters are the targets.
        const auto number = static_cast<char>(&target - targets.data());
        scheduler.scheduleUpdate({&target}, 0, [=](float) { log += number; });
        scheduler.schedule(
            {&target}, "timer", [=](float) { log += number; }, 0);
    }
    std::string expected;
    for (char& target : targets) {
        const auto number = static_cast<char>(&target - targets.data());
        if (number % 3 == 0) {
            expected += number;
        } else {
            // Removes about two thirds of the entries, both update and timer, in between those
            // that stay.
            scheduler.unscheduleAll(&target);
        }
    }
    // Twice the same, because the updates of all remaining targets come before the first timer.
    EXPECT_EQ(tick(), expected + expected);

    // Also called for targets that no longer have an update, which must do no harm; the timers go
    // on.
    for (char& target : targets) scheduler.unscheduleUpdate(&target);
    EXPECT_EQ(tick(), expected);
    for (char& target : targets) scheduler.unschedule(&target, "timer");
    EXPECT_EQ(tick(), "");
}

TEST_F(SchedulerTest, TimersCallInTheFramesThatTheirSecondsMean) {
    // A delay below zero means that the first call comes after one interval. Otherwise the delay
    // replaces the first interval: 1 second, then 0.05, gives ticks 60, 63 and 66. An interval of
    // 0.02 is 1.2 ticks, so calls are due at 1.2, 2.4, 3.6 and 4.8 and come in ticks 2, 3, 4 and
    // 5, which shows that the remainder is carried over. Sixty rounded floats need not add up to
    // exactly 1, yet the call must come in tick 60.
    const struct {
        float interval;
        int count;
        float delay;
        std::vector<int> calls;  // of the first 130 ticks, at most four
    } kRows[] = {
        {1, Scheduler::kForever, -1, {60, 120}},
        {0.2f, Scheduler::kForever, -1, {12, 24, 36, 48}},
        {0.2f, 2, -1, {12, 24}},
        {0.05f, 3, 1, {60, 63, 66}},
        {0.02f, 4, -1, {2, 3, 4, 5}},
        {0, Scheduler::kForever, -1, {1, 2, 3, 4}},
        {0, Scheduler::kForever, 0.08f, {5, 6, 7, 8}},
        {0, 1, 0.7f, {42}},
    };
    for (const auto& row : kRows) {
        std::vector<int> calls = callsOf(row.interval, row.count, row.delay, 130);
        if (calls.size() > 4) calls.resize(4);
        EXPECT_EQ(calls, row.calls) << "interval " << row.interval << ", delay " << row.delay;
    }
}

TEST_F(SchedulerTest, ATimerIsToldTheTimeSinceItsLastCall) {
    float told = 0;
    scheduler.schedule(
        {this}, "key", [&](float dt) { told = dt; }, 0.2f);
    tick(12);
    // The 12 ticks since it was scheduled, not the sixtieth of the last one.
    EXPECT_NEAR(told, 0.2f, 1e-5f);
}

TEST_F(SchedulerTest, ATimerOfTheSameNameAndTargetIsReplaced) {
    const auto write = [this](char letter) { return [=](float) { log += letter; }; };
    scheduler.schedule({&a}, "key", write('a'), 0.1f);
    scheduler.schedule({&b}, "key", write('b'), 0.1f);
    scheduler.schedule({&b}, "other", write('o'), 0.1f);
    tick(3);
    scheduler.schedule({&a}, "key", write('n'), 0.1f);  // counts anew
    // 0.1 seconds are 6 ticks. b and o have 3 behind them and call in the third tick here; n
    // starts from zero and calls in the sixth. The replaced a never calls.
    EXPECT_EQ(tick(6), "bon");

    // Unscheduling a name that does not exist is allowed.
    scheduler.unschedule(&a, "unknown");
    scheduler.unschedule(&a, "key");
    EXPECT_FALSE(scheduler.isScheduled(&a, "key"));
    EXPECT_TRUE(scheduler.isScheduled(&b, "key"));
    scheduler.unscheduleAll(&b);
    EXPECT_EQ(tick(20), "");
}

TEST_F(SchedulerTest, TheLastCallOfATimerMayStartItAgain) {
    std::function<void()> start = [&] {
        // The timer calls once, after 3 ticks, and schedules its own name again during that call.
        // When the scheduler then clears away the finished timer, it must leave the new one alone,
        // so 9 ticks give three calls.
        scheduler.schedule(
            {this}, "key", [&](float) { log += 'x', start(); }, 0, 1, 0.05f);
    };
    start();
    EXPECT_EQ(tick(9), "xxx");
}

TEST_F(SchedulerTest, PausingHoldsForWhatATargetHasAtThatMoment) {
    update(a);
    scheduler.pauseTarget(&a);
    scheduler.schedule(
        {&a}, "later", [this](float) { log += 'l'; }, 0);
    // The update was there when the pause came and is held; the timer was added afterwards and
    // runs.
    EXPECT_EQ(tick(), "l");
    scheduler.resumeTarget(&a);
    EXPECT_EQ(tick(), "al");
}

TEST_F(SchedulerTest, ResumingAllLeavesWhatHadBeenPausedBefore) {
    update(a);
    update(b);
    scheduler.pauseTarget(&a);
    // Its result is thrown away, so the second call has to name b again although b is already
    // paused.
    scheduler.pauseAllTargets();
    const auto stopped = scheduler.pauseAllTargets();  // once more: the same ones
    update(c);
    EXPECT_EQ(tick(), "c");
    scheduler.resumeTargets(stopped);
    // a was paused on its own before, so it is not in the list and stays silent until it is
    // resumed by itself.
    EXPECT_EQ(tick(), "bc");
    scheduler.resumeTarget(&a);
    EXPECT_EQ(tick(), "abc");
}

// The battle pauses itself in the middle of its own frame.
TEST_F(SchedulerTest, ASchedulerCanBeTakenOutOfAnotherFromInsideItself) {
    Scheduler inner;
    const auto tickInner = [&](float dt) { inner.tick(dt); };
    scheduler.scheduleUpdate({&inner}, -100, tickInner);
    // Takes the inner scheduler out while the outer one is in the middle of ticking it. That tick
    // is still finished, so b runs.
    inner.scheduleUpdate({&a}, 0, [&](float) { log += 'a', scheduler.unscheduleUpdate(&inner); });
    inner.scheduleUpdate({&b}, 0, [&](float) { log += 'b'; });
    update(c);
    EXPECT_EQ(tick(), "abc");
    EXPECT_EQ(tick(), "c");
    scheduler.scheduleUpdate({&inner}, -100, tickInner);
    // The entries of the inner scheduler were never touched, so both are there again once it is
    // ticked.
    EXPECT_EQ(tick(), "abc");
}

TEST_F(SchedulerTest, WhatMovesToAnotherSchedulerGoesOnAsItWas) {
    Scheduler other;
    update(a);
    update(b);
    scheduler.schedule(
        {&a}, "key", [this](float) { log += 't'; }, 0.1f);
    scheduler.pauseTarget(&b);
    tick(3);
    // The timer has 3 of its 6 ticks behind it and takes them along, so it calls in the third tick
    // of the other scheduler.
    scheduler.moveTarget(&a, other);
    scheduler.moveTarget(&b, other);
    EXPECT_EQ(tick(), "");
    for (int i = 0; i < 3; ++i) other.tick(kFrame);
    // No b: it was paused before the move and still is.
    EXPECT_EQ(log, "aaat");
}

}  // namespace

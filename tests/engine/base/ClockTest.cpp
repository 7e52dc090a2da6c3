/*
 * Sets the clock to a fixed moment and checks that local time follows the zone in TZ, even when
 * that changes later.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/base/Clock.h"

using namespace engine;

namespace {

TEST(Clock, CanBeSet) {
    setenv("TZ", "UTC-8", 1);   // eight hours ahead
    Clock::set(1582992000.25);  // 2020-02-29, 16:00 in Greenwich
    EXPECT_EQ(Clock::seconds(), 1582992000);
    EXPECT_EQ(Clock::secondsWithFraction(), 1582992000.25);
    // 16 + 8 = 24, so the day turns from February 29 to March 1, whose month counts as 2.
    const std::tm local = Clock::localTime();
    EXPECT_EQ(local.tm_year, 120);
    EXPECT_EQ(local.tm_mon, 2);
    EXPECT_EQ(local.tm_mday, 1);
    EXPECT_EQ(local.tm_hour, 0);
    setenv("TZ", "UTC+3", 1);  // the player has travelled
    EXPECT_EQ(Clock::localTime().tm_hour, 13);
    Clock::useSystemTime();
    EXPECT_GT(Clock::seconds(), 1582992000);
}

}  // namespace

/*
 * Reads back through captures which lines the log got, and with what target, priority and text.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"

using namespace engine;

namespace {

TEST(Log, AFailedAssertionIsReportedInBothLogsAndTheProgramGoesOn) {
    const LogCapture capture;
    ENGINE_ASSERT(1 + 1 == 2, "never said");
    // Called directly, so that file, function and line are fixed values to compare. The percent
    // sign must come through as plain text.
    reportAssertion("no such row: 100%", "game/Table.cpp", "getRow", 17);

    const auto lines = capture.lines();
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_FALSE(lines[0].device);
    EXPECT_EQ(lines[0].text, "Assert failed: no such row: 100%");
    EXPECT_TRUE(lines[1].device);
    EXPECT_EQ(lines[1].priority, LogPriority::Error);
    EXPECT_EQ(lines[1].text, "game/Table.cpp function:getRow line:17");
}

TEST(Log, EachCaptureHasAllLinesSinceItsOwnStart) {
    const LogCapture first;
    log("one");
    {
        const LogCapture second;
        log("two");
        EXPECT_EQ(first.lines().size(), 2u);
        ASSERT_EQ(second.lines().size(), 1u);
        EXPECT_EQ(second.lines()[0].text, "two");
    }
    log("three");
    EXPECT_EQ(first.lines().size(), 3u);
}

TEST(Log, LongTextsAreWhole) {
    const LogCapture capture;
    const std::string text(600, 'x');
    log("%s|%d\n", text.c_str(), 7);
    // The line break that ends the format is not part of the captured line.
    EXPECT_EQ(capture.lines().at(0).text, text + "|7");
}

}  // namespace

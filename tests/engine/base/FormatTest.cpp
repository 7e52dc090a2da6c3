/*
 * Checks that insertNumber puts one number in place of each whole-number directive and leaves the
 * other directives standing.
 */
#include <gtest/gtest.h>

#include "engine/base/Format.h"

using namespace engine;

namespace {

TEST(Format, ANumberTakesThePlaceOfEveryWholeNumber) {
    const struct {
        const char *format, *text;
    } cases[] = {
        {"Win %d of %i", "Win 42 of 42"},
        {"%u %ld %lld", "42 42 42"},
        {"<%5d|%-5d|%05d|%+d|%1d>", "<   42|42   |00042|+42|42>"},
        {"%d%% of %%d", "42% of %d"},
        // What asks for something else, or for nothing.
        {"%s %5s %.1f 100% %l %", "%s %5s %.1f 100% %l %"},
        {"", ""},
    };
    for (const auto& each : cases) EXPECT_EQ(insertNumber(each.format, 42), each.text);

    // The sign counts towards the width: five places give -0042.
    EXPECT_EQ(insertNumber("%05d %+4d", -42), "-0042  -42");
    // A width too large for an int must not blow up the result.
    EXPECT_LT(insertNumber("%99999999999999999999d", 42).size(), 100u);
}

}  // namespace

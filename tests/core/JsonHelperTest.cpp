/*
 * Checks that read_name fills its target from string values only, and otherwise returns false and
 * leaves the target alone.
 */
#include <gtest/gtest.h>

#include <climits>

#include "core/JsonHelper.h"

using engine::Value;
using zok::JsonHelper;

TEST(JsonHelperTest, ReadsOnlyTextsAndOtherwiseLeavesWhatWasThere) {
    const struct {
        Value value;
        const char* text;
        int number;
    } kCases[] = {
        {"-12 left", "-12 left", -12},
        {"3000000000", "3000000000", INT_MAX},
        {"left", "left", 7},
        {12, "old", 7},
        {{}, "old", 7},
    };
    // Reading a number stops at the first character that is no digit and ends at INT_MAX; "left"
    // has no digits, so the 7 stays.
    for (const auto& one : kCases) {
        std::string text = "old";
        int number = 7;
        EXPECT_EQ(JsonHelper::read_name(one.value, text), one.value.isString());
        EXPECT_EQ(JsonHelper::read_name(one.value, number), one.number != 7);
        EXPECT_EQ(text, one.text);
        EXPECT_EQ(number, one.number);
    }
}

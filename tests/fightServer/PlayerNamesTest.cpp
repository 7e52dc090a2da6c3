/*
 * Checks that a name is cut to at most 16 bytes without splitting a UTF-8 character: the rocket
 * takes four bytes, and 13 + 4 is too long.
 */
#include <gtest/gtest.h>

#include "fightServer/PlayerNames.h"

namespace {

TEST(PlayerNamesTest, ALongNameEndsWithItsLastWholeCharacter) {
    const struct {
        const char* name;
        const char* shown;
    } kCases[] = {
        {"sixteen bytes ok", "sixteen bytes ok"}, {"seventeen bytes no", "seventeen bytes "},
        {"一二三四五六", "一二三四五"},           {"a一二三四五六", "a一二三四五"},
        {"thirteen byte🚀", "thirteen byte"},
    };
    for (const auto& row : kCases) EXPECT_EQ(zok::shortenName(row.name), row.shown);
}

}  // namespace

#include <gtest/gtest.h>

#include "fightServer/PlayerNames.h"

namespace zok {
namespace {

TEST(PlayerNamesTest, ALongNameEndsWithItsLastWholeCharacter) {
    const std::pair<const char*, const char*> cases[] = {
        {"Sixteen letters!", "Sixteen letters!"}, {"Twenty letters, this", "Twenty letters, "},
        {"银河系最强飞行员", "银河系最强"},       {"A银河系最强飞行员", "A银河系最强"},
        {"Ace of spades🚀", "Ace of spades"},
    };
    for (const auto& [name, shown] : cases) EXPECT_EQ(shortenName(name), shown);
}

}  // namespace
}  // namespace zok

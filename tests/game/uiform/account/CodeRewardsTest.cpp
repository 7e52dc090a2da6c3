/*
 * Hands out code rewards by type and count through FormCDkeyUI::getReward and reads the goods back
 * from the player or the wingmen. The rows share one player, loaded once, so their order matters:
 * expected is the total after a row, not its gain.
 */
#include <gtest/gtest.h>

#include "game/uiform/account/FormCDkeyUI.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "tests/support/LoadedPlayer.h"

namespace {

TEST(CodeRewardsTest, EachTypeGivesItsGoods) {
    loadPlayerWithTables();
    // One after the other, for the same player.
    const struct {
        // The lambdas capture nothing and so convert to plain function pointers, which are called
        // after the reward has been given.
        int type, count;
        int (*goods)();
        int expected;
    } cases[] = {
        {2, 3, [] { return player().getPropCount(GameData::kPowerProp); }, 3},
        {3, 4, [] { return player().getPropCount(GameData::kSuperPowerProp); }, 4},
        {4, 5, [] { return player().getPropCount(GameData::kBombProp); }, 5},
        {5, 6, [] { return player().getPropCount(GameData::kShieldProp); }, 6},
        {6, 7, [] { return player().getPropCount(GameData::kLifeProp); }, 7},
        {7, 2, [] { return player().normalBoxCount(); }, 2},
        {8, 3, [] { return player().epicBoxCount(); }, 3},
        {11, 2, [] { return wingmen().wingmanLevelCount(2); }, 0},
        {11, 5, [] { return wingmen().wingmanLevelCount(2); }, 5},
        {17, 5, [] { return wingmen().wingmanLevelCount(8); }, 4},
        {25, 1, [] { return int(player().planeUnlockStatus(10)); }, 1},
        {26, 8, [] { return player().planeShipCount(1); }, 8},
        {34, 9, [] { return player().planeShipCount(9); }, 9},
        {37, 1, [] { return player().topLevel(); }, 50},
        {36, 1, [] { return player().topLevel(); }, 130},
        {37, 1, [] { return player().topLevel(); }, 130},
        {35, 1, [] { return player().topLevel(); }, 260},
        {39, 12, [] { return player().titanDebrisCount(); }, 12},
        {40, 70, [] { return player().heroLevel(); }, 70},
        {40, 71, [] { return player().heroLevel(); }, 70},
        {40, 12, [] { return player().heroLevel(); }, 70},
        {44, 13, [] { return player().getFragment(3); }, 13},
        {45, 13, [] { return player().getFragment(3); }, 13},
    };
    // Level rewards never lower what was reached: type 37 gives 50, 36 raises it to 130, and a
    // second 37 leaves 130. The hero level likewise stays at 70 after counts of 71 and 12.
    for (const auto& [type, count, goods, expected] : cases) {
        zok::FormCDkeyUI::getReward(type, count);
        EXPECT_EQ(goods(), expected) << "type " << type << ", count " << count;
    }
}

}  // namespace

/*
 * Checks that each win moves the rail on by one and stores it at once: three wins lead from 4 to
 * 7, after a second load has fetched the 4.
 */
#include <gtest/gtest.h>

#include "core/EngineNames.h"
#include "engine/service/KeyValueStore.h"
#include "player/EndlessManager.h"

namespace zok {
namespace {

TEST(EndlessManagerTest, EveryWinLeadsOneRailOn) {
    EndlessManager stars;
    stars.load();
    EXPECT_EQ(stars.curStarRegion(), 0);
    EXPECT_EQ(stars.curStarRail(), 0);
    EXPECT_EQ(stars.curStar(), 0);

    KeyValueStore::get().setInt("CurStarRail", 4);
    stars.load();
    for (int win = 0; win < 3; ++win) stars.advanceRail();
    EXPECT_EQ(stars.curStarRail(), 7);
    EXPECT_EQ(KeyValueStore::get().getInt("CurStarRail", 0), 7);
}

}  // namespace
}  // namespace zok

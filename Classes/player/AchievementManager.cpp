/*
 * Compares what the player has done with the target of each achievement type. The counts are
 * worked out from the player's data whenever they are asked for, through a table of functions
 * indexed by type, so none is kept here. The target comes from the achievement table and depends
 * on the level that the type has reached. Collecting goes back to the player's data, which holds
 * both the level and the collected state.
 */
#include "player/AchievementManager.h"

#include <algorithm>
#include <iterator>

#include "core/Constants.h"
#include "data/RDAirIDData.h"
#include "data/RunDataManager.h"
#include "fightServer/PVEDataManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/SignInManager.h"
#include "player/WingmanManager.h"

namespace {

const zok::RDAchievementData& table() {
    return the<zok::RunDataManager>().getTable<zok::RDAchievementData>();
}

// Asks for difficulty 0 alone, so a level won only on a harder one adds nothing. Three types share
// this count and differ by their targets.
int passedLevels() {
    int levels = 0;
    for (int level = 1; level <= zok::kLastLevel; ++level) {
        levels += player().getIsPassLevelMode(level, 0);
    }
    return levels;
}

// The first one is given.
int planesWon() {
    // Starting at -1 takes the given plane out of the sum: three unlocked planes make 2.
    int planes = -1;
    const int count = the<zok::RunDataManager>().getTable<zok::RDAirIDData>().count();
    for (int plane = 0; plane < count; ++plane) planes += player().planeUnlockStatus(plane);
    return planes;
}

int masteredWingmen() {
    int mastered = 0;
    for (int wingman = 0; wingman < zok::kWingmanCount; ++wingman) {
        // The comparison adds 1 or 0, so a limit above 9 counts no more than 9 does.
        mastered += wingmen().wingmanLevelLimit(wingman) >= 9;
    }
    return mastered;
}

// What each type counts.
int (*const kCounts[])() = {
    passedLevels,
    passedLevels,
    passedLevels,
    [] { return money().stars(); },
    planesWon,
    [] { return player().highWave(); },
    [] { return player().accCostCoinCount(); },
    [] { return player().accCostJewelCount(); },
    [] { return player().diffModeBossDieCount(0); },
    [] { return player().diffModeBossDieCount(1); },
    [] { return player().diffModeBossDieCount(2); },
    [] { return player().accBeatEnemyCount(); },
    [] { return player().accBeatBossCount(); },
    [] { return player().accBuyPropCount(); },
    [] { return player().accPlayLuckyCount(); },
    [] { return player().accHeroDieCount(); },
    [] { return the<SignInManager>().getMostDaysSigned(); },
    [] { return wingmen().bestAirId(); },
    [] { return wingmen().tenDrawCount(); },
    [] { return wingmen().ufoAirCount(); },
    [] { return int(wingmen().wingmanUnlockStatus().count()); },
    masteredWingmen,
    [] { return rankedPvp().pvpWinCount(); },
    [] { return rankedPvp().pvp1stCount(); },
    [] { return std::max(1, rankedPvp().pvpTotalCount()) - 1; },
    [] { return rankedPvp().upgradeMintCount(); },
    [] { return rankedPvp().mineTotalCoin(); },
};
// The position in the list is the type, so an entry must not move; only a wrong number of entries
// is caught here. The entry with `std::max` leaves out the first match without going below zero:
// totals of 0 and 1 both give 0, and 5 gives 4.
static_assert(std::size(kCounts) == zok::kAchievementCount);

}  // namespace

std::vector<int> AchievementManager::getCurAchievementNumber() const {
    std::vector<int> counts;
    for (const auto count : kCounts) counts.push_back(count());
    return counts;
}

int AchievementManager::getLevel(Type type) const {
    return player().getAchievementLevel(type);
}

// The target follows the level, so read it anew after a collection.
int AchievementManager::getNumberByThisTaskNeed(Type type) const {
    return table().getAchievementNumber(type, getLevel(type));
}

bool AchievementManager::isGetComlete(Type type) const {
    return player().getAchievementComplete(type);
}

// The range is checked first, because the type is an index into `kCounts`. Reaching the target
// exactly is enough. Types that are not listed can be complete here too, so a caller that shows
// the list has to ask `isListed` as well.
bool AchievementManager::isCompleteWithType(Type type) const {
    return type >= 0 && type < zok::kAchievementCount && !isGetComlete(type) &&
           kCounts[type]() >= getNumberByThisTaskNeed(type);
}

void AchievementManager::setComplete(Type type) {
    player().setAchievementComplete(type);
}

int AchievementManager::getRewardNumber(Type type) const {
    return table().getRewardNum(type);
}

std::string AchievementManager::getAchievementDescribtion(Type type) const {
    return table().getRewardDescribtion(type);
}

// Leaves out 17, 18 and 19, which count `bestAirId`, `tenDrawCount` and `ufoAirCount`. The wingman
// counts at 20 and 21 stay in the list.
bool AchievementManager::isListed(Type type) const {
    return type < 17 || type > 19;
}

// A type adds 1 at most, even when its count already exceeds the targets of several levels.
int AchievementManager::getAchievementRedPointNum() const {
    int levels = 0;
    for (int type = 0; type < zok::kAchievementCount; ++type) {
        levels += isListed(type) && isCompleteWithType(type);
    }
    return levels;
}

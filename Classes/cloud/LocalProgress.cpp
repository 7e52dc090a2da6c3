/*
 * Carries the player's progress between the live game objects and a StorageDataKit, in both
 * directions. recordProgress starts from an empty record, lets one helper after the other fill in
 * its part, and stamps the result with the time. adoptProgress first brings the numbers into their
 * ranges and then writes the parts back in a fixed order, with one hold on the store around them
 * all. Adopting is no plain overwrite: levels and amounts are replaced, but planes, wingmen and
 * passed bosses that the record lacks stay with the player.
 */
#include "cloud/LocalProgress.h"

#include <algorithm>
#include <iterator>

#include "core/Constants.h"
#include "data/RDEndlessBoxData.h"
#include "data/RDStarRewardData.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/PVEDataManager.h"
#include "game/uiform/map/MapProgress.h"
#include "player/ECOManager.h"
#include "player/Escrow.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"

namespace zok {

namespace {

using Kit = StorageDataKit;

// One of the numbers that achievements count.
struct Counter {
    // Plain function pointers, so the lambdas in the table must capture nothing. That is why the
    // difficulty reaches them as a template argument.
    int (*get)();
    void (*set)(int count);
};

// A save that was once loaded where somebody had come farther may count his levels, too. Here and
// in the cloud it counts its own, or it would seem to be another one when it comes back.
int countOwnLevels(int level) {
    // With a top level of 10, a counter of 12 is recorded and adopted as 10, while one of 7 stays
    // 7.
    return std::min(level, player().topLevel());
}

// The record holds the first level that is not passed, but the setter takes the last one that is,
// hence the 1 less. A counter of 8 becomes setPassMaxLevelMode(7), as long as the top level is at
// least 8.
template <int difficulty>
constexpr Counter kFirstLevelNotPassed = {
    [] { return countOwnLevels(player().getPassMaxLevelMode(difficulty)); },
    [](int level) { player().setPassMaxLevelMode(countOwnLevels(level) - 1, difficulty); }};

template <int difficulty>
constexpr Counter kBossesBeaten = {
    [] { return player().diffModeBossDieCount(difficulty); },
    [](int count) { player().resetDiffModeBossDieCount(count, difficulty); }};

// In the order of the record.
const Counter kCounters[] = {
    kFirstLevelNotPassed<0>,
    kFirstLevelNotPassed<1>,
    kFirstLevelNotPassed<2>,
    {[] { return player().highWave(); }, [](int n) { player().setHighWave(n); }},
    {[] { return player().accCostCoinCount(); }, [](int n) { player().accCostCoinCount = n; }},
    {[] { return player().accCostJewelCount(); }, [](int n) { player().accCostJewelCount = n; }},
    kBossesBeaten<0>,
    kBossesBeaten<1>,
    kBossesBeaten<2>,
    {[] { return player().accBeatEnemyCount(); }, [](int n) { player().accBeatEnemyCount = n; }},
    {[] { return player().accBeatBossCount(); }, [](int n) { player().accBeatBossCount = n; }},
    {[] { return player().accBuyPropCount(); }, [](int n) { player().accBuyPropCount = n; }},
    {[] { return player().accPlayLuckyCount(); }, [](int n) { player().accPlayLuckyCount = n; }},
    {[] { return player().accHeroDieCount(); }, [](int n) { player().accHeroDieCount = n; }},
    {[] { return player().signInIndex(); }, [](int n) { player().resetSignInIndex(n); }},
    {[] { return rankedPvp().pvpWinCount(); }, [](int n) { rankedPvp().pvpWinCount = n; }},
    {[] { return rankedPvp().pvp1stCount(); }, [](int n) { rankedPvp().resetPvp1stCount(n); }},
    {[] { return rankedPvp().pvpTotalCount(); }, [](int n) { rankedPvp().pvpTotalCount = n; }},
    {[] { return rankedPvp().upgradeMintCount(); }, [](int n) { rankedPvp().resetUpdateMintC(n); }},
    {[] { return rankedPvp().mineTotalCoin(); }, [](int n) { rankedPvp().mineTotalCoin = n; }},
};
// The position in the table is the number in the key "achievementCount%d", and StorageDataKit
// picks the range by it: 0 to 2 are levels, 14 is the sign-in index. This check only catches a
// wrong count. Two entries that change places would compile and give old records another meaning.
static_assert(std::size(kCounters) == Kit::kCounters);

// Each kind of progress has a pair of functions: into the record, and out of it.

void recordLevels(Kit& record) {
    record.topLevel = player().topLevel();
    record.heroTopLevel = player().heroLevel();
}

void adoptLevels(const Kit& record) {
    // The stars that come with them were not earned today.
    const int levels = record.topLevel - player().topLevel();
    // The difference has to be taken while the old top level is still set. From level 5 to 9 the
    // day's starting number rises by four times kStarsPerLevel; from 9 back to 5 it falls by as
    // much.
    player().setTodayFirstInGameStarsNum(player().todayFirstInGameStarsNum() +
                                         kStarsPerLevel * levels);
    player().setTopLevel(record.topLevel);
    player().setHeroLevel(record.heroTopLevel);
    // What was won beyond these belongs to the progress that goes, and is won anew.
    player().forgetPassesFrom(record.topLevel);
    player().completeHeroLevelsBelow(record.heroTopLevel);
    // Who cannot leave the hero map only gets there when the normal one has nothing for him.
    player().setIsHeroMode(record.heroTopLevel > record.topLevel &&
                           (canSwitchMaps() || record.topLevel == 1));
    // The counter of passed levels stops at the last one that its game had, won or not. Who stands
    // behind that level has won it.
    const int won = record.topLevel - 1;
    // Take a top level of 8, so that won is 7. A counter of 7 still names level 7 as not passed
    // although he stands behind it, so it is marked here. A counter of 8 needs no mark.
    if (won == kLastLevel || won == record.counters[0]) player().setIsPassLevelMode(won, 0);
    player().setNewStarPending(0);
    player().levelNews.clear();
    recountStars();
}

void recordGoods(Kit& record) {
    // What the last battle has brought still waits when the record is sent.
    record.coins = boundedSum(money().getCoin(), money().getTempCoinNum());
    record.jewels = boundedSum(money().getJewel(), money().getTempJewelNum());
    record.titanDebris = player().titanDebrisCount();
    record.normalBoxes = player().normalBoxCount();
    record.epicBoxes = player().epicBoxCount();
    for (int i = 0; i < Kit::kProps; ++i) record.props[i] = player().getPropCount(i);
    for (int i = 0; i < Kit::kFragments; ++i) record.fragments[i] = player().getFragment(i);
}

// Here the record replaces what the player has, also when that is more: a count of 0 leaves him
// none. Negative counts have already become 0 in withinRanges.
void adoptGoods(const Kit& record) {
    money().takeOver(record.coins, record.jewels);
    player().resetTitanDebrisCount();
    player().setTitanDebrisCount(record.titanDebris);
    player().resetNormalBoxCount();
    player().setNormalBoxCount(record.normalBoxes);
    player().resetEpicBoxCount();
    player().setEpicBoxCount(record.epicBoxes);
    for (int i = 0; i < Kit::kProps; ++i) {
        player().resetPropCount(i);
        player().setPropCount(i, record.props[i]);
    }
    for (int i = 0; i < Kit::kFragments; ++i) {
        player().resetFragment(i);
        player().setFragment(i, record.fragments[i]);
    }
}

void recordHangar(Kit& record) {
    const GameData& own = player();
    for (int i = 0; i < kPlaneCount; ++i) {
        // The values go in by position, so they have to follow the order in which Kit::Plane
        // declares its fields. The same holds for the wingmen below.
        record.planes[i] = {own.planeShipCount(i), own.planeUnlockStatus(i), own.levelLimit(i),
                            own.powerLevel(i),     own.dodgeLevel(i),        own.advanceLevel(i)};
    }
    for (int i = 0; i < Kit::kWingmen; ++i) {
        record.wingmen[i] = {wingmen().wingmanUnlockStatus(i), wingmen().wingmanLevelLimit(i),
                             wingmen().wingmanLevelCount(i)};
    }
}

// The ship and wingman counts are written for locked ones too, and therefore stand before the
// continue. Levels are taken only with an unlocked plane or wingman. One that only this player has
// unlocked keeps its own levels.
void adoptHangar(const Kit& record) {
    for (int i = 0; i < kPlaneCount; ++i) {
        const Kit::Plane& plane = record.planes[i];
        player().planeShipCount.set(i, plane.shipCount);
        if (!plane.unlocked) continue;
        player().setPlaneUnclock(i);
        player().setLevelLimit(i, plane.levelLimit);
        player().setPowerLevel(i, plane.powerLevel);
        player().setDodgeLevel(i, plane.dodgeLevel);
        player().setAdvanceLevel(i, plane.advanceLevel);
    }
    for (int i = 0; i < Kit::kWingmen; ++i) {
        const Kit::Wingman& wingman = record.wingmen[i];
        wingmen().wingmanLevelCount.set(i, wingman.levelCount);
        if (!wingman.unlocked) continue;
        wingmen().setWingmanUnclock(i);
        wingmen().setWingmanLevelLimit(i, wingman.levelLimit);
    }
}

void recordMergeGame(Kit& record) {
    record.bestMergePlane = wingmen().bestAirId();
    record.mergeCoins = wingmen().wingmanCoin();
    record.parking = wingmen().getParkingAirIDStr();
}

void adoptMergeGame(const Kit& record) {
    // A 0 names no plane, and the player's best one stays. Any other number replaces it, even a
    // lower one.
    if (record.bestMergePlane >= 1) wingmen().bestAirId = record.bestMergePlane;
    wingmen().wingmanCoin = record.mergeCoins;
    wingmen().setParkingAirIDData(record.parking);
    // These are the planes of the progress that goes.
    wingmen().waitingPlanes = wingmen().waitingPlanes.first();
    // A slot with an id below 1 has no plane that could fly. The ids are those just taken from the
    // record, so this has to follow setParkingAirIDData. The flags are changed through unsaved(),
    // so they need the explicit save below.
    auto& flies = wingmen().parkingIsRun.unsaved();
    for (size_t slot = 0; slot < flies.size(); ++slot) {
        if (wingmen().parkingAirId()[slot] < 1) flies[slot] = false;
    }
    wingmen().save(SAVE_PARKING_IDS);
    wingmen().save(SAVE_PARKING_RUN);
}

// The best wave is in the record twice, here and as counter 3, and adopting sets it from both.
void recordEndless(Kit& record) {
    record.endlessHighWave = player().highWave();
    record.endlessWaveIndex = player().endlessWaveIndex();
    record.boxStatus = player().getBoxStatus();
    record.boxTime = player().openBoxTime();
    record.queuedBox = player().inLineBoxId();
}

// The last character of a slot's text is read as the box type, which leaves room for the types 0
// to 9. With four types in the data, a slot that ends in 7 is emptied, and one that ends in 3
// stays.
void emptySlotsOfUnknownBoxes() {
    const int types = the<RDEndlessBoxData>().boxes.count();
    const std::vector<std::string> slots = player().getOpenedBoxIds();
    for (size_t slot = 0; slot < slots.size(); ++slot) {
        const int type = slots[slot].back() - '0';
        if (type >= types) player().setOpenedBoxIds(int(slot), 0, 0);
    }
}

void adoptEndless(const Kit& record) {
    player().setHighWave(record.endlessHighWave);
    player().setEndlessWaveIndex(record.endlessWaveIndex);
    player().setBoxStatus(record.boxStatus);
    // Reads the slots back from the player, so the recorded status must have been set before.
    emptySlotsOfUnknownBoxes();
    // withinRanges has kept this between 0 and one day from now, so a wrong clock elsewhere cannot
    // put it years ahead.
    player().setOpenBoxTime(record.boxTime);
    player().setInLineBoxId(record.queuedBox);
}

void recordBosses(Kit& record) {
    record.bossIndex = player().findBossIndex();
    for (int i = 0; i < kBossCount; ++i) {
        Kit::Boss& boss = record.bosses[i];
        boss.rewardTaken = player().isGetBossReward(i);
        for (int difficulty = 0; difficulty < Kit::kDifficulties; ++difficulty) {
            boss.passed[difficulty] = player().getIsPassBossMode(i, difficulty);
            boss.jewels[difficulty] = player().getBossDiffModeGetJewel(i, difficulty);
        }
    }
}

// Only what is true in the record is written. A boss passed here but not there stays passed and
// keeps its jewels, and a reward once taken stays taken.
void adoptBosses(const Kit& record) {
    player().setFindBossIndex(record.bossIndex);
    for (int i = 0; i < kBossCount; ++i) {
        const Kit::Boss& boss = record.bosses[i];
        if (boss.rewardTaken) player().setIsGetBossReward(i);
        for (int difficulty = 0; difficulty < Kit::kDifficulties; ++difficulty) {
            if (!boss.passed[difficulty]) continue;
            player().setIsPassBossMode(i, difficulty);
            player().setBossDiffModeGetJewel(i, difficulty, boss.jewels[difficulty]);
        }
    }
}

void recordPvp(Kit& record) {
    record.pvpCoins = rankedPvp().pvpCoin();
    record.pvpStars = rankedPvp().pvpStar();
    record.pvpWins = rankedPvp().pvpWinCount();
    record.pvpMatches = rankedPvp().pvpTotalCount();
}

// The coins and stars are added, so they are reset first: otherwise 300 here and 500 in the record
// could end as 800. Wins and matches are also counters 15 and 17, which adoptAchievements assigns
// later; where the two differ, the counters win.
void adoptPvp(const Kit& record) {
    rankedPvp().resetPvpCoin();
    rankedPvp().plusPvpCoin(record.pvpCoins);
    rankedPvp().resetPvpStar();
    rankedPvp().plusPvpStar(record.pvpStars);
    rankedPvp().pvpWinCount = record.pvpWins;
    rankedPvp().pvpTotalCount = record.pvpMatches;
}

void recordRewards(Kit& record) {
    for (int i = 0; i < Kit::kBattlePassRewards; ++i) {
        record.battlePassTaken[i] = player().getBattlePassComplete(i);
    }
    record.battlePassKills = player().killEnemyCount();
    record.battlePassLevel = player().battlePassLevel();
    record.starRewards = the<RDStarRewardData>().getTakenText();
}

void adoptBattlePass(const Kit& record) {
    // The record does not name the month of its battle pass, so the time of saving has to tell it.
    // One saved in March brings a season of March, even if it is adopted in April.
    PassSeason season{
        PassSeason::monthOf(record.time), record.battlePassKills, record.battlePassLevel, {}};
    for (int i = 0; i < Kit::kBattlePassRewards; ++i) season.taken[i] = record.battlePassTaken[i];
    player().adoptSeason(season);
}

void adoptRewards(const Kit& record) {
    adoptBattlePass(record);
    the<RDStarRewardData>().setTakenText(record.starRewards);
}

void recordAchievements(Kit& record) {
    for (int i = 0; i < Kit::kCounters; ++i) record.counters[i] = kCounters[i].get();
    for (int level = 0; level < kAchievementLevels; ++level) {
        for (int type = 0; type < kAchievementCount; ++type) {
            record.achievements[level][type] = player().getAchievementCompleted(level, type);
        }
    }
}

// The completed flags are written after the counters, so the record has the last word on them.
// Unlike those of the bosses, false flags are written too.
void adoptAchievements(const Kit& record) {
    player().resetAchievementLevel();
    for (int i = 0; i < Kit::kCounters; ++i) kCounters[i].set(record.counters[i]);
    for (int level = 0; level < kAchievementLevels; ++level) {
        for (int type = 0; type < kAchievementCount; ++type) {
            player().setAchievemetnCompleted(level, type, record.achievements[level][type]);
        }
    }
    player().resetAchievementLevelVec();
}

}  // namespace

StorageDataKit recordProgress() {
    Kit record;
    recordLevels(record);
    recordGoods(record);
    recordHangar(record);
    recordMergeGame(record);
    recordEndless(record);
    recordBosses(record);
    recordPvp(record);
    recordRewards(record);
    recordAchievements(record);
    // Two records of the same progress differ in this time, which is why getFingerprint sets it to
    // 0.
    record.time = static_cast<int>(engine::Clock::seconds());
    record.gameEndCount = player().gameEndCount();
    return record;
}

void adoptProgress(const StorageDataKit& remote) {
    // From here on only the bounded copy may be used. A top level of 0 has become 1 in it, and
    // merge coins that are no text of digits have become "0".
    const Kit record = remote.withinRanges();
    // Holds until the end of the function, past the last call. It needs its name: a temporary
    // would be gone at the end of this line.
    const KeyValueStore::Hold together;
    escrow().forget();
    // The levels come first because the level counters in adoptAchievements are cut to the
    // player's top level. With the old one still at 3, a recorded counter of 20 would shrink to 3.
    adoptLevels(record);
    adoptGoods(record);
    adoptHangar(record);
    adoptMergeGame(record);
    adoptEndless(record);
    adoptBosses(record);
    adoptPvp(record);
    adoptRewards(record);
    adoptAchievements(record);
    // Last, because it sends the player's data back to the cloud.
    player().setGameEndCount(true, record.gameEndCount);
}

}  // namespace zok

/*
 * Checks the progress record that goes to the cloud: how it is written, how it is read, and what a
 * phone with progress of its own makes of it. Most tests adopt a text into the live player, write
 * the player out again and compare the values by key. Where a test calls runGame() twice, the
 * first run adopts and the second loads, so that it sees what was stored and not what was still in
 * memory. Times and dates are set by hand, because the battle pass depends on the month.
 */
#include <gmock/gmock.h>

#include "cloud/LocalProgress.h"
#include "data/RDStarRewardData.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/service/Json.h"
#include "fightServer/PVEDataManager.h"
#include "player/DailyTaskManager.h"
#include "player/ECOManager.h"
#include "player/Escrow.h"
#include "player/GameData.h"
#include "player/SignInManager.h"
#include "player/WingmanManager.h"
#include "tests/support/Calendar.h"
#include "tests/support/GameRun.h"
#include "tests/support/LoadedPlayer.h"

namespace zok {
namespace {

using engine::parseJson;

// Goes through the text and back, so that the tests see what would be sent rather than the members
// of the struct.
Value ownRecord() {
    return parseJson(recordProgress().toJson());
}

void adopt(const std::string& text) {
    adoptProgress(StorageDataKit::parse(text));
}

// Every member differs from a new player's, and the counts from each other.
Value veteran() {
    Value record;
    int count = 100;
    const Value first = parseJson(StorageDataKit().toJson());
    for (const auto& [key, value] : first.members()) {
        // Switches become true and whole numbers count up from 101, so a value that lands under a
        // wrong key shows. Texts and fractions keep their first value until the special ones below
        // replace them.
        record.set(key, value.isBool() ? Value(true) : value.isInt() ? Value(++count) : value);
    }
    const Value special = parseJson(R"({"UD_HeroTopLevelID":33,"UD_cirBestID":12,"UD_bossI":7,
        "UD_cirCoinC":"123456789012345678901234567890","UD_boxStatus":"1-1|2-0|0-0|3-1",
        "UD_parkData":"1,2,3,4,5,6,7,8,9,10,11,12,-1,-1,3","UD_boxTime":1699999000.5,
        "UD_inLineBoxId":0,"UD_battleLevel":9,"UD_time":1700000000,
        "UD_starReward":"1000000000000000000000000000000000000000000110",
        "achievementCount0":41,"achievementCount1":22,"achievementCount2":6,
        "achievementCount14":17,"achievement_5_2":false,"achievement_4_2":false})");
    // Comes after the general values, since these keys have narrow ranges or a format of their
    // own.
    for (const auto& [key, value] : special.members()) record.set(key, value);
    for (int i = 0; i < kPlaneCount; ++i) {
        const std::string index = std::to_string(i);
        // The loops stay within the ranges that adoption allows: 4 to 9 here, and 2 to 10 for
        // advanceLevel. Values outside would be cut, and the record would not come back as it was
        // sent.
        record.set("levelLimit_" + index, 4 + i % 6);
        record.set("powerLevel_" + index, 1 + i % 10);
        record.set("dodgeLevel_" + index, 20 - i);
        record.set("advanceLevel_" + index, 10 - i % 9);
    }
    for (int i = 0; i < kWingmanCount; ++i) record.set("wMLevelL_" + std::to_string(i), 2 + i % 10);
    // Each of these three pairs has two keys for one number of the player. With different numbers
    // one of them could not come back unchanged.
    record.set("achievementCount3", Value(record["UD_endlHighW"]));
    record.set("achievementCount15", Value(record["UD_pvpWinC"]));
    record.set("achievementCount17", Value(record["UD_pvpTotalC"]));
    return record;
}

TEST(CloudRecordTest, HasItsKeysInOrder) {
    loadPlayerWithTables();
    const Value record = ownRecord();
    std::string keys;
    for (const auto& member : record.members()) keys += member.name + " ";
    // Planes have 6 keys each, wingmen 3, and bosses 7: one reward and three pairs. The 94 are the
    // rest: 30 single keys and items up to UD_inLineBoxId, 40 btpsReward, 4 more up to
    // UD_starReward and 20 achievementCount.
    constexpr int kKeys = 94 + 6 * kPlaneCount + 3 * kWingmanCount + 7 * kBossCount +
                          kAchievementLevels * kAchievementCount;
    // The pattern below leaves gaps in the numbered rows, where a missing or an additional key
    // would pass unseen without this count.
    EXPECT_EQ(record.members().size(), size_t(kKeys));
    EXPECT_THAT(
        keys,
        testing::MatchesRegex(
            "UD_TopLevelID UD_HeroTopLevelID UD_CoinC UD_JewelC UD_desireC UD_norBoxC UD_epicBoxC "
            "UD_cirBestID Item_0 .* Item_4 propAirC_0 unlockAirS_0 levelLimit_0 powerLevel_0 "
            "dodgeLevel_0 advanceLevel_0 propAirC_1 .* advanceLevel_[0-9]+ wMUnlockS_0 wMLevelL_0 "
            "wMCount_0 .* wMCount_[0-9]+ UD_cirCoinC UD_endlHighW UD_endlWI UD_bossI gBossRew_0 "
            "pBoss_0_0 "
            "gBossJ_0_0 pBoss_0_1 .* gBossJ_[0-9]+_2 UD_time UD_parkData UD_gameEndC UD_pvpCoinC "
            "UD_pvpStarC UD_pvpWinC UD_pvpTotalC UD_fragment1C UD_fragment2C UD_fragment3C "
            "UD_boxStatus UD_boxTime UD_inLineBoxId btpsReward_0 .* btpsReward_39 "
            "UD_battlePassKillNumber UD_battleLevel UD_fragment4C UD_starReward achievement_0_0 "
            "achievement_0_1 .* achievement_5_[0-9]+ achievementCount0 .* achievementCount19 "));
}

TEST(CloudRecordTest, WhatCannotBeReadKeepsItsFirstValue) {
    const engine::LogCapture log;
    // The first two texts are no objects and fail as a whole. The third is one, but its values
    // have the wrong type, are no whole number, or exceed an int, as 2147483648 does by one. There
    // each member falls back by itself, and an unknown key is passed over.
    for (const char* text : {"", "[]", R"({"UD_TopLevelID":"9","UD_CoinC":2147483648,"x":1,
             "UD_JewelC":1.5,"unlockAirS_3":1,"UD_parkData":4,"UD_bossI":null})"}) {
        EXPECT_EQ(StorageDataKit::parse(text).toJson(), StorageDataKit().toJson()) << text;
    }
    // Counts the two texts that are no objects; members of a wrong type are not reported in this
    // way.
    EXPECT_EQ(log.count("Parse StorageDataKit Error"), 2);
    // A whole number is good enough for a member that holds a fraction, though not the other way
    // round.
    EXPECT_EQ(StorageDataKit::parse(R"({"UD_boxTime":7})").boxTime, 7);
}

TEST(CloudRecordTest, AnAdoptionSetsEverythingAndOutlivesAKill) {
    engine::Clock::set(1700000000);
    const Value cloud = veteran();
    runGame([&] {
        loadPlayerWithTables();
        // News and coins that have not been handed out yet belong to the old progress. The pending
        // daily reward does not, and the next run still has to find it.
        player().setNewStarPending(8);
        player().levelNews.set(10);
        player().setDailyRewardPending(true);
        money().plusTempCoinNum(70);
        // The second time nothing starts from 0, so what adds instead of setting shows.
        adopt(engine::toJson(cloud));
        adopt(engine::toJson(cloud));
        EXPECT_EQ(player().getAchievementLevel(2), 4);
    });
    runGame([&] {
        loadPlayerWithTables();
        EXPECT_EQ(player().newStarPending(), 0) << "these were news of the old progress";
        EXPECT_FALSE(player().levelNews(10));
        EXPECT_TRUE(player().dailyRewardPending());
        EXPECT_EQ(money().getTempCoinNum(), 0) << "they were the old progress's, too";
        const Value own = ownRecord();
        // Compared as text, so that 1 and 1.0 count as different and a failure names its key.
        for (const auto& [key, value] : cloud.members()) {
            EXPECT_EQ(engine::toJson(own[key]), engine::toJson(value)) << key;
        }

        // Asks the game's own getters. Writing and reading a wrong place in the same way would
        // still give an equal record, but not these values.
        const std::pair<const char*, int> places[] = {
            {"UD_TopLevelID", player().topLevel()},
            {"UD_CoinC", money().getCoin()},
            {"UD_JewelC", money().getJewel()},
            {"UD_desireC", player().titanDebrisCount()},
            {"UD_epicBoxC", player().epicBoxCount()},
            {"Item_3", player().getPropCount(3)},
            {"dodgeLevel_5", player().dodgeLevel(5)},
            {"wMCount_4", wingmen().wingmanLevelCount(4)},
            {"gBossJ_32_1", player().getBossDiffModeGetJewel(32, 1)},
            {"UD_fragment4C", player().getFragment(3)},
            {"UD_pvpStarC", rankedPvp().pvpStar()},
            {"achievementCount4", player().accCostCoinCount()},
            {"achievementCount5", player().accCostJewelCount()},
            {"achievementCount7", player().diffModeBossDieCount(1)},
            {"achievementCount9", player().accBeatEnemyCount()},
            {"achievementCount10", player().accBeatBossCount()},
            {"achievementCount11", player().accBuyPropCount()},
            {"achievementCount12", player().accPlayLuckyCount()},
            {"achievementCount13", player().accHeroDieCount()},
            {"achievementCount14", the<SignInManager>().getSignInIndex()},
            {"achievementCount16", rankedPvp().pvp1stCount()},
            {"achievementCount18", rankedPvp().upgradeMintCount()},
            {"achievementCount19", rankedPvp().mineTotalCoin()},
        };
        for (const auto& [key, value] : places) EXPECT_EQ(value, cloud[key].asInt()) << key;
        // The record has 6 as the first level not passed in mode 2, so 5 is passed and 6 is not.
        EXPECT_TRUE(player().getIsPassLevelMode(5, 2));
        EXPECT_FALSE(player().getIsPassLevelMode(6, 2));
        // The two ends of the record's text differ, so reading it from the wrong end would swap
        // these answers.
        EXPECT_TRUE(the<RDStarRewardData>().getStarRewardIsGet(45));
        EXPECT_FALSE(the<RDStarRewardData>().getStarRewardIsGet(0));
    });
}

TEST(CloudRecordTest, WhatAPreparationHoldsGoesWithTheOldProgress) {
    runGame([] {
        loadPlayerWithTables();
        money().plusCoin(900);
        // The run ends with the fee of 400 still held and not given back.
        escrow().takeFee(400);
        adopt(R"({"UD_CoinC":5000})");
    });
    runGame([] {
        loadPlayerWithTables();
        // Loading looks for a fee left over from the run before. If the adoption had not dropped
        // it, the 400 could come on top of the 5000.
        escrow().load();
        EXPECT_EQ(money().getCoin(), 5000);
    });
}

struct Date {
    int year, month, day;
};

// A phone with that date begins, and takes over a copy of the other date with level 7 of the pass.
void takeOverPass(const Date& today, const Date& copied) {
    // The clock goes to the copied date only to get its time stamp, and is at today's date again
    // before the player is loaded.
    setDate(copied.year, copied.month, copied.day);
    const std::string moment = std::to_string(int(engine::Clock::seconds()));
    setDate(today.year, today.month, today.day);
    loadPlayerWithTables();
    // The time of the record tells which month its pass belongs to, as the record has no month of
    // its own.
    adopt(R"({"UD_battleLevel":7,"UD_battlePassKillNumber":90,"UD_time":)" + moment + "}");
}

TEST(CloudRecordTest, TheBattlePassOfAnotherMonthWaitsForThatMonth) {
    // Today is 20 May in both cases. A pass of 30 April gives level 0 for now, one of 2 May gives
    // its 7 at once.
    const struct { int day, month, level; } cases[] = {{30, 4, 0}, {2, 5, 7}};
    for (const auto& [day, month, level] : cases) {
        // A lambda cannot capture structured bindings by name in C++17, so they are copied into
        // variables of its own.
        runGame([=, day = day, month = month, level = level] {
            takeOverPass({2024, 5, 20}, {2024, month, day});
            EXPECT_EQ(player().battlePassLevel(), level) << month;
            // With the clock in the month of the copy, the pass that was put aside has to come
            // back with its level.
            setDate(2024, month, day);
            player().checkBattlePassMonth();
            EXPECT_EQ(player().battlePassLevel(), 7) << "today's date was wrong";
        });
    }
}

TEST(CloudRecordTest, TheBattlePassIsTakenOverAlsoBeforeANewPhoneKnowsTheDate) {
    // A clock at the start of 1970 stands for a phone that has not learned the date. The pass of
    // May must be kept then, and still be there once the date is known to be in May.
    takeOverPass({1970, 1, 1}, {2024, 5, 2});
    setDate(2024, 5, 20);
    player().checkBattlePassMonth();
    EXPECT_EQ(player().battlePassLevel(), 7);
}

TEST(CloudRecordTest, TheBattlePassOfALaterMonthGoesOnWhereNoneHasBegun) {
    // A June pass on a phone in May counts at once, unlike one of April, which has to wait. It
    // must also survive the change to June, when a new pass would otherwise begin.
    takeOverPass({2024, 5, 20}, {2024, 6, 2});
    EXPECT_EQ(player().battlePassLevel(), 7);
    setDate(2024, 6, 3);
    player().checkBattlePassMonth();
    EXPECT_EQ(player().battlePassLevel(), 7) << "it was this phone's date that was wrong";
}

// Up to level 30 no switch leads from the hero map to levels that are open on the other one.
TEST(CloudRecordTest, TheMapIsTheOneWhereTheRecordHasComeFartherAndThatCanBeLeft) {
    // The hero map needs the higher level, and besides that either a level above 30 or nothing
    // open on the other map. So 12 and 31 give the hero map, 12 and 30 do not, and 1 and 9 do,
    // because level 1 is all that the other map has. Equal levels stay on the normal one.
    const struct {
        int top, hero;
        bool isHeroMap;
    } cases[] = {{40, 50, true}, {50, 40, false}, {12, 31, true}, {12, 30, false},
                 {2, 9, false},  {1, 9, true},    {1, 1, false}};
    loadPlayerWithTables();
    for (const auto& each : cases) {
        StorageDataKit record;
        record.topLevel = each.top;
        record.heroTopLevel = each.hero;
        adoptProgress(record);
        EXPECT_EQ(player().isHeroMode(), each.isHeroMap) << each.top << " " << each.hero;
    }
}

// The first level that is not passed counts as 260 also when there is none.
TEST(CloudRecordTest, TheLastLevelStaysWon) {
    loadPlayerWithTables();
    // The count is 260 in both records, whether the last level is won or not, so the top level has
    // to decide: 260 means that it is still to be won, 261 that it is.
    adopt(R"({"UD_TopLevelID":260,"achievementCount0":260})");
    EXPECT_TRUE(player().getIsPassLevelMode(259, 0));
    EXPECT_FALSE(player().getIsPassLevelMode(260, 0));
    adopt(R"({"UD_TopLevelID":261,"achievementCount0":260})");
    EXPECT_TRUE(player().getIsPassLevelMode(260, 0));
    // Goes back from 261 to 260, which shows that the victory follows the record and is not left
    // over from the adoption before.
    adopt(R"({"UD_TopLevelID":260,"achievementCount0":260})");
    EXPECT_FALSE(player().getIsPassLevelMode(260, 0));
    // The same of a game that ended with level 40.
    adopt(R"({"UD_TopLevelID":41,"achievementCount0":40})");
    EXPECT_TRUE(player().getIsPassLevelMode(40, 0));
    EXPECT_FALSE(player().getIsPassLevelMode(41, 0));
}

// So a first victory in each is paid as one, and only once.
TEST(CloudRecordTest, LevelsAreWonAsFarAsTheRecordHasCome) {
    runGame([] {
        loadPlayerWithTables();
        player().setPassMaxLevelMode(21, 0);
        // One level below the record's 9, one equal to it and one far above, so the adoption has
        // to add victories as well as take some away.
        for (const int level : {4, 9, 70}) player().setHeroModeComplete(level);
        // That save once counted the levels of somebody who had come farther.
        adopt(R"({"UD_TopLevelID":6,"achievementCount0":22,"UD_HeroTopLevelID":9})");
    });
    runGame([] {
        loadPlayerWithTables();
        for (int level = 1; level <= 70; ++level) {
            // The top level of 6 decides and not the count of 22, so levels 6 to 21 are open again
            // although they were passed before.
            EXPECT_EQ(player().getIsPassLevelMode(level, 0), level < 6) << level;
            // Levels 1 to 8 are won, though only 4 was before; 9 and 70 are not won any more.
            EXPECT_EQ(player().getHeroModeComplete(level), level < 9) << level;
        }
    });
}

// Or the phone that has sent it would take it for another one's, and ask which to keep.
TEST(CloudRecordTest, IsSentAsItComesBackFromWhoTakesItOver) {
    loadPlayerWithTables();
    player().setTopLevel(6);
    // Somebody else's levels, which this save once took over.
    player().setPassMaxLevelMode(21, 0);
    // Levels passed in another mode, too, go beyond the top level of 6.
    player().setPassMaxLevelMode(9, 2);
    // The record has to leave out what lies beyond the top level already when it is written. If
    // only the adoption did so, the second record would have another fingerprint than the first.
    const StorageDataKit sent = recordProgress();
    adoptProgress(sent);
    EXPECT_EQ(recordProgress().getFingerprint(), sent.getFingerprint());
}

TEST(CloudRecordTest, HoldsWhatTheLastBattleHasBrought) {
    loadPlayerWithTables();
    // Brings the coins to exactly 300, whatever the new player starts with, so that the sum below
    // is known.
    money().plusCoin(300 - money().getCoin());
    money().plusTempCoinNum(70);
    EXPECT_EQ(ownRecord()["UD_CoinC"].asInt(), 370);
}

TEST(CloudRecordTest, WhatComesFromAnotherDeviceWasNotEarnedToday) {
    // Places in the list of the day's numbers that getCalculatedDailyNum() returns.
    constexpr int kStars = 5, kCoinsSpent = 7, kJewelsSpent = 8, kCoinsGot = 9;
    loadPlayerWithTables();
    player().setTopLevel(8);
    // Level 8 stands for 3 * 7 = 21 stars. With 15 at the start of the day, 6 of them were earned
    // today.
    player().setTodayFirstInGameStarsNum(15);
    player().setCostCoinCount(40);
    money().plusJewel(30);
    const std::vector<int> before = the<DailyTaskManager>().getCalculatedDailyNum();
    // One record is richer than the phone and one is poorer, since a difference could be booked
    // wrongly in both directions.
    for (const int level : {40, 3}) {
        adopt(R"({"UD_CoinC":90000,"UD_JewelC":500,"UD_TopLevelID":)" + std::to_string(level) +
              "}");
        EXPECT_EQ(money().stars(), 3 * (level - 1));
        const std::vector<int> today = the<DailyTaskManager>().getCalculatedDailyNum();
        // Level 40 brings 117 stars and level 3 brings 6, but today's number stays 6. So the
        // number at the start of the day has to move along with the stars, to 111 and to 0.
        EXPECT_EQ(today[kStars], 6) << level;
        for (const int type : {kCoinsSpent, kJewelsSpent, kCoinsGot}) {
            EXPECT_EQ(today[size_t(type)], before[size_t(type)]) << level << " " << type;
        }
    }
}

TEST(CloudRecordTest, APoorerRecordTakesGoodsButLocksNothing) {
    engine::Clock::set(1700000000);
    loadPlayerWithTables();
    const Value before = veteran();
    adopt(engine::toJson(before));
    // Keys that are left out have their first values, so this record has few goods and nothing
    // unlocked.
    adopt(R"({"powerLevel_3":9,"propAirC_3":2,"wMCount_1":4,"UD_endlHighW":3,"gBossJ_5_0":1})");

    const Value own = ownRecord();
    // Unlocked things, their levels and best results stay. powerLevel_3 keeps its 4 even against
    // the higher 9, because the record does not have plane 3 unlocked.
    for (const char* kept :
         {"unlockAirS_3", "powerLevel_3", "wMUnlockS_1", "wMLevelL_1", "UD_endlHighW", "gBossRew_5",
          "pBoss_5_0", "gBossJ_5_0", "btpsReward_7", "UD_cirBestID", "UD_parkData"}) {
        EXPECT_EQ(own[kept], before[kept]) << kept;
    }
    // Goods, the top level and the counts follow the record, also down to the first values that it
    // has for lack of a key.
    const Value taken = parseJson(R"({"propAirC_3":2,"wMCount_1":4,"UD_CoinC":0,"UD_TopLevelID":1,
        "achievement_0_0":false,"achievementCount0":1,"achievementCount4":0,"UD_pvpWinC":0,
        "UD_gameEndC":0})");
    for (const auto& [key, value] : taken.members()) EXPECT_EQ(own[key], value) << key;
    // The star rewards go back with the levels that they were given for, unlike the rewards listed
    // as kept.
    EXPECT_EQ(the<RDStarRewardData>().getStarRewardGetedCount(), 0);
}

TEST(CloudRecordTest, RemoteValuesStayWithinWhatThereIs) {
    engine::Clock::set(1700000000);
    loadPlayerWithTables();
    // Each row has a key, the value in the cloud and what the phone's own record holds after the
    // adoption. Numbers are cut to the nearest end of their range: a top level of 9999 becomes
    // 261, one beyond the last level, and -5 becomes 1. The largest int is allowed for coins. In
    // UD_parkData 36 and -9 become -1, 2 stays, and the twelve places that the short text lacks
    // keep what the phone had. A wrong pair in UD_boxStatus empties its own place, a wrong number
    // of pairs empties them all.
    const char* const cases[][3] = {
        {"UD_TopLevelID", "9999", "261"},
        {"UD_TopLevelID", "-5", "1"},
        {"UD_HeroTopLevelID", "500", "261"},
        {"UD_HeroTopLevelID", "100", "100"},
        {"UD_epicBoxC", "-2147483648", "0"},
        {"UD_CoinC", "2147483647", "2147483647"},
        {"UD_cirBestID", "36", "35"},
        {"levelLimit_2", "10", "9"},
        {"powerLevel_2", "-1", "0"},
        {"dodgeLevel_2", "21", "20"},
        {"advanceLevel_2", "99", "10"},
        {"wMLevelL_2", "12", "11"},
        {"UD_bossI", "-2", "-1"},
        {"UD_inLineBoxId", "4", "3"},
        {"UD_battleLevel", "21", "20"},
        {"UD_endlWI", "-1", "1"},
        {"UD_endlWI", "2147483647", "1000000"},
        {"achievementCount14", "29", "28"},
        {"UD_boxTime", "-1e300", "0.0"},
        {"UD_cirCoinC", R"("-12x")", R"("0")"},
        {"UD_boxStatus", R"("1-9|2-1|0-0|0-0")", R"("0-0|2-1|0-0|0-0")"},
        {"UD_boxStatus", R"("1-1|7")", R"("0-0|0-0|0-0|0-0")"},
        {"UD_parkData", R"("36,2,-9")", R"("-1,2,-1,4,5,6,7,8,9,10,11,12,-1,-1,3")"},
        {"UD_starReward", R"("12")", R"("0000000000000000000000000000000000000000000000")"},
    };
    for (const auto& [key, remote, adopted] : cases) {
        // A fresh full record for each row, so that one value at a time is out of range and the
        // row before leaves nothing behind.
        Value cloud = veteran();
        cloud.set(key, parseJson(remote));
        adopt(engine::toJson(cloud));
        // Compares JSON text, so the type counts as well: UD_boxTime has to come back as 0.0 and
        // UD_cirCoinC as a text in quotes.
        EXPECT_EQ(engine::toJson(ownRecord()[key]), adopted) << key;
    }
}

}  // namespace
}  // namespace zok

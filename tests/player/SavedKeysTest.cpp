/*
 * Pins down how the player's progress lies in the database, key by key. Changes are made through
 * the game's own managers and read back with plain SQLite calls. The first test checks the file
 * after each change in a table; the second makes all its changes to WingmanManager and ECOManager
 * first and then compares the file with two tables. Both rest on storedForm(), which tells numbers
 * from texts, so a changed type fails just as a changed value does.
 */
#include <gtest/gtest.h>
#include <sqlite3.h>

#include <map>

#include "core/Constants.h"
#include "core/EngineNames.h"
#include "engine/base/Clock.h"
#include "engine/service/Files.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"

namespace {

// A value as it lies in the player's file: numbers plain, texts in quotes.
std::string storedForm(const std::string& key) {
    // The file is opened over a connection of its own, so a value that a manager holds only in
    // memory cannot pass for a stored one.
    const std::string path = engine::Files::get().writablePath() + "progress.db";
    sqlite3* database = nullptr;
    sqlite3_open(path.c_str(), &database);
    sqlite3_stmt* query = nullptr;
    // SQLite's quote() puts texts in single quotes and leaves numbers bare: the number 0 comes
    // back as 0, the text 0 as '0'. Selecting the value itself would give the same characters for
    // both.
    sqlite3_prepare_v2(database, "SELECT quote(value) FROM progress WHERE key = ?", -1, &query,
                       nullptr);
    // SQLITE_STATIC lets SQLite use the key's characters without copying them. The caller's string
    // outlives the statement, which is finalized before the function returns.
    sqlite3_bind_text(query, 1, key.c_str(), -1, SQLITE_STATIC);
    // This is the answer when the key has no row. It has neither quotes nor digits, so it equals
    // no form in the tables.
    std::string form = "nothing";
    if (sqlite3_step(query) == SQLITE_ROW) {
        // The characters belong to the statement and are gone once it is finalized, so they are
        // copied into the string first.
        form = reinterpret_cast<const char*>(sqlite3_column_text(query, 0));
    }
    // The statement has to go before the connection, because sqlite3_close() refuses with
    // SQLITE_BUSY while a statement is open.
    sqlite3_finalize(query);
    sqlite3_close(database);
    return form;
}

// Sets of flags are stored as texts of binary digits, with the first flag at the right end. A form
// is therefore put together from zeros around a 1: a 1 followed by zeros(69) is a text of 70
// digits with the last flag set.
std::string zeros(int count) {
    return std::string(count, '0');
}

// What players have saved must be found again, so neither keys nor forms may ever change. Each row
// is one operation on the data of a new player.
TEST(SavedKeysTest, EveryOperationStoresItsKeyInItsForm) {
    // Some rows store the current time: keylegendptime and planeGiftTime expect exactly this
    // second, and battlePassYear expects 2023, the year it falls in.
    engine::Clock::set(1700000000);
    // The rows run from top to bottom on the same data, and one may rely on the row before it:
    // keylegendptime changes nothing itself but checks what legendaryPack.begin() has stored.
    // hasNewPlayer() and getFirstPopCloudTips() stand among the setters because they store 0 while
    // they answer.
    const struct {
        // Numbers in keys do not all count alike: setIsPassLevelMode(260, 2) writes ispassmode259
        // and setFragment(0, 6) writes fragment1, but setIsPassBossMode(32, 1) writes
        // passbossmode32. Two numbers are joined without a separator, so 12 and 2 give
        // bossjewelcount122. The odd spellings are part of the saved data.
        const char* key;
        // Flags keep their leading zeros. Some count from 0, so setPlaneRemind(1) sets the second
        // digit from the right; others count from 1, so setIsLevelTeached(2) sets that same digit.
        // planeunclockstatus ends in a second 1 because a new player already has plane 0.
        // planeGiftTime is a real number, hence the .0, while normalboxtime is a text.
        std::string form;
        // The argument is not always what gets stored: setLevelLimit(13, -1) leaves 4 and
        // setEndlessWaveIndex(-1) leaves 2.
        void (*change)(GameData&);
    } kRows[] = {
        {"musicswitch", "0", [](GameData& data) { data.setMusic(false); }},
        {"soundswitch", "0", [](GameData& data) { data.setSound(false); }},
        {"setlanguage", "'kr'", [](GameData& data) { data.setLanguage("kr"); }},
        {"isoversion", "'2.1'", [](GameData& data) { data.setIosVersion("2.1"); }},
        {"keyfbid", "'me'", [](GameData& data) { data.setFBUserId("me"); }},
        {"isfirstloginfb", "0", [](GameData& data) { data.setIsFirstLoginFB(); }},
        {"keyfblink", "0", [](GameData& data) { data.setIsFBLink(false); }},
        {"showteach", "1", [](GameData& data) { data.setHasShowTeachUI(); }},
        {"IsPopEndTeachTip", "1", [](GameData& data) { data.setIsPopedEndTeachTip(true); }},
        {"olduserpvp", "0", [](GameData& data) { data.setIsOldUserShowPvp(false); }},
        {"istips", "1", [](GameData& data) { data.setTips(true); }},
        {"refrehsreward", "1", [](GameData& data) { data.setRefeshReward(true); }},
        {"keyshowwebview", "0", [](GameData& data) { data.setWebviewShow(false); }},
        {"keynewuserlog", "1", [](GameData& data) { data.setNewUserLog(true); }},
        {"keyisrateus", "1", [](GameData& data) { data.setIsRateUs(); }},
        {"isNewPlayer", "0", [](GameData& data) { data.hasNewPlayer(); }},
        {"firstPopCloudTips", "0", [](GameData& data) { data.getFirstPopCloudTips(); }},
        {"propteachlevel", "'" + zeros(208) + "10'",
         [](GameData& data) { data.setIsLevelTeached(2); }},
        {"gameEndCount", "3", [](GameData& data) { data.setGameEndCount(false, 3); }},

        {"ispassmode259", "'100'", [](GameData& data) { data.setIsPassLevelMode(260, 2); }},
        {"keyisheromode", "1", [](GameData& data) { data.setIsHeroMode(true); }},
        {"keyherolevel", "9", [](GameData& data) { data.setHeroLevel(9); }},
        {"keycompeletherom", "'1" + zeros(69) + "'",
         [](GameData& data) { data.setHeroModeComplete(70); }},
        {"newstarpending", "12", [](GameData& data) { data.setNewStarPending(12); }},
        {"highwave", "8", [](GameData& data) { data.setHighWave(8); }},
        {"endlesswaveindex", "2", [](GameData& data) { data.setEndlessWaveIndex(-1); }},
        {"EndLessBeginLefe", "5", [](GameData& data) { data.setEndlessBeginLife(5); }},

        {"findbossindex", "4", [](GameData& data) { data.setFindBossIndex(4); }},
        {"firstcompeteboss", "0", [](GameData& data) { data.setFirstCompeteBoss(); }},
        {"firstbeatboss", "0", [](GameData& data) { data.setFirstBeatBoss(); }},
        {"isgetbossreward", "'" + zeros(zok::kBossCount - 33) + "1" + zeros(32) + "'",
         [](GameData& data) { data.setIsGetBossReward(32); }},
        {"passbossmode32", "'010'", [](GameData& data) { data.setIsPassBossMode(32, 1); }},
        {"bossjewelcount122", "7", [](GameData& data) { data.setBossDiffModeGetJewel(12, 2, 7); }},
        {"diffbossdiecount1", "1", [](GameData& data) { data.setDiffModeBossDieCount(1); }},
        {"diffbossdiecount2", "6", [](GameData& data) { data.resetDiffModeBossDieCount(6, 2); }},
        {"BossEveryPlay", "'" + zeros(3 * zok::kBossCount - 1) + "1'",
         [](GameData& data) { data.setBossPlayEvery(0); }},

        {"planeunclockstatus", "'" + zeros(zok::kPlaneCount - 14) + "10000000000001'",
         [](GameData& data) { data.setPlaneUnclock(13); }},
        {"keyplaneremain", "'" + zeros(zok::kPlaneCount - 2) + "10'",
         [](GameData& data) { data.setPlaneRemind(1); }},
        {"planelevellimit13", "4", [](GameData& data) { data.setLevelLimit(13, -1); }},
        {"planepowerlevel0", "1", [](GameData& data) { data.setPowerLevel(0, -1); }},
        {"keyplanedodgelevel1", "2", [](GameData& data) { data.setDodgeLevel(1, 2); }},
        {"keyplanedAdvanceLevel2", "3", [](GameData& data) { data.setAdvanceLevel(2, 3); }},
        {"keyPlaneSuperTimeLevel3", "4", [](GameData& data) { data.setSuperTimeLevel(3, 4); }},
        {"planeshipcount4", "5", [](GameData& data) { data.addPlaneShipCount(4, 5); }},
        {"fragment1", "6", [](GameData& data) { data.setFragment(0, 6); }},
        {"fragment4", "7", [](GameData& data) { data.setFragment(3, 7); }},

        {"propfirecount", "1", [](GameData& data) { data.addFireCount(1); }},
        {"propmaxfirecount", "2", [](GameData& data) { data.addMaxFireCount(2); }},
        {"proplifecount", "3", [](GameData& data) { data.addLifeCount(3); }},
        {"propbombcount", "4", [](GameData& data) { data.addBombCount(4); }},
        {"propshiledcount", "5", [](GameData& data) { data.addShiledCount(5); }},
        {"MapinPropsKey", "'10000'", [](GameData& data) { data.setPropsRecord(4); }},

        {"firstopenbox", "0", [](GameData& data) { data.setFirstOpenBox(); }},
        {"normalboxtime", "'1600000000'",
         [](GameData& data) { data.setNormalBoxTime(1600000000); }},
        {"epicboxtime", "'12'", [](GameData& data) { data.setEpicBoxTime(12); }},
        {"boxStatus", "'0-0|0-0|1-4|0-0'", [](GameData& data) { data.setOpenedBoxIds(2, 1, 4); }},
        {"openBoxTime", "12.5", [](GameData& data) { data.setOpenBoxTime(12.5); }},
        {"boxInLineId", "3", [](GameData& data) { data.setInLineBoxId(3); }},
        {"IsFirstEndlessBox", "0", [](GameData& data) { data.setIsFirstEndLessBox(false); }},
        {"Is_Free_Open_Endless_Box", "0",
         [](GameData& data) { data.setIsFreeOpenEndlessBox(false); }},
        {"dailyThreeBoxBitset", "'100'", [](GameData& data) { data.setDailyThreeBox(2); }},
        {"dailyThreeBoxLastTime", "1.5",
         [](GameData& data) { data.setDailyThreeBoxLastTime(1.5); }},

        {"playnormalcount", "1", [](GameData& data) { data.setPlayNormalCount(1); }},
        {"beatbosscount", "2", [](GameData& data) { data.setBeatBossCount(2); }},
        {"playendlesscount", "3", [](GameData& data) { data.setPlayEndlessCount(3); }},
        {"palylottery", "4", [](GameData& data) { data.setPlayLotteryCount(4); }},
        {"buypropcount", "5", [](GameData& data) { data.setBuyPropCount(5); }},
        {"getstarscount", "6", [](GameData& data) { data.setStarCount(6); }},
        {"upgradeplanecount", "7", [](GameData& data) { data.setUpgradePlaneCount(7); }},
        {"costcoincount", "8", [](GameData& data) { data.setCostCoinCount(8); }},
        {"costdiamondcount", "9", [](GameData& data) { data.setCostDiamondCount(9); }},
        {"getcoincount", "10", [](GameData& data) { data.setcoinCount(10); }},
        {"openboxcount", "11", [](GameData& data) { data.setOpenBoxCount(11); }},
        {"firstingamecoin", "1", [](GameData& data) { data.setTodayFirstInGameCoinNum(1); }},
        {"firstingamediamond", "2", [](GameData& data) { data.setTodayFirstInGameDiamondNum(2); }},
        {"firstingamestars", "3", [](GameData& data) { data.setTodayFirstInGameStarsNum(3); }},
        {"dailytaskindex", "2", [](GameData& data) { data.setTodayTaskIndex(2); }},
        {"dailytaskcomplete", "'100000'", [](GameData& data) { data.setDailyTaskComplete(5); }},
        {"accdailytaskreward", "'010'", [](GameData& data) { data.setAccDailyTaskReward(1); }},
        {"dailyrewardpending", "1", [](GameData& data) { data.setDailyRewardPending(true); }},
        {"everyotherdaypropsub", "1", [](GameData& data) { data.setIntervalDay(); }},
        {"showpasslevelcount", "2", [](GameData& data) { data.setShowPasslevelCount(2); }},
        {"signinindex", "1", [](GameData& data) { data.setSignInIndex(); }},
        {"hassignintoday", "1", [](GameData& data) { data.setHasSignInToday(); }},
        {"showsignintoday", "1", [](GameData& data) { data.setFirstHasShowToday(true); }},
        {"signIsTrack", "'1" + zeros(27) + "'", [](GameData& data) { data.setSignIsTrack(28); }},

        {"acccostcoincount", "1", [](GameData& data) { data.setAccCostCoinCount(1); }},
        {"acccostjewelcount", "2", [](GameData& data) { data.setAccCostJewelCount(2); }},
        {"accbuypropcount", "3", [](GameData& data) { data.setAccBuyPropCount(3); }},
        {"accbeatenemycount", "1", [](GameData& data) { data.setAccBeatEnemyCount(); }},
        {"accbeatbosscount", "1", [](GameData& data) { data.setAccBeatBossCount(); }},
        {"accplayluckycount", "1", [](GameData& data) { data.setAccPlayLuckyCount(); }},
        {"accherodiecount", "1", [](GameData& data) { data.setAccHeroDieCount(); }},
        {"achievementcomplete0", "'1" + zeros(zok::kAchievementCount - 1) + "'",
         [](GameData& data) { data.setAchievementComplete(zok::kAchievementCount - 1); }},

        {"subadcount", "1", [](GameData& data) { data.setShow2Ad(); }},
        {"ispoprewardad", "0", [](GameData& data) { data.setIsPopRewardAD(false); }},
        {"isfreeonead", "0", [](GameData& data) { data.setIsFreeOneAD(false); }},
        {"removadoneday", "1", [](GameData& data) { data.setRemoveOneDayAD(true); }},
        {"giftpacktime", "'1'", [](GameData& data) { data.setgiftTime(1); }},
        {"giftrewardtype", "2", [](GameData& data) { data.setGiftType(2); }},
        {"gift099", "0", [](GameData& data) { data.setGift099One(); }},
        {"newerGiftKey", "1", [](GameData& data) { data.setIsBuyNewerGift(true); }},
        {"keyfirstshowlp", "0", [](GameData& data) { data.setFirstShowLPack(false); }},
        {"keybuylpack", "1", [](GameData& data) { data.legendaryPack.begin(); }},
        {"keylegendptime", "'1700000000'", [](GameData&) {}},
        {"keyathenatime", "'3'", [](GameData& data) { data.setAthenaTime(3); }},
        {"keyisopenathena", "0", [](GameData& data) { data.openAthenaTime(); }},
        {"planeGiftId", "3", [](GameData& data) { data.setPlaneGiftId(3); }},
        {"planeGiftTime", "1700000000.0", [](GameData& data) { data.setPlaneGiftTime(); }},
        {"planeGiftIsPop", "'" + zeros(zok::kPlaneCount - 4) + "1000'",
         [](GameData& data) { data.setPlaneGiftIsPop(3); }},

        {"lotterywatchvideo", "0", [](GameData& data) { data.setWatchVideo(false); }},
        {"lotteryfreespin", "1", [](GameData& data) { data.setFreeSpin(true); }},
        {"keymainlcount", "1", [](GameData& data) { data.setMainLotteryCount(1); }},
        {"freespintime", "'4'", [](GameData& data) { data.setLotteryTime(4); }},
        {"firstshowwinl", "0", [](GameData& data) { data.setFirstShowWinL(); }},
        {"keywinlcount", "2", [](GameData& data) { data.setWinLotteryCount(2); }},
        {"keywinlotteryt", "'5'", [](GameData& data) { data.setWinLotteryTime(5); }},
        {"jewelCount", "3", [](GameData& data) { data.setJewelUFOCount(3); }},
        {"jeweladd", "'6'", [](GameData& data) { data.setJewelUFOTime(6); }},

        {"keyHallowngift", "'100'", [](GameData& data) { data.setBuyHallowenGift(2); }},
        {"keygiveHallowngift", "'010'", [](GameData& data) { data.setGiveHallowenGift(1); }},
        {"keyhallowncost", "1.5", [](GameData& data) { data.setHallowenCost(1.5f); }},
        {"keycloeschirs", "0", [](GameData& data) { data.setIsCloseChirs(); }},
        {"keychirtmasstr", "'3'", [](GameData& data) { data.setChirtmasItemID("3"); }},
        {"keychirsshop", "2", [](GameData& data) { data.setChirsShopRefCount(-1); }},
        {"keychirssold", "'10000'", [](GameData& data) { data.setChirsSold(4); }},
        {"kyechirsreward", "'00001'", [](GameData& data) { data.setChirsReward(0); }},

        {"battlePassLevel", "7", [](GameData& data) { data.setBattlePassLevel(7); }},
        {"battlePassKillEnemy", "8", [](GameData& data) { data.setKillEnemyCount(8); }},
        {"battlePassComplete", "'1" + zeros(39) + "'",
         [](GameData& data) { data.setBattlePassComplete(39); }},
        {"battlePassYear", "2023", [](GameData& data) { data.checkBattlePassMonth(); }},
        {"battlePassMon", "12", [](GameData& data) { data.setBattlePassMon(12); }},
        {"battlePassLastEmojiIndex", "9", [](GameData& data) { data.setLastEmojiIndex(9); }},
    };
    GameData data;
    // Loading comes before the first change, so the rows start from a new player's values.
    // addLifeCount(3), for example, leaves 3 because there were no lives before.
    data.load();
    for (const auto& row : kRows) {
        row.change(data);
        // The check follows each change at once, before a later row can write. A failure does not
        // end the loop, and the key printed with it tells which row it was.
        EXPECT_EQ(storedForm(row.key), row.form) << row.key;
    }
}

TEST(SavedKeysTest, TheOtherManagersStoreTheirKeysInTheirForm) {
    WingmanManager wingmen;
    wingmen.load();
    wingmen.setLeftWingmanID(2);
    wingmen.setRightWingmanID(3);
    wingmen.setWingmanUnclock(3);
    wingmen.setWingmanLevelLimit(9, 4);
    wingmen.setWingmanLevelCount(0, 5);
    wingmen.setAdBuyTime(6);
    wingmen.setOnlineTime(7);
    wingmen.setUFOTime(8);
    wingmen.setUfoAirCount(4);
    wingmen.set1DrawCount();
    wingmen.set10DrawCount();
    wingmen.addWingmanCoin(250);
    // The first slot holds a plane of level 5 and the second is empty. Slots left out of the
    // braces become 0, a closed gift box, and the file shows these as -1.
    wingmen.parkingAirId.unsaved() = {5, -1};  // the others hold gift boxes
    wingmen.parkingIsRun.unsaved()[1] = true;
    wingmen.waitingPlanes.unsaved()[3] = 2;
    wingmen.waitingPlanes.save();
    // Counts are kept at level minus 1, so index 34 belongs to level 35 and is the last number in
    // the stored list.
    wingmen.smallAirBuyCount.unsaved()[34] = 12;
    wingmen.bestAirId.unsaved() = 9;
    wingmen.isSpeeding.unsaved() = true;
    wingmen.speedReTime.unsaved() = 1700000000;
    wingmen.adSpeedTimeCount.unsaved() = 2;
    wingmen.isCanWatchAD.unsaved() = false;
    wingmen.ufoType.unsaved() = 1;
    // What was changed through unsaved() is only in memory until a save writes it, so these calls
    // follow the last of those changes.
    wingmen.save(SAVE_PARKING_ALL);
    wingmen.save(SAVE_AD_SPEED_COUNT);
    ECOManager money;
    money.plusCoin(70);
    money.plusJewel(80);
    money.plusStars(90);
    money.save(SAVE_STAR);

    // Stored lists have a comma after the last number too, unlike the text from
    // getParkingAirIDStr(). The wingman coins are 1250 because a new player starts with 1000 and
    // 250 were added.
    const std::map<std::string, std::string> kForms = {
        {"isuseleftwingman", "2"},
        {"isuserightwingman", "3"},
        {"wingmanunclockstatus", "'" + zeros(zok::kWingmanCount - 4) + "1000'"},
        {"wingmanlevellimit9", "4"},
        {"wingmanlevelcount0", "5"},
        {"giveCoreFourKey", "0"},
        {"wingmancoin", "'1250'"},
        {"prakingairid", "'5,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,'"},
        {"parkingisrun", "'0,1,0,0,0,0,0,0,0,0,0,0,0,0,0,'"},
        {"smallairbuycount",
         "'0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,12,'"},
        {"waitingplanes",
         "'0,0,0,2,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,'"},
        {"isspeeding", "1"},
        {"speedretime", "'1700000000'"},
        {"adspeedtimecount", "2"},
        {"adbuyairplanetime", "'6'"},
        {"onlinetime", "'7'"},
        {"ufotime", "'8'"},
        {"ufotype", "1"},
        {"ufoaircount", "4"},
        {"iscanwatchad", "0"},
        {"star", "90"},
    };
    for (const auto& [key, form] : kForms) EXPECT_EQ(storedForm(key), form) << key;

    // These values are stored with an offset added, taken from a different slot of SaveMasks for
    // each key. With an offset of 1000, for example, 70 coins would lie in the file as the bare
    // number 1070.
    const struct {
        const char* key;
        int slot, value;
    } kMasked[] = {
        {"coin", 3, 70}, {"jewel", 4, 80}, {"bestairid", 6, 9}, {"1draw", 7, 1}, {"10draw", 8, 1}};
    for (const auto& row : kMasked) {
        // The offset is looked up, so the test holds for whatever offset a slot has. The slot
        // numbers themselves must stay, or values saved earlier would be read with the wrong
        // offset.
        const int offset = zok::SaveMasks::get().offset(row.slot);
        // With an offset of 0 the next check would also pass for a value stored as it is.
        EXPECT_NE(offset, 0) << row.key;
        EXPECT_EQ(storedForm(row.key), std::to_string(row.value + offset)) << row.key;
    }
}

}  // namespace

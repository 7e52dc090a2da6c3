/*
 * Writes small workbooks, loads them and checks what the tables make of their cells, from costs
 * and caps to prizes and stored flags. In each test the sheets must be loaded before a table's
 * init, which turns the rows into records. Some tables also pay out, so their tests read the
 * player's coins, jewels, tickets and fragments afterwards. The last test loads the game's own
 * workbook instead and follows the references between its sheets.
 */
#include <gmock/gmock.h>

#include "data/EquipmentTables.h"
#include "data/LotteryTables.h"
#include "data/PvpTables.h"
#include "data/RDAirIDData.h"
#include "data/RDBattlePassData.h"
#include "data/RDEmojiData.h"
#include "data/RDEndlessBoxData.h"
#include "data/RDMessageBoxData.h"
#include "data/RDShopBoxRewardData.h"
#include "data/RDStarRewardData.h"
#include "data/RunDataManager.h"
#include "data/StageTables.h"
#include "data/StarMapTables.h"
#include "data/TaskTables.h"
#include "data/WingmanTables.h"
#include "engine/base/Random.h"
#include "engine/service/Files.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "tests/support/Workbook.h"

namespace zok {
namespace {

using testing::ElementsAre;
using testing::Pair;
constexpr int kText = Workbook::kText, kInteger = Workbook::kInteger, kPair = Workbook::kPair;

// What the player gets in the menu.
int bankedCoins() {
    money().resetTempCoinNum();
    return money().getCoin();
}

int bankedJewels() {
    money().resetTempJewelNum();
    return money().getJewel();
}

TEST(TablesTest, APlaneKnowsItsCostsAndHowFarItMayRise) {
    Workbook book;
    Workbook::Sheet& sheet =
        book.sheet(8, {kInteger, kText, kInteger, kInteger, kInteger, kText, kText, kText, kText,
                       kText, kText, kText, kText, kInteger, kInteger, kText});
    // Caps of its fire: 5 below level 20, 8 below level 50. Those of its power point to row 1.
    sheet.row({30, "Falcon", 0, 0, 0, "0/1", "100/200/300\\5/10", "0", "7", "", "", "10/20", "3/4",
               0, 12, "0"},
              {{48, 0, 20, 5}, {48, 0, 50, 8}, {48, 1, 10, 3}, {7, 0, 1, 1}});
    sheet.row({40, "Heron", 25, 1, 90, "", "", "", "", "", "", "", "", 0, 0, "500"});
    book.load();
    RDAirIDData planes;
    planes.init();

    // The cell "0/1" names a currency for each group of costs, and a backslash parts the groups:
    // three costs in currency 0, then two in currency 1.
    EXPECT_THAT(planes.getLevelCost(0),
                ElementsAre(Pair(0, 100), Pair(0, 200), Pair(0, 300), Pair(1, 5), Pair(1, 10)));
    // Blank cells read as one pair of zeros, not as an empty list.
    EXPECT_THAT(planes.getDodgeCost(0), ElementsAre(Pair(0, 0)));
    EXPECT_EQ(planes.getPlaneIdByStar(25), 1);
    EXPECT_EQ(planes.getPlaneIdByStar(0), -1);  // without a gift of coins

    const struct {
        int topLevel, fireLevel;
        // Levels count from 0 and caps from 1. At top level 10 the cap is 5, so level 3 may rise
        // to 4, but 4 is already the fifth. At 20 the next cap of 8 holds, and from 50 on there is
        // none.
        bool canRise;
    } kCases[] = {{10, 3, true}, {10, 4, false}, {20, 6, true}, {30, 7, false}, {50, 9, true}};
    for (const auto& each : kCases) {
        player().setTopLevel(each.topLevel);
        EXPECT_EQ(planes.isCanUpByFire(0, each.fireLevel), each.canRise)
            << "level " << each.fireLevel << " at top level " << each.topLevel;
    }
    EXPECT_FALSE(planes.isCanUpByFire(1, 0));  // without caps it never rises
    // Gives the top level that lifts the cap where the fire stands now. Level 4 is stopped by the
    // cap of 5 until 20, and 7 by the cap of 8 until 50. Level 5 stands at neither cap, hence -1.
    EXPECT_EQ(planes.getNextLimitLevelByFire(0, 4), 20);
    EXPECT_EQ(planes.getNextLimitLevelByFire(0, 7), 50);
    EXPECT_EQ(planes.getNextLimitLevelByFire(0, 5), -1);

    // Step 1 takes the second entry of "10/20" and of "3/4". A step or a plane beyond the data
    // gives zeros.
    EXPECT_EQ(planes.getAdvanceData(0, 1).needFragments, 20);
    EXPECT_EQ(planes.getAdvanceData(0, 1).damageBonus, 4);
    EXPECT_EQ(planes.getAdvanceData(0, 2).needFragments, 0);
    EXPECT_EQ(planes.getAdvanceData(99, -1).needFragments, 0);
}

TEST(TablesTest, CellsOfTheWrongShapeAreNothing) {
    Workbook book;
    book.sheet(0, {kText, kText, kInteger, kInteger, kInteger, kText, kText, kText, kInteger,
                   kInteger})
        .row({"Dawn", "", 1, 2, 3, "12/15/18", "7/", "", 0, 0});
    book.sheet(16, {kText, kPair, kInteger, kInteger, kInteger}).row({"Dart", {3, 4}, 1, 2, 9});
    book.load();
    RDNormalData stages;
    stages.init();
    EXPECT_THAT(stages.getNormalWaveID(0), ElementsAre(12, 15, 18));
    // The slash at the end leaves an empty piece, which reads as 0.
    EXPECT_THAT(stages.getHardWaveID(0), ElementsAre(7, 0));
    EXPECT_THAT(stages.getHellWaveID(0), ElementsAre(0));
    // There is no row 1, and the answer is the same single 0 as for an empty cell.
    EXPECT_THAT(stages.getNormalWaveID(1), ElementsAre(0));
    EXPECT_EQ(stages.getHeadLine(-1), "");

    RDZhuanQData planes;
    planes.init();
    // The action is the second number of the pair {3, 4}.
    EXPECT_EQ(planes.getImg(0).actionId, 4);
    EXPECT_EQ(planes.getImg1(0).animationId, -1);  // a number where a pair should be
    EXPECT_THAT(planes.getAllIncome(), ElementsAre(2));
}

TEST(TablesTest, EquipmentAndSkillsAreTheSameRows) {
    Workbook book;
    book.sheet(43, {kInteger, kText, kPair, kText})
        .row({7, "Wing", {3, 4}, "Holds."}, {{44, 1, 20, 0}, {45, 0, 5, 0}, {44, 0, 30, 0}});
    book.load();
    RDequipData equipment;
    equipment.init();
    ASSERT_TRUE(equipment.getByIndex(0));
    EXPECT_EQ(equipment.getByIndex(0)->animation.actionId, 4);
    // The links to sheet 44 are kept in their order, rows 1 and 0. The one to sheet 45 between
    // them is left out.
    EXPECT_THAT(equipment.getByIndex(0)->effectRows, ElementsAre(1, 0));
    EXPECT_FALSE(equipment.getByIndex(-1) || equipment.getByIndex(1));

    RDSkillData skills;
    skills.init();
    EXPECT_THAT(skills.at(0).effectRows, ElementsAre(1, 0));
    // The values run parallel to the rows: 20 belongs to row 1 and 30 to row 0.
    EXPECT_THAT(skills.at(0).effectValues, ElementsAre(20, 30));
}

TEST(TablesTest, ABoxGivesOneRewardOfEachGroup) {
    Workbook book;
    Workbook::Sheet& boxes =
        book.sheet(45, {kPair, kPair, kPair, kInteger, kText, kPair, kPair, kInteger, kText});
    boxes.row({{1, 0}, {1, 1}, {1, 2}, 60, "1/5", {2, 0}, {2, 1}, 85, "Small"},
              {{46, 9, 100, 1}, {46, 9, 200, 1}, {46, 4, 1, 3}, {12, 0, 0, 2}, {46, 5, 1, 0}});
    boxes.row({{1, 0}, {1, 1}, {1, 2}, 120, "5/10", {2, 0}, {2, 1}, 100, "Large"});
    book.load();
    RDEndlessBoxData data;
    data.init();

    // The sheet holds the scale in percent, so 85 becomes 0.85.
    EXPECT_FLOAT_EQ(data.boxes.at(0).pictureScale, 0.85f);
    const struct {
        // The ranges are 1 to 5 and 5 to 10, and the shared score 5 goes to the first box. The
        // order of the cases matters because the pending box carries over: 11 comes while none is
        // pending and leaves -1, while 0 comes after box 1 and leaves that.
        int score, box;
    } kCases[] = {{11, -1}, {5, 0}, {6, 1}, {0, 1}};  // one that nothing fits leaves the last
    for (const auto& each : kCases) {
        data.addBox(each.score);
        EXPECT_EQ(data.pendingBox, each.box) << each.score;
    }
    const auto rewards = data.getRewardData(data.boxes.at(0).rewardGroups);
    // Checked before the entries are read. Five links give just two rewards, since links of one
    // group compete for a single place.
    ASSERT_EQ(rewards.size(), 2u);  // the group between has nothing to give
    EXPECT_EQ(rewards[0].goods, kCoinGoods);
    EXPECT_EQ(rewards[1].goods, kFireGoods);

    data.setGoodsCount(ticketGoods(1), 2);
    data.setGoodsCount(ticketGoods(12), 1);
    data.setGoodsCount(kJewelGoods, 4);
    data.setGoodsCount(kCoinGoods, 100);
    data.setGoodsCount(kShieldGoods, 3);
    // The plane is part of the goods number: adding 2 means fragments for plane 2, as the check of
    // getFragment(2) shows.
    data.setGoodsCount(kFragmentGoods + 2, 20);
    data.setGoodsCount(10, 5);
    data.setGoodsCount(kEmojiGoods, 1);  // there are no emojis to open
    EXPECT_EQ(player().planeShipCount(1), 2);
    EXPECT_EQ(player().planeShipCount(12), 1);
    EXPECT_EQ(player().getPropCount(4), 3);
    EXPECT_EQ(player().getFragment(2), 20);
    EXPECT_EQ(bankedCoins(), 100);
    EXPECT_EQ(bankedJewels(), 4);
}

TEST(TablesTest, DrawsPrizesByTheirWeight) {
    Workbook book;
    book.sheet(46, {kPair, kPair, kText, kText}).row({{5, 6}, {5, 6}, "Debris", ""});
    book.sheet(49, {kPair, kText, kText, kPair})
        .row({{1, 0}, "10", "50", {46, 0}})
        .row({{1, 1}, "1", "20", {45, 0}})
        .row({{1, 2}, "2", "30", {46, 0}});
    book.load();
    // The prizes take the names of their goods from this table, so it has to be filled first.
    the<RDGoodsData>().init();
    RDShopBoxRewardData prizes;
    prizes.init();
    // The prizes lie by rising weight, 20, 30, 50, so position 0 holds row 1 of the sheet. The
    // rewardId keeps the row's number.
    EXPECT_EQ(prizes.at(0).rewardId, 1);
    // This row links to sheet 45 and not to the goods on sheet 46, so its goods stay blank.
    EXPECT_EQ(prizes.at(0).prizeGoods.name, "");
    EXPECT_EQ(prizes.at(2).prizeGoods.name, "Debris");

    // A fixed seed makes the counts below the same on each run.
    engine::seedRandom(1);
    int drawn[3] = {};
    for (int i = 0; i < 10000; ++i) ++drawn[prizes.getDataByRandom()->rewardId];
    // Weight 50 of 100 means about 5000 of 10000 draws. The margin of 250 is five standard
    // deviations here, and more for the lighter prizes.
    EXPECT_NEAR(drawn[0], 5000, 250);
    EXPECT_NEAR(drawn[1], 2000, 250);
    EXPECT_NEAR(drawn[2], 3000, 250);
    // A draw also hands over the prize, so what the player owns must match the counts: one ticket
    // for plane 3, two for plane 4 or 10 coins each time.
    EXPECT_EQ(player().planeShipCount(3), drawn[1]);
    EXPECT_EQ(player().planeShipCount(4), drawn[2] * 2);
    EXPECT_EQ(bankedCoins(), drawn[0] * 10);

    // More than there are gives each once, and ends.
    const auto all = prizes.getDatasByRandom(5);
    ASSERT_EQ(all.size(), 3u);
    // The order is random, so the numbers are added up: 0 + 1 + 2 = 3.
    EXPECT_EQ(all[0].rewardId + all[1].rewardId + all[2].rewardId, 3);
    EXPECT_TRUE(prizes.getDatasByRandom(0).empty());
}

TEST(TablesTest, StarRewardsAreTakenOnceAndKept) {
    Workbook book;
    Workbook::Sheet& sheet =
        book.sheet(50, {kInteger, kText, kPair, kInteger, kText, kInteger, kPair, kPair});
    for (int stars : {3, 6, 10, 20, 30, 40}) {
        sheet.row({stars, "", {0, 0}, 20, "", stars == 6, {0, 0}, {46, 0}});
    }
    book.load();
    RDStarRewardData rewards;
    rewards.init();
    // Finds the first row that asks for at least so many stars: 4 leads to the row for 6, and 10
    // to its own. Beyond the last row, 40 here, the answer is -1.
    EXPECT_EQ(rewards.getIndexByStarNumber(4), 1);
    EXPECT_EQ(rewards.getIndexByStarNumber(10), 2);
    EXPECT_EQ(rewards.getIndexByStarNumber(41), -1);
    EXPECT_TRUE(rewards.getDataById(1).hasSecondLabel);

    rewards.setStarRewardIsGet(0);
    // One digit for each of 46 rewards, counted from the right, so reward 0 is the last character.
    EXPECT_EQ(engine::KeyValueStore::get().getString("starRewardIsGet", ""),
              std::string(45, '0') + "1");
    // A second init has to bring the flag back from the store.
    rewards.init();
    EXPECT_TRUE(rewards.getStarRewardIsGet(0));
    EXPECT_EQ(rewards.getStarRewardGetedCount(), 1);

    // The numbers -1 and 46 lie just outside the 46 rewards and must add nothing to the totals
    // below.
    for (const int reward : {-1, 0, 3, 4, 5, 46}) rewards.getRewardById(reward);
    EXPECT_TRUE(player().planeUnlockStatus(1) && player().planeUnlockStatus(2));
    EXPECT_TRUE(wingmen().wingmanUnlockStatus(1));
    EXPECT_EQ(bankedCoins(), 20);
    EXPECT_EQ(player().getFragment(0), 20);
}

TEST(TablesTest, OpenedEmojisStayOpenWhateverTheDesignSays) {
    const auto load = [](std::vector<int> open) {
        Workbook book;
        Workbook::Sheet& sheet = book.sheet(40, {kPair, kInteger});
        for (size_t i = 0; i < open.size(); ++i) sheet.row({{7, static_cast<int>(i)}, open[i]});
        book.load();
        the<RDEmojiData>().init();
    };
    auto& emojis = the<RDEmojiData>();
    load({1, 1, 0, 0, 0});
    // The answer is the first emoji still closed, here 2, after 0 and 1.
    EXPECT_EQ(emojis.getUnlcokEmojiId(), 2);
    emojis.setEmojiIsOpen(3);
    // Emoji 0 is the last character, so 1011 means that 0, 1 and 3 are open and 2 is closed.
    EXPECT_EQ(engine::KeyValueStore::get().getString("emojiOpen", ""),
              std::string(17, '0') + "1011");
    load({0, 0, 1, 0, 1});
    // The new sheet opens 2, yet it is still the first closed one: what was stored outweighs the
    // sheet in both directions.
    EXPECT_EQ(emojis.getUnlcokEmojiId(), 2);
    EXPECT_EQ(emojis.getEmojiData(3).isOpen, 1);
    // A number without a row must not disturb the flags of the others.
    emojis.setEmojiIsOpen(99);
    for (int each : {2, 4}) emojis.setEmojiIsOpen(each);
    EXPECT_EQ(emojis.getUnlcokEmojiId(), -1);
}

// Every table finds what it needs in the game's own workbook.
TEST(TablesTest, TheGamesWorkbookAnswersEveryTable) {
    engine::Files::get().setAssetFolder(COMPILED_ASSETS);
    the<cc::EditorDataManager>().initGameDataWithFile("gamedata.bin");
    auto& data = the<RunDataManager>();
    data.initDatas();
    auto& goods = the<RDGoodsData>();
    auto& boxes = the<RDEndlessBoxData>();
    goods.init();
    boxes.init();

    EXPECT_GE(data.getTable<RDNormalData>().count(), 261);
    for (const NormalData& stage : data.getTable<RDNormalData>().records()) {
        // A wave number is a reference to another sheet, so each must lead to a row there.
        for (int wave : stage.normalWaveIds) {
            EXPECT_TRUE(data.getTable<RDWaveData>().find(wave)) << stage.headLine;
        }
    }
    // The code has its own constants for the number of bosses and planes, and the sheets must
    // agree with them.
    EXPECT_EQ(data.getTable<RDBosssData>().count(), kBossCount);
    EXPECT_FALSE(data.getTable<RDBosssData>().getBossName(kBossCount - 1).empty());
    EXPECT_EQ(data.getTable<RDAirIDData>().count(), kPlaneCount);
    for (int plane = 0; plane < kPlaneCount; ++plane) {
        const RDAirIDData& planes = data.getTable<RDAirIDData>();
        EXPECT_GE(planes.getLevelCost(plane).size(), 6u) << plane;
        EXPECT_GT(planes.getAdvanceData(plane, 0).needFragments, 0) << plane;
    }
    EXPECT_EQ(data.getTable<RDWingmanIDData>().getUpgradeCost(9).size(), 10u);
    EXPECT_EQ(data.getTable<RDZhuanQData>().count(), 35);
    int weights = 0;
    for (int slot = 0; slot < 14; ++slot) {
        weights += data.getTable<RDLotteryData_5>().getRewardProbability(slot);
    }
    // The weights of the 14 slots must add up to 100 to be read as percentages.
    EXPECT_EQ(weights, 100);
    EXPECT_GT(data.getTable<RDLuckyBoxData>().getRewardProbability3(0), 0);
    EXPECT_GT(data.getTable<RDDailyTaskData_1>().getRewardNumber(5), 0);
    EXPECT_GT(data.getTable<RDAchievementData>().getAchievementNumber(26, 5), 0);
    EXPECT_EQ(data.getTable<RDSignData>().getRewardNumber(0), 500);

    const auto* chests = data.getTable<RDPvpBoxUpData>(RunDataManager::PvpBoxUp);
    const auto* first = data.getTable<RDPvpProp1stData>(RunDataManager::PvpProp1st);
    const auto* kinds = data.getTable<RDPvpRewardTypeData>(RunDataManager::PvpRewardType);
    // Asking by key gives a pointer, null if nothing fits, so all three are checked before the
    // chain below follows them.
    ASSERT_TRUE(chests && first && kinds);
    // Goes through three sheets: chest 3 names a row of prizes, and that prize names the row of
    // its kind.
    const rewardProp1st* prize = first->getImapctByIndex(chests->at(3).prop1stRow);
    ASSERT_TRUE(prize);
    EXPECT_GT(kinds->at(prize->rewardTypeRow).typeAmount, 0);
    EXPECT_EQ(data.getTable<RDPvpShopData>(RunDataManager::PvpShop)->count(), 16);
    const auto* orbits = data.getTable<RDstarOrbitData>(RunDataManager::StarOrbit);
    ASSERT_TRUE(orbits);
    EXPECT_GT(orbits->getScendRange(0), 0);

    EXPECT_EQ(goods.getGoodsDataById(kCoinGoods).iconAniId.size(), 2u);
    for (int box = 0; box < boxes.boxes.count(); ++box) {
        const auto& groups = boxes.boxes.at(box).rewardGroups;
        // Unlike the small sheet above, the real boxes must have something to give in each group.
        // The check for emptiness keeps 0 == 0 from passing.
        EXPECT_EQ(boxes.getRewardData(groups).size(), groups.size());
        EXPECT_FALSE(groups.empty());
    }
    RDBattlePassData pass;
    pass.init();
    ASSERT_EQ(pass.count(), 20);
    EXPECT_EQ(pass.at(2).reward2Goods, kEmojiGoods);
    RDStarRewardData stars;
    stars.init();
    // The same number as the digits in the stored string of taken rewards.
    EXPECT_EQ(stars.count(), 46);
    RDMessageBoxData messages;
    messages.init();
    EXPECT_EQ(messages.getMessageBoxDataById(14).boxKind, 1);
}

}  // namespace
}  // namespace zok

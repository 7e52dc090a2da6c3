/*
 * Checks the ranked mode's player data through the shared object that rankedPvp() returns: stars
 * and the power they bring, what is still there after a restart, and which opponents come out of a
 * list of records. The records are JSON texts from record(), and opponentsOf() feeds them to
 * paraData() and reads back the ids in order. Tests load the player first, as fairness is measured
 * against that player's power.
 */
#include <gmock/gmock.h>

#include <bitset>

#include "core/Constants.h"
#include "engine/service/Json.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/PVEDataManager.h"
#include "player/AchievementManager.h"
#include "player/GameData.h"
#include "tests/support/GameRun.h"
#include "tests/support/LoadedPlayer.h"

namespace {

using testing::ElementsAre;
using testing::MatchesRegex;
using Texts = std::vector<std::string>;

// A new player's power is 2250.
std::string record(const std::string& id, const Value::Object& changes = {}) {
    Value user = engine::parseJson(R"({"power":2250,"country":"SE","picture":"","proProp":"01010",
        "score":"120/480/990","planeID":13,"die":1,"rate":0})");
    user.set("id", id);
    // Changes come last, so they can replace a default or the id itself.
    for (const auto& [name, value] : changes) user.set(name, value);
    return engine::toJson(user);
}

Texts opponentsOf(Texts records) {
    rankedPvp().paraData(std::move(records));
    Texts names;
    for (const auto& user : rankedPvp().opponents) names.push_back(user->id);
    return names;
}

TEST(PVEDataManagerTest, StarsGiveTheTierAndTheTierGivesPower) {
    loadPlayerWithTables();
    // Stars, expected tier, stars within the tier. Tiers 1 to 3 hold four stars and tiers 4 and 5
    // hold five, so 17 is the last of tier 4 and 18 opens tier 5.
    const int cases[][3] = {{1, 1, 0},  {4, 1, 3},  {5, 2, 0},  {8, 2, 3},  {9, 3, 0},
                            {12, 3, 3}, {13, 4, 0}, {17, 4, 4}, {18, 5, 0}, {22, 5, 4},
                            {23, 6, 0}, {28, 6, 5}, {-7, 0, 0}};
    for (const auto& [stars, tier, within] : cases) {
        // plusPvpStar() takes a difference. The last case asks for 28 down to -7, a change of -35,
        // and must stop at 0 stars and tier 0.
        rankedPvp().plusPvpStar(stars - rankedPvp().pvpStar());
        EXPECT_THAT(rankedPvp().getPvpRank(), ElementsAre(tier, within)) << stars;
        // Tier 3 gives 2250 + 650 * 9 = 8100.
        EXPECT_EQ(player().planeTotalPower(), 2250 + 650 * tier * tier);
    }
    EXPECT_EQ(rankedPvp().pvpStar(), 0);
}

TEST(PVEDataManagerTest, OutlivesARestart) {
    // Beyond the largest 32-bit signed number, 2147483647, so a time cut to 32 bits on its way to
    // the store would show.
    constexpr int64_t kIn2040 = 2'220'000'000;
    runGame([] {
        loadPlayerWithTables();
        PVEDataManager& ranked = rankedPvp();
        EXPECT_THAT(ranked.userName(), MatchesRegex("Player_[0-9]{5}"));
        ranked.setUserName("Ada");
        ranked.setPvpWinCount(9);
        ranked.setPvpWinCount(0);
        ranked.setPvpWinCount(3);
        ranked.setPvpTotalCount(5);
        ranked.setPvpTotalCount(3);
        ranked.resetPvp1stCount(2);
        ranked.resetUpdateMintC(4);
        ranked.setMineCoinCount(600);
        ranked.plusPvpCoin(70);
        ranked.setMintLevel();
        ranked.plusPvpCoin(-20);
        ranked.setRankReward(0);
        ranked.setRankReward(5);
        // One past the last tier: it must leave no mark beside those of tiers 0 and 5.
        ranked.setRankReward(zok::kTierCount);
        ranked.setMintTime(kIn2040);
    });
    runGame([&] {
        loadPlayerWithTables();
        EXPECT_EQ(rankedPvp().userName(), "Ada");
        // Three wins of 5 + 3 = 8 matches: totals add up, while the win count of 0 wiped out the
        // earlier 9.
        EXPECT_EQ(rankedPvp().getPvpWinRate(), 37.5f);
        EXPECT_EQ(rankedPvp().pvpCoin(), 50);
        EXPECT_EQ(rankedPvp().mintLevel(), 1);
        EXPECT_EQ(rankedPvp().mintTime(), kIn2040);
        const KeyValueStore& store = KeyValueStore::get();
        EXPECT_EQ(store.getString("getrankreward", ""),
                  std::bitset<zok::kTierCount>(0b100001).to_string());
        // The store holds the coins with a coefficient added, so 50 coins are not found there as a
        // plain 50.
        EXPECT_EQ(store.getInt("pvpcoin", 0), 50 + player().getConfusionCoefficient(2));
        const auto counts = the<AchievementManager>().getCurAchievementNumber();
        EXPECT_THAT(std::vector(counts.begin() + 22, counts.begin() + 27),
                    ElementsAre(3, 2, 7, 4, 600));
    });
}

TEST(PVEDataManagerTest, KeepsTheRecordsThatAreSoundAndFair) {
    loadPlayerWithTables();
    const std::pair<std::string, const char*> cases[] = {
        {record("a", {{"power", 1800}, {"rate", 5}}), "a"},
        {record("a", {{"power", 2700}, {"rate", Value()}}), "a"},
        {record("a", {{"power", 1799}}), ""},
        {record("a", {{"power", 2701}}), ""},
        {record("a", {{"rate", 5.1}}), ""},
        {record("a", {{"planeID", 99}}), ""},
        {record("a", {{"planeID", -1}}), ""},
        {record("a", {{"planeID", "3"}}), ""},
        {record("a", {{"score", 120}}), ""},
        {record("a").substr(0, 40), ""},
        {record("abcdefghijklmnopqrst"), "abcdefghijklmnop"},
        {record("一二三四五六"), "一二三四五"},
    };
    for (const auto& [text, name] : cases) {
        // Five fair records fill the list without help from others, so a sixth name appears only
        // if the record under test was kept. Power may differ by a fifth from 2250, which gives
        // 1800 to 2700.
        Texts records(5, record("fair"));
        records.push_back(text);
        const Texts names = opponentsOf(records);
        EXPECT_EQ(names.size() > 5 ? names[5] : "", name) << text;
    }
    const UserInfo& first = *rankedPvp().opponents[0];
    EXPECT_THAT(first.score, ElementsAre(120, 480, 990));
    EXPECT_EQ(first.planeID, 13);
    EXPECT_EQ(first.proProp, "01010");
}

TEST(PVEDataManagerTest, FillsUpFromTheLastTenAndThenWithRobots) {
    loadPlayerWithTables();
    Texts strong;
    for (int i = 0; i < 12; ++i) strong.push_back(record(std::to_string(i), {{"power", 90000}}));
    // None of the twelve is fair, so the last ten, "2" to "11", are used, and their first five
    // fill the list.
    EXPECT_THAT(opponentsOf(strong), ElementsAre("2", "3", "4", "5", "6"));

    EXPECT_EQ(opponentsOf(Texts(4, record("fair"))).size(), 27u);
    for (const auto& robot : rankedPvp().opponents) EXPECT_NE(robot->id, "");
}

}  // namespace

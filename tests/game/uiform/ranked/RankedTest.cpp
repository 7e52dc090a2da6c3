/*
 * Follows a ranked match from the lobby through matching and the result to chest, shop and rank
 * service. Tests fill the shared match data with opponents and an own flight, then end a match,
 * open a form or call a rule directly, and compare texts, stars, stocks and requests. Forms that
 * count or wait are driven by running a number of frames. Opponents are joined before the own
 * flight, which completes the list.
 */
#include <gmock/gmock.h>

#include <set>

#include "core/gameStateM.h"
#include "engine/base/Clock.h"
#include "engine/base/Lists.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/PVPManager.h"
#include "fightServer/fakePvpManager.h"
#include "game/layer/GameLayer.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/uiform/common/BattlePlan.h"
#include "game/uiform/ranked/GoldMine.h"
#include "game/uiform/ranked/PvpChest.h"
#include "game/uiform/ranked/PvpOffers.h"
#include "game/uiform/ranked/RankedMatch.h"
#include "player/ECOManager.h"
#include "player/Escrow.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "tests/support/CannedService.h"
#include "tests/support/GameForms.h"
#include "zokCore/component/ui/UICustomBase.h"

using namespace zok;

namespace {

class Ranked : public GameForms {
protected:
    // Scores are the totals at the checkpoints; a finisher has the final result as one more entry
    // at the end. The field die is 1 for a finisher, not for a crash. The returned reference stays
    // valid as long as the list holds the user, so a test can set further fields.
    UserInfo& join(const char* name, std::vector<int> scores, int finished = 0) {
        auto user = std::make_shared<UserInfo>();
        user->id = name;
        user->score = std::move(scores);
        user->die = finished;
        return *pvp.matchOpponents.emplace_back(user);
    }
    void flyOwn(std::vector<int> scores) {
        pvp.selfInfo =
            std::make_shared<UserInfo>(UserInfo{"Me", 15000, "AT", "", "01001", scores, 3});
        ranked::completeMatchList();
    }
    // Until the result is shown.
    void endMatch() {
        player().gameMode = GameData::kPvpMode;
        liveRoom().pvpKind = PVPManager::kRankedMatch;
        // The fixture holds the layer, so it is still alive when the test opens the result form
        // afterwards.
        battle_ = RefPtr<GameLayer>::adopt(new GameLayer);
        battle_->gameEnd(true);
    }
    // The star counter only takes differences, hence the subtraction.
    void setStars(int stars) { pvp.plusPvpStar(stars - pvp.pvpStar()); }

    PVEDataManager& pvp = rankedPvp();

private:
    RefPtr<GameLayer> battle_;
};

TEST_F(Ranked, TheResultMultipliesRanksAnewAndHandsThePlaceOn) {
    setStars(4);
    join("Ada", {900, 1100, 1200, 1300, 90000}, 1);
    join("Bo", {800, 1050, 70});
    join("Cy", {700, 1040, 70});
    join("Di", {5});
    join("Ed", {});
    flyOwn({400, 1000});
    pvp.matchDeathCount = 2;

    endMatch();
    EXPECT_EQ(pvp.pvpStar(), 5) << "the match counts before it is shown";
    EXPECT_EQ(pvp.pvpTotalCount(), 1);
    const int chest = pvp.pvpCoin();
    EXPECT_EQ(chest, 40);
    popUp("pvp_end");
    EXPECT_EQ(textOf("tb5"), "900");
    EXPECT_EQ(textOf("tb8"), "0");
    EXPECT_EQ(textOf("tb16") + " " + textOf("tb17"), "1.3 1.4");
    frames(65);
    EXPECT_EQ(textOf("tb12"), "1300");
    frames(30);
    // The factors are applied one after the other: 1000 * 1.3 gives 1300, and times 1.4 the
    // product falls just short of 1820 as a float, so the shown number is cut to 1819.
    EXPECT_EQ(textOf("tb12"), "1819");
    frames(30);

    ASSERT_EQ(top().getFormName(), "pvpdate");
    EXPECT_EQ(textOf("tb15"), "1000");
    // The power adds its own factor of 1 + 2900 / 30000, which lifts the result to about 1995.9,
    // cut to 1995.
    EXPECT_EQ(textOf("tb2"), "1995");  // with a power of 2900
    std::string order;
    for (const auto& user : pvp.matchOpponents) order += user->id;
    EXPECT_EQ(order, "AdaMeBoCyDiEd");
    EXPECT_EQ(player().pvpPlace, 2);
    EXPECT_EQ(pvp.pvpRank(), 2);
    EXPECT_TRUE(pvp.rankRewardBits(2));
    EXPECT_EQ(pvp.pvp1stCount(), 0);

    tap("or4");
    ASSERT_EQ(top().getFormName(), "pvp_updown");
    EXPECT_FALSE(top().isShown("or7"));
    // The fifth star has opened rank 2. The form starts without the new sign and swaps it for the
    // old one within these frames.
    frames(70);
    EXPECT_TRUE(top().isShown("or7"));
    EXPECT_FALSE(top().isShown("or3"));

    popUp("pvp_xiang1");
    EXPECT_EQ(textOf("tb3"), "40");
    EXPECT_EQ(pvp.pvpCoin(), chest) << "the chest only shows what the result has granted";
    EXPECT_EQ(pvp.pvpTotalCount(), 1);
}

TEST_F(Ranked, FinishersWithMoreCheckpointsComeFirstAndEqualOnesShareTheirPosition) {
    join("Ada", {1, 2, 3, 90}, 1);
    join("Bo", {1, 2, 3, 4, 90}, 1);
    join("Cy", {1, 2, 3, 4, 5, 90});
    flyOwn({1, 2, 3});
    // Bo leads with four checkpoints. Ada's last entry is her final result, so she has three, as
    // many as the own flight, and both stand second with 1.4. Cy has the most but has not finished
    // and does not count. Once the match no longer runs, the factor is 1.
    EXPECT_FLOAT_EQ(ranked::takeOwnFactors().finish, 1.4f);
    pvp.matchRunning = false;
    EXPECT_FLOAT_EQ(ranked::takeOwnFactors().finish, 1);
}

// The first three places win a star and the others lose one, except that 0, 1 and 5 stars are
// kept. So 2 falls to 1 and 9 to 8, while 5 stays.
TEST_F(Ranked, StarsAfterAMatch) {
    const struct {
        int stars, place, after;
    } kCases[] = {{0, 6, 0}, {1, 4, 1}, {2, 4, 1}, {5, 5, 5}, {9, 4, 8}, {13, 6, 12}, {8, 3, 9}};
    for (const auto& row : kCases) {
        setStars(row.stars);
        // This setter adds its argument, so the difference brings the streak to 2 whatever the
        // case before has left. A good place then makes it 3, any other clears it.
        pvp.setPvp3Win(2 - pvp.pvp3Win());
        ranked::countMatch(row.place);
        EXPECT_EQ(pvp.pvpStar(), row.after) << row.stars;
        EXPECT_EQ(pvp.pvp3Win(), row.place <= 3 ? 3 : 0);
    }
}

TEST_F(Ranked, TheRecordForOthers) {
    flyOwn({120, 480, 990});
    pvp.setPvpTotalCount(9);
    pvp.setPvpWinCount(2);
    // With nine matches the rate is given as a flat 50. The later call adds one more match, and
    // from ten on it is worked out: 2 wins of 10 make 20.
    EXPECT_THAT(ranked::writeOwnRecord(true),
                testing::StartsWith(R"({"id":"Me","power":15000,"country":"AT","picture":"",)"
                                    R"("proProp":"01001","score":"120/480/990","planeID":3,)"
                                    R"("die":1,"rate":50)"));
    pvp.setPvpTotalCount(1);
    EXPECT_THAT(ranked::writeOwnRecord(false), testing::HasSubstr(R"("die":0,"rate":20)"));
}

// The last score divided by the one before is the product of the factors. In the first row 2925 /
// 1000 equals 1.3 * 1.5 * 1.5, where the last 1.5 is 1 + 15000 / 30000. A flight that was not
// finished keeps the middle factor at 1. A single score, a zero before the last or a power factor
// of zero leaves nothing to divide, so the first two stay 1.
TEST_F(Ranked, TheDataCardEstimatesFactors) {
    const struct {
        std::vector<int> scores;
        int finished, power;
        const char* factors;
    } kRows[] = {{{1000, 2925}, 1, 15000, "1.3 1.5 1.5"},
                 {{1000, 1840}, 0, 16000, "1.2 1 1.53"},
                 {{0, 500}, 0, 0, "1 1 1"},
                 {{500}, 0, 0, "1 1 1"},
                 {{1000, 1540}, 1, 0, "1.4 1.1 1"},
                 {{7, 9}, 0, -30000, "1 1 0"}};
    for (const auto& row : kRows) {
        player().pvpDataRow = int(pvp.matchOpponents.size());
        join("", row.scores, row.finished).power = row.power;
        popUp("pvpdate");
        EXPECT_EQ(textOf("tb6") + " " + textOf("tb5") + " " + textOf("tb4"), row.factors);
    }

    // The own hits are known, so the own finish is worked out from them.
    flyOwn({1000, 2140});
    // Four hits make a hit factor of 1.1 and none makes 1.5. Here 2.14 / 1.5 / 1.1 is about 1.297
    // and is rounded to 1.3.
    pvp.matchDeathCount = 4;
    const ranked::Factors own = ranked::estimateFactors(ranked::findOwnPlace() - 1);
    EXPECT_FLOAT_EQ(own.finish, 1.3f);
    EXPECT_FLOAT_EQ(own.hit, 1.1f);

    flyOwn({500, 1225});
    pvp.selfInfo->power = 5000;
    pvp.matchDeathCount = 0;
    // The power of 5000 gives 7 / 6, and 2.45 divided by that and by 1.5 leaves 1.4.
    EXPECT_FLOAT_EQ(ranked::estimateFactors(ranked::findOwnPlace() - 1).finish, 1.4f);
}

TEST_F(Ranked, DamagedOpponentsTouchOnlyTheirOwnRows) {
    for (const char* flags : {"0000011111", "0000011111", "0000011111", "x", ""}) {
        UserInfo& opponent = join("%s%n", {});
        opponent.proProp = flags;
        opponent.planeID = 99;
        opponent.country = "../x";
    }
    pvp.opponents = pvp.matchOpponents;
    popUp("pipei");
    frames(60);
    // These are 25 markers, five for each of the five opponents. Their first five flags are all
    // off, so a lit marker would come from flags beyond the fifth that spilled into the next row.
    for (int marker = 49; marker <= 73; ++marker) {
        EXPECT_FALSE(top().isShown(cc::controlName("or", marker))) << marker;
    }
    EXPECT_EQ(std::set(pvp.matchOpponents.begin(), pvp.matchOpponents.end()).size(), 6u);
    EXPECT_EQ(pvp.matchOpponents.back(), pvp.selfInfo);
}

// A match takes five opponents, so ten of the fifteen remain, and none of those who were met may
// be among them.
TEST_F(Ranked, OpponentsWhoWereMetLeaveThePool) {
    setStars(10);
    for (int i = 0; i < 15; ++i) pvp.opponents.push_back(std::make_shared<UserInfo>());
    popUp("pipei");
    frames(60);
    forms().removePopUpForm();
    frames(2);
    EXPECT_EQ(pvp.opponents.size(), 10u);
    EXPECT_THAT(pvp.opponents,
                testing::Each(testing::Not(testing::AnyOfArray(pvp.matchOpponents))));
}

TEST_F(Ranked, AFailedMatchingReturnsWhatTheStartTookOnce) {
    setStars(10);
    GameData& data = player();
    money().plusCoin(1500);
    const int coins = money().getCoin();
    const int bombs = data.getPropCount(GameData::kBombProp);
    const int shields = data.getPropCount(GameData::kShieldProp);
    const int tickets = data.planeShipCount(3);
    data.setPropsRecord(GameData::kBombProp);  // the day's free one is used up
    data.setPropCount(GameData::kBombProp, 1);
    data.addPlaneShipCount(3, 1);

    // From here the start takes its price piece by piece: the fee, the ticket for plane 3 and the
    // chosen props. The sums above were noted before, so that the return can be held against them.
    battlePlan().prepare(BattleChoice::rankedMatch(), ranked::kFee);
    escrow().takePiece(3);
    data.setCurPlaneShipIndex(3);
    data.setBuyPropCount(5);
    EXPECT_EQ(money().getCoin(), coins - ranked::kFee);
    for (const char* prop : {"bt9", "bt10"}) tap(prop);
    tap("bt11");
    EXPECT_EQ(data.getPropCount(GameData::kBombProp), bombs);

    ASSERT_EQ(top().getFormName(), "pvp_match");
    frames(7 * 60);
    EXPECT_TRUE(forms().isPopUpFormExit("match_fail"));
    // One bomb was added by the test and taken by the start. Returned once it makes bombs + 1; a
    // second return would make two more.
    EXPECT_EQ(data.getPropCount(GameData::kBombProp), bombs + 1);
    EXPECT_EQ(data.getPropCount(GameData::kShieldProp), shields);
    EXPECT_FALSE(data.getPropType(GameData::kBombProp));
    EXPECT_EQ(data.getDailyNumManager(4), 3) << "props bought today";
    EXPECT_EQ(data.planeShipCount(3), tickets + 1);
    EXPECT_EQ(data.curPlaneShipIndex, 0);
    EXPECT_EQ(money().getCoin(), coins);
    EXPECT_EQ(data.gameMode, GameData::kNormalMode);
}

TEST_F(Ranked, ARefusedLoginAsksToTryLaterAndReturnsTheFeeOnce) {
    CannedService service("rankService", {"User/"});
    service.answer("myid", R"({"status":-1,"msg":"busy"})");
    the<FakePvpManager>().init("7222", "phone", 2250, 40, 3, "");
    service.asked();
    setStars(10);
    money().plusCoin(ranked::kFee);
    escrow().takeFee(ranked::kFee);

    popUp("pvp_match");
    frames(7 * 60);
    EXPECT_EQ(top().getFormName(), "5slate_try");
    EXPECT_FALSE(forms().isPopUpFormExit("match_fail"));
    // The fee was the whole balance, so a fee that was lost or returned twice would show at once.
    EXPECT_EQ(money().getCoin(), ranked::kFee);
}

TEST_F(Ranked, TheRankServiceGetsTheRecordAndTheNewTier) {
    CannedService service("rankService", {"User/", "Appdata/"});
    service.answer("myid", R"({"status":1,"data":"77"})");
    the<FakePvpManager>().init("7222", "phone", 2250, 40, 1, "");
    // The requests of the login are taken off the list here, so that the check below sees only
    // those of the match.
    service.asked();
    setStars(4);
    for (const char* name : {"Ada", "Bo", "Cy", "Di", "Ed"}) join(name, {5, 10});
    flyOwn({400, 1000});

    endMatch();
    popUp("pvp_end");
    frames(130);
    // The own record goes out before the rank. The own 1000 beats every 10, so the fifth star is
    // won and tier 2 is what the service receives.
    EXPECT_THAT(service.asked(), testing::ElementsAre("commit", "setRankList"));
    EXPECT_THAT(service.lastBody("commit"), testing::ContainsRegex("Me.*400/1000/"));
    EXPECT_THAT(service.lastBody("setRankList"), testing::HasSubstr("score=2.0"));
}

TEST_F(Ranked, AnOutdatedGameStartsNoMatch) {
    player().pvpVersionCurrent = false;
    popUp("pvp_zhu");
    tap("bt1");
    EXPECT_TRUE(forms().isPopUpFormExit("pvp_prompt"));
    EXPECT_FALSE(forms().isPopUpFormExit("gamein"));
}

TEST_F(Ranked, TheLobbyHasTheWavesOfTheTier) {
    auto& dungeons = the<DungeonManager>();
    // The tiers jump up and down, so that waves kept from the tier before would give a different
    // count than a fresh load.
    for (const int stars : {15, 0, 30, 6}) {
        setStars(stars);
        removeAllPopUps();
        popUp("pvp_zhu");
        const size_t waves = dungeons.pvpDungeon.size();
        dungeons.loadPvp();
        EXPECT_EQ(waves, dungeons.pvpDungeon.size()) << stars;
    }
}

// The amounts are those of the first, second and third prize, with 0 for none. At tier 2 in first
// place the roll decides the second one: 29 still brings 2500 and 30 only 10. A roll of 100 lies
// beyond the last valid 99 and leaves just the first prize. Place 0 gets nothing.
TEST_F(Ranked, ChestsByTierPlaceAndRoll) {
    const struct {
        int tier, place, roll;
        std::vector<int> amounts;
    } kCases[] = {{2, 1, 29, {40, 2500, 1}}, {2, 1, 30, {40, 10, 1}},   {2, 1, 100, {40, 0, 0}},
                  {2, 3, 39, {10, 500, 0}},  {3, 3, 40, {40, 2500, 0}}, {3, 6, 99, {10, 1, 0}},
                  {3, 0, 5, {0, 0, 0}}};
    for (const auto& row : kCases) {
        const PvpChest chest = PvpChest::draw(row.tier, row.place, row.roll);
        std::vector<int> amounts;
        for (auto* prize : {chest.first, chest.second, chest.third}) {
            amounts.push_back(prize ? prize->typeAmount : 0);
        }
        EXPECT_EQ(amounts, row.amounts) << row.place << " " << row.roll;
    }
}

TEST_F(Ranked, NoPlaceInAChestStaysEmpty) {
    for (const int tier : {0, 3}) {
        for (int place = 1; place <= 6; ++place) {
            for (int roll = 0; roll < 100; ++roll) {
                const PvpChest chest = PvpChest::draw(tier, place, roll);
                EXPECT_TRUE(chest.first && chest.second) << tier << " " << place << " " << roll;
                // Only the first two places get a third prize, whatever the roll.
                EXPECT_EQ(chest.third != nullptr, place <= 2)
                    << tier << " " << place << " " << roll;
            }
        }
    }
}

TEST_F(Ranked, EachKindOfPrizeGoesToItsOwnStock) {
    const auto stocks = [this] {
        return std::vector{pvp.pvpCoin(),
                           money().getTempCoinNum(),
                           money().getTempJewelNum(),
                           player().getPropCount(GameData::kSuperPowerProp),
                           player().getPropCount(GameData::kShieldProp),
                           player().getPropCount(GameData::kLifeProp),
                           player().getPropCount(GameData::kPowerProp)};
    };
    std::vector<int> expected = stocks();
    // The kind is the position in the list of stocks, so their order there matters. Three prizes
    // of 3 add 9 to one stock and nothing to the others; -1 and 7 lie outside and change none.
    for (int kind = -1; kind <= 7; ++kind) {
        pvpRewardType prize;
        prize.rewardKind = kind;
        prize.typeAmount = 3;
        PvpChest{&prize, &prize, &prize}.grant();
        if (engine::hasIndex(expected, kind)) expected[kind] += 9;
        EXPECT_EQ(stocks(), expected) << kind;
    }
}

// A stored text holds eight numbers, the first six being the rows on offer. Too few numbers, the
// row 99 or letters cause a new draw, which has six different rows and ends with 14 or 15.
TEST_F(Ranked, StoredOffersThatMakeNoSenseAreDrawnAnew) {
    for (const char* stored : {"", "1,2,5", "1,2,5,6,7,99,0,3", "a,b,c,d,e,f,g,h"}) {
        pvp.setPvpItemID(stored);
        const PvpOffers offers;
        std::set<int> rows;
        for (int slot = 0; slot < PvpOffers::kSlots; ++slot) rows.insert(offers.getRow(slot));
        EXPECT_EQ(rows.size(), 6u) << stored;
        EXPECT_THAT(offers.getRow(5), testing::AnyOf(14, 15));
    }
}

TEST_F(Ranked, AWingmanIsUnlockedFirstAndThenCollected) {
    pvp.setPvpItemID("1,2,5,11,7,14,0,2");
    pvp.plusPvpCoin(300);
    const PvpOffers offers;
    EXPECT_TRUE(offers.buy(3));
    EXPECT_FALSE(offers.buy(3));
    EXPECT_TRUE(wingmen().wingmanUnlockStatus(6));
    EXPECT_EQ(wingmen().wingmanLevelCount(6), 0);
    // The slot was sold out, so it is opened again for the second purchase. The 300 coins are used
    // up by the two that succeed; the refused one in between costs nothing.
    pvp.resetBuyPvpItem();
    EXPECT_TRUE(offers.buy(3));
    EXPECT_EQ(wingmen().wingmanLevelCount(6), 1);
    EXPECT_EQ(pvp.pvpCoin(), 0);
}

TEST_F(Ranked, ThreeWinsOfferTheSupplyPackForEightHours) {
    pvp.setPvp3Win(5);
    lastResult().returnMark = gameStateM::kFromPvpChest;
    popUp("pvp_zhu");
    EXPECT_EQ(pvp.pvp3Win(), 2);
    EXPECT_TRUE(top().isShown("or91"));

    // Opening the lobby has spent three of the five wins on the offer. After four hours it still
    // stands, and after eight it is gone; the frames give the form time to notice.
    for (const bool isOver : {false, true}) {
        engine::Clock::set(engine::Clock::seconds() + 4 * 3600);
        frames(70);
        EXPECT_EQ(top().isShown("or91"), !isOver);
    }
}

// The coins fit whole steps of 8 seconds at 4 coins each: 207 seconds hold 25 steps and give 100,
// 3399 hold 424 and give 1696. The mine is full at 1700, and a negative time gives 0. The stage
// likewise stops at 5, however many upgrades follow.
TEST(GoldMine, CoinsAndStages) {
    for (const auto& [seconds, coins] :
         {std::pair{-900, 0}, {207, 100}, {3399, 1696}, {9000, 1700}}) {
        EXPECT_EQ(GoldMine{4}.getCoinsAfter(seconds), coins);
    }
    for (const auto& [upgrades, stage] : {std::pair{0, 0}, {3, 1}, {4, 2}, {13, 5}, {19, 5}}) {
        EXPECT_EQ(GoldMine::getStage(upgrades), stage);
    }
}

}  // namespace

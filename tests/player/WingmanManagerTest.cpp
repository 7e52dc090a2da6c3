/*
 * Tests the wingmen and the merge game kept by WingmanManager, mostly by changing it, starting
 * again from the saved progress and looking at what is left. The merge game is played by
 * buyPlane() and mergePlanes(), which write each step as one group. Its runs are killed at odd
 * moments, and worthOfPlanes() must then still equal worthOfPurchases(). The other tests cover
 * prices from the car table, gifts, slots given as text and the times of videos.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <fstream>
#include <random>
#include <set>

#include "core/Constants.h"
#include "core/EngineNames.h"
#include "engine/base/Clock.h"
#include "engine/service/Files.h"
#include "engine/service/KeyValueStore.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "tests/support/GameRun.h"
#include "tests/support/TempFolder.h"

namespace {

using testing::ElementsAre;

// As at the start of the game.
WingmanManager& load() {
    engine::Files::get().setAssetFolder(COMPILED_ASSETS);
    player().load();
    wingmen().load();
    return wingmen();
}

TEST(WingmanManagerTest, WingmenOutliveARestart) {
    runGame([] {
        load();
        EXPECT_TRUE(wingmen().getWingmanUnclock().empty());
        EXPECT_EQ(wingmen().leftWingmanId(), -1);
        EXPECT_EQ(wingmen().wingmanLevelLimit(9), 1);
        wingmen().setWingmanUnclock(9);
        wingmen().setWingmanUnclock(3);
        // Wingmen count from 0, so this number is one too high and is ignored: the next run finds
        // only 3 and 9.
        wingmen().setWingmanUnclock(zok::kWingmanCount);
        // Here -1 means one level more, so the limit goes from 1 to 2. A negative count further
        // down is subtracted: 8 and then -3 leave 5.
        wingmen().setWingmanLevelLimit(3, -1);
        wingmen().setWingmanLevelLimit(9, 7);
        wingmen().setWingmanLevelCount(3, 8);
        wingmen().setWingmanLevelCount(3, -3);
        wingmen().setLeftWingmanID(9);
        wingmen().setRightWingmanID(3);
    });
    runGame([] {
        load();
        EXPECT_THAT(wingmen().getWingmanUnclock(), ElementsAre(3, 9));
        EXPECT_EQ(wingmen().wingmanLevelLimit(3), 2);
        EXPECT_EQ(wingmen().wingmanLevelLimit(9), 7);
        EXPECT_EQ(wingmen().wingmanLevelCount(3), 5);
        EXPECT_EQ(wingmen().leftWingmanId(), 9);
        EXPECT_EQ(wingmen().rightWingmanId(), 3);
        EXPECT_FALSE(wingmen().isPopWQZengForm) << "the gift is for players of earlier versions";
    });
}

TEST(WingmanManagerTest, APlayerOfAnEarlierVersionIsOwedTheGiftUntilItIsGranted) {
    // This leaves the state of an older player: wingman 0 is unlocked, but nothing is stored about
    // the gift.
    KeyValueStore::get().setString("wingmanunclockstatus", "0000000001");
    for (int start = 0; start < 2; ++start) {
        EXPECT_TRUE(load().isPopWQZengForm);
        // This hides the gift for the current run only, so the second load() offers it again.
        // closeGift() is what lasts.
        wingmen().setIsPopWQZengForm(false);
    }
    wingmen().closeGift();
    EXPECT_FALSE(load().isPopWQZengForm);
}

// --- the merge game

// In planes of level 1.
int64_t worthOfPlanes(const WingmanManager& game) {
    int64_t worth = 0;
    // Two planes of one level merge into one of the next, so a plane of level n is worth 2^(n-1)
    // of level 1, and merging leaves the sum as it was. Level 5 is worth 16. Empty slots (-1) and
    // gift boxes (0) count nothing. Level 35 is worth 2^34, which needs 64 bits.
    for (const int level : game.parkingAirId()) worth += level > 0 ? int64_t{1} << (level - 1) : 0;
    return worth;
}

int64_t worthOfPurchases(const WingmanManager& game) {
    int64_t worth = 0;
    for (int level = 1; level <= 35; ++level) {
        worth += int64_t{game.smallAirBuyCount()[level - 1]} << (level - 1);
    }
    return worth;
}

void buyPlane(WingmanManager& game) {
    // While this object lives, the writes belong together. Were the game killed between the count
    // and the slots, a plane would be paid for but missing, and the two worths would differ.
    const KeyValueStore::Hold together;
    const int level = game.quickBuyAirID();
    // The price is taken before the count goes up, since each purchase makes the next one dearer.
    const bign price = game.bugGoldPriceAdd(level);
    game.addWingmanCoin(price);  // the planes have earned it meanwhile
    game.subWingmanCoin(price);
    ++game.smallAirBuyCount.unsaved()[level - 1];
    // One slot has to be empty here. play() therefore buys only when there is nothing left to
    // merge.
    auto& slots = game.parkingAirId.unsaved();
    *std::find(slots.begin(), slots.end(), -1) = level;
    game.save(SAVE_WINGMAN_COIN);
    game.save(SAVE_SMALL_AIR_BUY_COUNT);
    game.save(SAVE_PARKING_IDS);
}

bool mergePlanes(WingmanManager& game) {
    auto& slots = game.parkingAirId.unsaved();
    for (size_t i = 0; i < slots.size(); ++i) {
        const auto twin = std::find(slots.begin() + i + 1, slots.end(), slots[i]);
        // Without the first condition two empty slots or two gift boxes would count as a pair.
        if (slots[i] < 1 || twin == slots.end()) continue;
        const KeyValueStore::Hold together;
        *twin = -1;
        // The level goes up in any case; only the best level depends on the comparison. One merge
        // is made per call, so a kill can fall between two merges.
        if (++slots[i] > game.bestAirId()) game.bestAirId = slots[i];
        game.save(SAVE_PARKING_IDS);
        return true;
    }
    return false;
}

TEST(MergeProgressTest, GoesFromTheFirstLevelToTheLastThoughItIsKilledAgainAndAgain) {
    const auto play = [] {
        WingmanManager& game = load();
        // Counting after load() tells the waiting test that the game has started playing.
        ++sharedNumber();
        while (game.bestAirId() < 35) {
            if (!mergePlanes(game)) buyPlane(game);
        }
    };
    // The fixed seed gives the same pauses every time, though where a kill lands still depends on
    // the machine.
    std::mt19937 random(1);
    for (int run = 0; run < 20; ++run) {
        // Read before the game starts, which may count at once.
        const int before = sharedNumber();
        runGameAndKillIt(play, [&] {
            while (sharedNumber() == before) usleep(10);
            // A pause of less than a millisecond puts the kill somewhere among the purchases and
            // merges.
            usleep(random() % 1000);
        });
        runGame([] {
            const WingmanManager& game = load();
            EXPECT_EQ(worthOfPlanes(game), worthOfPurchases(game));
            // Each purchase adds its price and takes it away again, so a different amount means
            // that only part of a step was saved.
            EXPECT_EQ(game.wingmanCoin(), "1000");
        });
    }
    runGame(play);
    runGame([] {
        const WingmanManager& game = load();
        EXPECT_EQ(game.bestAirId(), 35);
        EXPECT_EQ(worthOfPlanes(game), worthOfPurchases(game));
        EXPECT_EQ(game.getUnlcokCoin().toStr(), "7713386286680997");
    });
}

TEST(MergeProgressTest, PricesGrowWithEveryPurchase) {
    const TempFolder folder;
    std::ofstream(folder.file("car.csv")) << "growth,price,a,income,b,sale,speed,green,shop,quick,"
                                             "video,bonus,yellow\n"
                                             "1175,200,,7,,90,91,1,2,3,4,5,6\n"
                                             "1175,200,,7,,90\n";
    WingmanManager game;
    engine::Files::get().setAssetFolder(folder.file(""));
    game.load();
    game.smallAirBuyCount.unsaved()[0] = 2;
    // Growth is in thousandths: after two purchases the price is 200 * 1.175 * 1.175 = 276.125,
    // cut to 276. Level 2 has not been bought and still costs 200.
    EXPECT_EQ(game.bugGoldPriceAdd(1), "276");
    EXPECT_EQ(game.bugGoldPriceAdd(2), "200");

    EXPECT_EQ(game.getCoinNum(1), 7);
    game.isSpeeding = true;
    EXPECT_EQ(game.getCoinNum(1), 14);
    EXPECT_EQ(game.getGlod(1), 7);
    EXPECT_EQ(game.getSellPrice(1), 90);
    EXPECT_EQ(game.getSpeed(1), 91);
    EXPECT_EQ(game.getShopCanBuyAirplaneID(), 2);
    EXPECT_EQ(game.quickBuyAirID(), 3);
    EXPECT_EQ(game.ADBuyAirID(1), 4);
    EXPECT_EQ(game.getUnlcokCoin(), 5);

    // What the table does not have is nothing, and a gift is still a plane.
    for (const int level : {-1, 0, 3, 35, 36}) {
        // The levels lie below the table, past its two rows, and past the last level of the game.
        EXPECT_EQ(game.bugGoldPriceAdd(level), "0") << level;
        EXPECT_EQ(game.getSellPrice(level), 0) << level;
    }
    game.bestAirId = 2;
    // The second row ends after the sale price, so there is no level to buy quickly.
    EXPECT_EQ(game.quickBuyAirID(), 0);
    game.dropGiftAirID(0, true);
    // Slots run from 0 to 14, so this gift goes nowhere.
    game.dropGiftAirID(15, true);
    EXPECT_EQ(game.parkingAirId()[0], 1);

    EXPECT_EQ(game.get1DrawPrice(), 200000);
    game.set1DrawCount();
    game.set10DrawCount();
    EXPECT_EQ(game.get1DrawPrice(), 800000);
    EXPECT_EQ(game.get10DrawPrice(), 57600000);
}

TEST(MergeProgressTest, GiftsBringPlanesForTheBestLevel) {
    load().bestAirId = 9;  // green gifts bring level 5 or 6, yellow ones 6
    std::set<int> green;
    // The same slot is overwritten each time, and a hundred gifts are enough to meet both levels.
    for (int gift = 0; gift < 100; ++gift) {
        wingmen().dropGiftAirID(14, false);
        green.insert(wingmen().parkingAirId()[14]);
    }
    EXPECT_THAT(green, ElementsAre(5, 6));
    wingmen().dropGiftAirID(0, true);
    EXPECT_EQ(wingmen().parkingAirId()[0], 6);
}

TEST(MergeProgressTest, SlotsAreTakenOverFromOtherDevices) {
    load();
    EXPECT_EQ(wingmen().getParkingAirIDStr(), "-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1");
    // Slots beyond the end of the text keep what they held.
    wingmen().setParkingAirIDData("5,0,35");
    EXPECT_EQ(wingmen().getParkingAirIDStr(), "5,0,35,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1");
    EXPECT_FALSE(wingmen().isFunllParking());
    wingmen().save(SAVE_PARKING_IDS);
    EXPECT_EQ(load().parkingAirId()[1], -1) << "a closed gift box is not stored";

    // The sixteenth number has no slot and is dropped. The 0 counts as taken, since a gift box
    // stands there.
    wingmen().setParkingAirIDData("1,2,3,4,5,6,7,8,9,10,11,12,13,14,0,16");
    EXPECT_TRUE(wingmen().isFunllParking());
    // Levels above 35 and below 0 empty their slots, while the slots after the third stay as they
    // were.
    wingmen().setParkingAirIDData("36,-7,35");
    EXPECT_EQ(wingmen().getParkingAirIDStr(), "-1,-1,35,4,5,6,7,8,9,10,11,12,13,14,0");
    wingmen().setParkingAirIDData("1");
    wingmen().setParkingAirIDData("");
    EXPECT_EQ(wingmen().parkingAirId()[0], 1);
}

TEST(MergeProgressTest, VideosMakeTheSpeedUpLonger) {
    constexpr int kNow = 1700000000;
    load().speedReTime = kNow;
    wingmen().adSpeedTimeCount = 2;
    wingmen().setAdBuyTime(kNow);
    engine::Clock::set(kNow + 100);
    // With two videos the speed-up lasts 300 seconds in all, so 200 are left after 100. The result
    // is not held at 0 and falls to -29 after 329.
    EXPECT_EQ(wingmen().timeRemaining(), 200);
    engine::Clock::set(kNow + 329);
    EXPECT_EQ(wingmen().timeRemaining(), -29);
    EXPECT_FALSE(wingmen().wmShopAD());
    engine::Clock::set(kNow + 330);
    EXPECT_TRUE(wingmen().wmShopAD());
}

}  // namespace

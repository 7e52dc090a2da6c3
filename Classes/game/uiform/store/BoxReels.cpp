/*
 * Decides what the reels of the normal and the epic box stop at, and hands out the prizes. Each
 * reel names its slot, its pictures, its time and a function from roll to prize. The last reels
 * also look at the player's debris, and from 30 on they give coins or jewels instead.
 */
#include "game/uiform/store/BoxReels.h"

#include <algorithm>

#include "player/GameData.h"
#include "player/Goods.h"

namespace zok {

namespace {

constexpr NumberedGoods kPrizes[] = {
    {kFirstPropPrize, kFirstShipPrize - 1, {Goods::kProp}},
    {kFirstShipPrize, kDebrisPrize - 1, {Goods::kFlight, 3}},
    {kDebrisPrize, kDebrisPrize, {Goods::kDebris}},
    {kCoinPrize, kCoinPrize, {Goods::kCoins}},
    {kJewelPrize, kJewelPrize, {Goods::kJewels}},
};
// Their pictures say how many there are.
constexpr int kCoins = 5000;
constexpr int kJewels = 5;
constexpr int kEnoughDebris = 30;

// With 21, 20, 20, 20 and 19 percent.
template <int first>
int oneOfFive(int roll) {
    // Rolls 0 to 20 give the first, 21 to 40 the second; 99 makes 98 / 20 = 4, the fifth.
    return first + std::max(roll - 1, 0) / 20;
}

bool hasEnoughDebris() {
    return player().titanDebrisCount() >= kEnoughDebris;
}

int debrisOrCoins(int roll) {
    return roll <= 20 ? kDebrisPrize : kCoinPrize;
}

int lastOfNormalBox(int roll) {
    // Comes before the look at the first-box mark, so a player with enough debris does not use
    // that mark up.
    if (hasEnoughDebris()) return kCoinPrize;
    if (!player().firstOpenBox()) return debrisOrCoins(roll);
    player().setFirstOpenBox();
    return kCoinPrize;
}

int lastOfEpicBox(int roll) {
    return roll <= 40 && !hasEnoughDebris() ? kDebrisPrize : kJewelPrize;
}

constexpr BoxReel kPropReel{"or2", kFirstPropPrize, 5, 1.5f, oneOfFive<kFirstPropPrize>};
constexpr BoxReel kShipReel{"or3", kFirstShipPrize, 5, 2, oneOfFive<kFirstShipPrize>};

}  // namespace

const std::vector<BoxReel>& normalBoxReels() {
    static const std::vector<BoxReel> kReels = {
        kPropReel,
        kShipReel,
        {"or4", kDebrisPrize, 3, 2.5f, lastOfNormalBox},
    };
    return kReels;
}

const std::vector<BoxReel>& epicBoxReels() {
    // The third reel starts one picture after the second, so it covers 6 to 10 instead of 5 to 9.
    // A prize must lie among the pictures of its reel.
    static const std::vector<BoxReel> kReels = {
        kPropReel,
        kShipReel,
        {"or4", kFirstShipPrize + 1, 5, 2.5f, oneOfFive<kFirstShipPrize + 1>},
        {"or6", kDebrisPrize, 3, 3, debrisOrCoins},
        {"or7", kDebrisPrize, 3, 3.5f, lastOfEpicBox},
    };
    return kReels;
}

void grantBoxPrize(int prize) {
    // Only coins and jewels come in bulk; any other prize is a single one.
    const int count = prize == kCoinPrize ? kCoins : prize == kJewelPrize ? kJewels : 1;
    grantNumber(kPrizes, prize, count);
}

}  // namespace zok

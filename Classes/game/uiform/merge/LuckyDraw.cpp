/*
 * Rolls the prizes of the lucky box and grants them at once. draw() takes the price, moves the
 * draw counter and rolls; each roll picks a slot by weight, and grant() books its reward. The
 * results wait in one list shared by the whole program until a result form fetches them with
 * takePrizes(), which empties it. Thus showing a prize later changes nothing in what the player
 * owns.
 */
#include "game/uiform/merge/LuckyDraw.h"

#include <utility>

#include "core/Tools.h"
#include "data/WingmanTables.h"
#include "engine/base/Lists.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/merge/MergeGame.h"
#include "game/uiform/merge/MergeSpeedUp.h"
#include "player/WingmanManager.h"

namespace zok::lucky {

namespace {

constexpr int kSlots = 12;
constexpr int kBeginnerDraws = 3;
constexpr int kVeteranDraws = 50;
// Of the best level's income.
constexpr int kCoinPrizeSeconds = 100;

// 49 prizes still use the second set of weights, 50 the third.
Weights weightsAfter(int prizes) {
    return prizes >= kVeteranDraws ? &LuckyReward::rewardProbability3
                                   : &LuckyReward::rewardProbability2;
}

// Granted, but not shown yet.
std::vector<Prize>& waitingPrizes() {
    static std::vector<Prize> prizes;
    return prizes;
}

// False beyond the last level.
bool hasCardsForUpgrade(int wingman) {
    const std::vector<int> needed = the<RDWingmanIDData>().getUpgradeCount(wingman);
    // Limit 1 looks at entry 0. Past the end of the list there is no further upgrade, hence the
    // index test.
    const int step = wingmen().wingmanLevelLimit(wingman) - 1;
    return engine::hasIndex(needed, step) && wingmen().wingmanLevelCount(wingman) >= needed[step];
}

}  // namespace

Weights weightsOfSingleDraw(int draws) {
    // Counts up to 3 use the beginners' weights, 4 to 49 the second set, and from 50 on the third.
    return draws <= kBeginnerDraws ? &LuckyReward::rewardProbability1 : weightsAfter(draws);
}

Weights weightsOfTenDraw(int draws) {
    // Each ten-draw counts as ten prizes: a count of 4 makes 40 and the second set, 5 makes 50 and
    // the third. The beginners' weights don't occur here.
    return weightsAfter(10 * draws);
}

std::optional<int> randomInt_To_RewardType(int roll, Weights weights) {
    int sum = 0;
    for (int slot = 0; slot < kSlots; ++slot) {
        // The weights are added up until they reach the roll. With weights 10, 20 and 70, a roll
        // of 10 gives slot 0, 11 to 30 slot 1, and 31 slot 2. A roll above the total gives no
        // slot.
        sum += the<RDLuckyBoxData>().at(slot).*weights;
        if (sum >= roll) return slot;
    }
    return std::nullopt;
}

WingmanGain grantWingman(int wingman, int cards) {
    // The first copy just unlocks the wingman, and `cards` isn't added. From the second on the
    // cards are counted first, so that the answer includes them.
    if (!wingmen().wingmanUnlockStatus(wingman)) {
        wingmen().setWingmanUnclock(wingman);
        return WingmanGain::kNew;
    }
    wingmen().setWingmanLevelCount(wingman, cards);
    return hasCardsForUpgrade(wingman) ? WingmanGain::kCardsForUpgrade : WingmanGain::kCards;
}

// --- a draw

namespace {

Prize grant(const LuckyReward& reward) {
    Prize prize;
    prize.reward = &reward;
    switch (reward.rewardType) {
        case kSpeedUp:
            MergeSpeedUp::extend();
            break;
        case kKingBox:
            merge::grantKingBox();
            break;
        case kCoins:
            // A best plane that earns 5 brings 500 coins.
            prize.coins = wingmen().getGlod(wingmen().bestAirId()) * kCoinPrizeSeconds;
            wingmen().addWingmanCoin(prize.coins);
            break;
        case kNothing:
            break;
        default:
            // Any other type is itself the number of a wingman.
            prize.gain = grantWingman(reward.rewardType, reward.rewardNumber);
    }
    return prize;
}

Prize roll(Weights weights) {
    const auto slot = randomInt_To_RewardType(Tools::nextValue(100, 0), weights);
    return slot ? grant(the<RDLuckyBoxData>().at(*slot)) : Prize();
}

void rollAll(Draws draws) {
    const bool ten = draws == Draws::kTen;
    // The weights are chosen once, so all ten prizes of a ten-draw share them.
    const Weights weights = ten ? weightsOfTenDraw(wingmen().tenDrawCount())
                                : weightsOfSingleDraw(wingmen().singleDrawCount());
    Tools::initRandomSeed();
    // Prizes still waiting here were granted when they were rolled; clearing drops just their
    // presentation.
    waitingPrizes().clear();
    for (int left = ten ? 10 : 1; left > 0; --left) waitingPrizes().push_back(roll(weights));
    wingmen().save(SAVE_WINGMAN_COIN);
}

}  // namespace

bign getPrice(Draws draws) {
    return draws == Draws::kTen ? wingmen().get10DrawPrice() : wingmen().get1DrawPrice();
}

void draw(Draws draws) {
    const KeyValueStore::Hold together;
    // The balance isn't tested here: the caller has to ask canAfford() first. The counter moves
    // before rollAll() reads it to choose the weights.
    wingmen().subWingmanCoin(getPrice(draws));
    draws == Draws::kTen ? wingmen().set10DrawCount() : wingmen().set1DrawCount();
    rollAll(draws);
}

std::vector<Prize> takePrizes(Draws draws) {
    const KeyValueStore::Hold together;
    // With nothing waiting, prizes are rolled on the spot, without a price or a step of the
    // counter.
    if (waitingPrizes().empty()) rollAll(draws);
    return std::exchange(waitingPrizes(), {});
}

}  // namespace zok::lucky

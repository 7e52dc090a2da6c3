#include "game/uiform/merge/LuckyDraw.h"

#include "data/WingmanTables.h"
#include "engine/base/Lists.h"
#include "player/WingmanManager.h"

namespace zok::lucky {

namespace {

constexpr int kSlots = 12;
constexpr int kBeginnerDraws = 3;
constexpr int kVeteranDraws = 50;

Weights weightsAfter(int prizes) {
    return prizes >= kVeteranDraws ? &LuckyReward::rewardProbability3
                                   : &LuckyReward::rewardProbability2;
}

// False beyond the last level.
bool hasCardsForUpgrade(int wingman) {
    const std::vector<int> needed = the<RDWingmanIDData>().getUpgradeCount(wingman);
    const int step = wingmen().wingmanLevelLimit(wingman) - 1;
    return engine::hasIndex(needed, step) && wingmen().wingmanLevelCount(wingman) >= needed[step];
}

}  // namespace

Weights weightsOfSingleDraw(int draws) {
    return draws <= kBeginnerDraws ? &LuckyReward::rewardProbability1 : weightsAfter(draws);
}

Weights weightsOfTenDraw(int draws) {
    return weightsAfter(10 * draws);
}

std::optional<int> randomInt_To_RewardType(int roll, Weights weights) {
    int sum = 0;
    for (int slot = 0; slot < kSlots; ++slot) {
        sum += the<RDLuckyBoxData>().at(slot).*weights;
        if (sum >= roll) return slot;
    }
    return std::nullopt;
}

WingmanGain grantWingman(int wingman, int cards) {
    if (!wingmen().wingmanUnlockStatus(wingman)) {
        wingmen().setWingmanUnclock(wingman);
        return WingmanGain::kNew;
    }
    wingmen().setWingmanLevelCount(wingman, cards);
    return hasCardsForUpgrade(wingman) ? WingmanGain::kCardsForUpgrade : WingmanGain::kCards;
}

}  // namespace zok::lucky

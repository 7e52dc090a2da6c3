#include "game/uiform/ranked/FormRankBoxUI.h"

#include "core/SoundManager.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/PVEDataManager.h"
#include "player/ECOManager.h"

namespace zok {

namespace {

// From tier 1 on.
constexpr struct {
    int coins;
    int pvpCoins;
    int jewels;
} kRewards[] = {{999, 10, 5},   {1999, 20, 10},  {2999, 50, 15},
                {3999, 200, 0}, {4999, 500, 20}, {0, 1000, 25}};

// The numbers of the controls of tier 1.
constexpr int kFirstClaimedMark = 70;
constexpr int kFirstCover = 76;
constexpr int kFirstButton = 82;

std::string controlOf(int first, int tier) {
    return cc::controlName("or", first + tier - 1);
}

bool canClaim(int tier) {
    return rankedPvp().rankRewardBits(tier) && !rankedPvp().receiveRewardBits(tier);
}

}  // namespace

FormRankBoxUI::FormRankBoxUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();
    for (int tier = 1; tier < PVEDataManager::kTiers; ++tier) {
        showBox(tier);
        onTapPosted(controlOf(kFirstButton, tier), [this, tier] { claim(tier); });
    }
}

void FormRankBoxUI::showBox(int tier) {
    show(controlOf(kFirstCover, tier), !rankedPvp().rankRewardBits(tier));
    show(controlOf(kFirstClaimedMark, tier), rankedPvp().receiveRewardBits(tier));
    show(controlOf(kFirstButton, tier), canClaim(tier));
}

void FormRankBoxUI::claim(int tier) {
    if (!canClaim(tier)) return;
    const auto& reward = kRewards[tier - 1];
    const KeyValueStore::Hold together;
    money().plusTempCoinNum(reward.coins);
    rankedPvp().plusPvpCoin(reward.pvpCoins);
    money().plusTempJewelNum(reward.jewels);
    rankedPvp().setReceiveReward(tier);
    showBox(tier);
    ::SoundManager::playSound("sounds/reward.mp3", false);
    forms().callUIRefreshFunctions(true);
}

}  // namespace zok

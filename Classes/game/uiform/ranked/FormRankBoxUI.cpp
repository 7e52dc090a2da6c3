/*
 * Pays the player once for each ranked tier from 1 up. Two bits per tier in `rankedPvp()` carry
 * the state: one says that the reward is earned, the other that it was taken. The constructor
 * draws each box from them and hooks up its button; a claim reads them again, pays, sets the
 * second bit and redraws that box alone.
 */
#include "game/uiform/ranked/FormRankBoxUI.h"

#include <iterator>

#include "core/Constants.h"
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
static_assert(std::size(kRewards) == kTierCount - 1);

// Likewise.
constexpr struct {
    const char* claimedMark;
    const char* cover;
    const char* button;
} kControls[] = {{"or70", "or76", "or82"}, {"or71", "or77", "or83"}, {"or72", "or78", "or84"},
                 {"or73", "or79", "or85"}, {"or74", "or80", "or86"}, {"or75", "or81", "or87"}};
static_assert(std::size(kControls) == kTierCount - 1);

bool canClaim(int tier) {
    return rankedPvp().rankRewardBits(tier) && !rankedPvp().receiveRewardBits(tier);
}

}  // namespace

FormRankBoxUI::FormRankBoxUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    closeOnBackKey();
    // Tier 0 has no reward, so the loop starts at 1 and both tables are read at `tier - 1`: tier 3
    // takes the entry at index 2.
    for (int tier = 1; tier < kTierCount; ++tier) {
        showBox(tier);
        onTapPosted(kControls[tier - 1].button, [this, tier] { claim(tier); });
    }
}

void FormRankBoxUI::showBox(int tier) {
    const auto& controls = kControls[tier - 1];
    show(controls.cover, !rankedPvp().rankRewardBits(tier));
    show(controls.claimedMark, rankedPvp().receiveRewardBits(tier));
    show(controls.button, canClaim(tier));
}

void FormRankBoxUI::claim(int tier) {
    // A tap is posted and can arrive after the bits have changed, so the check is made again
    // before paying.
    if (!canClaim(tier)) return;
    const auto& reward = kRewards[tier - 1];
    // Keeps the payments and the claimed mark in one write, so that neither is stored without the
    // other.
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

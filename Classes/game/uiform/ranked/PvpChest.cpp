/*
 * Turns a tier, a place and a roll into the prizes of a chest and pays them out. The draw goes
 * through three levels of tables: the box row names a row for each prize, and that names one or
 * more reward rows. Nothing random happens here, so the chest of the last match can be worked out
 * again from the stored rank, place and roll as long as these stay the same.
 */
#include "game/uiform/ranked/PvpChest.h"

#include <algorithm>

#include "engine/service/KeyValueStore.h"
#include "fightServer/PVEDataManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

constexpr int kFirstHighTier = 3;
constexpr int kLastChestPlace = 4;  // the places behind it get the same

// By the kind of a reward.
constexpr void (*kGrants[])(int amount) = {
    [](int amount) { rankedPvp().plusPvpCoin(amount); },
    [](int amount) { money().plusTempCoinNum(amount); },
    [](int amount) { money().plusTempJewelNum(amount); },
    [](int amount) { player().addMaxFireCount(amount); },
    [](int amount) { player().addShiledCount(amount); },
    [](int amount) { player().addLifeCount(amount); },
    [](int amount) { player().addFireCount(amount); },
};

const pvpRewardType* findReward(int row) {
    return the<RDPvpRewardTypeData>().getImapctByIndex(row);
}

// Null when the weights end below the roll.
const pvpRewardType* pick(std::initializer_list<int> rows, int roll) {
    // Each weight is taken off the roll until it falls below 0. With weights 50, 30 and 20, a roll
    // of 60 leaves 10 after the first and -20 after the second, which wins. A row without a reward
    // uses up no weight.
    for (const int row : rows) {
        const pvpRewardType* reward = findReward(row);
        if (reward && (roll -= reward->typeProbability) < 0) return reward;
    }
    return nullptr;
}

}  // namespace

PvpChest PvpChest::draw(int tier, int place, int roll) {
    // Rows count from 0: place 1 reads row 0, and places 4 to 6 share row 3.
    const int row = std::min(place, kLastChestPlace) - 1;
    const pvpBoxProp* box = tier < kFirstHighTier ? the<RDPvpBoxDownData>().getImapctByIndex(row)
                                                  : the<RDPvpBoxUpData>().getImapctByIndex(row);
    PvpChest chest;
    if (!box) return chest;
    if (const auto* one = the<RDPvpProp1stData>().getImapctByIndex(box->prop1stRow)) {
        chest.first = findReward(one->rewardTypeRow);
    }
    if (const auto* four = the<RDPvpProp2ndData>().getImapctByIndex(box->prop2ndRow)) {
        chest.second = pick({four->rewardTypeRow1, four->rewardTypeRow2, four->rewardTypeRow3,
                             four->rewardTypeRow4},
                            roll);
    }
    // The same roll serves here again, so the second and the third prize are not independent of
    // each other.
    if (const auto* three = the<RDPvpProp3thData>().getImapctByIndex(box->prop3thRow)) {
        chest.third =
            pick({three->rewardTypeRow1, three->rewardTypeRow2, three->rewardTypeRow3}, roll);
    }
    return chest;
}

PvpChest PvpChest::ofLastMatch() {
    const PVEDataManager& pvp = rankedPvp();
    return draw(pvp.pvpRank(), pvp.lastPlace, pvp.chestRoll);
}

void PvpChest::grant() const {
    const KeyValueStore::Hold together;
    for (const pvpRewardType* prize : {first, second, third}) {
        // The cast turns a negative kind into a huge number, so one comparison guards both ends of
        // the table.
        if (prize && size_t(prize->rewardKind) < std::size(kGrants)) {
            kGrants[prize->rewardKind](prize->typeAmount);
        }
    }
}

}  // namespace zok

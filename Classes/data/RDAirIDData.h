#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "data/RDTable.h"

namespace zok {

// The planes that the hangar can sell for debris.
constexpr bool isTitan(int plane) {
    return plane == 9 || plane == 12;
}

// What a plane is and what its upgrades cost.
struct AirData {
    // A currency (0 coins, 1 jewels, 2 debris) and an amount, for each level in turn.
    using Costs = std::vector<std::pair<int, int>>;
    // Level caps: each holds while the player's top level is below its key.
    using Limits = std::map<int, int>;

    AirData() = default;
    explicit AirData(const SheetRow& row);

    int groupId = 0;  // the emitter group of fire level 0; the others follow it
    std::string name;
    int unlockStars = 0;
    int costType = 0;
    int costNum = 0;
    Costs fireCosts{{0, 0}}, powerCosts{{0, 0}}, dodgeCosts{{0, 0}};
    std::vector<int> advanceFragments, advanceDamages;
    int fragmentType = 0;
    int advanceAnimationId = 0;  // of the look that an advanced plane has
    int giftCoinNum = 0;
    Limits fireLimits, powerLimits;
};

// What the next advance of a plane takes and gives.
struct AirAdvanceData {
    std::vector<int> fragmentAnimation;
    std::vector<int> fragmentValues;
    std::string fragmentName;
    int ownedFragments = 0;
    int needFragments = 0;
    int damageBonus = 0;
    int advanceAnimationId = 0;
    int fragmentType = 0;
};

// The player's planes by their numbers.
class RDAirIDData : public RDTable<AirData, 8> {
public:
    int getGroupID(int plane) const { return at(plane).groupId; }
    std::string getPlaneName(int plane) const { return at(plane).name; }
    int getUnlockStars(int plane) const { return at(plane).unlockStars; }
    int getCostType(int plane) const { return at(plane).costType; }
    int getCostNum(int plane) const { return at(plane).costNum; }
    int getBuyPlaneGiftCoinNum(int plane) const { return at(plane).giftCoinNum; }

    // Entry k is the price of raising the level from k to k + 1.
    AirData::Costs getLevelCost(int plane) const { return at(plane).fireCosts; }
    AirData::Costs getPowerCost(int plane) const { return at(plane).powerCosts; }
    AirData::Costs getDodgeCost(int plane) const { return at(plane).dodgeCosts; }

    // Whether the player has come far enough for the next level.
    bool isCanUpByFire(int plane, int level) const;
    bool isCanUpByPower(int plane, int level) const;
    // The top level that lifts the present cap, or -1.
    int getNextLimitLevelByFire(int plane, int level) const;
    int getNextLimitLevelByPower(int plane, int level) const;

    AirAdvanceData getAdvanceData(int plane, int advanceLevel) const;
    // Its `damageBonus` alone, which is cheap.
    int getAdvanceDamage(int plane, int advanceLevel) const;
    // The plane with a gift of coins that so many stars unlock, or -1.
    int getPlaneIdByStar(int stars) const;
};

struct AirData2 {
    AirData2() = default;
    explicit AirData2(const SheetRow& row)
        : levelCosts(row.numbers(0)), powerCosts(row.numbers(1)), costNum(row.number(2)) {}

    std::vector<int> levelCosts{0}, powerCosts{0};
    int costNum = 0;
};

class RDAirIDData2 : public RDTable<AirData2, 33> {
public:
    std::vector<int> getLevelCost(int id) const { return at(id).levelCosts; }
    std::vector<int> getPowerCost(int id) const { return at(id).powerCosts; }
    int getCostNum(int id) const { return at(id).costNum; }
};

}  // namespace zok

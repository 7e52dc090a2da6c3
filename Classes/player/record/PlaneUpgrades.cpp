/*
 * Works out what the recorded levels are worth in damage and total power, and whether the player
 * can pay for the next step of a plane or wingman. The checks for fire, power and dodge each test
 * their own limit and then share `canPay`, which compares one entry of a price list with the
 * player's holdings. The red-point methods build on those checks and ask only about unlocked
 * planes and wingmen. For planes the present level is the index of the next step; for wingmen it
 * is the level less one.
 */
#include <algorithm>
#include <cmath>

#include "data/RDAirIDData.h"
#include "data/RunDataManager.h"
#include "data/WingmanTables.h"
#include "engine/base/Lists.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/PVEDataManager.h"
#include "player/ECOManager.h"
#include "player/WingmanManager.h"
#include "player/record/PlaneRecord.h"

namespace zok {
namespace {

// Bounds the rows that are summed as well as the level from which another advance is possible.
constexpr int kMaxAdvance = 10;

const RDAirIDData& airTable() {
    return the<RunDataManager>().getTable<RDAirIDData>();
}

}  // namespace

// --- strength

int PlaneRecord::sumOfAdvances(int plane, int count) const {
    int damage = 0;
    for (int level = 0; level < count; ++level) {
        damage += airTable().getAdvanceDamage(plane, level);
    }
    return damage;
}

int PlaneRecord::getPlaneBtpsAddDam(int plane) const {
    const bool cannotAdvance = plane == 9 || plane == 12;
    // Planes 9 and 12 gain nothing, whatever advance level is on record.
    return cannotAdvance ? 0 : sumOfAdvances(plane, std::min(advanceLevel(plane), kMaxAdvance));
}

int PlaneRecord::getPlanBtpsnextAddDam(int plane) const {
    const int level = advanceLevel(plane);
    // At the top there is no next row to read, so the answer is 0 and not the full sum.
    if (level >= kMaxAdvance) return 0;
    return getPlaneBtpsAddDam(plane) + airTable().getAdvanceDamage(plane, level);
}

int PlaneRecord::getPlaneBtpsTotalAddDam(int plane) const {
    return sumOfAdvances(plane, kMaxAdvance);
}

int PlaneRecord::getPowerAttack(int plane, int base) const {
    const int power = powerLevel(plane);
    if (power == 0) return base;
    // With power 10, an advance bonus of 25 and base 101, the factor is 0.6 + 1.0 + 0.3 = 1.9, and
    // 191.9 is cut to 191. At power 0 the early return leaves the advance bonus out as well.
    return static_cast<int>((power * 0.06 + 1.0 + getPlaneBtpsAddDam(plane) * 0.012) * base);
}

int PlaneRecord::planeTotalPower() const {
    int power = 0;
    for (int plane = 0; plane < 14; ++plane) {
        power += 3000 * advanceLevel(plane);
        if (!planeUnlockStatus(plane)) continue;
        // Fire 9, power 10 and dodge 20 bring 6750 + 3000 + 2000 = 11750.
        power += 750 * levelLimit(plane) + 300 * powerLevel(plane) + 100 * dodgeLevel(plane);
        if (plane > 2) power += 5000;
    }

    int wingmanLevels = 0;
    for (const int wingman : wingmen().getWingmanUnclock()) {
        if (wingman < 9) wingmanLevels += wingmen().wingmanLevelLimit(wingman);
    }
    const int tier = rankedPvp().pvpRank();
    // The exponent makes each further wingman level worth more than the one before: 5 levels in
    // all give about 8.10 * 100, cut to 810.
    return power + getTierPower(tier) + static_cast<int>(std::pow(wingmanLevels, 1.3) * 100);
}

// --- what can be afforded

bool PlaneRecord::canPay(const Costs& costs, int level) const {
    if (!engine::hasIndex(costs, level)) return false;
    const auto& eco = money();
    // The place in this array is the currency number used in the price lists: 0 coins, 1 jewels, 2
    // debris.
    const int held[] = {eco.getCoin(), eco.getJewel(), titanDebrisCount()};
    const auto [currency, amount] = costs[level];
    // The range is tested before the array is read, so an unknown currency counts as unpayable.
    return currency >= 0 && currency < 3 && held[currency] >= amount;
}

bool PlaneRecord::canRaiseFire(int plane) const {
    const int level = levelLimit(plane);
    return level < 9 && airTable().isCanUpByFire(plane, level) &&
           canPay(airTable().getLevelCost(plane), level);
}

bool PlaneRecord::canRaisePower(int plane) const {
    const int level = powerLevel(plane);
    return level < 10 && airTable().isCanUpByPower(plane, level) &&
           canPay(airTable().getPowerCost(plane), level);
}

bool PlaneRecord::canRaiseDodge(int plane) const {
    const int level = dodgeLevel(plane);
    // Unlike fire and power, dodge has no check of the player's progress, only its limit and its
    // price.
    return level < 20 && canPay(airTable().getDodgeCost(plane), level);
}

bool PlaneRecord::isPlaneCanAdvance(int plane) const {
    const bool canNever = plane == 9 || plane == 12 || plane == 13;
    const int level = advanceLevel(plane);
    if (canNever || level >= kMaxAdvance || levelLimit(plane) != 9 || powerLevel(plane) != 10) {
        return false;
    }
    const auto next = airTable().getAdvanceData(plane, level);
    // A need of 0 means no advance is on offer; without the first test, owning nothing would
    // satisfy it.
    return next.needFragments > 0 && next.ownedFragments >= next.needFragments;
}

int PlaneRecord::getWingmanFragments(int wingman) const {
    return boundedSum(wingmen().wingmanLevelCount(wingman), getFragment(kWingmanFragments));
}

void PlaneRecord::spendWingmanFragments(int wingman, int count) {
    // Both changes belong to one payment, so the store is held until the cards and the shared
    // fragments are written.
    const engine::KeyValueStore::Hold together;
    const int cards = std::min(wingmen().wingmanLevelCount(wingman), count);
    wingmen().setWingmanLevelCount(wingman, -cards);
    setFragment(kWingmanFragments, cards - count);
}

bool PlaneRecord::isWingManCanUpgrade(int wingman) const {
    if (!wingmen().wingmanUnlockStatus(wingman)) return false;

    auto& table = the<RunDataManager>().getTable<RDWingmanIDData>();
    const auto fragments = table.getUpgradeCount(wingman);
    const auto coins = table.getUpgradeCost(wingman);
    // Level 1 reads entry 0. Being unsigned, a level of 0 becomes a huge number that `next < 10`
    // turns away.
    const size_t next = wingmen().wingmanLevelLimit(wingman) - 1;
    return next < 10 && next < fragments.size() && next < coins.size() &&
           getWingmanFragments(wingman) >= fragments[next] && money().getCoin() >= coins[next];
}

// --- red points

bool PlaneRecord::isCanShowPoint() const {
    for (int plane = 0; plane < 14; ++plane) {
        // Dodge and advances do not light this point; `isSpecialPlaneShowPoint` covers them.
        if (planeUnlockStatus(plane) && (canRaisePower(plane) || canRaiseFire(plane))) return true;
    }
    return false;
}

bool PlaneRecord::isSpecialPlaneShowPoint(int plane) const {
    return planeUnlockStatus(plane) && (canRaisePower(plane) || canRaiseFire(plane) ||
                                        canRaiseDodge(plane) || isPlaneCanAdvance(plane));
}

bool PlaneRecord::isPlaneCanshowPoint() const {
    // The hangar does not list the last plane, but it counts.
    return isSpecialPlaneShowPoint(13) || getPlane1FormRedPointNum() > 0;
}

int PlaneRecord::getPlane1FormRedPointNum() const {
    int points = 0;
    // Stops before plane 13, which `isPlaneCanshowPoint` asks about separately.
    for (int plane = 0; plane < 13; ++plane) points += isSpecialPlaneShowPoint(plane);
    for (int wingman = 0; wingman < 9; ++wingman) points += isWingManCanUpgrade(wingman);
    return points;
}

}  // namespace zok

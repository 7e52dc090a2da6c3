/*
 * Turns the levels on record into damage and total power, and checks which planes and wingmen can
 * go further with what the player holds. Fire, power and dodge are judged by short-lived
 * `PlaneUpgrade` objects, while advances and wingmen are checked here against their own tables.
 * The red-point methods combine these checks with whether the plane or wingman is unlocked. Levels
 * and holdings are asked for anew on every call, so an answer holds only until the next change.
 */
#include <algorithm>
#include <cmath>

#include "data/RDAirIDData.h"
#include "data/RunDataManager.h"
#include "data/WingmanTables.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/PVEDataManager.h"
#include "player/ECOManager.h"
#include "player/WingmanManager.h"
#include "player/record/PlaneRecord.h"
#include "player/record/PlaneUpgrade.h"

namespace zok {
namespace {

const RDAirIDData& airTable() {
    return the<RunDataManager>().getTable<RDAirIDData>();
}

bool canRaiseGuns(int plane) {
    return PlaneUpgrade(PlaneUpgrade::kPower, plane).canBeRaised() ||
           PlaneUpgrade(PlaneUpgrade::kFire, plane).canBeRaised();
}

}  // namespace

// --- strength

int PlaneRecord::sumOfAdvances(int plane, int count) const {
    int damage = 0;
    // A count of 3 adds the rows of levels 0, 1 and 2; a count of 0 adds nothing.
    for (int level = 0; level < count; ++level) {
        damage += airTable().getAdvanceDamage(plane, level);
    }
    return damage;
}

int PlaneRecord::getPlaneBtpsAddDam(int plane) const {
    if (!gainsFromAdvances(plane)) return 0;
    // The cap keeps a higher stored level from reading past row 9.
    return sumOfAdvances(plane, std::min(advanceLevel(plane), kLastAdvance));
}

int PlaneRecord::getPlanBtpsnextAddDam(int plane) const {
    const int level = advanceLevel(plane);
    if (level >= kLastAdvance) return 0;
    // At level 3 the sum covers rows 0 to 2, and row 3 is what the next advance adds.
    return getPlaneBtpsAddDam(plane) + airTable().getAdvanceDamage(plane, level);
}

int PlaneRecord::getPlaneBtpsTotalAddDam(int plane) const {
    return sumOfAdvances(plane, kLastAdvance);
}

int PlaneRecord::getPowerAttack(int plane, int base) const {
    const int power = powerLevel(plane);
    if (power == 0) return base;
    // With power 5, an advance bonus of 10 and base 55, the factor is 0.3 + 1.0 + 0.12 = 1.42, and
    // 78.1 is cut to 78.
    return static_cast<int>((power * 0.06 + 1.0 + getPlaneBtpsAddDam(plane) * 0.012) * base);
}

int PlaneRecord::planeTotalPower() const {
    int power = 0;
    for (int plane = 0; plane < kPlaneCount; ++plane) {
        // Stands before the unlock check, so the advances of a locked plane count too.
        power += kPowerOfAdvance * advanceLevel(plane);
        if (!planeUnlockStatus(plane)) continue;
        power += PlaneUpgrade::getPowerOfLevel(PlaneUpgrade::kFire) * levelLimit(plane);
        power += PlaneUpgrade::getPowerOfLevel(PlaneUpgrade::kPower) * powerLevel(plane);
        power += PlaneUpgrade::getPowerOfLevel(PlaneUpgrade::kDodge) * dodgeLevel(plane);
        if (plane > 2) power += 5000;
    }

    int wingmanLevels = 0;
    for (const int wingman : wingmen().getWingmanUnclock()) {
        if (wingman != kUnlistedWingman) wingmanLevels += wingmen().wingmanLevelLimit(wingman);
    }
    const int tier = rankedPvp().pvpRank();
    // The wingman levels are summed first and then raised: 10 levels give about 19.95 * 100, cut
    // to 1995.
    return power + getTierPower(tier) + static_cast<int>(std::pow(wingmanLevels, 1.3) * 100);
}

// --- what can be afforded

bool PlaneRecord::isPlaneCanAdvance(int plane) const {
    const int level = advanceLevel(plane);
    if (!hasAdvances(plane) || level >= kLastAdvance || !hasFullFireAndPower(plane)) return false;
    // The present advance level is the row of the next step, so the checks above must rule out the
    // last level first.
    const auto next = airTable().getAdvanceData(plane, level);
    return next.needFragments > 0 && next.ownedFragments >= next.needFragments;
}

int PlaneRecord::getWingmanFragments(int wingman) const {
    return boundedSum(wingmen().wingmanLevelCount(wingman), getFragment(kWingmanFragments));
}

void PlaneRecord::spendWingmanFragments(int wingman, int count) {
    const engine::KeyValueStore::Hold together;
    // The wingman's own cards go first and the shared fragments cover the rest: with 5 cards and a
    // count of 8, the changes are -5 and -3. The caller must know that both together suffice, as
    // nothing is checked here.
    const int cards = std::min(wingmen().wingmanLevelCount(wingman), count);
    wingmen().setWingmanLevelCount(wingman, -cards);
    setFragment(kWingmanFragments, cards - count);
}

bool PlaneRecord::isWingManCanUpgrade(int wingman) const {
    if (!wingmen().wingmanUnlockStatus(wingman)) return false;

    auto& table = the<RunDataManager>().getTable<RDWingmanIDData>();
    const auto fragments = table.getUpgradeCount(wingman);
    const auto coins = table.getUpgradeCost(wingman);
    // Wingman levels start at 1, which reads row 0. A level of 0 wraps around to a huge index and
    // fails the range checks below.
    const size_t next = wingmen().wingmanLevelLimit(wingman) - 1;
    return next < 10 && next < fragments.size() && next < coins.size() &&
           getWingmanFragments(wingman) >= fragments[next] && money().getCoin() >= coins[next];
}

// --- red points

bool PlaneRecord::isCanShowPoint() const {
    for (int plane = 0; plane < kPlaneCount; ++plane) {
        if (planeUnlockStatus(plane) && canRaiseGuns(plane)) return true;
    }
    return false;
}

bool PlaneRecord::isSpecialPlaneShowPoint(int plane) const {
    return planeUnlockStatus(plane) &&
           (canRaiseGuns(plane) || PlaneUpgrade(PlaneUpgrade::kDodge, plane).canBeRaised() ||
            isPlaneCanAdvance(plane));
}

bool PlaneRecord::isPlaneCanshowPoint() const {
    return isSpecialPlaneShowPoint(kUnlistedPlane) || getPlane1FormRedPointNum() > 0;
}

int PlaneRecord::getPlane1FormRedPointNum() const {
    int points = 0;
    for (int plane = 0; plane < kPlaneCount; ++plane) {
        // A plane counts once, however many of its upgrades are within reach.
        points += plane != kUnlistedPlane && isSpecialPlaneShowPoint(plane);
    }
    for (int wingman = 0; wingman < kWingmanCount; ++wingman) {
        points += wingman != kUnlistedWingman && isWingManCanUpgrade(wingman);
    }
    return points;
}

}  // namespace zok

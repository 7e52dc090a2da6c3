/*
 * Serves fire, power and dodge from one table of rules, so that no method needs a branch for a
 * kind. The kind picks the row, and the member pointers in it are applied to the player's record
 * or to the plane table. The current level doubles as the index of the next step in price lists
 * and opening checks.
 */
#include "player/record/PlaneUpgrade.h"

#include <iterator>

#include "data/RDAirIDData.h"
#include "engine/base/Lists.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

struct Rule {
    SavedList<int> PlaneRecord::*levels;
    int lastLevel;
    int powerOfLevel;
    AirData::Costs (RDAirIDData::*getCosts)(int plane) const;
    // Both null for one that the player's progress does not hold back.
    bool (RDAirIDData::*isOpen)(int plane, int level) const;
    int (RDAirIDData::*getOpeningLevel)(int plane, int level) const;
};

// Indexed by `Kind`, so the rows must keep the order of that enum; the assertion below checks
// their number, not their order.
const Rule kRules[] = {
    {&PlaneRecord::levelLimit, kLastFireLevel, 750, &RDAirIDData::getLevelCost,
     &RDAirIDData::isCanUpByFire, &RDAirIDData::getNextLimitLevelByFire},
    {&PlaneRecord::powerLevel, kLastPowerLevel, 300, &RDAirIDData::getPowerCost,
     &RDAirIDData::isCanUpByPower, &RDAirIDData::getNextLimitLevelByPower},
    {&PlaneRecord::dodgeLevel, kLastDodgeLevel, 100, &RDAirIDData::getDodgeCost, nullptr, nullptr},
};
static_assert(std::size(kRules) == PlaneUpgrade::kKindCount);

}  // namespace

int PlaneUpgrade::getPowerOfLevel(Kind kind) {
    return kRules[kind].powerOfLevel;
}

int PlaneUpgrade::getLevel() const {
    return (player().*kRules[kind_].levels)(plane_);
}

int PlaneUpgrade::getLastLevel() const {
    return kRules[kind_].lastLevel;
}

bool PlaneUpgrade::isOpen() const {
    const auto gate = kRules[kind_].isOpen;
    return !gate || (the<RDAirIDData>().*gate)(plane_, getLevel());
}

int PlaneUpgrade::getOpeningLevel() const {
    const auto opening = kRules[kind_].getOpeningLevel;
    return opening ? (the<RDAirIDData>().*opening)(plane_, getLevel()) : -1;
}

PlaneUpgrade::Price PlaneUpgrade::getPrice() const {
    const AirData::Costs costs = (the<RDAirIDData>().*kRules[kind_].getCosts)(plane_);
    const int level = getLevel();
    // A level past the end of the list gets the default price, whose currency of -1 makes
    // `isAffordable` answer false.
    if (!engine::hasIndex(costs, level)) return {};
    return {costs[level].first, costs[level].second};
}

bool PlaneUpgrade::isAffordable() const {
    const Price price = getPrice();
    // The order must match `Currency`, whose values index this array.
    const int held[] = {money().getCoin(), money().getJewel(), player().titanDebrisCount()};
    return engine::hasIndex(held, price.currency) && held[price.currency] >= price.amount;
}

// Takes no payment: only the level grows by one, and it is stored at once.
void PlaneUpgrade::raise() const {
    (player().*kRules[kind_].levels).add(plane_, 1);
}

bool hasFullFireAndPower(int plane) {
    return PlaneUpgrade(PlaneUpgrade::kFire, plane).isComplete() &&
           PlaneUpgrade(PlaneUpgrade::kPower, plane).isComplete();
}

bool hasAdvances(int plane) {
    // Plane 13 keeps the gains of its recorded advances but is offered no further ones.
    return gainsFromAdvances(plane) && plane != 13;
}

bool gainsFromAdvances(int plane) {
    return plane != 9 && plane != 12;
}

}  // namespace zok

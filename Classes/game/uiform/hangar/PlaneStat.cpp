#include "game/uiform/hangar/PlaneStat.h"

#include "core/Tools.h"
#include "data/RDAirIDData.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

constexpr int kPlaneWithoutUpgrades = 13;

struct Rule {
    SavedList<int> PlaneRecord::*levels;
    void (PlaneRecord::*setLevel)(int plane, int level);
    int cap;
    int percentPerLevel;
    AirData::Costs (RDAirIDData::*getCosts)(int plane) const;
    // Both null for a stat that the player's progress does not hold back.
    bool (RDAirIDData::*isOpen)(int plane, int level) const;
    int (RDAirIDData::*getOpeningLevel)(int plane, int level) const;
};

const Rule kRules[PlaneStat::kKindCount] = {
    {&PlaneRecord::levelLimit, &PlaneRecord::setLevelLimit, 9, 0, &RDAirIDData::getLevelCost,
     &RDAirIDData::isCanUpByFire, &RDAirIDData::getNextLimitLevelByFire},
    {&PlaneRecord::powerLevel, &PlaneRecord::setPowerLevel, 10, 5, &RDAirIDData::getPowerCost,
     &RDAirIDData::isCanUpByPower, &RDAirIDData::getNextLimitLevelByPower},
    {&PlaneRecord::dodgeLevel, &PlaneRecord::setDodgeLevel, 20, 3, &RDAirIDData::getDodgeCost,
     nullptr, nullptr},
};

bool holds(PlaneStat::Price price) {
    const int held[] = {money().getCoin(), money().getJewel(), player().titanDebrisCount()};
    return price.currency >= 0 && price.currency < PlaneStat::kCurrencyCount &&
           held[price.currency] >= price.amount;
}

bool mayPay(PlaneStat::Price price) {
    if (price.currency == PlaneStat::kCoins) return money().decideCoin(price.amount, true);
    if (price.currency == PlaneStat::kJewels) return money().decideJewel(price.amount, true);
    return holds(price);
}

void pay(PlaneStat::Price price) {
    if (price.currency == PlaneStat::kCoins) money().plusCoin(-price.amount);
    if (price.currency == PlaneStat::kJewels) money().plusJewel(-price.amount);
    if (price.currency == PlaneStat::kDebris) player().setTitanDebrisCount(-price.amount);
}

}  // namespace

int PlaneStat::getLevel() const {
    const auto levels = kRules[kind_].levels;
    return (player().*levels)(plane_);
}

int PlaneStat::getCap() const {
    return plane_ == kPlaneWithoutUpgrades ? 0 : kRules[kind_].cap;
}

std::string PlaneStat::getValueText() const {
    if (kind_ == kFire) return Tools::fraction(getLevel(), getCap());
    const int ofAdvances = kind_ == kPower ? player().getPlaneBtpsAddDam(plane_) : 0;
    return "+" + std::to_string(ofAdvances + kRules[kind_].percentPerLevel * getLevel()) + "%";
}

PlaneStat::State PlaneStat::getState() const {
    if (getLevel() >= getCap()) return kMaximum;
    if (!isOpen()) return kBlocked;
    return holds(getPrice()) ? kAffordable : kTooDear;
}

PlaneStat::Price PlaneStat::getPrice() const {
    const auto getCosts = kRules[kind_].getCosts;
    const AirData::Costs costs = (the<RDAirIDData>().*getCosts)(plane_);
    const auto level = static_cast<size_t>(getLevel());
    if (level >= costs.size()) return {};
    return {costs[level].first, costs[level].second};
}

bool PlaneStat::isOpen() const {
    const auto gate = kRules[kind_].isOpen;
    return !gate || (the<RDAirIDData>().*gate)(plane_, getLevel());
}

int PlaneStat::getOpeningLevel() const {
    const auto opening = kRules[kind_].getOpeningLevel;
    return opening ? (the<RDAirIDData>().*opening)(plane_, getLevel()) : -1;
}

bool PlaneStat::buy() const {
    const Price price = getPrice();
    if (getLevel() >= getCap() || !mayPay(price) || !isOpen()) return false;

    const engine::KeyValueStore::Hold together;
    player().setUpgradePlaneCount(1);
    pay(price);
    const auto setLevel = kRules[kind_].setLevel;
    (player().*setLevel)(plane_, -1);
    return true;
}

}  // namespace zok

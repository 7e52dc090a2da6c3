/*
 * Turns one upgrade of one plane into a state, a text and a purchase; level, price and openness
 * come from PlaneUpgrade. getState() only looks, while buy() makes its own checks and does not
 * rely on a state read earlier.
 */
#include "game/uiform/hangar/PlaneStat.h"

#include <iterator>

#include "core/Tools.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

namespace zok {

namespace {

constexpr int kPlaneWithoutUpgrades = 13;
// Indexed by kind. The 0 for fire is a placeholder, as getValueText() shows fire as a fraction.
constexpr int kPercentPerLevel[] = {0, 5, 3};
static_assert(std::size(kPercentPerLevel) == PlaneStat::kKindCount);

void pay(PlaneStat::Price price) {
    if (price.currency == PlaneStat::kCoins) money().plusCoin(-price.amount);
    if (price.currency == PlaneStat::kJewels) money().plusJewel(-price.amount);
    if (price.currency == PlaneStat::kDebris) player().setTitanDebrisCount(-price.amount);
}

}  // namespace

int PlaneStat::getCap() const {
    // With a cap of 0, getState() reports the maximum from level 0 on and buy() refuses.
    return plane_ == kPlaneWithoutUpgrades ? 0 : getLastLevel();
}

PlaneStat::State PlaneStat::getState() const {
    if (getLevel() >= getCap()) return kMaximum;
    if (!isOpen()) return kBlocked;
    return isAffordable() ? kAffordable : kTooDear;
}

std::string PlaneStat::getValueText() const {
    if (kind_ == kFire) return Tools::fraction(getLevel(), getCap());
    const int ofAdvances = kind_ == kPower ? player().getPlaneBtpsAddDam(plane_) : 0;
    // Level 4 at 5 percent a level gives 20; for power, the bonus from the plane's advances is
    // added.
    return "+" + std::to_string(ofAdvances + kPercentPerLevel[kind_] * getLevel()) + "%";
}

bool PlaneStat::mayPay(Price price) const {
    if (price.currency == kCoins) return money().decideCoin(price.amount, true);
    if (price.currency == kJewels) return money().decideJewel(price.amount, true);
    return isAffordable();
}

bool PlaneStat::buy() const {
    // Read once before the raise, so the amount checked is the amount paid.
    const Price price = getPrice();
    if (getLevel() >= getCap() || !mayPay(price) || !isOpen()) return false;

    // Lives until the return, so the count, the payment and the raise happen under one hold.
    const engine::KeyValueStore::Hold together;
    player().setUpgradePlaneCount(1);
    pay(price);
    raise();
    return true;
}

}  // namespace zok

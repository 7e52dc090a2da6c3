/*
 * Works out what a player owns at a level by replaying the levels before it as arithmetic on the
 * game's tables, without flying a battle. Each win first collects coins and star rewards, then
 * spends them on upgrades until the next one is too dear or nothing is on offer. Offers refer
 * straight into the upgrades of this object, so raising an offer's stat is the purchase. The
 * result reaches the game's own player through lendPlanes; before that, looking for offers changes
 * only his top level.
 */
#include "tests/support/AveragePlayer.h"

#include <algorithm>
#include <utility>

#include "data/RDAirIDData.h"
#include "data/RDStarRewardData.h"
#include "data/StageTables.h"
#include "engine/base/Lists.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "player/record/PlaneUpgrade.h"

namespace {

constexpr int kEnemiesInALevel = 70;  // a coin each; as ./campaign counts them
constexpr int kCoinsForABoss = 100;

// True for 8, 12, 20, 28 and so on in steps of 8. Level 4 would fit the remainder too, hence the
// lower bound.
bool endsWithBoss(int level) {
    return level == 8 || (level >= 12 && level % 8 == 4);
}

}  // namespace

// Starts from a new player and wins level after level, so at(1) is the untouched start and at(5)
// has four wins behind it.
AveragePlayer AveragePlayer::at(int level) {
    AveragePlayer average;
    while (average.level < level) average.win();
    return average;
}

void AveragePlayer::win() {
    collect();
    goShopping();
}

void AveragePlayer::goShopping() {
    // Jewels are tried only when no coin purchase succeeds, and after each purchase coins get the
    // first try again.
    while (buyNext(0) || buyNext(1)) {
    }
}

void AveragePlayer::winAndSave() {
    collect();
    // Must follow collect: the total power below is read from the game's player, who then has the
    // new level and planes but still the old upgrades. From there the sum is kept by hand, by
    // adding the power of each offer.
    lendPlanes();
    const int needed = the<zok::RDNormalData>().getAttack(level);
    for (int power = player().planeTotalPower(); power < needed;) {
        const std::vector<Offer> offers = findOffers(0);
        const auto best =
            std::max_element(offers.begin(), offers.end(), [](auto& one, auto& other) {
                // Compares power per coin without dividing, which would round. 30 power for 100
                // coins loses to 20 for 50, since 30 * 50 = 1500 is less than 20 * 100 = 2000.
                return one.power * other.price < other.power * one.price;
            });
        if (best == offers.end()) return;
        coins.spent += best->price;
        power += best->power;
        // The offer is const but its stat is a reference, so this raises the level in upgrades,
        // and the next findOffers sees it.
        ++best->stat;
    }
}

void AveragePlayer::collect() {
    const int bossesInLevel = endsWithBoss(level);
    // The dial multiplies the whole sum, not only the award. At level 8 with a dial of 5 it is 5 *
    // (award + 70 + 100).
    coins.earned += dial * (ECOManager::getFirstAwardCoin(level) + kEnemiesInALevel +
                            kCoinsForABoss * bossesInLevel);
    enemies += kEnemiesInALevel;
    bosses += bossesInLevel;

    const int starsBefore = stars();
    ++level;
    const auto& rewards = the<zok::RDStarRewardData>();
    for (int reward = 0; reward < rewards.count(); ++reward) {
        const int needed = rewards.getDataById(reward).stars;
        // Takes just the rewards that this win has opened, so none comes twice. If the stars went
        // from 9 to 12, these would be the ones that need 10, 11 or 12. The level must therefore
        // rise between the two counts.
        if (needed > starsBefore && needed <= stars()) takeReward(reward);
    }
}

void AveragePlayer::takeReward(int reward) {
    // The grants and the reward table share their index: the grant tells the kind, the table the
    // amount.
    const zok::StarGrant& grant = zok::kStarGrants[reward];
    const int amount = the<zok::RDStarRewardData>().getDataById(reward).count;
    for (int plane = 0; plane < int(planes.size()); ++plane) {
        if (grant.givesPlane(plane)) planes.set(size_t(plane));
    }
    if (grant.kind == zok::StarGrant::Wingman) wingmen.set(size_t(grant.which));
    if (grant.kind == zok::StarGrant::Coins) coins.earned += amount;
    if (grant.kind == zok::StarGrant::Jewels) jewels.earned += amount;
}

std::vector<AveragePlayer::Offer> AveragePlayer::findOffers(int currency) {
    using zok::PlaneUpgrade;
    const auto& table = the<zok::RDAirIDData>();
    player().topLevel.unsaved() = level;  // the caps ask for it
    std::vector<Offer> offers;
    for (int plane = 0; plane < int(planes.size()); ++plane) {
        if (!planes[size_t(plane)]) continue;
        Upgrades& had = upgrades[size_t(plane)];
        // The current stat is also the index of the price of its next level, so a stat past the
        // end of its costs yields no offer. Neither does one whose next level is sold in the other
        // currency.
        const auto add = [&](int& stat, PlaneUpgrade::Kind kind, bool isOpen,
                             const zok::AirData::Costs& costs) {
            if (!isOpen || !engine::hasIndex(costs, stat)) return;
            const auto [money, price] = costs[size_t(stat)];
            if (money != currency) return;
            offers.push_back({plane, stat, price, PlaneUpgrade::getPowerOfLevel(kind)});
        };
        // The last level is checked first, so the table is not asked about a level beyond it.
        // Dodging has no such question to the table, only its last level.
        add(had.fire, PlaneUpgrade::kFire,
            had.fire < zok::kLastFireLevel && table.isCanUpByFire(plane, had.fire),
            table.getLevelCost(plane));
        add(had.power, PlaneUpgrade::kPower,
            had.power < zok::kLastPowerLevel && table.isCanUpByPower(plane, had.power),
            table.getPowerCost(plane));
        add(had.dodge, PlaneUpgrade::kDodge, had.dodge < zok::kLastDodgeLevel,
            table.getDodgeCost(plane));
    }
    return offers;
}

std::optional<AveragePlayer::Offer> AveragePlayer::findNext(int currency) {
    const std::vector<Offer> offers = findOffers(currency);
    // He saves for the plane that begins his battles, and buys what is cheapest for the others.
    const auto next = std::min_element(offers.begin(), offers.end(), [](auto& one, auto& other) {
        // False sorts before true, so an offer for plane 0 wins whatever it costs: 900 for plane 0
        // comes before 100 for plane 2. Among the other planes the price decides.
        return std::pair(one.plane != 0, one.price) < std::pair(other.plane != 0, other.price);
    });
    if (next == offers.end()) return {};
    return *next;
}

bool AveragePlayer::buyNext(int currency) {
    const auto next = findNext(currency);
    Purse& purse = currency == 0 ? coins : jewels;
    // When the chosen offer is too dear, nothing cheaper is bought in its place. That is how he
    // saves.
    if (!next || next->price > purse.left()) return false;
    purse.spent += next->price;
    ++next->stat;
    return true;
}

void AveragePlayer::lendPlanes() const {
    // Lives to the end of the method, so that it spans all the changes below.
    const engine::KeyValueStore::Hold together;
    GameData& data = player();
    data.setTopLevel(level);
    data.planeUnlockStatus.unsaved() = planes;
    data.planeUnlockStatus.save();
    for (int plane = 0; plane < int(planes.size()); ++plane) {
        const Upgrades& had = upgrades[size_t(plane)];
        data.setLevelLimit(plane, had.fire);
        data.setPowerLevel(plane, had.power);
        data.setDodgeLevel(plane, had.dodge);
        // Set explicitly, so that advances left from an earlier use of the game's player do not
        // add to his power.
        data.setAdvanceLevel(plane, 0);
    }
    ::wingmen().wingmanUnlockStatus.unsaved() = wingmen;
    ::wingmen().wingmanUnlockStatus.save();
    // Every wingman gets level 1, owned or not. What is owned is decided by the bits above, and a
    // side whose wingman is missing gets -1 below.
    for (int wingman = 0; wingman < int(wingmen.size()); ++wingman) {
        ::wingmen().setWingmanLevelLimit(wingman, 1);
    }
    ::wingmen().setLeftWingmanID(wingmen[0] ? 0 : -1);
    ::wingmen().setRightWingmanID(wingmen[1] ? 1 : -1);
}

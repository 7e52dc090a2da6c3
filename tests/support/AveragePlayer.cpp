#include "tests/support/AveragePlayer.h"

#include "data/RDAirIDData.h"
#include "data/RDStarRewardData.h"
#include "engine/base/Lists.h"
#include "engine/service/KeyValueStore.h"
#include "player/ECOManager.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"

namespace {

constexpr int kEnemiesInALevel = 50;  // a coin each
constexpr int kCoinsForABoss = 100;
constexpr int kMostFire = 9, kMostPower = 10, kMostDodge = 20;

bool endsWithBoss(int level) {
    return level == 8 || (level >= 12 && level % 8 == 4);
}

}  // namespace

AveragePlayer AveragePlayer::at(int level) {
    AveragePlayer average;
    while (average.level < level) average.win();
    return average;
}

void AveragePlayer::win() {
    coins.earned += ECOManager::getFirstAwardCoin(level) + kEnemiesInALevel;
    if (endsWithBoss(level)) coins.earned += kCoinsForABoss;

    const int starsBefore = stars();
    ++level;
    const auto& rewards = the<zok::RDStarRewardData>();
    for (int reward = 0; reward < rewards.count(); ++reward) {
        const int needed = rewards.getDataById(reward).stars;
        if (needed > starsBefore && needed <= stars()) takeReward(reward);
    }
    while (buyNext(0) || buyNext(1)) {
    }
}

void AveragePlayer::takeReward(int reward) {
    const zok::StarGrant& grant = zok::kStarGrants[reward];
    const int amount = the<zok::RDStarRewardData>().getDataById(reward).count;
    for (int plane = 0; plane < int(planes.size()); ++plane) {
        if (grant.givesPlane(plane)) planes.set(size_t(plane));
    }
    if (grant.kind == zok::StarGrant::Wingman) wingmen.set(size_t(grant.which));
    if (grant.kind == zok::StarGrant::Coins) coins.earned += amount;
    if (grant.kind == zok::StarGrant::Jewels) jewels.earned += amount;
}

bool AveragePlayer::buyNext(int currency) {
    const auto& table = the<zok::RDAirIDData>();
    player().topLevel.unsaved() = level;  // the caps ask for it
    int* next = nullptr;
    int price = 0;
    for (int plane = 0; plane < int(planes.size()); ++plane) {
        if (!planes[size_t(plane)]) continue;
        Upgrades& had = upgrades[size_t(plane)];
        const struct {
            int& stat;
            bool open;
            Costs costs;
        } offers[] = {
            {had.fire, had.fire < kMostFire && table.isCanUpByFire(plane, had.fire),
             table.getLevelCost(plane)},
            {had.power, had.power < kMostPower && table.isCanUpByPower(plane, had.power),
             table.getPowerCost(plane)},
            {had.dodge, had.dodge < kMostDodge, table.getDodgeCost(plane)},
        };
        for (const auto& offer : offers) {
            if (!offer.open || !engine::hasIndex(offer.costs, offer.stat)) continue;
            const auto cost = offer.costs[size_t(offer.stat)];
            if (cost.first != currency || (next && cost.second >= price)) continue;
            next = &offer.stat;
            price = cost.second;
        }
        if (plane == 0 && next) break;  // he saves for the plane that begins his battles
    }
    Purse& purse = currency == 0 ? coins : jewels;
    if (!next || price > purse.left()) return false;
    purse.spent += price;
    ++*next;
    return true;
}

void AveragePlayer::lendPlanes() const {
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
        data.setAdvanceLevel(plane, 0);
    }
    ::wingmen().wingmanUnlockStatus.unsaved() = wingmen;
    ::wingmen().wingmanUnlockStatus.save();
    for (int wingman = 0; wingman < int(wingmen.size()); ++wingman) {
        ::wingmen().setWingmanLevelLimit(wingman, 1);
    }
    ::wingmen().setLeftWingmanID(wingmen[0] ? 0 : -1);
    ::wingmen().setRightWingmanID(wingmen[1] ? 1 : -1);
}

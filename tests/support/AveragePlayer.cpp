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
    while (buyCheapest()) {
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

bool AveragePlayer::buyCheapest() {
    const auto& table = the<zok::RDAirIDData>();
    player().topLevel.unsaved() = level;  // the caps ask for it
    const struct {
        int& stat;
        bool open;
        Costs costs;
    } offers[] = {
        {fire, fire < kMostFire && table.isCanUpByFire(0, fire), table.getLevelCost(0)},
        {power, power < kMostPower && table.isCanUpByPower(0, power), table.getPowerCost(0)},
        {dodge, dodge < kMostDodge, table.getDodgeCost(0)},
    };
    int* cheapest = nullptr;
    std::pair<int, int> price;
    for (const auto& offer : offers) {
        if (!offer.open || !engine::hasIndex(offer.costs, offer.stat)) continue;
        const auto cost = offer.costs[size_t(offer.stat)];
        if (cost.second > purseOf(cost.first).left()) continue;
        if (cheapest && cost.second >= price.second) continue;
        cheapest = &offer.stat;
        price = cost;
    }
    if (!cheapest) return false;
    purseOf(price.first).spent += price.second;
    ++*cheapest;
    return true;
}

void AveragePlayer::lendPlanes() const {
    const engine::KeyValueStore::Hold together;
    GameData& data = player();
    data.setTopLevel(level);
    data.planeUnlockStatus.unsaved() = planes;
    data.planeUnlockStatus.save();
    for (int plane = 0; plane < int(planes.size()); ++plane) {
        data.setLevelLimit(plane, plane == 0 ? fire : 3);
        data.setPowerLevel(plane, plane == 0 ? power : 0);
        data.setDodgeLevel(plane, plane == 0 ? dodge : 0);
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

/*
 * Carries a live match's stake between the live room, the JSON record and the player's money. What
 * toJson writes, read takes back under the same two keys; pay puts the cost into escrow, and
 * settle credits the winner with the prize.
 */
#include "game/uiform/live/Stake.h"

#include "engine/service/Json.h"
#include "engine/service/KeyValueStore.h"
#include "fightServer/PVPManager.h"
#include "player/ECOManager.h"
#include "player/Escrow.h"
#include "player/GameData.h"

namespace zok {

Stake Stake::current() {
    return {liveRoom().stakeIsCoin != 0, liveRoom().stakeCost};
}

void Stake::makeCurrent() const {
    liveRoom().stakeIsCoin = isCoin;
    liveRoom().stakeCost = cost;
}

std::optional<Stake> Stake::read(const engine::Value& record) {
    const engine::Value& cost = record["cost"];
    if (!cost.isInt() || cost.asInt() < 1) return std::nullopt;
    return Stake{record["isCoin"].asBool(), cost.asInt()};
}

std::string Stake::toJson() const {
    return engine::toJson(engine::Value::Object{{"isCoin", isCoin}, {"cost", cost}});
}

std::string Stake::roomPrefix() const {
    return std::to_string(cost) + (isCoin ? "coin" : "jewel");
}

bool Stake::canBePaid() const {
    return isCoin ? money().decideCoin(cost, true) : money().decideJewel(cost, true);
}

void Stake::pay() const {
    isCoin ? escrow().takeFee(cost) : escrow().takeFee(0, cost);
}

int Stake::prize() const {
    // A cost of 1000 has a fee of 200 and brings 1000 + 800 = 1800; below 5 the fee is 0.
    return boundedSum(cost, cost - fee());
}

void Stake::settle(bool won) const {
    // Held until the method returns, around prize and game count alike.
    const engine::KeyValueStore::Hold together;
    if (won) isCoin ? money().plusTempCoinNum(prize()) : money().plusTempJewelNum(prize());
    player().setGameEndCount(false, 1);
}

}  // namespace zok

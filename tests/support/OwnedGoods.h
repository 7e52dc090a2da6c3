/*
 * Counts the player's goods under fixed names, and compares such a count with an earlier one to
 * tell what has changed in between.
 */
#pragma once

#include <map>
#include <string>

#include "core/Constants.h"
#include "fightServer/PVEDataManager.h"
#include "player/ECOManager.h"
#include "player/GameData.h"

// What the player has, by the names that the assets give to goods. Also a bill's reminder of a
// plane.
using GoodsCounts = std::map<std::string, int>;

inline GoodsCounts ownedGoods() {
    GoodsCounts goods{{"coins", money().getCoin() + money().getTempCoinNum()},
                      {"jewels", money().getJewel() + money().getTempJewelNum()},
                      {"pvp-coins", rankedPvp().pvpCoin()},
                      {"bells", player().curBellCount()},
                      {"debris", player().titanDebrisCount()},
                      {"box", player().normalBoxCount()},
                      {"epic-box", player().epicBoxCount()},
                      {"reminder", player().planeRemind(12)}};
    // Kinds are numbered by their place in the list, from fire as 0 to shield as 4, so the order
    // of the names matters.
    int kind = 0;
    for (const char* prop : {"fire", "full-fire", "life", "bomb", "shield"}) {
        goods[prop] = player().getPropCount(kind++);
    }
    for (int plane = 0; plane < zok::kPlaneCount; ++plane) {
        goods["plane-" + std::to_string(plane)] = player().planeShipCount(plane);
    }
    return goods;
}

inline GoodsCounts goodsSince(const GoodsCounts& before) {
    GoodsCounts gains;
    for (const auto& [name, count] : ownedGoods()) {
        // Losses come out negative and unchanged goods are left out: coins that go from 100 to 70
        // give -30. at() throws for a name that the earlier count lacks.
        if (count != before.at(name)) gains[name] = count - before.at(name);
    }
    return gains;
}

#pragma once

#include <optional>
#include <string>

#include "engine/base/Value.h"

namespace zok {

// What each of the two players of a live match pays into it.
struct Stake {
    bool isCoin = true;  // or else jewels
    int cost = 0;

    // That of the live room.
    static Stake current();
    void makeCurrent() const;

    // From another player's record. Nothing when its cost is no whole number from 1 on.
    static std::optional<Stake> read(const engine::Value& record);
    std::string toJson() const;
    // Rooms for this stake have ids that begin so: "1000coin".
    std::string roomPrefix() const;

    // Tells the player what is wrong, too.
    bool canBePaid() const;
    // It comes back when there is no battle after all.
    void pay() const;

    // The winner gets both stakes, less the fee.
    int fee() const { return cost / 5; }
    int prize() const;
    // Stores the end of the match in one write, the prize as waiting money.
    void settle(bool won) const;

    bool operator==(const Stake& other) const {
        return isCoin == other.isCoin && cost == other.cost;
    }
    bool operator!=(const Stake& other) const { return !(*this == other); }
};

}  // namespace zok

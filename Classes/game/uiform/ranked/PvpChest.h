#pragma once

#include "data/PvpTables.h"

namespace zok {

// What the chest after a ranked match holds. A prize that it does not hold is null.
struct PvpChest {
    const pvpRewardType* first = nullptr;
    const pvpRewardType* second = nullptr;
    const pvpRewardType* third = nullptr;

    // `roll` is 0 to 99, and decides the second prize and the third.
    static PvpChest draw(int tier, int place, int roll);
    static PvpChest ofLastMatch();
    void grant() const;
};

}  // namespace zok

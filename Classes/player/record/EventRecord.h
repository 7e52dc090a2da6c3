/*
 * Stores what the player has bought, received and counted in two seasonal events. The gift and
 * shop fields go through the saving macros, while the bells change in memory by way of `unsaved()`
 * and wait for a later save.
 */
#pragma once

#include "player/record/Saved.h"

namespace zok {

// The events of the year: Halloween and Christmas.
class EventRecord : SavedRecord {
public:
    SAVED_BITS(3, buyHallowenGift, setBuyHallowenGift, "keyHallowngift");
    SAVED_BITS(3, giveHallowenGift, setGiveHallowenGift, "keygiveHallowngift");
    Saved<float> hallowenCost{this, "keyhallowncost"};
    // Plain float addition without a bound; a negative amount lowers the sum.
    void setHallowenCost(float amount) { hallowenCost = hallowenCost() + amount; }  // adds

    SAVED_ONCE(isOpenChirs, setIsCloseChirs, "keycloeschirs", true);
    SAVED_SET(std::string, chirtmasItemID, setChirtmasItemID, "keychirtmasstr");
    SAVED_SUM(chirsShopRefCount, setChirsShopRefCount, "keychirsshop", 3);
    SAVED_BITS(5, chirsSold, setChirsSold, "keychirssold");
    void resetChirsSold() { chirsSold.clear(); }
    SAVED_BITS(5, chirsReward, setChirsReward, "kyechirsreward");

    // Bells are counted in memory; `GameData::save` stores them.
    Saved<int> totalBellCount{this, "keytotalbellcount"};
    Saved<int> curBellCount{this, "keycurbellcount"};
    void setTotalBellCount(int count) {
        totalBellCount.unsaved() = boundedSum(totalBellCount(), count);
    }
    // Separate from the total, so a negative count lowers the bells at hand and leaves the total
    // alone.
    void setCurBellCount(int count) { curBellCount.unsaved() = boundedSum(curBellCount(), count); }

protected:
    using SavedRecord::load;
};

}  // namespace zok

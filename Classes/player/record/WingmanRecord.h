#pragma once

#include "core/Constants.h"
#include "player/record/Saved.h"

namespace zok {

// The player's wingmen, numbered from 0. Two of them fly beside the plane.
class WingmanRecord : SavedRecord {
public:
    SAVED_SET(int, leftWingmanId, setLeftWingmanID, "isuseleftwingman", -1);  // -1 is none
    SAVED_SET(int, rightWingmanId, setRightWingmanID, "isuserightwingman", -1);
    bool editsLeftWingman = true;  // the side that the wingman form chooses for

    SAVED_BITS(kWingmanCount, wingmanUnlockStatus, setWingmanUnclock, "wingmanunclockstatus");
    std::vector<int> getWingmanUnclock() const;  // those that are unlocked, in order

    // The level, from 1; a number below 0 raises it by one.
    SavedList<int> wingmanLevelLimit{this, numbered("wingmanlevellimit", kWingmanCount), 1};
    void setWingmanLevelLimit(int wingman, int level) {
        wingmanLevelLimit.setOrRaise(wingman, level);
    }
    // Collected pieces.
    SavedList<int> wingmanLevelCount{this, numbered("wingmanlevelcount", kWingmanCount)};
    void setWingmanLevelCount(int wingman, int count) { wingmanLevelCount.add(wingman, count); }

    // The level map has to open "wq_zeng", the gift for players who had a wingman before there was
    // one.
    bool isPopWQZengForm = false;
    void setIsPopWQZengForm(bool show) { isPopWQZengForm = show; }
    // The gift is granted, or never will be.
    void closeGift() { giftIsDue_ = false; }

protected:
    void load();

private:
    Saved<bool> giftIsDue_{this, "giveCoreFourKey", true};
};

}  // namespace zok

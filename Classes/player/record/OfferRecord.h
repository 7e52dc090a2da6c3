#pragma once

#include "core/Constants.h"
#include "player/record/TimedOffer.h"

namespace zok {

// Adverts, and the packs that the player is offered.
class OfferRecord : SavedRecord {
public:
    SavedMasked watchADCount{this, "watchadcount", 10};  // rewarded videos
    void setWatchADCount(int count);                     // adds
    SAVED_COUNT(show2Ad, setShow2Ad, "subadcount");
    SAVED_SET(bool, isPopRewardAD, setIsPopRewardAD, "ispoprewardad", true);
    SAVED_SET(bool, isFreeOneAD, setIsFreeOneAD, "isfreeonead", true);
    SAVED_SET(bool, removeOneDayAD, setRemoveOneDayAD, "removadoneday");

    // The gift for videos, and the small and the newcomer's pack.
    SAVED_TIME(giftTime, setgiftTime, "giftpacktime");
    SAVED_SET(int, giftType, setGiftType, "giftrewardtype");
    Saved<bool> gift099One{this, "gift099", true};  // still on offer
    void setGift099One();                           // no more
    SAVED_SET(bool, isBuyNewerGift, setIsBuyNewerGift, "newerGiftKey");

    SAVED_TIME(upgradeFundTime, setUpgradeFundTime, "upgradefundtime");  // its last video

    // The legendary pack.
    SAVED_SET(bool, firstShowLPack, setFirstShowLPack, "keyfirstshowlp", true);  // not shown yet
    TimedOffer legendaryPack{this, 4, "keybuylpack", "keylegendptime", "tPackG"};

    // An offer of 48 hours.
    SAVED_TIME(athenaTime, setAthenaTime, "keyathenatime");
    SAVED_ONCE(isOpenAthena, openAthenaTime, "keyisopenathena", true);
    std::string getAthenaT();  // what is left of it on a clock; empty when it is over

    // A plane as a gift.
    SAVED_SET(int, planeGiftId, setPlaneGiftId, "planeGiftId", -1);
    SavedMoment<double> planeGiftTime{this, "planeGiftTime"};
    void setPlaneGiftTime();                                       // now
    double getRemainGiftTime() { return planeGiftTime.passed(); }  // seconds since then
    bool getPlaneGiftIsPop(int plane) const { return planeGiftShown_(plane); }
    void setPlaneGiftIsPop(int plane) { planeGiftShown_.set(plane); }

protected:
    using SavedRecord::load;

private:
    SavedBits<kPlaneCount> planeGiftShown_{this, "planeGiftIsPop"};
};

}  // namespace zok

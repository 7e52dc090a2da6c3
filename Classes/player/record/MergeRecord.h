#pragma once

#include "core/Constants.h"
#include "core/bign.h"
#include "player/GameDataSaveType.h"
#include "player/record/MergePlanes.h"
#include "player/record/Saved.h"

namespace zok {

// The parking slots of the merge game: in each the level of its plane, -1 for none, or 0 for a gift
// box that nobody has opened. Gift boxes are not stored.
class ParkingSlots : public Saved<std::array<int, 15>> {
public:
    ParkingSlots(SavedRecord* owner, const char* key);
    void save() override;
};

// The merge game: planes stand in slots and fly for coins, and two of one level become one of the
// next. Coins are numbers of any length; what is saved of them are texts.
class MergeRecord : SavedRecord {
public:
    // What the forms play with, in memory. Then they save the kind of thing that they have changed.
    ParkingSlots parkingAirId{this, "prakingairid"};
    Saved<std::array<bool, 15>> parkingIsRun{this, "parkingisrun"};  // the slot's plane is flying
    // Planes bought of each level, from 1 on.
    Saved<std::array<int, kMergeLevels>> smallAirBuyCount{this, "smallairbuycount"};
    Saved<std::string> wingmanCoin{this, "wingmancoin", "1000"};
    SavedMasked bestAirId{this, "bestairid", 6, 1};  // the best level reached
    Saved<bool> isSpeeding{this, "isspeeding"};
    SavedTime speedReTime{this, "speedretime"};             // when the speed-up began
    Saved<int> adSpeedTimeCount{this, "adspeedtimecount"};  // videos that make it longer
    Saved<bool> isCanWatchAD{this, "iscanwatchad", true};   // for a plane of the shop
    Saved<int> ufoType{this, "ufotype", 3};                 // the last one
    void save(GameDataSaveType type);

    // What the player has but no slot was free for, by level. At 0 are the gifts of king boxes;
    // they count until they are opened.
    Saved<std::array<int, kMergeLevels + 1>> waitingPlanes{this, "waitingplanes"};

    bign offlineCoin;  // what the last absence has earned; not saved

    bool isFunllParking() const;
    // The slots as another device has them: "1,2,-1". Those that the text lacks stay, and
    // a level that does not exist empties its slot.
    std::string getParkingAirIDStr() const;
    void setParkingAirIDData(const std::string& levels);

    void addWingmanCoin(const bign& amount);
    void subWingmanCoin(const bign& amount);  // nothing stops it at 0

    // --- a plane, by its level

    // Grows with every purchase.
    std::string bugGoldPriceAdd(int level) const;
    bign getSellPrice(int level) const { return planes_[level].sellPrice; }
    bign getGlod(int level) const { return planes_[level].income; }  // a second
    bign getCoinNum(int level) const;                                // with the speed-up
    int getSpeed(int level) const { return planes_[level].speed; }

    // --- what the best level opens

    int getShopCanBuyAirplaneID() const { return best().shop; }
    int quickBuyAirID() const;
    int ADBuyAirID(int bestLevel) const { return planes_[bestLevel].video; }
    bign getUnlcokCoin() const { return best().bonus; }
    // Turns the gift box of a slot into its plane.
    void dropGiftAirID(int slot, bool yellow);

    // --- times and visitors

    // Seconds of the speed-up; negative when it is over.
    int timeRemaining() { return 150 * adSpeedTimeCount() - speedReTime.passed(); }
    SAVED_TIME(adBuyTime, setAdBuyTime, "adbuyairplanetime");  // the last plane for a video
    bool wmShopAD() { return adBuyTime.passed() >= 330; }
    SAVED_TIME(onlineTime, setOnlineTime, "onlinetime");
    SAVED_TIME(ufoTime, setUFOTime, "ufotime");
    SAVED_SUM(ufoAirCount, setUfoAirCount, "ufoaircount");  // planes that UFOs have brought

    // --- the lucky box, whose prices grow with every draw

    SavedMasked singleDrawCount{this, "1draw", 7};
    SavedMasked tenDrawCount{this, "10draw", 8};
    void set1DrawCount() { singleDrawCount += 1; }
    void set10DrawCount() { tenDrawCount += 1; }
    bign get1DrawPrice() const { return bign(singleDrawCount() + 1).pow(2) * 200000; }
    bign get10DrawPrice() const { return bign(tenDrawCount() + 1).pow(6) * 900000; }

protected:
    void load();

private:
    const MergePlane& best() const { return planes_[bestAirId()]; }

    MergePlanes planes_;
};

}  // namespace zok

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/Constants.h"
#include "fightServer/UserInfo.h"
#include "player/GameDataSaveType.h"
#include "player/record/TimedOffer.h"
#include "zokCore/component/SingletonT.h"

// What ranked PVP remembers of the player, and whom the next match is flown against. Reached
// through `rankedPvp()`; main thread only. Every saved value is stored the moment it changes.
class PVEDataManager : public zok::SavedRecord {
public:
    using Users = std::vector<std::shared_ptr<UserInfo>>;

    // So many are flown against in one match.
    static constexpr size_t kOpponents = 5;

    // Once, after the player's data, whose masks it needs.
    void load();
    // Nothing waits to be saved.
    void save(GameDataSaveType) {}

    SAVED_SET(int, pvpVersion, setPvpVersion, "pvpversion", 1);
    SAVED_SET(std::string, userName, setUserName, "username");
    // For a player who has none yet.
    void createRandomName();

    // --- stars and tiers

    zok::Saved<int> pvpStar{this, "pvpstar"};
    zok::Saved<int> pvpRank{this, "pvpRank"};  // the tier that the stars give
    void plusPvpStar(int delta);
    void resetPvpStar() { plusPvpStar(-pvpStar()); }
    // The tier and the stars within it.
    std::vector<int> getPvpRank() const;

    // By tier: reached, and its reward taken.
    SAVED_BITS(zok::kTierCount, rankRewardBits, setRankReward, "getrankreward");
    SAVED_BITS(zok::kTierCount, receiveRewardBits, setReceiveReward, "getreceivereward");
    void resetRankReward() { rankRewardBits.clear(); }
    void resetReceiveReward() { receiveRewardBits.clear(); }

    // --- matches

    zok::Saved<int> pvpWinCount{this, "pvpwincount"};
    zok::Saved<int> pvpTotalCount{this, "pvptotalcount"};
    // Both add; 0 starts the count again.
    void setPvpWinCount(int more);
    void setPvpTotalCount(int more);
    // In percent; 0 before the first match.
    float getPvpWinRate() const;

    SAVED_COUNT(pvp1stCount, setPvp1stCount, "pvp1stcount");
    void resetPvp1stCount(int count) { pvp1stCount = count; }
    SAVED_SUM(pvp3Win, setPvp3Win, "keypvp3win");     // places among the first three
    SAVED_SET(bool, pvpExit, setPvpExit, "pvpexit");  // a match was left before its end

    // --- PVP coins and their shop

    zok::SavedMasked pvpCoin{this, "pvpcoin", 2};
    void plusPvpCoin(int delta);
    void resetPvpCoin();

    SAVED_SET(std::string, pvpShopItemId, setPvpItemID, "pvpshopitemid");
    SAVED_BITS(6, buyPvpItemBits, setBuyPvpItem, "buypvpitem");
    void resetBuyPvpItem() { buyPvpItemBits.clear(); }
    SAVED_TIME(pvpShopTime, setPvpShopTime, "pvpshoptime");
    SAVED_SUM(pvpShopAdCount, setPvpShopAdCount, "pvpshopadc");  // refreshes for a video

    // --- the gold mine

    zok::SavedMasked mintLevel{this, "mintlevel", 9};
    void setMintLevel() { mintLevel += 1; }
    SAVED_TIME(mintTime, setMintTime, "minttime");
    SAVED_COUNT(upgradeMintCount, setUpdateMintC, "upgradeMintc");
    void resetUpdateMintC(int count) { upgradeMintCount = count; }
    SAVED_SUM(mineTotalCoin, setMineCoinCount, "minetotalcoin");

    // Of the lobby, for three wins.
    zok::TimedOffer supplyPack{this, 8, "keybuyspack", "keysupplytime", "supplyPackG"};

    // --- opponents; nothing from here on is saved

    Users opponents;
    // Keeps those of other players' records that are a fair match, and of the last ten whichever
    // are needed to have five. Robots take over when that does not do.
    void paraData(std::vector<std::string>&& records);
    // The robots of "123.json". Without that file the opponents stay.
    void paraDataLocal();

    // --- the match

    Users candidatePool;   // the opponents that have not been drawn yet
    Users matchOpponents;  // those that were, and the player, in the order of the standings
    std::shared_ptr<UserInfo> selfInfo;
    std::vector<int> matchScores;  // the result form sorts them
    int matchDeathCount = 0;
    bool matchRunning = true;  // until the time is up or the plane is lost
    int lastPlace = 0;
    int chestRoll = 0;  // decides what is in the chest for that place
};

inline PVEDataManager& rankedPvp() {
    return the<PVEDataManager>();
}

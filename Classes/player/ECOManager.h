#pragma once

#include <climits>
#include <map>
#include <string>

#include "player/GameDataSaveType.h"
#include "player/record/Saved.h"
#include "zokCore/component/SingletonT.h"

// The player's coins, jewels and stars. Reached through `cc::SingletonT`, and only after `GameData`
// has been loaded: it holds the offsets of the masked balances.
class ECOManager : zok::SavedRecord {
public:
    ECOManager();

    int getCoin() const { return coins_(); }
    int getJewel() const { return jewels_(); }
    // Adds to the balance, and tells the forms and the day's counters; what is spent is negative.
    // Ask `decideCoin` or `decideJewel` first.
    void plusCoin(int amount);
    void plusJewel(int amount);
    void resetCoinAndJewel();
    // The balances of another save, in the place of these. Nothing counts as spent or got.
    void takeOver(int coins, int jewels);

    // Whether the player may spend so much now, for a tap that buys: what has waited joins the
    // balance first. With `showForm` the player also has to be online, and a pop-up says what is
    // wrong.
    bool decideCoin(int amount, bool showForm);
    bool decideJewel(int amount, bool showForm);

    // Gains of battles and rewards wait here, stored under keys of their own, until a form of the
    // menu shows how they reach the balance. What is spent leaves the balance at once.
    void plusTempCoinNum(int amount);
    void plusTempJewelNum(int amount);
    int getTempCoinNum() const { return pendingCoins_(); }
    int getTempJewelNum() const { return pendingJewels_(); }
    void resetTempCoinNum();  // into the balance
    void resetTempJewelNum();
    void settleAllTemp();  // both
    // Likewise, but no more than so many of them.
    void settleTempCoins(int most);
    void settleTempJewels(int most);

    zok::Saved<int> stars{this, "star"};
    void plusStars(int count);
    // Stores the stars.
    void save(GameDataSaveType type);

    // The coins for a level that was just won; much less when it had been won before.
    int getAwardCoin(int level, int difficulty) const;
    static int getFirstAwardCoin(int level);
    int lastRewardCoins = 0;  // of the last result, with all that multiplied them

    // What the store asks for its products, as the player reads it; empty when it is not known.
    void loadPaymentPriceInfo();
    std::string getPaymentPriceByIndex(int product) const;

private:
    void setCoins(int coins);
    void setJewels(int jewels);

    zok::SavedMasked coins_{this, "coin", 3, 0, INT_MAX};
    zok::SavedMasked jewels_{this, "jewel", 4, 0, INT_MAX};
    zok::Saved<int> pendingCoins_{this, "pendingcoin"};
    zok::Saved<int> pendingJewels_{this, "pendingjewel"};
    std::map<int, std::string> prices_;
};

inline ECOManager& money() {
    return the<ECOManager>();
}

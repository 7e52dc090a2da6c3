#pragma once

#include <array>
#include <bitset>
#include <optional>
#include <vector>

#include "core/Constants.h"

// Somebody who wins every level once, takes each star reward when it opens, and spends on the plane
// that begins his battles, then on those that join him on the way. He needs no sign-in, task, wheel
// or video for it, buys no plane before the stars give it to him, and leaves the advances and the
// wingmen to the keen. He only reads the game's tables.
class AveragePlayer {
public:
    struct Purse {
        int earned = 0, spent = 0;
        int left() const { return earned - spent; }
    };
    struct Upgrades {
        int fire = 3, power = 0, dodge = 0;
    };

    // As he is when that level opens to him.
    static AveragePlayer at(int level);

    // Wins his level, and goes shopping.
    void win();
    void goShopping();
    // Wins it, and buys no more than what the next one needs: always the upgrade with the most
    // power for a coin.
    void winAndSave();
    // Gives the game's player his progress, his planes and his wingmen, and nothing beyond them.
    void lendPlanes() const;

    // The next level of what can be upgraded.
    struct Offer {
        int plane;
        int& stat;
        int price, power;
    };
    // The one that he buys next for coins (0) or jewels (1). None when he has everything that his
    // level allows.
    std::optional<Offer> findNext(int currency);

    int stars() const { return zok::kStarsPerLevel * (level - 1); }

    int level = 1;
    int dial = 1;  // times a battle's coins; with the victory dial's video 4 to 10, on average 5
    int enemies = 0, bosses = 0;  // shot down
    Purse coins, jewels;
    std::bitset<zok::kPlaneCount> planes{1};
    std::bitset<zok::kWingmanCount> wingmen;
    std::array<Upgrades, zok::kPlaneCount> upgrades;

private:
    void collect();
    void takeReward(int reward);
    std::vector<Offer> findOffers(int currency);
    // False when he cannot pay it.
    bool buyNext(int currency);
};

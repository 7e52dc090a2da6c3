#pragma once

#include <vector>

namespace zok {

// What the box store's boxes hold. A prize is known by its picture, an action of "boxbox".
enum BoxPrize : int {
    kFirstPropPrize = 0,  // one for each of the five props
    kFirstShipPrize = 5,  // planes 3 to 8
    kDebrisPrize = 11,
    kCoinPrize = 12,
    kJewelPrize = 13,
};

// One reel of a box that is being opened.
struct BoxReel {
    const char* slot;  // the control that shows it
    // It spins through so many pictures, and stops when so many seconds have passed.
    int firstPicture;
    int pictures;
    float seconds;
    // The prize for a roll from 0 to 99. It asks the player's record, and may mark it.
    int (*draw)(int roll);
};

// In the order in which they stop.
const std::vector<BoxReel>& normalBoxReels();
const std::vector<BoxReel>& epicBoxReels();

// Coins and jewels wait for the balance.
void grantBoxPrize(int prize);

}  // namespace zok

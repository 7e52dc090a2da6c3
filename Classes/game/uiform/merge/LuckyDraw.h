#pragma once

#include <optional>
#include <vector>

#include "core/bign.h"
#include "data/LotteryTables.h"

// The rules of the merge game's lucky box, without a screen.
namespace zok::lucky {

// The reward types of the table. Those below are wingmen.
enum RewardType { kSpeedUp = 9, kKingBox, kCoins, kNothing };

// A column of the table's weights; they get better with the draws.
using Weights = int LuckyReward::*;
// `draws` are those of its kind, with this one.
Weights weightsOfSingleDraw(int draws);
Weights weightsOfTenDraw(int draws);

// The slot for a roll from 0 to 99: the first whose weight, with those before, reaches it.
std::optional<int> randomInt_To_RewardType(int roll, Weights weights);

// Unlocks the wingman, or gives the cards when the player has it.
enum class WingmanGain { kNew, kCards, kCardsForUpgrade };
WingmanGain grantWingman(int wingman, int cards);

// --- a draw

enum class Draws { kOne, kTen };
bign getPrice(Draws draws);
// Takes the price, which then rises, and grants the prizes, all in one write. Nothing asks whether
// the player can pay.
void draw(Draws draws);

struct Prize {
    const LuckyReward* reward = nullptr;  // null when no slot was reached
    WingmanGain gain = WingmanGain::kCards;
    bign coins;
};
// Those of the last draw, for the form that shows them, once. A form that is opened without a draw
// gets one for free.
std::vector<Prize> takePrizes(Draws draws);

// The refreshes with which that form tells the merge game to show what has come to it.
constexpr const char* kDrawnSpeedUp = "drawnSpeedUp";
constexpr const char* kDrawnKingBox = "drawnKingBox";

}  // namespace zok::lucky

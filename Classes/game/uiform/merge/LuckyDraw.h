#pragma once

#include <optional>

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

}  // namespace zok::lucky

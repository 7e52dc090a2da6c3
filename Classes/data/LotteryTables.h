/*
 * Turns prize sheets into records and offers each field through a getter that takes a slot or row
 * number. The wheels share one record and one template, and differ only in the sheet they read.
 * The lucky box has a record of its own with three weights and a star type. No draw is made here;
 * the tables only supply the weights.
 */
#pragma once

#include <string>

#include "data/RDTable.h"

namespace zok {

// Columns 0 to 4 fill the members in order. A row with the numbers 50, 10 and 2 in columns 1, 3
// and 4 gives an amount of 50, a weight of 10 and type 2.
struct LotteryReward {
    LotteryReward() = default;
    explicit LotteryReward(const SheetRow& row)
        : rewardImage(row.picture(0)),
          rewardNumber(row.number(1)),
          rewardDescription(row.text(2)),
          rewardProbability(row.number(3)),
          rewardType(row.number(4)) {}

    cc::AnimationID rewardImage;
    int rewardNumber = 0;
    std::string rewardDescription;
    int rewardProbability = 0;  // the weight of the slot in a draw
    int rewardType = 0;
};

// The slots of a lucky wheel.
template <int sheet>
class LotteryTable : public RDTable<LotteryReward, sheet> {
public:
    // The base class depends on the template parameter, so at() is only found through this->.
    cc::AnimationID getRewardImage(int slot) const { return this->at(slot).rewardImage; }
    int getRewardNumber(int slot) const { return this->at(slot).rewardNumber; }
    std::string getRewardDescription(int slot) const { return this->at(slot).rewardDescription; }
    int getRewardProbability(int slot) const { return this->at(slot).rewardProbability; }
    int getRewardType(int slot) const { return this->at(slot).rewardType; }
};

// The wheel of the main menu has four variants, that after a level three.
using RDLotteryData = LotteryTable<4>;
using RDLotteryData_2 = LotteryTable<5>;
using RDLotteryData_3 = LotteryTable<6>;
using RDLotteryData_4 = LotteryTable<7>;
using RDLotteryData_5 = LotteryTable<17>;
using RDLotteryData_6 = LotteryTable<19>;
using RDLotteryData_7 = LotteryTable<20>;

// The weights are not in neighbouring columns: the first is in 3 and the others in 5 and 6,
// because column 4 holds the type, as it does for the wheels.
struct LuckyReward {
    LuckyReward() = default;
    explicit LuckyReward(const SheetRow& row)
        : rewardImage(row.picture(0)),
          rewardNumber(row.number(1)),
          rewardDescription(row.text(2)),
          rewardProbability1(row.number(3)),
          rewardProbability2(row.number(5)),
          rewardProbability3(row.number(6)),
          rewardType(row.number(4)),
          starType(row.number(7)) {}

    cc::AnimationID rewardImage;
    int rewardNumber = 0;
    std::string rewardDescription;
    int rewardProbability1 = 0, rewardProbability2 = 0, rewardProbability3 = 0;
    int rewardType = 0;
    int starType = 0;
};

// The wingmen's lucky box, with weights for three kinds of draws.
class RDLuckyBoxData : public RDTable<LuckyReward, 18> {
public:
    cc::AnimationID getRewardImage(int row) const { return at(row).rewardImage; }
    int getRewardNumber(int row) const { return at(row).rewardNumber; }
    std::string getRewardDescription(int row) const { return at(row).rewardDescription; }
    int getRewardProbability1(int row) const { return at(row).rewardProbability1; }
    int getRewardProbability2(int row) const { return at(row).rewardProbability2; }
    int getRewardProbability3(int row) const { return at(row).rewardProbability3; }
    int getRewardType(int row) const { return at(row).rewardType; }
    int getStarType(int row) const { return at(row).starType; }
};

}  // namespace zok

/*
 * Picks a wheel's prize by weight, shuffles its rows and moves the wheel frame by frame. A spin
 * gains speed until it passes the limit, then fixes its braking distance once and slows down over
 * it.
 */
#include "game/uiform/store/WheelSpin.h"

#include <algorithm>
#include <cstdlib>

namespace zok {

namespace {

constexpr float kTopSpeed = 10;

}  // namespace

// With weights 10, 20 and 30, roll 10 gives row 0 and roll 11 gives row 1.
int findWheelRow(const std::vector<LotteryReward>& prizes, int roll) {
    int sum = 0;
    for (int row = 0; row < std::min(kWheelSlots, int(prizes.size())); ++row) {
        sum += prizes[row].rewardProbability;
        if (sum >= roll) return row;
    }
    return -1;
}

std::vector<int> drawWheelOrder() {
    std::vector<int> order;
    while (order.size() < kWheelSlots) {
        const int row = std::rand() % kWheelSlots;
        if (std::find(order.begin(), order.end(), row) == order.end()) order.push_back(row);
    }
    return order;
}

int WheelSpin::getFinalAngelByLotteryRewardType(float slotAngle, float rotation) {
    // From 12 degrees the way is 360 - 12 + 730 = 1078.
    const int pastTop = int(slotAngle + float(int(rotation) % 360)) % 360;
    // Whole turns, and ten degrees that bring the slot's middle near the top in place of its edge.
    return 360 - pastTop + (pastTop < 180 ? 730 : 1090);
}

float WheelSpin::turn(float rotation) {
    speed_ += acceleration_;
    if (speed_ > kTopSpeed && !isBraking()) {
        stopDistance_ = getFinalAngelByLotteryRewardType(slotAngle_, rotation);
        // Even braking from v to rest over d takes v * v / (2 * d): about 0.05 a frame for speed
        // 10 and 1000 degrees.
        acceleration_ = -(speed_ * speed_) / (2 * float(stopDistance_));
    }
    if (isBraking()) travelled_ += speed_;
    return rotation + speed_;
}

}  // namespace zok

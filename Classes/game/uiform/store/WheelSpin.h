#pragma once

#include <vector>

#include "data/LotteryTables.h"

namespace zok {

constexpr int kWheelSlots = 14;

// The first row of a wheel's table at which the weights add up to the roll; -1 when none does.
int findWheelRow(const std::vector<LotteryReward>& prizes, int roll);
// The rows of a wheel, each once, in an order that `rand` draws.
std::vector<int> drawWheelOrder();

// One spin of a lucky wheel, in degrees and frames. It speeds up, then brakes evenly so that the
// chosen slot comes to rest under the pointer at the top.
class WheelSpin {
public:
    // What stands for a slot as the goal of a spin: the angle of its clockwise edge.
    static float getSlotAngle(int slot) { return float(2 * slot + 1) * 12.857142f; }
    // How far the wheel has to turn from where it begins to brake.
    static int getFinalAngelByLotteryRewardType(float slotAngle, float rotation);

    explicit WheelSpin(float slotAngle = 0) : slotAngle_(slotAngle) {}

    // One frame: the wheel's rotation after it.
    float turn(float rotation);
    float getSpeed() const { return speed_; }
    bool hasStopped() const { return isBraking() && travelled_ >= float(stopDistance_); }

private:
    bool isBraking() const { return stopDistance_ > 0; }

    float slotAngle_;
    float speed_ = 3.0f;
    float acceleration_ = 0.1f;
    int stopDistance_ = 0;
    float travelled_ = 0;  // since it began to brake
};

}  // namespace zok

#pragma once

#include <vector>

#include "game/uiform/store/WheelSpin.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// What the two lucky wheels share: the wheel in "or1" with its cells, the pointer "or24", the
// balances, and the round from the draw over the spin to the prize in "getitem" and the next draw.
// The prize is drawn before the spin, which only shows it.
class FormLuckyWheel : public cc::UICustomBase {
public:
    void update(float) override;

protected:
    // The template of a prize's cell, and two controls in it.
    struct Cell {
        const char* form;
        const char* element;
        const char* iconHolder;
        const char* label;
    };
    // So many claimed prizes earn a wheel's bonus.
    static constexpr int kPrizesForBonus = 10;

    // Shows the balances and the wheel, with a first draw.
    void buildWheel(const Cell& cell);
    // Spins. A spin that is earned before the last prize is claimed follows that claim.
    void theRotation();
    bool isSpinning() const { return state_ == kSpinning; }
    void showProgress(const char* label, int claimedPrizes);

    // The table for the next draw.
    virtual const std::vector<LotteryReward>& setLotteryType() const = 0;
    virtual void grant(int type, int amount) = 0;
    // "getitem" has closed, and the wheel has its next draw.
    virtual void countClaimedPrize() = 0;

private:
    enum State { kArmed, kSpinning, kShowingPrize };
    enum PointerPattern { kResting, kFast, kSlow };

    void showBalances();
    void initLotteryStatus();
    void resetLotteryStatus();
    void getPlayerGetRewardBy_probability();
    void initRewardsTypes();
    void creatRewardFormAndSetPosition(const std::vector<int>& order);
    void initRewardImage(UIBase* cell, int row);
    static void setRewardPosition(UIBase* cell, int slot);
    void turnplatePointer(PointerPattern pattern);
    void finalGetRewards();

    Cell cell_{};
    RefPtr<Node> wheel_;
    const std::vector<LotteryReward>* prizes_ = nullptr;
    // These stay when a draw reaches no row.
    int drawnRow_ = -1;
    int rewardType_ = 19;  // nothing
    int amount_ = 0;
    float chosenAngle_ = 0;

    State state_ = kArmed;
    int waitingSpins_ = 0;
    WheelSpin spin_;
    PointerPattern pattern_ = kResting;
};

}  // namespace zok

#pragma once

#include <deque>
#include <vector>

#include "game/uiform/store/WheelSpin.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// What the two lucky wheels share: the wheel in "or1" with its cells, the pointer "or24", the
// balances, and the round from the draw over the spin to the prize in "getitem" and the next draw.
// The prize is drawn before the spin and granted when that is paid for; the wheel only shows it.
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
    // So many prizes earn a wheel's bonus.
    static constexpr int kPrizesForBonus = 10;

    // Shows the balances and the wheel, with a first draw.
    void buildWheel(const Cell& cell);
    // Grants a prize, in the write that pays for the spin, and spins. A spin that is earned before
    // the last prize is claimed follows that claim.
    void theRotation();
    bool isSpinning() const { return state_ == kSpinning; }
    // Without those that have yet to be shown.
    void showProgress(const char* label, int prizes);

    // The table for the next draw.
    virtual const std::vector<LotteryReward>& setLotteryType() const = 0;
    virtual void grant(int type, int amount) = 0;
    // One more towards the bonus.
    virtual void countPrize() = 0;
    // "getitem" has closed, and the wheel has its next draw.
    virtual void showClaimedPrize() = 0;

private:
    enum State { kArmed, kSpinning, kShowingPrize };
    enum PointerPattern { kResting, kFast, kSlow };
    // A row of the table.
    struct Prize {
        int row = -1;
        int type = 19;  // nothing
        int amount = 0;
    };

    void showBalances();
    void initLotteryStatus();
    void resetLotteryStatus();
    Prize getPlayerGetRewardBy_probability() const;
    void payOut(const Prize& prize);
    void initRewardsTypes();
    void creatRewardFormAndSetPosition(const std::vector<int>& order);
    void initRewardImage(UIBase* cell, int row);
    static void setRewardPosition(UIBase* cell, int slot);
    void spin();
    void turnplatePointer(PointerPattern pattern);
    void finalGetRewards();

    Cell cell_{};
    RefPtr<Node> wheel_;
    const std::vector<LotteryReward>* prizes_ = nullptr;
    Prize prize_;
    float chosenAngle_ = 0;

    State state_ = kArmed;
    std::deque<Prize> waitingSpins_;
    WheelSpin spin_;
    PointerPattern pattern_ = kResting;
};

}  // namespace zok

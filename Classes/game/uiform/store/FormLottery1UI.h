#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "game/uiform/store/FormLuckyWheel.h"

namespace zok {

// "luckybox1": the lucky wheel after a battle, with coins and jewels. The very first one has a free
// spin, all later ones two spins for videos. Every tenth prize brings jewels on top. Leaving it
// ends the battle.
class FormLottery1UI : public cc::CreateSimpleT<FormLottery1UI, FormLuckyWheel> {
public:
    explicit FormLottery1UI(Parameters&& parameters);
    ~FormLottery1UI() override;

    // Better ones after higher levels.
    static const std::vector<LotteryReward>& getPrizes(int level);

private:
    const std::vector<LotteryReward>& setLotteryType() const override;
    void grant(int type, int amount) override;
    void countPrize() override;
    void showClaimedPrize() override;

    void registerUiControl();
    void offerFreeSpin();
    void spinForVideo();
    void showWatchCount();
    void refreshWatchCount();
    void leave();

    VideoOffer firstVideo_, secondVideo_;
    int videoSpins_ = 0;
    int bonusJewels_ = 0;  // granted, and not shown yet
    bool isLeaving_ = false;
};

}  // namespace zok

#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "game/uiform/store/FormLuckyWheel.h"

namespace zok {

// "luckybox": the lucky wheel of the menus, with flights and props. It spins for coins, for a video
// every half an hour, and for nothing after every ten prizes.
class FormLotteryUI : public cc::CreateSimpleT<FormLotteryUI, FormLuckyWheel> {
public:
    explicit FormLotteryUI(Parameters&& parameters);
    ~FormLotteryUI() override;

    // Better ones for players who have come further.
    static const std::vector<LotteryReward>& getPrizes(int topLevel);

private:
    const std::vector<LotteryReward>& setLotteryType() const override;
    void grant(int type, int amount) override;
    void countPrize() override;
    void showClaimedPrize() override;

    void registerUiControl();
    void spinForCoins();

    void showFreeLottery();
    void showWatchCount();
    void spinForFree();

    void showTime();
    void refreshTime();
    void showVideo(VideoOffer::State state);
    void playVideo();
    void spinForVideo();

    VideoOffer video_;
};

}  // namespace zok

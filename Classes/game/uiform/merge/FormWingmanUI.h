#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "game/uiform/merge/MergeParking.h"
#include "game/uiform/merge/MergeSpeedUp.h"
#include "game/uiform/merge/MergeTrack.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "wingman": the merge game. Its rules stand in MergeGame.h; this form joins them to the buttons,
// the slots and the track, and shows what videos and the forms above it have brought.
class FormWingmanUI : public cc::CreateSimpleT<FormWingmanUI, cc::UICustomBase> {
public:
    explicit FormWingmanUI(Parameters&& parameters);
    ~FormWingmanUI() override;

    void update(float) override;

private:
    // --- coming and going
    void offlineCoin();
    void initGame();
    void initUI();
    void leave();
    void leaveByBackKey();

    // --- planes
    void quickMerge();
    void quickBuy();
    void recycle();
    void pressTakeOff();
    void takeOff();
    void showTakeOff(int slot);
    void dropGift();
    void refreshGiftTime();

    // --- labels
    void updateGoldLabel();
    void updateGoldSpeedLabel();
    void refreshQuickBuyCoin();
    void refreshQuickBuyShowAirPlane();
    void refreshRuningLabel();
    void showRedPoint();
    void showCoinGain();

    // --- the speed-up, the UFO and the rewards, in FormWingmanUIRewards.cpp
    void initRewardCallBack();
    void onVideo(MovieType kind, void (*grant)(), void (FormWingmanUI::*show)());
    void onDrawn(const char* refresh, void (FormWingmanUI::*show)());
    void showReward(void (FormWingmanUI::*show)());
    void offerSpeedUp();
    void showSpeedUp();
    void showKingBox();
    void showCoinRain();
    void showBanner(const std::string& skeleton);
    void showTime();
    void refreshTime();
    void changePace();
    void showUFO();
    void refreshUfO();
    void initUFO();

    MergeParking parking_{this};
    MergeTrack track_{this};
    MergeSpeedUp speedUp_;
    VideoOffer speedUpVideo_;
    Node* quickBuyPicture_ = nullptr;
};

}  // namespace zok

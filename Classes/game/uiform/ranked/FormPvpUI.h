#pragma once

#include "game/uiform/ranked/GoldMine.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace cc {
class Spine;
}

namespace zok {

// "pvp_zhu": the lobby of ranked matches. It shows the player's tier, runs the gold mine, offers
// the supply pack after three wins in a row, and takes the fee for the next match.
class FormPvpUI : public cc::CreateSimpleT<FormPvpUI, cc::UICustomBase> {
public:
    explicit FormPvpUI(Parameters&& parameters);

private:
    void bindButtons();
    void start();
    void initUIInfo();
    void showRank();
    void showRewardTips();
    void showUpTips();

    void openMint();
    void refreshTime(float);
    void collect();
    void showFlyCoin();
    void initMint();
    void refreshMint();

    void offerSupplyPack();
    void showSupplyPack();

    // As they were when the mine was last opened.
    GoldMine mine_;
    int pendingCoins_ = 0;
    cc::Spine* mineLook_ = nullptr;  // below one of the controls
};

}  // namespace zok

#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "zhulijinbi": coins for upgrades, for a video. Where the layout has the button, half of them can
// be taken at once for nothing, and the video then earns the other half.
class FormUpgradeADUI : public cc::CreateSimpleT<FormUpgradeADUI, cc::UICustomBase> {
public:
    explicit FormUpgradeADUI(Parameters&& parameters);

    void onExit() override;

private:
    void initUIInfo();
    void refreshXBt();
    void claimFreeCoins();
    void rewardVideo();
    static void grant(int coins);

    VideoOffer video_;
    bool freeClaimed_ = false;
};

}  // namespace zok

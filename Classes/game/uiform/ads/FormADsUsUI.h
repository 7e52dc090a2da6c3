#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "ads": free coins for a video; the further the player has come, the more.
class FormADsUsUI : public cc::CreateSimpleT<FormADsUsUI, cc::UICustomBase> {
public:
    explicit FormADsUsUI(Parameters&& parameters);

private:
    void grantCoins();

    int coins_ = 0;
    VideoOffer video_;
};

}  // namespace zok

#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "adstixing": explains that a video doubles the coins of a result, and offers it. The result
// hears of the video and takes the tip away.
class FormTipsUI : public cc::CreateSimpleT<FormTipsUI, cc::UICustomBase> {
public:
    explicit FormTipsUI(Parameters&& parameters);

    // For a player who wants no video; called at most once. It pays the coins of the last result,
    // unless the result has put its own payment here.
    Task payCoins;

private:
    void takeCoins();

    VideoOffer video_;
};

}  // namespace zok

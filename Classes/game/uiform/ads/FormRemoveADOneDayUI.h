#pragma once

#include "game/uiform/common/VideoOffer.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "21quads": a day without adverts for one video, or for an interstitial when none is ready.
class FormRemoveADOneDayUI : public cc::CreateSimpleT<FormRemoveADOneDayUI, cc::UICustomBase> {
public:
    explicit FormRemoveADOneDayUI(Parameters&& parameters);

private:
    void grantDay();

    VideoOffer video_;
};

}  // namespace zok

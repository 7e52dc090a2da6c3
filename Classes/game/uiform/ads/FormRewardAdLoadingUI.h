#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "loading2": a moment of waiting, then the video that the player has asked for.
class FormRewardAdLoadingUI : public cc::CreateSimpleT<FormRewardAdLoadingUI, cc::UICustomBase> {
public:
    explicit FormRewardAdLoadingUI(Parameters&& parameters);

private:
    void startAdvert();
};

}  // namespace zok

#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "fb_reward": the jewels for the first login to the social account.
class FormFBSucessRewardUI : public cc::CreateSimpleT<FormFBSucessRewardUI, cc::UICustomBase> {
public:
    explicit FormFBSucessRewardUI(Parameters&& parameters);
};

}  // namespace zok

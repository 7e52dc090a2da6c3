#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "boss_gold": shows the boss reward that the player has just taken.
class FormGetBossRewardUI : public cc::CreateSimpleT<FormGetBossRewardUI, cc::UICustomBase> {
public:
    explicit FormGetBossRewardUI(Parameters&& parameters);

private:
    void initUIStatus();
};

}  // namespace zok

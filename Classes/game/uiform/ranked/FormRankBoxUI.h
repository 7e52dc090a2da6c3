#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pvp_reward": a reward for each tier from 1 to 6, which can be claimed once when a win has
// reached it.
class FormRankBoxUI : public cc::CreateSimpleT<FormRankBoxUI, cc::UICustomBase> {
public:
    explicit FormRankBoxUI(Parameters&& parameters);

private:
    void showBox(int tier);
    void claim(int tier);
};

}  // namespace zok

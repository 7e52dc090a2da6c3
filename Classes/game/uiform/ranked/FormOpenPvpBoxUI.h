#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

struct pvpRewardType;

// "pvp_xiang1": the chest for the player's place in a ranked match, which the result has granted.
// Its button leaves the battle.
class FormOpenPvpBoxUI : public cc::CreateSimpleT<FormOpenPvpBoxUI, cc::UICustomBase> {
public:
    explicit FormOpenPvpBoxUI(Parameters&& parameters);

private:
    void showChest();
    void showPrize(const pvpRewardType* prize, const char* holderName, const char* label);
};

}  // namespace zok

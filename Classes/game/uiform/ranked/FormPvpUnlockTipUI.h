#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pvptanban": tells a player on the level map of ranked matches, and leads to their lobby.
class FormPvpUnlockTipUI : public cc::CreateSimpleT<FormPvpUnlockTipUI, cc::UICustomBase> {
public:
    explicit FormPvpUnlockTipUI(Parameters&& parameters);
};

}  // namespace zok

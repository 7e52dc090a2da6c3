#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pvp_updown": the player's medal and stars after a ranked match. What the match has won makes an
// entrance.
class FormPvpRankUpUI : public cc::CreateSimpleT<FormPvpRankUpUI, cc::UICustomBase> {
public:
    explicit FormPvpRankUpUI(Parameters&& parameters);

private:
    void showMedal(bool won);
    void celebrate(UIBase* star);
};

}  // namespace zok

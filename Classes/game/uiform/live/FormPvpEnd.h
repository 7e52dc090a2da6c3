#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "pvp_win": a plainer end of a match, with its wave and its score.
class FormPvpEnd : public cc::CreateSimpleT<FormPvpEnd, cc::UICustomBase> {
public:
    explicit FormPvpEnd(Parameters&& parameters);

    void initUI(bool hasWon);
};

}  // namespace zok

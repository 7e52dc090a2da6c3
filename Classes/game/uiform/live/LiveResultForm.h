#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// What the results of a won and of a lost live match share.
class LiveResultForm : public cc::UICustomBase {
protected:
    // Shows what the match has brought in the stake's currency.
    void initUI(int otherStake, int fee, int total);
};

}  // namespace zok

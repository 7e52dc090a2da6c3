#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// What the two offers after a defeat in a level or against a boss share: "bt1" gives up, and what
// the battle has brought in goes into the balance, so that it can pay for the revive.
class ReviveOffer : public cc::UICustomBase {
protected:
    void initOffer(Parameters&& parameters);

    // The count decides what the next defeat of this attempt offers.
    void countRevive();
    // The offer goes, and the plane comes back with spare lives.
    void callBackData();

    int level_ = 0;
    bool isAgainstBoss_ = false;

private:
    void giveUp();

    int boss_ = 0;
};

}  // namespace zok

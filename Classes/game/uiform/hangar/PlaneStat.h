#pragma once

#include <string>

#include "player/record/PlaneUpgrade.h"

namespace zok {

// The fire level, the power or the dodge of one plane, as the hangar shows and sells it.
class PlaneStat : public PlaneUpgrade {
public:
    enum State { kMaximum, kBlocked, kAffordable, kTooDear };

    using PlaneUpgrade::PlaneUpgrade;

    // The hangar sells nothing for the last plane.
    int getCap() const;
    State getState() const;
    // "5/9" for fire, and the bonus such as "+15%" for the others.
    std::string getValueText() const;

    // Pays and raises it by one. Missing coins, jewels or network open their prompt.
    bool buy() const;

private:
    bool mayPay(Price price) const;
};

}  // namespace zok

#pragma once

#include <string>

namespace zok {

// The fire level, the power or the dodge of one plane: what it is now, what its next level costs,
// and buying that. It keeps nothing; all is read from the player's data when asked.
class PlaneStat {
public:
    enum Kind { kFire, kPower, kDodge, kKindCount };
    enum Currency { kCoins, kJewels, kDebris, kCurrencyCount };
    enum State { kMaximum, kBlocked, kAffordable, kTooDear };
    struct Price {
        int currency = -1;  // one that is no `Currency` can never be paid
        int amount = 0;
    };

    PlaneStat(Kind kind, int plane) : kind_(kind), plane_(plane) {}

    int getLevel() const;
    int getCap() const;
    // "5/9" for fire, and the bonus such as "+15%" for the others.
    std::string getValueText() const;

    State getState() const;
    // Without a currency where the price list ends early.
    Price getPrice() const;
    // Of a blocked stat: the top level that opens its next level, or -1.
    int getOpeningLevel() const;

    // Pays and raises it by one. Missing coins, jewels or network open their prompt.
    bool buy() const;

private:
    bool isOpen() const;

    Kind kind_;
    int plane_;
};

}  // namespace zok

#pragma once

namespace zok {

// How far the levels of a plane go.
constexpr int kLastFireLevel = 9, kLastPowerLevel = 10, kLastDodgeLevel = 20, kLastAdvance = 10;

// The rules of the fire, the power or the dodge of one plane: how far it goes, what its next level
// takes and who can have that. It keeps nothing; all is read from the player's data when asked.
class PlaneUpgrade {
public:
    enum Kind { kFire, kPower, kDodge, kKindCount };
    enum Currency { kCoins, kJewels, kDebris, kCurrencyCount };
    struct Price {
        int currency = -1;  // one that is no `Currency` can never be paid
        int amount = 0;
    };

    PlaneUpgrade(Kind kind, int plane) : kind_(kind), plane_(plane) {}

    // What each level adds to the player's total power.
    static int getPowerOfLevel(Kind kind);

    int getLevel() const;
    int getLastLevel() const;
    bool isComplete() const { return getLevel() >= getLastLevel(); }

    // Whether the player has come far enough for the next level.
    bool isOpen() const;
    // The top level that opens it, or -1.
    int getOpeningLevel() const;
    // Without a currency where the price list ends early.
    Price getPrice() const;
    bool isAffordable() const;
    bool canBeRaised() const { return !isComplete() && isOpen() && isAffordable(); }
    void raise() const;  // asks nothing of the above

protected:
    Kind kind_;
    int plane_;
};

// A plane advances for fragments, once its fire and its power are complete.
bool hasFullFireAndPower(int plane);
constexpr int kPowerOfAdvance = 3000;  // in the total power
bool hasAdvances(int plane);
// Whether the advances on record change its look and its damage in battle. Those of the last plane
// do, though it can get no more.
bool gainsFromAdvances(int plane);

}  // namespace zok

#pragma once

#include <array>

namespace zok {

// What the PVP shop sells until its next refresh: a row of the shop's table in each slot, two of
// them at a discount. All of it is stored in `rankedPvp()`.
class PvpOffers {
public:
    static constexpr int kSlots = 6;
    enum Discount { kFullPrice, kHalfPrice, kFourFifths };

    // The stored ones; new ones when there are none that make sense.
    PvpOffers();
    // New ones, of which none has been bought.
    void draw();

    int getRow(int slot) const { return numbers_[slot]; }
    Discount getDiscount(int slot) const;
    int getPrice(int slot) const;
    // False when it is sold, or the PVP coins are short.
    bool buy(int slot) const;

    // Until the timed refresh; below 0 when it is due.
    static int getSecondsLeft();
    void refreshByTime();

private:
    bool load();

    std::array<int, kSlots + 2> numbers_{};  // the rows, then the slots of the two discounts
};

}  // namespace zok

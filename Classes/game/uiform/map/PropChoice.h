#pragma once

#include <array>

namespace zok {

// The props that the player ticks for the next battle, and how a start comes by them: each kind is
// free once a day, then it comes out of the stock, and then it is bought.
class PropChoice {
public:
    // The kinds, in the order of the slots.
    static constexpr std::array<int, 5> kKinds{0, 1, 3, 4, 2};

    std::array<bool, 5> slotChecked{};
    std::array<int, 5> prices{};  // in coins, by slot

    // What is free today or in the stock.
    static bool costsNothing(int kind);
    bool needsBuying(int slot) const;
    // Whether the coins cover all that has to be bought.
    bool isAllCanChecked() const;

    // Selects the props for the battle, and takes or pays for them. The coins must cover them.
    void take() const;
    // What the last start took goes into the stock, once; also what it bought.
    static void addProsCount();

private:
    void takeSlot(int slot) const;
};

}  // namespace zok

#pragma once

#include <array>

namespace zok {

// Thirteen counters on which the game's economy rests are never stored as they are: each lies in
// the store with an offset that is drawn anew for every write. This is the table of the offsets,
// which is stored beside them. `SavedMasked` is a counter that takes care of all this.
//
// Slots: 0 normal boxes, 1 epic boxes, 2 PVP coins, 3 coins, 4 jewels, 6 best merge plane, 7 single
// draws, 8 ten-draws, 9 level of the gold mine, 10 rewarded videos, 11 top level, 12 debris. Slot 5
// is free.
class SaveMasks {
public:
    static constexpr int kSlots = 13;

    // The player's table.
    static SaveMasks& get();

    // Comes before every masked counter is read.
    void load();

    // 0 for a slot that does not exist.
    int offset(int slot) const;
    // Stores the table with a new offset. The counter is worthless without it: hold the store until
    // both are written.
    void redraw(int slot);

    int mask(int slot, int value) const;
    int unmask(int slot, int stored) const;

private:
    std::array<int, kSlots> confusionCoefficients_{};
};

}  // namespace zok

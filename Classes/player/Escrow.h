#pragma once

#include <array>

#include "player/record/Saved.h"
#include "zokCore/component/SingletonT.h"

namespace zok {

// What the preparation of a battle holds of the player's: props, the piece of a plane and the fee
// or stake of a match. It is stored in the write that takes it. What does not become a battle comes
// back, once: at the latest when the game starts again.
class Escrow : SavedRecord {
public:
    // Returns what the last run has left behind.
    void load();

    // The caller has taken it out of the stock, or sold it. Not for one that is free today.
    void addProp(int kind);
    // These take it from the player, too. A piece that was held before comes back.
    void takePiece(int plane);
    void takeFee(int coins, int jewels = 0);

    void returnProps();
    void returnPiece();
    void returnAll();

    // The battle begins. It charges each prop only as it is used, so the props come back.
    void spend();
    // For a progress that replaces this one.
    void forget();

private:
    Saved<std::array<int, 5>> props_{this, "escrowprops"};  // by kind
    Saved<int> piece_{this, "escrowpiece"};                 // the plane; 0 is none
    Saved<int> fee_{this, "escrowfee"};                     // coins
    Saved<int> jewels_{this, "escrowjewels"};
};

inline Escrow& escrow() {
    return the<Escrow>();
}

}  // namespace zok

#pragma once

#include <string>

#include "data/RDEndlessBoxData.h"

namespace zok {

// The rules of the four slots in which the boxes of endless runs wait. One box at a time unlocks by
// the wall clock, and one more may be queued behind it. Everything lies in the player's data and is
// stored at once.
class EndlessBoxes {
public:
    using BoxType = RDEndlessBoxData::BoxType;
    enum State { kEmpty, kWaiting, kUnlocking, kReady };
    static constexpr int kSlots = 4;
    static constexpr int kNone = -1;

    struct Slot {
        State state = kEmpty;
        BoxType type = 0;
    };
    static Slot getSlot(int slot);
    static const EndlessBox& getBox(BoxType type);
    // The slots, or `kNone`.
    static int getUnlocking() { return findSlot(kUnlocking); }
    static int getQueued();

    // Counts the stored boxes, and starts a queued one that waits behind nothing.
    static void restore();
    // Into the first empty slot; false when there is none.
    static bool place(BoxType type);
    static void put(int slot, State state, BoxType type);
    // A waiting box takes the place of the one that was queued, or starts when nothing counts.
    static void queue(int slot);
    // Takes a box out in whatever state; if it was unlocking, the queued one starts from now.
    static void takeOut(int slot);

    // --- the countdown

    // Of the unlocking box. It is over below 0.
    static int getSecondsLeft();
    // Notes when a new countdown begins, or ends one that is over. The queued box then has been
    // counting since that end.
    static void tick();
    // A video saves half an hour at most.
    static void speedUp(double secondsLeft);

    // One jewel for each quarter of an hour that has begun.
    static int getPrice(double seconds);
    static std::string getClockText(double seconds);  // "05:09:03"
    static std::string getHoursText(int minutes);     // "1.5", "3"

private:
    static int findSlot(State state);
    static void startQueued(double startTime);
};

}  // namespace zok

/*
 * Reads and writes the slots straight in the player's record, with no copy of its own: getSlot()
 * parses the text at each call, and put() is where a slot's state changes. The countdown is a
 * stored start time and not a running timer, so time away from the game counts too. tick() has to
 * be called again and again, since it notes the start and turns a finished box into a ready one.
 */
#include "game/uiform/modes/EndlessBoxes.h"

#include <algorithm>
#include <cmath>

#include "core/Tools.h"
#include "engine/base/Clock.h"
#include "engine/service/KeyValueStore.h"
#include "player/GameData.h"
#include "zokCore/component/Tools.h"

namespace zok {

namespace {

// As the start of a countdown: the next tick takes the time.
constexpr double kNotStarted = 0;

double getUnlockSeconds(int slot) {
    return 60.0 * EndlessBoxes::getBox(EndlessBoxes::getSlot(slot).type).unlockMinutes;
}

}  // namespace

EndlessBoxes::Slot EndlessBoxes::getSlot(int slot) {
    // An index out of range, `kNone` among them, reads as an empty slot, so callers may pass on a
    // search result unchecked. Each slot takes four characters: slot 2 begins at 8, with its state
    // there and its type at 10.
    if (slot < 0 || slot >= kSlots) return {};
    // The record sees to the shape "0-0|0-0|0-0|0-0".
    const char* text = &player().getBoxStatus()[4 * size_t(slot)];
    return {State(text[0] - '0'), text[2] - '0'};
}

const EndlessBox& EndlessBoxes::getBox(BoxType type) {
    return the<RDEndlessBoxData>().boxes.at(type);
}

int EndlessBoxes::findSlot(State state) {
    for (int slot = 0; slot < kSlots; ++slot) {
        if (getSlot(slot).state == state) return slot;
    }
    return kNone;
}

// The stored id counts only while its slot still waits; a stale one reads as `kNone`.
int EndlessBoxes::getQueued() {
    const int slot = player().inLineBoxId();
    return getSlot(slot).state == kWaiting ? slot : kNone;
}

void EndlessBoxes::restore() {
    player().resetBoxCount();
    for (int slot = 0; slot < kSlots; ++slot) {
        if (getSlot(slot).state != kEmpty) player().setBoxCount(1);
    }
    const KeyValueStore::Hold together;
    player().setInLineBoxId(getQueued());
    if (getUnlocking() == kNone) startQueued(kNotStarted);
}

bool EndlessBoxes::place(BoxType type) {
    const int slot = findSlot(kEmpty);
    if (slot != kNone) put(slot, kWaiting, type);
    return slot != kNone;
}

// The count changes by the difference of old and new state: 1 when an empty slot fills, -1 when it
// empties, otherwise 0. It must come before the write, which replaces the old state.
void EndlessBoxes::put(int slot, State state, BoxType type) {
    const KeyValueStore::Hold together;
    player().setBoxCount(int(state != kEmpty) - int(getSlot(slot).state != kEmpty));
    player().setOpenedBoxIds(slot, state, type);
    if (state != kWaiting && slot == player().inLineBoxId()) player().setInLineBoxId(kNone);
}

void EndlessBoxes::queue(int slot) {
    if (getSlot(slot).state != kWaiting) return;
    const KeyValueStore::Hold together;
    player().setInLineBoxId(slot);
    if (getUnlocking() == kNone) startQueued(kNotStarted);
}

void EndlessBoxes::takeOut(int slot) {
    const KeyValueStore::Hold together;
    // Read before put() empties the slot and the state is lost.
    const bool wasUnlocking = getSlot(slot).state == kUnlocking;
    put(slot, kEmpty, 0);
    if (wasUnlocking) startQueued(kNotStarted);
}

// Without a queued box the start time goes back to `kNotStarted`, so that the next countdown does
// not inherit an old one.
void EndlessBoxes::startQueued(double startTime) {
    const int slot = getQueued();
    player().setOpenBoxTime(slot == kNone ? kNotStarted : startTime);
    if (slot != kNone) put(slot, kUnlocking, getSlot(slot).type);
}

// --- the countdown

int EndlessBoxes::getSecondsLeft() {
    const bool counts = player().openBoxTime() != kNotStarted;
    const double passed = counts ? player().openBoxTime.passed() : 0;
    // The cast cuts towards zero, so the result turns negative only a full second after the end:
    // -0.5 gives 0, -1 gives -1. The lower bound keeps a long absence within an integer.
    return int(std::max(getUnlockSeconds(getUnlocking()) - passed, -1.0));
}

void EndlessBoxes::tick() {
    const int slot = getUnlocking();
    if (slot == kNone) return;
    if (player().openBoxTime() == kNotStarted) {
        return player().setOpenBoxTime(double(engine::Clock::seconds()));
    }
    if (getSecondsLeft() >= 0) return;

    const KeyValueStore::Hold together;
    put(slot, kReady, getSlot(slot).type);
    // The next box starts where this one ended, not now. A 60 minute box started at 1000 ends at
    // 4600; if this runs at 5600, the next has 1000 seconds behind it already. Each tick ends one
    // box at most.
    startQueued(player().openBoxTime() + getUnlockSeconds(slot));
}

void EndlessBoxes::speedUp(double secondsLeft) {
    constexpr double kMostSeconds = 1800;
    const double start = player().openBoxTime();
    // Moving the start back makes more time count as passed. With 600 seconds left it moves by
    // 600, with 4000 by 1800.
    if (start != kNotStarted) player().setOpenBoxTime(start - std::min(secondsLeft, kMostSeconds));
}

int EndlessBoxes::getPrice(double seconds) {
    // 900 seconds cost 1, 901 cost 2, and 0 or less costs nothing.
    return int(std::ceil(std::max(seconds, 0.0) / 60 / 15));
}

std::string EndlessBoxes::getClockText(double seconds) {
    return Tools::toTimeHMS(int(std::max(seconds, 0.0)), kWithHours);
}

std::string EndlessBoxes::getHoursText(int minutes) {
    return cc::Tools::string_format("%g", minutes / 60.0);
}

}  // namespace zok

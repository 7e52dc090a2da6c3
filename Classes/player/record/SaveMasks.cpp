/*
 * Keeps the offsets in memory and in the store, and applies them to masked counters. `redraw`
 * replaces one offset and writes the whole table, so the counter of that slot must be masked and
 * written afterwards.
 */
#include "player/record/SaveMasks.h"

#include <cstdlib>

#include "player/record/Saved.h"
#include "zokCore/component/SingletonT.h"

namespace zok {
namespace {

constexpr const char* kKey = "confusioncoefficient";

}  // namespace

SaveMasks& SaveMasks::get() {
    return the<SaveMasks>();
}

void SaveMasks::load() {
    // Cleared first, so that numbers absent from the store become 0.
    confusionCoefficients_ = {};
    readSaved(kKey, confusionCoefficients_);
}

int SaveMasks::offset(int slot) const {
    return slot >= 0 && slot < kSlots ? confusionCoefficients_[slot] : 0;
}

void SaveMasks::redraw(int slot) {
    if (slot < 0 || slot >= kSlots) return;
    // Gives 1000 to 10999, so a drawn offset is never 0.
    const int size = std::rand() % 10000 + 1000;
    confusionCoefficients_[slot] = std::rand() % 2 == 0 ? size : -size;
    writeSaved(kKey, confusionCoefficients_);
}

// Unsigned, because the stored number may wrap around.
int SaveMasks::mask(int slot, int value) const {
    return static_cast<int>(static_cast<unsigned>(value) + static_cast<unsigned>(offset(slot)));
}

int SaveMasks::unmask(int slot, int stored) const {
    return static_cast<int>(static_cast<unsigned>(stored) - static_cast<unsigned>(offset(slot)));
}

}  // namespace zok

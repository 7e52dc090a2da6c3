/*
 * Turns the end of a range in a source into a number, so that a table can name one of the game's
 * counts instead of repeating it.
 */
#include "tools/assetc/base/Counts.h"

#include "core/Constants.h"
#include "tools/assetc/base/Table.h"

namespace assetc {

namespace {

constexpr struct {
    const char* word;
    int count;
} kCounts[] = {
    {"planes", zok::kPlaneCount},        {"wingmen", zok::kWingmanCount},
    {"tiers", zok::kTierCount},          {"promotions", zok::kTierCount - 1},
    {"merge-levels", zok::kMergeLevels},
};

}  // namespace

bool readLast(const std::string& text, int first, int& last) {
    for (const auto& each : kCounts) {
        if (text != each.word) continue;
        // The end is included: a count of 5 from 1 ends at 5, from 0 at 4.
        last = first + each.count - 1;
        return true;
    }
    return readNumber(text, last);
}

}  // namespace assetc

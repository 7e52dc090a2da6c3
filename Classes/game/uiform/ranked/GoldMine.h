#pragma once

#include <cstdint>

namespace zok {

// The figures of the lobby's gold mine at one level; 0 is a mine that has not been built. It makes
// as many coins as its level in each period, until it is full.
struct GoldMine {
    static constexpr int kPeriodSeconds = 8;
    static constexpr int kPeriodsUntilFull = 425;
    static constexpr int kFullSeconds = kPeriodSeconds * kPeriodsUntilFull;

    int level = 0;

    int getCapacity() const { return kPeriodsUntilFull * level; }
    // What the upgrade tells of its pace.
    int getProduction() const { return 12 * level; }
    // In PVP coins, of reaching this level.
    int getPrice() const { return 6 * level * level; }
    GoldMine getNext() const { return {level + 1}; }
    // Since the last collection; a clock that was set back gives none.
    int getCoinsAfter(int64_t seconds) const;

    // Its look after so many upgrades, 0 to 5.
    static int getStage(int upgrades);
};

}  // namespace zok

/*
 * Works out what a gold mine has made since the last collection, and which look it has.
 */
#include "game/uiform/ranked/GoldMine.h"

#include <algorithm>

namespace zok {

int GoldMine::getCoinsAfter(int64_t seconds) const {
    // Only whole periods count: at level 3, 20 seconds hold 2 periods of 8 and give 6 coins.
    return level * (int(std::clamp<int64_t>(seconds, 0, kFullSeconds)) / kPeriodSeconds);
}

int GoldMine::getStage(int upgrades) {
    constexpr int kLastStage = 5;
    // Three upgrades to a stage: 1 to 3 give 1, 4 to 6 give 2, and from 13 on it stays at 5.
    return upgrades <= 0 ? 0 : std::min((upgrades - 1) / 3 + 1, kLastStage);
}

}  // namespace zok

/*
 * Counts props by kind until giveBack hands them to the stock and forgets the start.
 */
#include "player/TakenProps.h"

#include <utility>

#include "engine/base/Lists.h"
#include "player/record/PropRecord.h"

namespace zok {

void TakenProps::add(int kind) {
    if (engine::hasIndex(counts_, kind)) ++counts_[kind];
}

bool TakenProps::giveBack(PropRecord& stock) {
    for (int kind = 0; kind < static_cast<int>(counts_.size()); ++kind) {
        // The exchange empties the count while reading it, so a second call returns nothing.
        if (counts_[kind] > 0) stock.setPropCount(kind, std::exchange(counts_[kind], 0));
    }
    return std::exchange(started_, false);
}

}  // namespace zok

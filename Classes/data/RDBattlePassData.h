/*
 * Reads the levels of the battle pass, each with a kill target and two rewards that may link to
 * goods.
 */
#pragma once

#include <vector>

#include "data/RDTable.h"

namespace zok {

struct BattlePassLevel {
    BattlePassLevel() = default;
    explicit BattlePassLevel(const SheetRow& row)
        : firstValue(row.number(0)),
          targetNum(row.number(1)),
          reward1Picture(row.pair(2)),
          reward2Picture(row.pair(3)),
          reward1Amount(row.number(4)),
          reward2Amount(row.number(5)) {
        // A value2 of 1 marks the first reward, any other value the second. A later link for the
        // same reward replaces the earlier one.
        for (const SheetRow::Link& link : row.linksTo(kGoodsSheet)) {
            (link.value2 == 1 ? reward1Goods : reward2Goods) = link.row;
        }
    }

    int firstValue = 0;
    int targetNum = 0;  // kills that pass the level
    std::vector<int> reward1Picture, reward2Picture;
    int reward1Amount = 0, reward2Amount = 0;
    int reward1Goods = -1, reward2Goods = -1;  // -1 grants nothing
};

// The levels of the battle pass, from 0.
class RDBattlePassData : public RDTable<BattlePassLevel, 47> {
public:
    using Data = BattlePassLevel;
};

}  // namespace zok

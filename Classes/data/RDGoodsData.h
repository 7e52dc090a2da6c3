#pragma once

#include <string>
#include <vector>

#include "data/RDTable.h"

namespace zok {

// How lists of rewards show a thing. Copied into every list; without its number.
struct GoodsRecord {
    GoodsRecord() = default;
    explicit GoodsRecord(const SheetRow& row)
        : iconAniId(row.pair(0)),
          extraIds(row.pair(1)),
          name(row.text(2)),
          description(row.text(3)) {}

    std::vector<int> iconAniId;  // animation and action; any other count is no icon
    std::vector<int> extraIds;
    std::string name;
    std::string description;
};

// Everything that can be won or bought; 3 are jewels and 9 coins.
class RDGoodsData : public RDTable<GoodsRecord, kGoodsSheet> {
public:
    using GoodsData = GoodsRecord;

    // The empty record for a number that is no goods.
    const GoodsData& getGoodsDataById(int goods) const { return at(goods); }
    // What a cell (goods sheet, goods) names; a cell that points elsewhere names nothing.
    const GoodsData& getGoodsDataByCell(const std::vector<int>& cell) const {
        return at(cell.size() == 2 && cell[0] == kGoodsSheet ? cell[1] : -1);
    }
};

}  // namespace zok

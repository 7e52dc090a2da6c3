#pragma once

#include <string>
#include <vector>

#include "data/RDTable.h"

namespace zok {

// The goods that code knows by their numbers, which are their rows in the table.
enum GoodsNumber : int {
    kFragmentGoods = 0,  // for planes: the first of three kinds
    kJewelGoods = 3,
    kFireGoods = 4,
    kShieldGoods = 5,
    kLifeGoods = 6,
    kFullFireGoods = 7,
    kBombGoods = 8,
    kCoinGoods = 9,
    kNormalBoxGoods = 11,
    kEpicBoxGoods = 12,
    kEmojiGoods = 25,  // the next locked one. What has a higher number is only shown, never granted
    kWingmanFragmentGoods = 26,
    kDebrisGoods = 37,
};
// A ticket is for one battle with its plane, from 1 to 12.
constexpr int ticketGoods(int plane) {
    return 12 + plane;
}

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

// Everything that can be won or bought.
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

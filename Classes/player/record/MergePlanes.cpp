/*
 * Loads the planes of the merge game from a table and hands them out by level. `load` skips the
 * first row and turns at most `kMergeLevels` rows into planes, and `operator[]` shifts the level,
 * counted from 1, to an index from 0.
 */
#include "player/record/MergePlanes.h"

#include "core/Constants.h"
#include "core/Csv.h"
#include "engine/base/Log.h"
#include "zokCore/component/Tools.h"

namespace zok {
namespace {

MergePlane toPlane(const Row& row) {
    const auto text = [&row](unsigned column) {
        // A row that is too short reads as 0 in its missing columns.
        return column < row.size() ? row[column] : std::string("0");
    };
    const auto number = [&text](unsigned column) { return cc::Tools::toInt(text(column)); };

    MergePlane plane;
    plane.priceGrowth = number(0);
    plane.price = text(1);
    plane.income = text(3);
    plane.sellPrice = text(5);
    plane.speed = number(6);
    plane.greenGift = number(7);
    plane.shop = number(8);
    plane.quickBuy = number(9);
    plane.video = number(10);
    plane.bonus = text(11);
    plane.yellowGift = number(12);
    return plane;
}

}  // namespace

void MergePlanes::load() {
    const Csv table("car.csv");
    planes_.clear();
    for (unsigned row = 1; row < table.size() && planes_.size() < kMergeLevels; ++row) {
        planes_.push_back(toPlane(table[row]));
    }
    if (planes_.size() < kMergeLevels) {
        engine::log("car.csv has only %zu levels. %s", planes_.size(), table.error().c_str());
    }
}

const MergePlane& MergePlanes::operator[](int level) const {
    // Static, so the returned reference stays valid. One to a loaded plane lasts only until the
    // next `load` clears the vector.
    static const MergePlane kNone;
    return level >= 1 && level <= static_cast<int>(planes_.size()) ? planes_[level - 1] : kNone;
}

}  // namespace zok

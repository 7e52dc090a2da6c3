/*
 * Holds two tables that do not refer to each other: the wingmen with their prices, and the planes
 * of the merge game. Both give single fields by row number. The plane table also gives a field of
 * all planes as one list; these lists share the order of the records, so the same index means the
 * same plane in each of them.
 */
#pragma once

#include <string>
#include <vector>

#include "data/RDTable.h"

namespace zok {

struct WingmanData {
    WingmanData() = default;
    // Columns 3 and 4 hold lists, one entry for a level, and are read side by side: entry i of the
    // counts belongs to entry i of the costs.
    explicit WingmanData(const SheetRow& row)
        : groupId(row.number(0)),
          name(row.text(1)),
          unlockCost(row.number(2)),
          upgradeCounts(row.numbers(3)),
          upgradeCosts(row.numbers(4)) {}

    int groupId = 0;  // the emitter group of level 1; the others follow it
    std::string name;
    int unlockCost = 0;
    // The single 0 is for a record made without a row, which thus has one entry that costs
    // nothing. A record from a row takes its lists from the sheet instead and does not add to
    // these.
    std::vector<int> upgradeCounts{0}, upgradeCosts{0};  // pieces and coins for each level
};

// The wingmen by their numbers.
class RDWingmanIDData : public RDTable<WingmanData, 15> {
public:
    int getGroupID(int wingman) const { return at(wingman).groupId; }
    std::string getWingmanName(int wingman) const { return at(wingman).name; }
    int getUnlockCost(int wingman) const { return at(wingman).unlockCost; }
    std::vector<int> getUpgradeCount(int wingman) const { return at(wingman).upgradeCounts; }
    std::vector<int> getUpgradeCost(int wingman) const { return at(wingman).upgradeCosts; }
};

struct ZhuanQ {
    ZhuanQ() = default;
    // The second picture stands in column 4, behind the speed and the income.
    explicit ZhuanQ(const SheetRow& row)
        : name(row.text(0)),
          img(row.picture(1)),
          img1(row.picture(4)),
          speed(row.number(2)),
          income(row.number(3)) {}

    std::string name;
    cc::AnimationID img, img1;
    int speed = 0;
    int income = 0;
};

// The planes of the merge game; plane 0 has level 1.
class RDZhuanQData : public RDTable<ZhuanQ, 16> {
public:
    // Planes count from 0 and levels from 1, so a caller that has a level subtracts 1: level 5 is
    // plane 4.
    std::string getName(int plane) const { return at(plane).name; }
    cc::AnimationID getImg(int plane) const { return at(plane).img; }
    cc::AnimationID getImg1(int plane) const { return at(plane).img1; }
    int getSpeed(int plane) const { return at(plane).speed; }
    int getIncome(int plane) const { return at(plane).income; }

    std::vector<std::string> getAllName() const { return all(&ZhuanQ::name); }
    std::vector<cc::AnimationID> getAllImg() const { return all(&ZhuanQ::img); }
    std::vector<cc::AnimationID> getAllImg1() const { return all(&ZhuanQ::img1); }
    std::vector<int> getAllSpeed() const { return all(&ZhuanQ::speed); }
    std::vector<int> getAllIncome() const { return all(&ZhuanQ::income); }

private:
    // Takes a pointer to a member, so one loop serves strings, pictures and numbers; `Value`
    // follows from the field that is passed.
    template <class Value>
    std::vector<Value> all(Value ZhuanQ::*field) const {
        std::vector<Value> values;
        // Keeps the order of the records and skips none, so that index i is plane i. A table
        // without records gives an empty list.
        for (const ZhuanQ& plane : records()) values.push_back(plane.*field);
        return values;
    }
};

}  // namespace zok

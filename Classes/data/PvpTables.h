#pragma once

#include <vector>

#include "data/RDTable.h"

namespace zok {

struct PvpLevel {
    PvpLevel() = default;
    explicit PvpLevel(const SheetRow& row) : waveIds(row.numbers(0)) {}

    std::vector<int> waveIds{0};
};

// The waves of ranked battles, stage by stage.
template <int sheet>
class PvpWaves : public RDTable<PvpLevel, sheet> {
public:
    std::vector<int> getNormalWaveID(int stage) const { return this->at(stage).waveIds; }
};

using RDPvp11Data = PvpWaves<31>;  // for rank 0
using RDPvpData = PvpWaves<22>;    // for ranks 1 and 2
using RDPvp1Data = PvpWaves<29>;   // from rank 3 on

// The prizes of a chest: one row of each of the three prize tables.
struct pvpBoxProp {
    pvpBoxProp() = default;
    explicit pvpBoxProp(const SheetRow& row)
        : prop1stRow(row.target(0)), prop2ndRow(row.target(1)), prop3thRow(row.target(2)) {}

    int prop1stRow = -1, prop2ndRow = -1, prop3thRow = -1;
};

// A table whose records are fetched one by one; null for a row that is not there.
template <class Record, int sheet>
class PvpTable : public RDTable<Record, sheet> {
public:
    const Record* getImapctByIndex(int row) const { return this->find(row); }
};

using RDPvpBoxUpData = PvpTable<pvpBoxProp, 27>;    // chests from rank 3 on
using RDPvpBoxDownData = PvpTable<pvpBoxProp, 28>;  // and those below

// The candidates for one prize of a chest are rows of the table of rewards.
struct rewardProp1st {
    rewardProp1st() = default;
    explicit rewardProp1st(const SheetRow& row) : rewardTypeRow(row.target(0)) {}

    int rewardTypeRow = -1;
};

struct rewardProp2nd {
    rewardProp2nd() = default;
    explicit rewardProp2nd(const SheetRow& row)
        : rewardTypeRow1(row.target(0)),
          rewardTypeRow2(row.target(1)),
          rewardTypeRow3(row.target(2)),
          rewardTypeRow4(row.target(3)) {}

    int rewardTypeRow1 = -1, rewardTypeRow2 = -1, rewardTypeRow3 = -1, rewardTypeRow4 = -1;
};

struct rewardProp3th {
    rewardProp3th() = default;
    explicit rewardProp3th(const SheetRow& row)
        : rewardTypeRow1(row.target(0)),
          rewardTypeRow2(row.target(1)),
          rewardTypeRow3(row.target(2)) {}

    int rewardTypeRow1 = -1, rewardTypeRow2 = -1, rewardTypeRow3 = -1;
};

using RDPvpProp1stData = PvpTable<rewardProp1st, 24>;
using RDPvpProp2ndData = PvpTable<rewardProp2nd, 25>;
using RDPvpProp3thData = PvpTable<rewardProp3th, 26>;

struct pvpRewardType {
    pvpRewardType() = default;
    explicit pvpRewardType(const SheetRow& row)
        : typePicture(row.picture(0)),
          typeAmount(row.number(1)),
          typeProbability(row.number(2)),
          rewardKind(row.number(3)) {}

    cc::AnimationID typePicture;
    int typeAmount = 0;
    int typeProbability = 0;  // per cent, where there are several candidates
    int rewardKind = 0;
};

using RDPvpRewardTypeData = PvpTable<pvpRewardType, 23>;

struct pvpShopItem {
    pvpShopItem() = default;
    explicit pvpShopItem(const SheetRow& row)
        : itemPicture(row.picture(0)), itemPrice(row.number(1)) {}

    cc::AnimationID itemPicture;
    int itemPrice = 0;  // before any discount
};

class RDPvpShopData : public RDTable<pvpShopItem, 30> {
public:
    const pvpShopItem* getDataByIndex(int row) const { return find(row); }
};

}  // namespace zok

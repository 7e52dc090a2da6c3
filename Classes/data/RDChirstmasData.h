/*
 * Reads the offers of the Christmas season, one record a row, and gives out their fields by row
 * number.
 */
#pragma once

#include "data/RDTable.h"

namespace zok {

struct ChirstmasData {
    ChirstmasData() = default;
    // Columns 0 to 3 fill the members in order, so a change of the sheet's columns must be matched
    // here.
    explicit ChirstmasData(const SheetRow& row)
        : propType(row.number(0)),
          propImage(row.picture(1)),
          bellNum(row.number(2)),
          propRate(row.number(3)) {}

    int propType = 0;
    cc::AnimationID propImage;
    int bellNum = 0;
    int propRate = 0;
};

// What bells buy in the Christmas season.
class RDChirstmasData : public RDTable<ChirstmasData, 35> {
public:
    int getPropType(int row) const { return at(row).propType; }
    cc::AnimationID getPropImage(int row) const { return at(row).propImage; }
    int getBellNum(int row) const { return at(row).bellNum; }
    int getPropRate(int row) const { return at(row).propRate; }
};

}  // namespace zok

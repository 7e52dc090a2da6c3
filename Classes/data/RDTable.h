#pragma once

#include <vector>

#include "data/RDDelegate.h"
#include "data/SheetRow.h"

namespace zok {

// A design table: one record for each row of its sheet, numbered from 0 as the rows are.
//
// A record type is made from a `SheetRow`, and without one it is the empty record.
template <class Record, int sheet>
class RDTable : public RDDelegate {
public:
    bool init() override {
        const int rows = the<cc::EditorDataManager>().getDataCountByType(sheet);
        records_.clear();
        for (int row = 0; row < rows; ++row) records_.emplace_back(SheetRow(sheet, row));
        return true;
    }

    int count() const { return static_cast<int>(records_.size()); }
    const std::vector<Record>& records() const { return records_; }

    // Null for a row that is not there.
    const Record* find(int row) const {
        return row >= 0 && row < count() ? &records_[row] : nullptr;
    }
    // The empty record for a row that is not there.
    const Record& at(int row) const {
        static const Record kNone{};
        const Record* found = find(row);
        return found ? *found : kNone;
    }

protected:
    std::vector<Record> records_;
};

}  // namespace zok

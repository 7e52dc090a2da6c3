#pragma once

#include "engine/service/StoreCopy.h"
#include "engine/service/StoreTable.h"

namespace engine {

// What lies beneath the key-value store: a table, and a copy that follows each of its flushes.
// Whichever of the two is damaged, missing or behind is made anew from the other.
class StoreFile {
public:
    // When the table cannot be opened, as on a full disk, the values are those of the copy. Each
    // `write` tries again.
    explicit StoreFile(const std::string& path);

    const StoredValues& getValues() const { return state_.values; }

    // All of the changes or, when it returns false, none.
    bool write(const StoredValues& changes);
    // Brings both files into their shortest form, and onto the disk. Costly.
    void settle();

private:
    bool reopenTable();
    // `found` is what the table has turned out to hold.
    void bringTableUpToDate(StoreTable::Outcome opened, const StoreState& found);
    void renewTable();
    void fillTable();

    StoreTable table_;
    StoreCopy copy_;
    StoreState state_;
    uint32_t checksum_ = 0;
    int64_t settledFlushes_ = -1;
    bool copyIsWhole_ = false;
    bool tableIsForeign_ = false;  // holds progress that this run does not know
};

}  // namespace engine

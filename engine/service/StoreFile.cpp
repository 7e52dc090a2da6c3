/*
 * Keeps one set of values in memory and in two files: a table, which decides whether a write
 * counts, and a copy that follows it. The flush count tells which file is ahead. At the start the
 * higher count wins, a tie goes to the table, and the other file is brought up from the winner. A
 * later write goes to the table first, then to memory, then to the copy, so memory does not run
 * ahead of the table.
 */
#include "engine/service/StoreFile.h"

#include "engine/base/Log.h"
#include "engine/base/LogFile.h"

namespace engine {

using Outcome = StoreTable::Outcome;

StoreFile::StoreFile(const std::string& path) : table_(path), copy_(path + ".copy") {
    StoreState found;
    const Outcome opened = table_.open(found);
    std::optional<StoreState> copied = copy_.read();
    if (copied && copied->flushes > found.flushes) {
        deviceLog(LogPriority::Error, kPlayerTag, "the progress is taken from the copy of %s",
                  path.c_str());
        state_ = std::move(*copied);
    } else {
        state_ = found;
    }
    checksum_ = checksumOf(state_.values);

    if (opened == Outcome::Unavailable) {
        // Writing over progress that could not be read would lose it.
        deviceLog(LogPriority::Error, kPlayerTag,
                  "cannot open %s, nothing will be stored until that succeeds", path.c_str());
    } else {
        bringTableUpToDate(opened, found);
    }
    settle();
}

bool StoreFile::write(const StoredValues& changes) {
    if (!table_.isOpen() && !reopenTable()) return false;
    // The sum wraps at 32 bits, so taking a part away undoes its adding exactly. If the sum is 20
    // and a value's part goes from 7 to 9, it becomes 22. A null adds 0, so a removal only
    // subtracts.
    uint32_t checksum = checksum_;
    for (const auto& [key, value] : changes) {
        const auto old = state_.values.find(key);
        if (old != state_.values.end()) checksum -= checksumOf(key, old->second);
        checksum += checksumOf(key, value);
    }
    Outcome written = table_.write(changes, state_.flushes + 1, checksum);
    // The new table is filled with the state before these changes, so count and checksum still fit
    // the second try.
    if (written == Outcome::Damaged) {
        renewTable();
        written = table_.write(changes, state_.flushes + 1, checksum);
    }
    if (written != Outcome::Done) return false;

    checksum_ = checksum;
    ++state_.flushes;
    for (const auto& [key, value] : changes) {
        value.isNull() ? void(state_.values.erase(key)) : void(state_.values[key] = value);
    }
    // Only a whole copy can be appended to; otherwise it is written in full. A failure here does
    // not fail the write, which the table already holds.
    copyIsWhole_ = (copyIsWhole_ && copy_.append(changes, state_.flushes)) ||
                   copy_.replaceWith(state_.values, state_.flushes);
    return true;
}

void StoreFile::settle() {
    // The mark begins at -1, so the constructor's call goes through even at a count of 0.
    if (!table_.isOpen() || settledFlushes_ == state_.flushes) return;
    settledFlushes_ = state_.flushes;
    table_.foldLog();
    copyIsWhole_ = copy_.replaceWith(state_.values, state_.flushes);
}

// The disk may have been full, and has room by now.
bool StoreFile::reopenTable() {
    if (tableIsForeign_) return false;
    StoreState found;
    const Outcome opened = table_.open(found);
    if (opened == Outcome::Unavailable) return false;

    // With 12 flushes in this run, a table with 15 is foreign, and so is one with 12 and another
    // checksum. One with 10 is merely behind and is renewed.
    tableIsForeign_ = found.flushes > state_.flushes ||
                      (found.flushes == state_.flushes && checksumOf(found.values) != checksum_);
    if (tableIsForeign_) {
        deviceLog(LogPriority::Error, kPlayerTag,
                  "the file holds other progress than this run, which will not be stored");
        table_.close();
        return false;
    }
    bringTableUpToDate(opened, found);
    return table_.isOpen();
}

void StoreFile::bringTableUpToDate(Outcome opened, const StoreState& found) {
    if (opened == Outcome::Damaged) {
        renewTable();
    } else if (found.flushes < state_.flushes) {
        // Filling replaces and adds rows but removes none, so a table with older values would keep
        // keys that are gone by now. It is therefore set aside first.
        found.values.empty() ? fillTable() : renewTable();
    }
}

void StoreFile::renewTable() {
    table_.setAside();
    StoreState empty;
    if (table_.open(empty) == Outcome::Done) fillTable();
}

void StoreFile::fillTable() {
    // Later changes alone would look like the whole progress.
    if (table_.write(state_.values, state_.flushes, checksum_) != Outcome::Done) table_.close();
}

}  // namespace engine

#include "engine/service/StoreFile.h"

#include "engine/base/Log.h"
#include "engine/base/LogFile.h"

namespace engine {

using Outcome = StoreTable::Outcome;

StoreFile::StoreFile(const std::string& path) : table_(path), copy_(path + ".copy") {
    const Outcome opened = table_.open(state_);
    std::optional<StoreState> copied = copy_.read();
    const bool copyIsAhead = copied && copied->flushes > state_.flushes;
    if (copyIsAhead) {
        deviceLog(LogPriority::Error, kPlayerTag, "the progress is taken from the copy of %s",
                  path.c_str());
        state_ = std::move(*copied);
    }
    checksum_ = checksumOf(state_.values);

    if (opened == Outcome::Unavailable) {
        // Writing over progress that could not be read would lose it.
        deviceLog(LogPriority::Error, kPlayerTag, "cannot open %s, nothing will be stored",
                  path.c_str());
    } else if (opened == Outcome::Damaged || copyIsAhead) {
        renewTable();
    }
    settle();
}

bool StoreFile::write(const StoredValues& changes) {
    uint32_t checksum = checksum_;
    for (const auto& [key, value] : changes) {
        const auto old = state_.values.find(key);
        if (old != state_.values.end()) checksum -= checksumOf(key, old->second);
        checksum += checksumOf(key, value);
    }
    Outcome written = table_.write(changes, state_.flushes + 1, checksum);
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
    copyIsWhole_ = (copyIsWhole_ && copy_.append(changes, state_.flushes)) ||
                   copy_.replaceWith(state_.values, state_.flushes);
    return true;
}

void StoreFile::settle() {
    if (!table_.isOpen() || settledFlushes_ == state_.flushes) return;
    settledFlushes_ = state_.flushes;
    table_.foldLog();
    copyIsWhole_ = copy_.replaceWith(state_.values, state_.flushes);
}

void StoreFile::renewTable() {
    table_.setAside();
    StoreState empty;
    if (table_.open(empty) != Outcome::Done) return;
    // Later changes alone would look like the whole progress.
    if (table_.write(state_.values, state_.flushes, checksum_) != Outcome::Done) table_.close();
}

}  // namespace engine

#pragma once

#include <optional>

#include "engine/service/StoreState.h"

namespace engine {

// The second file of the key-value store, which shares no byte and no library with the first: a
// record with all values, and behind it one with the changes of each later flush. Every record has
// its checksum.
class StoreCopy {
public:
    explicit StoreCopy(std::string path) : path_(std::move(path)) {}

    // Up to the first record that is damaged or cut short; nothing when there is no sound one.
    std::optional<StoreState> read() const;

    // Safe from a kill and from a loss of power.
    bool replaceWith(const StoredValues& values, int64_t flushes) const;
    // After a failure nothing behind it can be read, up to the next `replaceWith`.
    bool append(const StoredValues& changes, int64_t flushes) const;

private:
    const std::string path_;
};

// Of one key with its value; 0 for null. That of several is the sum of theirs.
uint32_t checksumOf(const std::string& key, const Value& value);
uint32_t checksumOf(const StoredValues& values);

}  // namespace engine

/*
 * Keeps the stored values in one file as a chain of records. The first, written by `replaceWith`,
 * holds all values; each one that `append` adds holds the changes of one flush. A record is a
 * checksum, a length and the content: the number of the flush, then entries of key, kind and
 * value. `read` plays them back in order and stops at the first that is damaged or out of
 * sequence, so a torn end leaves the records before it usable.
 */
#include "engine/service/StoreCopy.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstring>
#include <string_view>

#include "engine/base/Checksum.h"
#include "engine/service/Files.h"

namespace engine {

namespace {

// These numbers stand in the files, one byte each, so another order would misread existing ones.
enum Kind : uint8_t { kRemoved, kWhole, kDecimal, kText };

template <class Number>
void put(std::string& bytes, Number number) {
    bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
}

void putText(std::string& bytes, const std::string& text) {
    put(bytes, uint32_t(text.size()));
    bytes += text;
}

void putEntry(std::string& bytes, const std::string& key, const Value& value) {
    putText(bytes, key);
    if (value.isString()) {
        put(bytes, kText);
        putText(bytes, value.asString());
    } else if (value.isInt64()) {
        put(bytes, kWhole);
        put(bytes, value.asInt64());
    } else if (value.isNumber()) {
        put(bytes, kDecimal);
        put(bytes, value.asDouble());
    } else {
        put(bytes, kRemoved);
    }
}

std::string recordOf(const StoredValues& values, int64_t flushes) {
    std::string content;
    put(content, flushes);
    for (const auto& [key, value] : values) putEntry(content, key, value);

    std::string record;
    put(record, checksumOfBytes(content));
    // The key `coins` with a whole number takes 4 + 5 + 1 + 8 = 18 bytes, the content 26 with the
    // number of the flush, and the record 34.
    putText(record, content);
    return record;
}

// Both take what they read off the front. Past the end there are only zeros.
template <class Number>
Number take(std::string_view& bytes) {
    Number number{};
    if (bytes.size() >= sizeof number) std::memcpy(&number, bytes.data(), sizeof number);
    bytes.remove_prefix(std::min(bytes.size(), sizeof number));
    return number;
}

std::string_view takeText(std::string_view& bytes) {
    const size_t size = take<uint32_t>(bytes);
    // `substr` cuts a length that reaches past the end, so a torn record comes out short and fails
    // the checksum.
    const std::string_view text = bytes.substr(0, size);
    bytes.remove_prefix(text.size());
    return text;
}

// Takes at least one byte from a text that is not empty, which is what ends the loop in `read`.
void takeEntry(std::string_view& bytes, StoredValues& values) {
    const std::string key(takeText(bytes));
    const auto kind = take<uint8_t>(bytes);
    if (kind == kWhole) values[key] = take<int64_t>(bytes);
    if (kind == kDecimal) values[key] = take<double>(bytes);
    if (kind == kText) values[key] = std::string(takeText(bytes));
    if (kind == kRemoved) values.erase(key);
}

}  // namespace

std::optional<StoreState> StoreCopy::read() const {
    const std::string whole = Files::get().readText(path_);
    std::optional<StoreState> state;
    for (std::string_view rest = whole; !rest.empty();) {
        const auto checksum = take<uint32_t>(rest);
        std::string_view content = takeText(rest);
        if (content.empty() || checksum != checksumOfBytes(content)) break;

        const auto flushes = take<int64_t>(content);
        // The first record may have any number; after 7 only 8 is accepted.
        if (state && flushes != state->flushes + 1) break;
        if (!state) state.emplace();
        state->flushes = flushes;
        while (!content.empty()) takeEntry(content, state->values);
    }
    return state;
}

bool StoreCopy::replaceWith(const StoredValues& values, int64_t flushes) const {
    const std::string record = recordOf(values, flushes);
    return Files::get().writeSafely(path_, record.data(), record.size());
}

bool StoreCopy::append(const StoredValues& changes, int64_t flushes) const {
    // Without `O_CREAT` a missing file is a failure; a file begun with changes alone would be read
    // back as the whole state.
    const int file = open(path_.c_str(), O_WRONLY | O_APPEND | O_CLOEXEC);
    if (file < 0) return false;
    const std::string record = recordOf(changes, flushes);
    const bool written = write(file, record.data(), record.size()) == ssize_t(record.size());
    close(file);
    return written;
}

uint32_t checksumOf(const std::string& key, const Value& value) {
    // A null counts like an absent key, so that a removed value adds nothing to the sum below.
    if (value.isNull()) return 0;
    std::string bytes;
    putEntry(bytes, key, value);
    return checksumOfBytes(bytes);
}

uint32_t checksumOf(const StoredValues& values) {
    uint32_t sum = 0;
    // A sum does not depend on the order, and one changed value can be followed by subtracting its
    // old checksum and adding the new one. Wrapping around does no harm to that.
    for (const auto& [key, value] : values) sum += checksumOf(key, value);
    return sum;
}

}  // namespace engine

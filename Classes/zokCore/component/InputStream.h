#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/ByteReader.h"

namespace cc {

// The framework's reader of the editor files. A J in a name means big-endian, as the editors
// write; without it the least significant byte comes first. Past the end of the data every item
// is 0 or empty.
class InputStream {
public:
    // Reads the whole file.
    explicit InputStream(const std::string& path) : reader_(path) {}
    // Reads the caller's block, which must outlive the stream.
    InputStream(const unsigned char* bytes, unsigned long size) : reader_(bytes, size) {}

    // Whether there is any data: a missing file and an empty one have none.
    bool valid() const { return reader_.size() > 0; }
    bool invalid() const { return !valid(); }
    // Whether anything was asked for that the data no longer had.
    bool ranOut() const { return reader_.ranOut(); }

    bool ReadBool() { return reader_.boolean(); }
    int8_t ReadInt8() { return reader_.number<int8_t>(); }
    uint8_t ReadUInt8() { return reader_.number<uint8_t>(); }
    int16_t ReadJInt16() { return reader_.number<int16_t>(); }
    uint16_t ReadJUInt16() { return reader_.number<uint16_t>(); }
    int32_t ReadJInt32() { return reader_.number<int32_t>(); }
    uint32_t ReadJUInt32() { return reader_.number<uint32_t>(); }
    int64_t ReadJInt64() { return reader_.number<int64_t>(); }
    int16_t ReadInt16() { return reader_.littleEndianNumber<int16_t>(); }
    int32_t ReadInt32() { return reader_.littleEndianNumber<int32_t>(); }
    int64_t ReadInt64() { return reader_.littleEndianNumber<int64_t>(); }
    // A byte with the number of decimal places, then the digits as a 32-bit integer.
    float ReadJFloat();
    std::string ReadStringUTF8() { return reader_.text(); }

    // A 16-bit count, then the values; the two-dimensional ones hold a count of such rows.
    std::vector<int16_t> ReadArray1Int16();
    std::vector<int32_t> ReadArray1Int32();
    std::vector<std::vector<int16_t>> ReadArray2Int16();
    std::vector<std::vector<int32_t>> ReadArray2Int32();

    // Raw bytes, all or none; the lists are filled to the size that they have.
    void read(void* to, int count) { reader_.copy(to, count); }
    void ReadInt8Array(std::vector<signed char>& list) { fill(list); }
    void ReadUInt8Array(std::vector<unsigned char>& list) { fill(list); }

    void Skip(int count) { reader_.move(count); }
    void reset() { reader_.rewind(); }

private:
    template <class Byte>
    void fill(std::vector<Byte>& list) {
        reader_.copy(list.data(), static_cast<int64_t>(list.size()));
    }

    zok::ByteReader reader_;
};

}  // namespace cc

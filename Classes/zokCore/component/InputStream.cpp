/*
 * Reads the counted arrays and decimal numbers of the editor files through the stream's one byte
 * reader. Rows are built from the same array reader, so each row brings its own count.
 */
#include "zokCore/component/InputStream.h"

#include <algorithm>
#include <cmath>

namespace cc {

namespace {

size_t readCount(zok::ByteReader& reader) {
    // A negative count becomes 0 here; cast to size_t directly, it would ask for a huge vector.
    return static_cast<size_t>(std::max<int>(0, reader.number<int16_t>()));
}

template <class Integer>
std::vector<Integer> readArray(zok::ByteReader& reader) {
    std::vector<Integer> values(readCount(reader));
    for (Integer& value : values) value = reader.number<Integer>();
    return values;
}

template <class Integer>
std::vector<std::vector<Integer>> readRows(zok::ByteReader& reader) {
    std::vector<std::vector<Integer>> rows(readCount(reader));
    for (auto& row : rows) row = readArray<Integer>(reader);
    return rows;
}

}  // namespace

float InputStream::ReadJFloat() {
    // Both parts, five bytes, must be there before either is read.
    if (!reader_.fits(sizeof(uint8_t) + sizeof(int32_t))) return 0;
    const int places = ReadUInt8();
    const auto digits = static_cast<float>(ReadJInt32());
    // Places 2 and digits 1250 give 12.5.
    return digits / static_cast<float>(std::pow(10.0, places));
}

std::vector<int16_t> InputStream::ReadArray1Int16() {
    return readArray<int16_t>(reader_);
}

std::vector<int32_t> InputStream::ReadArray1Int32() {
    return readArray<int32_t>(reader_);
}

std::vector<std::vector<int16_t>> InputStream::ReadArray2Int16() {
    return readRows<int16_t>(reader_);
}

std::vector<std::vector<int32_t>> InputStream::ReadArray2Int32() {
    return readRows<int32_t>(reader_);
}

}  // namespace cc

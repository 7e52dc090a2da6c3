/*
 * Loads a file into memory and reads texts and raw blocks from it at one moving position, each
 * checked by fits() before a byte is touched.
 */
#include "core/ByteReader.h"

#include <algorithm>
#include <cstring>

#include "engine/service/Files.h"

namespace zok {

// bytes_ and size_ look into owned_, so owned_ must stay declared before them.
ByteReader::ByteReader(const std::string& path)
    : owned_(engine::Files::get().readBytes(path)),
      bytes_(owned_.data()),
      size_(static_cast<int64_t>(owned_.size())) {}

std::string ByteReader::text() {
    const int length = number<uint16_t>();
    // With count 3 and two bytes left, the position ends just behind the count.
    if (length == 0 || !fits(length)) return {};
    std::string result(reinterpret_cast<const char*>(bytes_ + position_),
                       static_cast<size_t>(length));
    position_ += length;
    return result;
}

void ByteReader::copy(void* to, int64_t count) {
    if (count <= 0 || !fits(count)) return;
    std::memcpy(to, bytes_ + position_, static_cast<size_t>(count));
    position_ += count;
}

void ByteReader::move(int64_t count) {
    position_ = std::max<int64_t>(0, position_ + count);
}

void ByteReader::drop() {
    owned_ = {};
    bytes_ = nullptr;
    size_ = 0;
}

}  // namespace zok

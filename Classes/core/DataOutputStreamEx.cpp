/*
 * Gathers bytes in memory, high byte first, until a flush writes them.
 */
#include "core/DataOutputStreamEx.h"

#include "engine/base/Log.h"
#include "engine/service/Files.h"

namespace zok {

void DataOutputStreamEx::writeShort(int value) {
    // 300 is 0x012C and becomes the bytes 1 and 44.
    writeChar(value >> 8);
    writeChar(value);
}

void DataOutputStreamEx::writeInt(int value) {
    writeShort(value >> 16);
    writeShort(value);
}

void DataOutputStreamEx::writeUTF(const String& text) {
    std::string utf8 = text.toUtf8();
    if (utf8.size() > 0xFFFF) {
        engine::log("%s: a text of %zu bytes is too long", path_.c_str(), utf8.size());
        // The count 0 still goes out, so a reader finds the next item in its place.
        utf8.clear();
    }
    writeShort(static_cast<int>(utf8.size()));
    bytes_ += utf8;
}

bool DataOutputStreamEx::flush() {
    if (!engine::Files::get().writeSafely(path_, bytes_.data(), bytes_.size())) return false;
    bytes_.clear();
    return true;
}

}  // namespace zok

#pragma once

#include <string>

#include "core/ByteReader.h"

namespace zok {

// The game's reader of the emitter, script and map files: big-endian items, one after another.
// Past the end of the data every item is 0, false or empty; the files carry no check of their own.
class DataInputStreamEx {
public:
    // Reads the whole file; a missing one is empty.
    explicit DataInputStreamEx(const std::string& path) : reader_(path) {}
    // Reads the caller's block, which must outlive the stream.
    DataInputStreamEx(const char* bytes, int length)
        : reader_(bytes, static_cast<size_t>(length > 0 ? length : 0)) {}

    bool readBoolean() { return reader_.boolean(); }
    int readByte() { return reader_.number<uint8_t>(); }
    int readShort() { return reader_.number<int16_t>(); }
    int readInt() { return reader_.number<int32_t>(); }
    std::string readUTF() { return reader_.text(); }
    // Copies nothing when fewer bytes are left.
    void read(void* to, int count) { reader_.copy(to, count); }

    void skip(int count);
    void skipUTF() { skip(reader_.number<uint16_t>()); }
    int getCurPos() const { return static_cast<int>(reader_.position()); }
    int available() const { return static_cast<int>(reader_.available()); }
    // Whether anything was asked for that the data no longer had.
    bool ranOut() const { return reader_.ranOut(); }

    // From here on every read gives nothing and the position stays.
    void close();

private:
    ByteReader reader_;
    bool closed_ = false;
};

}  // namespace zok

#pragma once

#include <string>

#include "core/String.h"

namespace zok {

// Collects what `DataInputStreamEx` and `cc::InputStream` read, and writes it in one go.
class DataOutputStreamEx {
public:
    explicit DataOutputStreamEx(std::string path) : path_(std::move(path)) {}

    void writeBoolean(bool value) { writeChar(value); }
    // Each takes as many low bits as it has room for.
    void writeChar(int value) { bytes_ += static_cast<char>(value); }
    void writeShort(int value);
    void writeInt(int value);
    // A text of more than 65,535 bytes does not fit; it is reported and written empty.
    void writeUTF(const String& text);

    // Replaces the file by what was written since the last flush. When that fails, everything is
    // kept for another try.
    bool flush();
    // What the next flush will write.
    const std::string& pending() const { return bytes_; }

private:
    std::string path_;
    std::string bytes_;
};

}  // namespace zok

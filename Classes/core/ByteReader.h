#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <type_traits>
#include <vector>

namespace zok {

// Reads numbers and texts one after another from a block of bytes, and never leaves it: what does
// not fit any more gives 0 or an empty text, and the position stays where it is.
class ByteReader {
public:
    // A whole file; an unreadable one is empty.
    explicit ByteReader(const std::string& path);
    // Somebody else's bytes, which must outlive the reader.
    ByteReader(const void* bytes, size_t size)
        : bytes_(static_cast<const unsigned char*>(bytes)), size_(static_cast<int64_t>(size)) {}
    ByteReader(const ByteReader&) = delete;
    ByteReader& operator=(const ByteReader&) = delete;

    int64_t size() const { return size_; }
    int64_t position() const { return position_; }
    // Below 0 after a move beyond the end.
    int64_t available() const { return size_ - position_; }
    // Whether so many bytes are left. When they are not, the reader has run out.
    bool fits(int64_t count) {
        const bool enough = count <= available();
        ranOut_ = ranOut_ || !enough;
        return enough;
    }
    bool ranOut() const { return ranOut_; }

    // The most significant byte first, as the editors write.
    template <class Integer>
    Integer number() {
        return assemble<Integer>([](size_t i) { return sizeof(Integer) - 1 - i; });
    }
    template <class Integer>
    Integer littleEndianNumber() {
        return assemble<Integer>([](size_t i) { return i; });
    }
    bool boolean() { return number<uint8_t>() == 1; }
    // An unsigned 16-bit byte count and the bytes. A text that is cut short costs its count.
    std::string text();

    // All of them or none.
    void copy(void* to, int64_t count);
    // Back or forth, never before the start.
    void move(int64_t count);
    void rewind() { position_ = 0; }
    // Lets go of the bytes; the position stays.
    void drop();

private:
    template <class Integer, class Place>
    Integer assemble(Place placeOfByte) {
        using Bits = std::make_unsigned_t<Integer>;
        if (!fits(sizeof(Integer))) return 0;
        Bits bits = 0;
        for (size_t i = 0; i < sizeof(Integer); ++i) {
            bits |=
                static_cast<Bits>(static_cast<Bits>(bytes_[position_++]) << (8 * placeOfByte(i)));
        }
        return static_cast<Integer>(bits);
    }

    std::vector<unsigned char> owned_;
    const unsigned char* bytes_ = nullptr;
    int64_t size_ = 0;
    int64_t position_ = 0;
    bool ranOut_ = false;
};

}  // namespace zok

/*
 * Turns Base64 text into bytes and inflates compressed bytes up to a limit. Both functions give an
 * empty result on failure, so a caller cannot tell that from empty content.
 */
#include "engine/base/Unpack.h"

#include <zlib.h>

#include <algorithm>

namespace engine {

std::vector<uint8_t> decodeBase64(std::string_view text) {
    constexpr std::string_view kDigits =
        "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::vector<uint8_t> bytes;
    bytes.reserve(text.size() / 4 * 3);
    unsigned bits = 0;
    int count = 0;
    for (const char c : text) {
        if (c == ' ' || c == '\n' || c == '\r' || c == '\t') continue;
        if (c == '=') break;
        const size_t digit = kDigits.find(c);
        if (digit == kDigits.npos) return {};
        // Digits bring 6 bits each, and a byte leaves once 8 are there. "TWE=" gives 77 after the
        // second digit and 97 after the third; the 2 bits left over are dropped.
        bits = bits << 6 | unsigned(digit);
        count += 6;
        if (count < 8) continue;
        count -= 8;
        bytes.push_back(uint8_t(bits >> count));
    }
    return bytes;
}

std::vector<uint8_t> unpack(const std::vector<uint8_t>& packed, size_t limit) {
    // Adding 32 to the window bits makes zlib tell the two formats apart by their header.
    constexpr int kGzipOrZlib = 32 + MAX_WBITS;
    z_stream stream = {};
    if (packed.empty() || inflateInit2(&stream, kGzipOrZlib) != Z_OK) return {};
    stream.next_in = const_cast<uint8_t*>(packed.data());
    stream.avail_in = unsigned(packed.size());

    std::vector<uint8_t> bytes;
    int result = Z_OK;
    // There is room for one byte too many, which tells that there are more.
    while (result == Z_OK && bytes.size() <= limit) {
        const size_t before = bytes.size();
        bytes.resize(std::min(limit + 1, std::max(before * 2, packed.size() * 4)));
        // Set anew in each round, because growing the vector may move its bytes.
        stream.next_out = &bytes[before];
        stream.avail_out = unsigned(bytes.size() - before);
        result = inflate(&stream, Z_NO_FLUSH);
        bytes.resize(bytes.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    // A stream that is cut short runs out of input before Z_STREAM_END, and its partial content is
    // dropped too.
    if (result != Z_STREAM_END || bytes.size() > limit) bytes.clear();
    return bytes;
}

}  // namespace engine

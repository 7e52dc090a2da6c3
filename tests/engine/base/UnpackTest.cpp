/*
 * Checks the decoding of base64 texts and the inflating of zlib and gzip data, where the faults
 * tried here give an empty result.
 */
#include <gtest/gtest.h>
#include <zlib.h>

#include "engine/base/Unpack.h"

using namespace engine;

namespace {

using Bytes = std::vector<uint8_t>;

Bytes pack(const Bytes& bytes, bool gzip) {
    z_stream stream = {};
    // Adding 16 to the window bits makes zlib write a gzip header and trailer instead of its own.
    deflateInit2(&stream, 9, Z_DEFLATED, gzip ? 16 + MAX_WBITS : MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
    // The spare bytes leave room for header and trailer, so that a single deflate call can finish
    // the stream.
    Bytes packed(bytes.size() + 100);
    stream.next_in = const_cast<uint8_t*>(bytes.data());
    stream.avail_in = unsigned(bytes.size());
    stream.next_out = packed.data();
    stream.avail_out = unsigned(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

TEST(Unpack, ReadsBase64OfEveryLength) {
    EXPECT_EQ(decodeBase64("TQ=="), (Bytes{'M'}));
    EXPECT_EQ(decodeBase64("TWE="), (Bytes{'M', 'a'}));
    EXPECT_EQ(decodeBase64("\n  TWFu\r\n\t+/9=  \n"), (Bytes{'M', 'a', 'n', 0xfb, 0xff}));
    EXPECT_EQ(decodeBase64("TW*u"), Bytes());
}

TEST(Unpack, UnpacksUpToTheLimit) {
    const Bytes content(100000, 7);
    for (const bool gzip : {false, true}) {
        const Bytes packed = pack(content, gzip);
        EXPECT_EQ(unpack(packed, content.size()), content);
        EXPECT_EQ(unpack(packed, content.size() - 1), Bytes());
        // Nine bytes are more than either trailer, 4 bytes for zlib and 8 for gzip, so the
        // compressed data is cut too.
        EXPECT_EQ(unpack({packed.begin(), packed.end() - 9}, content.size()), Bytes());
    }
    EXPECT_EQ(unpack({}, 10), Bytes());
    EXPECT_EQ(unpack({1, 2, 3}, 10), Bytes());
}

}  // namespace

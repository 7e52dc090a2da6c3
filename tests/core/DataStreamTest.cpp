/*
 * Checks the binary streams from both sides: files written by DataOutputStreamEx are read back,
 * and hand-made bytes are fed to DataInputStreamEx and cc::InputStream. The zok streams put the
 * high byte first; cc::InputStream does so in its methods with a J and in its array counts, while
 * its plain number methods take the low byte first. A number that does not fit into the bytes left
 * reads as zero and leaves the position where it was, which many cases prove by reading on.
 */
#include <gmock/gmock.h>

#include "core/DataInputStreamEx.h"
#include "core/DataOutputStreamEx.h"
#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/InputStream.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A stream over a text, with the text.
struct Editor {
    // Members are set up in the order they are declared, so bytes must stay above in, whose
    // constructor is given its address and size.
    explicit Editor(std::string written)
        : bytes(std::move(written)),
          in(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size()) {}
    std::string bytes;
    cc::InputStream in;
};

// Takes ints so that values above 127 need no casts, and keeps zero bytes, which a string literal
// would end at.
std::string raw(std::initializer_list<int> values) {
    std::string bytes;
    for (const int value : values) bytes += static_cast<char>(value);
    return bytes;
}

// Hands on a bare pointer, so the callers keep the bytes in a variable of their own that outlives
// the stream.
zok::DataInputStreamEx over(const std::string& bytes) {
    return {bytes.data(), static_cast<int>(bytes.size())};
}

struct DataFileTest : testing::Test {
    const TempFolder folder;
    // Built from folder, which therefore has to be declared first.
    const std::string path = folder.file("data.bin");
};

TEST_F(DataFileTest, WhatIsWrittenReadsBack) {
    zok::DataOutputStreamEx out(path);
    out.writeBoolean(true);
    out.writeBoolean(false);
    // Only the low byte is kept, so 0xFE comes back; likewise the short below keeps 0x2345 of
    // 0x12345.
    out.writeChar(0x1FE);
    out.writeShort(0x12345);
    out.writeShort(-2);
    out.writeInt(-123456789);
    out.writeUTF(std::string("Level 天"));
    out.writeUTF(std::string());
    ASSERT_TRUE(out.flush());

    zok::DataInputStreamEx in(path);
    // One term for each write, in order. A text is a count of two bytes and then its UTF-8: "Level
    // 天" takes 6 + 3 = 9, the empty one nothing beyond its count.
    EXPECT_EQ(in.available(), 1 + 1 + 1 + 2 + 2 + 4 + 2 + 9 + 2);
    EXPECT_TRUE(in.readBoolean());
    EXPECT_FALSE(in.readBoolean());
    EXPECT_EQ(in.readByte(), 0xFE);
    EXPECT_EQ(in.readShort(), 0x2345);
    EXPECT_EQ(in.readShort(), -2);
    EXPECT_EQ(in.readInt(), -123456789);
    EXPECT_EQ(in.readUTF(), "Level 天");
    EXPECT_EQ(in.readUTF(), "");
    EXPECT_EQ(in.available(), 0);
}

TEST_F(DataFileTest, AFlushReplacesTheFileAndStartsAnew) {
    zok::DataOutputStreamEx out(path);
    out.writeInt(1);
    ASSERT_TRUE(out.flush());
    // A flush empties the buffer, so the second file holds this one byte and not the int before
    // it.
    out.writeChar(7);
    ASSERT_TRUE(out.flush());
    EXPECT_EQ(engine::Files::get().readText(path), "\x07");

    zok::DataOutputStreamEx nowhere(folder.file("no/folder"));
    nowhere.writeInt(1);
    EXPECT_FALSE(nowhere.flush());
}

TEST_F(DataFileTest, ATextThatIsTooLongKeepsTheFileInStep) {
    const engine::LogCapture log;
    zok::DataOutputStreamEx out(path);
    // The count has two bytes and ends at 65535. One byte more is logged and written as an empty
    // text, so the next text is still found at its place.
    out.writeUTF(std::string(65536, 'x'));
    out.writeUTF(std::string(65535, 'y'));
    ASSERT_TRUE(out.flush());
    EXPECT_EQ(log.count("too long"), 1);

    cc::InputStream in(path);
    EXPECT_EQ(in.ReadStringUTF8(), "");
    EXPECT_EQ(in.ReadStringUTF8(), std::string(65535, 'y'));
}

TEST(DataStreamTest, EveryItemOfTheEditors) {
    // Read in turn as 1, 1, 2, 2, 2, 4 and 4 bytes. Equal bytes are read twice to tell sign from
    // no sign and one byte order from the other: 1, 2, 3, 4 is 0x01020304 or 0x04030201.
    Editor numbers(raw({0xFF, 0xFF, 0xFF, 0xFE, 0xFF, 0xFE, 1, 2, 1, 2, 3, 4, 1, 2, 3, 4}));
    EXPECT_EQ(numbers.in.ReadUInt8(), 255);
    EXPECT_EQ(numbers.in.ReadInt8(), -1);
    EXPECT_EQ(numbers.in.ReadJInt16(), -2);
    EXPECT_EQ(numbers.in.ReadJUInt16(), 65534);
    EXPECT_EQ(numbers.in.ReadInt16(), 0x0201);
    EXPECT_EQ(numbers.in.ReadJInt32(), 0x01020304);
    EXPECT_EQ(numbers.in.ReadInt32(), 0x04030201);

    Editor wide(raw({0xFF, 0xFF, 0xFF, 0xFF, 1, 2, 3, 4, 5, 6, 7, 8, 1, 2, 3, 4, 5, 6, 7, 8}));
    EXPECT_EQ(wide.in.ReadJUInt32(), 4294967295u);
    EXPECT_EQ(wide.in.ReadJInt64(), 0x0102030405060708);
    EXPECT_EQ(wide.in.ReadInt64(), 0x0807060504030201);

    // Only 1 is true; 2 and 255 are not, though they are not zero.
    Editor flags(raw({0, 1, 2, 255}));
    EXPECT_FALSE(flags.in.ReadBool());
    EXPECT_TRUE(flags.in.ReadBool());
    EXPECT_FALSE(flags.in.ReadBool());
    EXPECT_FALSE(flags.in.ReadBool());

    // Five bytes each: the number of decimal places, then an int with the high byte first. 150
    // with two places is 1.5, and -5 with one is -0.5. At 39 places the power of ten is beyond a
    // float and the result is 0.
    Editor decimals(raw({0, 0, 0, 0, 7, 2, 0, 0, 0, 150, 1, 255, 255, 255, 251, 39, 0, 0, 0, 1}));
    EXPECT_EQ(decimals.in.ReadJFloat(), 7);
    EXPECT_EQ(decimals.in.ReadJFloat(), 1.5f);
    EXPECT_EQ(decimals.in.ReadJFloat(), -0.5f);
    EXPECT_EQ(decimals.in.ReadJFloat(), 0);
}

TEST(DataStreamTest, ArraysOfEveryLength) {
    // Two rows, each with its own count: one item (-2), then two (3, 4). After reset the same
    // bytes are read as two ints, which leaves the last four bytes over.
    Editor rows(raw({0, 2, 0, 1, 0xFF, 0xFE, 0, 2, 0, 3, 0, 4}));
    EXPECT_THAT(rows.in.ReadArray2Int16(), ElementsAre(ElementsAre(-2), ElementsAre(3, 4)));
    rows.in.reset();
    EXPECT_THAT(rows.in.ReadArray1Int32(), ElementsAre(0x0001FFFE, 0x00020003));

    // A count of -1 gives no rows and uses up only its own two bytes, so the 5 comes next.
    Editor negative(raw({0xFF, 0xFF, 5}));
    EXPECT_THAT(negative.in.ReadArray2Int32(), IsEmpty());
    EXPECT_EQ(negative.in.ReadInt8(), 5);

    // The count asks for three items, but after the 1 a single byte is left. The array keeps its
    // length and the rest is zero.
    Editor cut(raw({0, 3, 0, 1, 2}));
    EXPECT_THAT(cut.in.ReadArray1Int16(), ElementsAre(1, 0, 0));

    Editor bytes(raw({1, 0xFF}));
    std::vector<signed char> two(2), three(3, 9);
    // Three bytes are asked for and two are there: nothing is copied and nothing used up, so the
    // smaller read below still gets both.
    bytes.in.ReadInt8Array(three);
    EXPECT_THAT(three, ElementsAre(9, 9, 9));
    bytes.in.ReadInt8Array(two);
    EXPECT_THAT(two, ElementsAre(1, -1));
}

TEST(DataStreamTest, NothingIsReadPastTheEnd) {
    const std::string three = raw({1, 2, 3});
    auto in = over(three);
    EXPECT_EQ(in.readInt(), 0);
    EXPECT_EQ(in.available(), 3);
    char untouched[4] = {'a', 'b', 'c', 'd'};
    in.read(untouched, 4);
    EXPECT_EQ(untouched[0], 'a');
    EXPECT_EQ(in.readShort(), 0x0102);
    // One byte is left, too few for the count of a text, so the position stays at 2.
    EXPECT_EQ(in.readUTF(), "");
    EXPECT_EQ(in.getCurPos(), 2);

    // A text that is cut short costs its count.
    const std::string cut = raw({0xFF, 0xFF, 'a'});
    auto texts = over(cut);
    EXPECT_EQ(texts.readUTF(), "");
    EXPECT_EQ(texts.readByte(), 'a');

    texts.skip(-100);
    EXPECT_EQ(texts.getCurPos(), 0);
    // Skipping trusts the count of 0xFFFF without looking at the end, so the position lands far
    // behind the three bytes. Reads from there give 0.
    texts.skipUTF();
    EXPECT_EQ(texts.getCurPos(), 2 + 0xFFFF);
    EXPECT_EQ(texts.readByte(), 0);

    Editor decimal(raw({1, 0, 0, 0}));
    // A decimal needs five bytes. With four it takes none, so the next read still finds the 1.
    EXPECT_EQ(decimal.in.ReadJFloat(), 0);
    EXPECT_EQ(decimal.in.ReadInt8(), 1);

    EXPECT_TRUE(cc::InputStream("no such file").invalid());
    EXPECT_EQ(zok::DataInputStreamEx("no such file").readInt(), 0);
}

TEST(DataStreamTest, AClosedStreamGivesNothingAndStays) {
    const std::string bytes = raw({0, 1, 'a', 0, 1, 'b'});
    auto in = over(bytes);
    in.skipUTF();
    in.close();
    in.close();
    // The first skipUTF went to 2 + 1 = 3. After close neither a skip back nor a skip ahead moves
    // the position.
    in.skip(-2);
    in.skipUTF();
    EXPECT_EQ(in.getCurPos(), 3);
    EXPECT_EQ(in.readInt(), 0);
    EXPECT_EQ(in.readUTF(), "");
    EXPECT_FALSE(in.readBoolean());
}

}  // namespace

/*
 * Checks String, which holds code points and not bytes: UTF-8 is decoded on the way in and encoded
 * on the way out, so lengths and positions count characters. Most cases go in through text() and
 * are compared through toUtf8(). Bad input throws nothing: broken bytes still decode to something,
 * positions are held within the string, and text that is no number gives 0.
 */
#include <gmock/gmock.h>

#include <memory>

#include "core/String.h"

namespace zok {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

String text(const std::string& utf8) {
    return utf8;
}

std::vector<std::string> pieces(const std::string& utf8) {
    std::vector<std::string> result;
    // push_back copies each piece as UTF-8, which lets gmock compare and print the pieces.
    for (const String& piece : text(utf8).split(';')) result.push_back(piece.toUtf8());
    return result;
}

TEST(StringTest, DecodesEveryByteSequence) {
    const struct {
        std::string bytes;
        std::vector<int> codePoints;
    } cases[] = {
        {"a\x7F", {'a', 0x7F}},
        {"\xC3\xA9", {0xE9}},
        {"\xE5\xA4\xA9x", {0x5929, 'x'}},
        {"\xF0\x9F\x9A\x80", {0x1F680}},
        {"\xF8\x88\x80\x80\x81", {0x200001}},
        {"\x80\xBF\xFC", {0, 0x3F, 0x7C}},  // these start no sequence
        {"a\xE2\x82", {'a', 0x2080}},       // cut short
        {"\xC3(", {0xE8}},                  // the second byte is none that continues
        {std::string("a\0b", 3), {'a', 0, 'b'}},
    };
    // A missing byte counts as zero bits: E2 82 gives 0x2000 + 0x80 = 0x2080. A following byte
    // gives its low six bits whatever it is: C3 and '(' give 0xC0 + 0x28 = 0xE8. A byte that
    // starts no sequence keeps its low seven bits.
    for (const auto& c : cases) {
        const String decoded(c.bytes);
        EXPECT_TRUE(decoded.equals(String(int(c.codePoints.size()), c.codePoints.data())))
            << testing::PrintToString(c.bytes);
    }
}

TEST(StringTest, EncodesWithTwoZeroBytesAtTheEnd) {
    // The last and first code points of each length, from one byte to four. 0x200041 needs more
    // than the 21 bits of four bytes; its top bit is lost and 0x41 is written in the long form.
    const int codePoints[] = {0x7F, 0x80, 0x7FF, 0x800, 0xFFFF, 0x10000, 0x200041};
    const std::string utf8 =
        "\x7F\xC2\x80\xDF\xBF\xE0\xA0\x80\xEF\xBF\xBF\xF0\x90\x80\x80\xF0\x80\x81\x81";
    const String string(7, codePoints);

    EXPECT_EQ(string.toUtf8(), utf8);
    EXPECT_EQ(string.toString(), utf8 + std::string(2, '\0'));
    EXPECT_EQ(String().toString().size(), 2u);
    // c_str gives a new array that belongs to the caller, who frees it with delete[].
    EXPECT_STREQ(std::unique_ptr<char[]>(string.c_str()).get(), utf8.c_str());
}

TEST(StringTest, SplitsWithoutAPieceAfterTheLastSeparator) {
    EXPECT_THAT(pieces("a;b;;c"), ElementsAre("a", "b", "", "c"));
    EXPECT_THAT(pieces(";a"), ElementsAre("", "a"));
    EXPECT_THAT(pieces("a;"), ElementsAre("a"));
    EXPECT_THAT(pieces("a"), ElementsAre("a"));
    EXPECT_THAT(pieces(""), IsEmpty());
}

TEST(StringTest, CutsWithinItsEnds) {
    const String level = text("天h天");
    EXPECT_EQ(level.subString(1).toUtf8(), "h天");
    EXPECT_EQ(level.subString(-5, 1).toUtf8(), "天");
    EXPECT_EQ(level.subString(1, 99).toUtf8(), "h天");
    // A start behind the end gives an empty string.
    EXPECT_EQ(level.subString(2, 1).length(), 0);
    EXPECT_EQ(level.indexOf(0x5929, 1), 2);
    EXPECT_EQ(level.indexOf(0x5929, -1), 0);
    // 3 is the length, so there is nothing left to search.
    EXPECT_EQ(level.indexOf(0x5929, 3), -1);

    String cut = level;
    cut.removeLast(-1);
    EXPECT_EQ(cut.length(), 3);
    cut.removeLast(1);
    EXPECT_EQ(cut.toUtf8(), "天h");
    cut.removeLast(5);
    EXPECT_EQ(cut.length(), 0);
}

TEST(StringTest, AppendsAlsoItself) {
    String line = text("a");
    // By the last call line is "a-12\n", and append gets that same object. It must add what was
    // there before the call and not chase its own growing end.
    line.append(-12).appendLine().append(line);
    EXPECT_EQ(line.toUtf8(), "a-12\na-12\n");
}

TEST(StringTest, ReadsNumbersWithoutASign) {
    EXPECT_EQ(text("1F").toInt(16), 31u);
    // Digits above 9 are capitals only. One wrong character makes the whole result 0, not just the
    // rest of it.
    EXPECT_EQ(text("1f").toInt(16), 0u);
    EXPECT_EQ(text("12").toInt(2), 0u);
    EXPECT_EQ(text("1:").toInt(10), 0u);
    EXPECT_EQ(text("-5").toInt(10), 0u);
    EXPECT_EQ(text("").toInt(10), 0u);
    // This is 2^32 + 1, which wraps around to 1.
    EXPECT_EQ(text("4294967297").toInt(10), 1u);
    // Reads from position 1 up to but not including 3, so the letters around the number do no
    // harm.
    EXPECT_EQ(text("x42y").toInt(1, 3, 10), 42u);
}

TEST(StringTest, ReplacesUntilNothingIsLeft) {
    const struct {
        const char *before, *pattern, *replacement, *after;
    } cases[] = {
        {"abb", "ab", "a", "a"},         // the replacement forms the pattern anew
        {"xaaabcbcbc", "abc", "", "x"},  // closes up over what was taken out
        {"a-a", "a", "aa", "aa-aa"},     // holds the pattern itself: once each
        {"aaa", "aa", "aa", "aaa"},      //
        {"abc", "", "x", "abc"},         //
    };
    // "xaaabcbcbc" shrinks to "xaabcbc", "xabc" and "x", since each removal joins a new "abc". A
    // replacement that holds the pattern would go on like this forever, so there each place is
    // replaced once.
    for (const auto& c : cases) {
        String string = text(c.before);
        string.replace(text(c.pattern), text(c.replacement));
        EXPECT_EQ(string.toUtf8(), c.after) << c.before;
    }
    String itself = text("abc");
    // The pattern is the string being changed, so it must not be read again once the change has
    // begun.
    itself.replace(itself, text("x"));
    EXPECT_EQ(itself.toUtf8(), "x");
}

TEST(StringTest, FillsNumberedPlaceholders) {
    const struct {
        const char* before;
        int number;
        const char* after;
    } cases[] = {
        {"{1} of {2}", 2, "{1} of #{1}"},  // the value is not searched again
        {"{01}{1}", 1, "#{1}#{1}"},       {"{}{0}", 0, "#{1}#{1}"},
        {"{12}{2}", 12, "#{1}{2}"},       {"{ {1} {1", 1, "{ #{1} {1"},
        {"{name}{1x}", 0, "{name}{1x}"},
    };
    // The digits are read as a number, so {01} is {1}, and {} counts as {0}. Braces around
    // anything else stay as they are.
    for (const auto& c : cases) {
        EXPECT_EQ(text(c.before).args(c.number, text("#{1}")).toUtf8(), c.after) << c.before;
    }
    EXPECT_EQ(text("level {1}").args(1, -7).toUtf8(), "level -7");
}

}  // namespace
}  // namespace zok

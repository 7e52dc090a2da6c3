/*
 * Runs texts through the conversions between UTF-8, UTF-32 and UTF-16, where reading to UTF-32
 * drops broken sequences while the ways to and from UTF-16 put U+FFFD in their place.
 */
#include <gtest/gtest.h>

#include "engine/base/Utf8.h"

using namespace engine;

namespace {

TEST(Utf8Test, ReadsCharactersAndSkipsBrokenSequences) {
    const struct {
        std::string text;
        std::u32string characters;
    } cases[] = {
        {"a\u00e9\u6211\U0001F600", U"a\u00e9\u6211\U0001F600"},
        {"a\x80"
         "b",
         U"ab"},  // a tail without a head
        {"a\xE6\x88"
         "b",
         U"ab"},                      // cut short by another character
        {"a\xE6\x88", U"a"},          // cut short by the end
        {"a\xC0\xAF", U"a"},          // written too long
        {"a\xED\xA0\x80", U"a"},      // half of a pair
        {"a\xF4\x90\x80\x80", U"a"},  // beyond the last character
        {"\xFF\xFE", U""},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(fromUtf8(c.text), c.characters) << c.text;
    }
    EXPECT_EQ(toUtf8(U"a\u00e9\u6211\U0001F600"), "a\u00e9\u6211\U0001F600");
}

TEST(Utf8Test, GoesToUtf16AndBackWithAMarkForWhatIsBroken) {
    const struct {
        std::string utf8;
        std::u16string utf16;
    } cases[] = {
        {"a\u00e9\u6211\U0001F600\U0010FFFF", u"a\u00e9\u6211\U0001F600\U0010FFFF"},
        {std::string("a\0b", 3), std::u16string(u"a\0b", 3)},
        {"", u""},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(toUtf16(c.utf8), c.utf16) << c.utf8;
        EXPECT_EQ(fromUtf16(c.utf16), c.utf8) << c.utf8;
    }
    // E6 88 starts a character of three bytes that the space cuts short; the two bytes together
    // get one mark.
    EXPECT_EQ(toUtf16("a\xE6\x88 b\xFF"), u"a\uFFFD b\uFFFD");
    // Unpaired are the low half at the start, the first of the two high halves in a row and the
    // last one; each becomes a mark. The zero ends the text.
    const char16_t halves[] = {0xDE00, 'a', 0xD83D, 0xD83D, 0xDE00, 0xD83D, 0};
    EXPECT_EQ(fromUtf16(halves), "\uFFFDa\uFFFD\U0001F600\uFFFD");
}

}  // namespace

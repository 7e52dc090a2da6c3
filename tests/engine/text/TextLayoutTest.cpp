/*
 * Checks how text is broken into lines, balanced, aligned and shrunk, without any real font.
 * `SquareFont` makes each character one em wide and `tenUnits` sets the size to 10, so a character
 * takes 10 units, a line is 10 high, and the expected numbers can be worked out by hand.
 * `layOutText` returns lines as ranges of the text, and `linesOf` cuts the text along them so that
 * a case can compare plain strings.
 */
#include <gmock/gmock.h>

#include "engine/text/TextLayout.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// Every character is as wide as an em, and a line is as high.
class SquareFont : public Font {
public:
    SquareFont() {
        // Ascent and descent add up to the line height, so lines touch, and at size 10 a baseline
        // lies 2 above the lower edge of its line.
        metrics_.ascent = 0.8f;
        metrics_.descent = -0.2f;
        metrics_.lineHeight = 1;
    }
    std::vector<Glyph> shape(const std::u32string& text) const override {
        std::vector<Glyph> glyphs;
        for (size_t i = 0; i < text.size(); ++i) {
            // The zero width space is still a glyph, but takes no room.
            const float advance = text[i] == 0x200B ? 0 : 1;
            // A newline gives no glyph, yet `i` counts it, so the later glyphs keep their true
            // place in the text.
            if (text[i] != '\n') glyphs.push_back({text[i], 0, uint32_t(i), advance, {}});
        }
        return glyphs;
    }
    GlyphPicture paint(const Glyph&, const GlyphLook&) override { return {}; }
};

TextFormat tenUnits() {
    TextFormat format;
    format.size = 10;
    return format;
}

std::vector<std::u32string> linesOf(const std::u32string& text, const TextLayout& layout) {
    std::vector<std::u32string> lines;
    for (const TextLine& line : layout.lines) {
        // The range excludes its end, and blanks at a break belong to neither line.
        lines.push_back(text.substr(line.begin, line.end - line.begin));
    }
    return lines;
}

TEST(TextLayoutTest, BreaksLinesWhereTheLanguageDoes) {
    // Widths are in units, so 55 has room for "ab cd" at 50 but not for " ef" as well, and a line
    // that fills its width exactly still fits. A newline at the end opens an empty line, and a box
    // narrower than one character gets one character for each line.
    const struct {
        std::u32string text;
        float width;
        std::vector<std::u32string> lines;
    } cases[] = {
        {U"ab cd ef", 55, {U"ab cd", U"ef"}},
        {U"ab cd", 50, {U"ab cd"}},
        {U"ab   cd", 30, {U"ab", U"cd"}},
        {U"a\n\nb\n", 50, {U"a", U"", U"b", U""}},
        {U"ab cdefgh", 30, {U"ab", U"cde", U"fgh"}},  // no room for the word even alone
        {U"我们的飞机", 30, {U"我们的", U"飞机"}},
        {U"我们的。飞机", 30, {U"我们", U"的。飞", U"机"}},  // no stop at the start of a line
        {U"한국어의", 20, {U"한국", U"어의"}},
        {U"한 국어의", 40, {U"한", U"국어의"}},
        {U"ab", 5, {U"a", U"b"}},
        {U"ab \U0001F1FF\U0001F1E6 cd", 50, {U"ab \U0001F1FF\U0001F1E6", U"cd"}},  // a flag
        {U"\uFFFF\uFFFF \uFFFF", 20, {U"\uFFFF\uFFFF", U"\uFFFF"}},
    };
    for (const auto& c : cases) {
        TextFormat format = tenUnits();
        format.box.width = c.width;
        EXPECT_EQ(linesOf(c.text, layOutText(SquareFont(), c.text, format)), c.lines);
    }
}

TEST(TextLayoutTest, MarksSayWhereATextIsBrokenAndAreNotSeen) {
    TextFormat format = tenUnits();
    format.box.width = 50;
    const auto lines = [&](const std::u32string& text) {
        return linesOf(text, layOutText(SquareFont(), text, format));
    };
    using Lines = std::vector<std::u32string>;
    // Six characters need 60 units. Without a mark the line is simply filled with five of them;
    // with one, the break moves back to the mark.
    EXPECT_EQ(lines(U"弾が減る。弾"), (Lines{U"弾が減る。", U"弾"}));
    EXPECT_EQ(lines(U"弾が\u200B減る。弾"), (Lines{U"弾が", U"減る。弾"}));
    // Blanks are no marks, and a phrase without room is broken anywhere.
    EXPECT_EQ(lines(U"弾 が\u200B減る 弾"), (Lines{U"弾 が", U"減る 弾"}));
    // The phrase after the mark is 60 wide and fits on no line, so it is cut after five
    // characters.
    EXPECT_EQ(lines(U"弾が\u200B減るばかりだ"), (Lines{U"弾が", U"減るばかり", U"だ"}));
}

TEST(TextLayoutTest, BalancedLinesAreEvenAndNoMore) {
    // In the first case filled lines would be 110 and 10 wide, and balanced ones are 50 and 70.
    // The number of lines does not grow for it, and each paragraph is balanced by itself.
    const struct {
        std::u32string text;
        float width;
        std::vector<std::u32string> lines;
    } cases[] = {
        {U"ab cd ef gh i", 110, {U"ab cd", U"ef gh i"}},
        {U"我们的飞机我们的", 70, {U"我们的飞", U"机我们的"}},
        {U"ab cd ef", 80, {U"ab cd ef"}},
        {U"ab cd ef g\nh\n\nab cd ef g", 90, {U"ab cd", U"ef g", U"h", U"", U"ab cd", U"ef g"}},
        // No word is broken for it, and what has no room is broken as ever.
        {U"a abcdef g", 80, {U"a abcdef", U"g"}},
        {U"a abcdefgh i", 60, {U"a", U"abcdef", U"gh i"}},
    };
    for (const auto& c : cases) {
        TextFormat format = tenUnits();
        format.balance = true;
        format.box.width = c.width;
        EXPECT_EQ(linesOf(c.text, layOutText(SquareFont(), c.text, format)), c.lines);
    }
}

TEST(TextLayoutTest, IsAsLargeAsItsLinesUnlessTheBoxIsFixed) {
    TextFormat format = tenUnits();
    format.kerning = 2;
    format.lineSpacing = 5;
    format.margin = 3;
    const std::u32string text = U"abc\nd";
    // Three characters and two gaps of 2 make 34, and two lines with a gap of 5 make 25. The
    // margin of 3 counts on both sides.
    EXPECT_EQ(layOutText(SquareFont(), text, format).size, Size(34 + 6, 25 + 6));

    format.maxLineWidth = 30;
    // At 30 "abc" breaks after "ab", so the widest line is 22, and three lines with two gaps are
    // 40 high.
    EXPECT_EQ(layOutText(SquareFont(), text, format).size, Size(22 + 6, 40 + 6));
    format.wrap = false;
    EXPECT_EQ(layOutText(SquareFont(), text, format).size, Size(34 + 6, 25 + 6));
    format.box = {100, 200};
    // A fixed box is the size as it stands, with no margin added.
    EXPECT_EQ(layOutText(SquareFont(), text, format).size, Size(100, 200));
    EXPECT_EQ(layOutText(SquareFont(), U"", tenUnits()).size, Size());
}

TEST(TextLayoutTest, AlignsLinesInTheBox) {
    // The y axis points up. At the top the first baseline is 100 less the ascent of 8, and the
    // next is 10 lower. In the centre the 20 units of text begin at 60, which gives 52, and at the
    // bottom they begin at 20, which gives 12.
    const struct {
        TextHAlignment horizontal;
        TextVAlignment vertical;
        Vec2 first, second;  // where the baselines start
    } cases[] = {
        {TextHAlignment::Left, TextVAlignment::Top, {0, 92}, {0, 82}},
        {TextHAlignment::Center, TextVAlignment::Center, {40, 52}, {45, 42}},
        {TextHAlignment::Right, TextVAlignment::Bottom, {80, 12}, {90, 2}},
    };
    for (const auto& c : cases) {
        TextFormat format = tenUnits();
        format.box = {100, 100};
        format.horizontal = c.horizontal;
        format.vertical = c.vertical;
        const TextLayout layout = layOutText(SquareFont(), U"ab\nc", format);
        ASSERT_EQ(layout.glyphs.size(), 3u);
        EXPECT_EQ(layout.glyphs[0].pen, c.first);
        EXPECT_EQ(layout.glyphs[1].pen, c.first + Vec2(10, 0));
        EXPECT_EQ(layout.glyphs[2].pen, c.second);
    }
}

TEST(TextLayoutTest, ShrinksUntilWholeWordsFitTheBox) {
    TextFormat format = tenUnits();
    format.shrink = true;

    format.box = {50, 20};
    EXPECT_EQ(layOutText(SquareFont(), U"abcd ef", format).scale, 1);  // on two lines

    format.box = {50, 10};
    const TextLayout one = layOutText(SquareFont(), U"abcd efghi", format);
    // The height allows a single line at full size, and its ten characters need 100 units where
    // there are 50, hence one half.
    EXPECT_EQ(one.scale, 0.5f);
    EXPECT_EQ(linesOf(U"abcd efghi", one), std::vector<std::u32string>{U"abcd efghi"});

    format.box = {20, 100};
    // There is height enough to break the word, but it is made smaller so that it stays whole.
    EXPECT_EQ(layOutText(SquareFont(), U"abcd", format).scale, 0.5f);

    format.box = {1, 1};
    EXPECT_GT(layOutText(SquareFont(), U"abcd", format).scale, 0);
}

}  // namespace

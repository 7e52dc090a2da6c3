/*
 * Checks text labels in two ways: the first tests read sizes and layouts without drawing anything,
 * and those built on `LabelTest` paint frames and examine the pixels. There `add` puts a label in
 * the middle of a stage of 480 x 854 and draws it, and `count` and `pixel` then look at the last
 * picture, so a change to a label needs another `frames` before it can be seen. `BitmapLabelTest`
 * writes a font of its own, whose sizes and pixel counts can be worked out by hand.
 */
#include <fstream>

#include "engine/scene/Director.h"
#include "engine/text/Label.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

using namespace engine;

namespace {

constexpr Color4B kRed(255, 0, 0, 255), kGreen(0, 255, 0, 255), kBlue(0, 0, 255, 255),
    kBlack(0, 0, 0, 255);

TEST(LabelSizeTest, IsRightAsSoonAsTheTextIsSet) {
    Label* label = Label::create("Level 7", 20);
    const Size one = label->getContentSize();
    EXPECT_GT(one.width, 50);
    EXPECT_GE(one.height, 20);

    label->setString("Level 7\nLevel 7");
    EXPECT_EQ(label->getContentSize(), Size(one.width, one.height * 2));
    // Twice the font size doubles the width, and the two lines become four times as high as the
    // single line of size 20.
    label->setTTFConfig({"", 40, 0});
    EXPECT_EQ(label->getContentSize(), Size(one.width * 2, one.height * 4));
    label->enableOutline(kBlack, 3);
    // An outline of 3 is added on both sides, so each dimension grows by 6.
    EXPECT_EQ(label->getContentSize(), Size(one.width * 2 + 6, one.height * 4 + 6));
    EXPECT_EQ(label->getTTFConfig().outline, 3);
}

TEST(LabelSizeTest, SystemFontWritesTheLanguagesOfTheGame) {
    for (const char* text : {"Azé", "战机國", "전투기", "せんとうき", "セントウキ"}) {
        const Label* label = Label::createWithTTF({"Arial", 20, 0}, text);
        EXPECT_FALSE(label->getLayout().glyphs.empty());
        for (const auto& placed : label->getLayout().glyphs) {
            // Glyph 0 is what a font gives for a character that it lacks, so each character must
            // have been found in some font.
            EXPECT_NE(placed.glyph.number, 0u) << text;
        }
    }
}

TEST(LabelSizeTest, TakesWhateverPeopleType) {
    std::string endless;
    // Every ninth character is a blank, which makes words of eight letters in one very long line.
    for (int i = 0; i < 10000; ++i) endless += i % 9 ? "\u00e4" : " ";
    const std::string texts[] = {
        "\U0001F1E9\U0001F1EA \U0001F1E9",                  // a flag, and half of one
        "\U0001F469\u200D\U0001F680 \U0001F44D\U0001F3FD",  // joined emoji
        "\u0645\u0631\u062D\u0628\u0627 \u202Eabc",         // from right to left
        "half \xED\xA0\xBD a surrogate",
        "cut off \xF0\x9F",
        endless,
    };
    for (const std::string& text : texts) {
        Label* label = Label::create(text, 20);
        const Size size = label->getContentSize();
        EXPECT_GT(size.width, 0) << text;
        // With 70 percent of its width the text no longer fits on its lines, so it must become
        // higher. The height of 0 leaves that side open.
        label->setDimensions(size.width * 0.7f, 0);
        EXPECT_GT(label->getContentSize().height, size.height) << text;
    }
}

TEST(LabelSizeTest, MarksTakeNoRoom) {
    const Size plain = Label::create("弾が減る", 20)->getContentSize();
    Label* label = Label::create("弾が\u200B減る", 20);
    EXPECT_EQ(label->getContentSize(), plain);
    // The text is now slightly too wide for one line and has to break at the mark, which until
    // then added nothing to the size.
    label->setDimensions(plain.width - 5, 0);
    EXPECT_EQ(label->getContentSize().height, 2 * plain.height);
}

TEST(LabelSizeTest, LinesAreEvenUnlessTheTextIsToKeepItsOwn) {
    Label* label = Label::create("one two one t", 20);
    label->setDimensions(Label::create("one two one", 20)->getContentSize().width + 1, 0);
    // The box has room for "one two one", so filling the lines would leave "t" alone, starting at
    // 12. Balancing, which is on unless it is switched off, moves the third word down as well, and
    // the last line starts at 8.
    EXPECT_EQ(label->getLayout().lines.back().begin, 8u);
    label->setBalance(false);
    EXPECT_EQ(label->getLayout().lines.back().begin, 12u);
}

TEST(LabelSizeTest, SettingTheSameTextAgainDoesNothing) {
    Label* label = Label::create("00:59", 20);
    // The address stands for the layout: if the glyphs were laid out again, they would be expected
    // in another buffer.
    const void* glyphs = label->getLayout().glyphs.data();
    label->setString("00:59");
    EXPECT_EQ(label->getLayout().glyphs.data(), glyphs);

    // The text is neither a format string nor repaired: the percent sign and the byte that is not
    // UTF-8 come back as they were set.
    label->setString("%d \xFF coins");
    EXPECT_EQ(label->getString(), "%d \xFF coins");
}

class LabelTest : public Stage {
protected:
    Label* add(Label* label) {
        label->setPosition(240, 427);
        scene->addChild(label);
        frames(2);
        return label;
    }

    // How many pixels of the last frame look like this.
    int count(Color4B color, int tolerance = 8) const {
        const Image image = picture();
        const int channels[] = {color.r, color.g, color.b};
        int found = 0;
        for (size_t i = 0; i < image.pixels.size(); i += 4) {
            // The channel that is furthest off decides, and alpha is not looked at. With a
            // tolerance of 8, (250, 5, 0) is off by 6 and counts as red, while (240, 0, 0) is off
            // by 15 and does not.
            int difference = 0;
            for (size_t c = 0; c < 3; ++c) {
                difference = std::max(difference, std::abs(image.pixels[i + c] - channels[c]));
            }
            found += difference <= tolerance;
        }
        return found;
    }
};

TEST_F(LabelTest, PaintsFaceOutlineGlowAndShadowInTheirColours) {
    Label* label = add(Label::create("HOME", 60));
    label->setTextColor(kRed);
    frames();
    const int face = count(kRed);
    EXPECT_GT(face, 500);
    EXPECT_EQ(count(kBlue), 0);

    label->enableOutline(kBlue, 3);
    label->enableShadow(kGreen, {20, -20});
    frames();
    // Outline and shadow must lie around and behind the face, so its area may change by no more
    // than a twentieth.
    EXPECT_NEAR(count(kRed), face, face / 20);
    EXPECT_GT(count(kBlue), 500);
    const int shadow = count(kGreen);
    EXPECT_GT(shadow, 500);

    // A soft edge leaves less of the full colour.
    label->enableShadow(kGreen, {20, -20}, 10);
    frames();
    EXPECT_LT(count(kGreen), shadow / 2);

    // The letters take the node's colour, and what lies behind them keeps its own.
    label->enableShadow({0, 0, 0, 0}, {});
    // Red letters multiplied by a green node have no channel left and turn black, while the
    // outline stays blue.
    label->setColor({0, 255, 0});
    frames();
    EXPECT_EQ(count(kRed), 0);
    EXPECT_GT(count(kBlue), 500);
    label->setOpacity(0);
    frames();
    // A tolerance of 0 over the whole stage means that opacity hides the outline too, without a
    // trace.
    EXPECT_EQ(count(kBlack, 0), 480 * 854);
}

TEST_F(LabelTest, DrawsLinesUnderAndThroughTheText) {
    // Blanks paint nothing themselves, so every white pixel counted below belongs to a line.
    Label* label = add(Label::create("     ", 60));
    EXPECT_EQ(count({255, 255, 255, 255}), 0);
    label->setUnderline(true);
    frames();
    const int line = count({255, 255, 255, 255});
    EXPECT_GT(line, 60);
    EXPECT_EQ(pixel(240, 427), kBlack);
    label->setStrikethrough(true);
    frames();
    // Both lines are equally long and thick, and they do not overlap.
    EXPECT_EQ(count({255, 255, 255, 255}), 2 * line);
}

TEST_F(LabelTest, NeighboursAreOneDrawCall) {
    for (int i = 0; i < 5; ++i) {
        // The labels differ in text, size and place, so they can share one call only if their
        // glyphs share a texture and the outline needs no state of its own.
        Label* label = Label::create("Row " + std::to_string(i), 16 + float(i));
        label->enableOutline(kBlue, 1);
        label->setPosition(240, 100.0f * float(i + 1));
        scene->addChild(label);
    }
    frames();
    EXPECT_EQ(Director::get().getRenderer()->getDrawCalls(), 1);
}

TEST_F(LabelTest, IsPaintedForThePixelsOfTheFrame) {
    add(Label::create("HOME", 40));
    // The edges are as thin in a large frame, so they are a smaller part of the text.
    const auto shareOfEdges = [this] {
        const int dark = count(kBlack), white = count({255, 255, 255, 255});
        const Size frame = view.getFrameSize();
        // The frame becomes four times as wide and high, so the white area grows by 16 but sharp
        // edges only by about 4, and their share falls to about a quarter. Glyphs that were merely
        // stretched would keep the same share.
        return float(int(frame.width * frame.height) - dark - white) / float(white);
    };
    const float before = shareOfEdges();
    setWindowSize({1920, 3416});
    frames(2);
    EXPECT_LT(shareOfEdges(), before / 2.5f);
}

TEST_F(LabelTest, OutlivesTheTexturesThatItWasPaintedIn) {
    add(Label::create("HOME", 40));
    const auto before = picture().pixels;
    loseGLContext();
    frames(2);
    EXPECT_EQ(picture().pixels, before);

    // So many large letters that the shared textures are full and begin anew.
    for (float size = 200; size < 260; size += 6) {
        // Ten sizes from 200 to 254 with 26 letters each make 260 different glyphs, as the size is
        // part of what a glyph is known by.
        Label* letters = Label::create("ABCDEFGHIJKLMNOPQRSTUVWXYZ", size);
        scene->addChild(letters);
        frames();
        // Each label goes after its frame, so the last picture holds only "HOME" again, which has
        // to be painted anew if its texture was cleared.
        letters->removeFromParent();
    }
    frames();
    EXPECT_EQ(picture().pixels, before);
}

class BitmapLabelTest : public LabelTest {
protected:
    // Two letters, a red "A" and a green "B", each 10 x 20 pixels, in a line of 30.
    BitmapLabelTest() {
        Image image;
        image.width = image.height = 20;
        for (int i = 0; i < 400; ++i) {
            // The left half of each row is red and the right half green, which matches x=0 and
            // x=10 in the font file.
            const Color4B c = i % 20 < 10 ? kRed : kGreen;
            image.pixels.insert(image.pixels.end(), {c.r, c.g, c.b, c.a});
        }
        image.savePng(folder.file("letters.png"));
        // The stream is a temporary and closes at the end of the statement, so the file is
        // complete before a label reads it.
        std::ofstream(file) << "info face=\"Two letters\" size=20 bold=0\n"
                               "common lineHeight=30 base=25 scaleW=20 scaleH=20 pages=1\n"
                               "page id=0 file=\"letters.png\"\n"
                               "chars count=2\n"
                               "char id=65 x=0 y=0 width=10 height=20 xoffset=0 yoffset=5 "
                               "xadvance=12 page=0 chnl=15\n"
                               "char id=66 x=10 y=0 width=10 height=20 xoffset=0 yoffset=5 "
                               "xadvance=12 page=0 chnl=15\n"
                               "kernings count=1\n"
                               "kerning first=65 second=66 amount=-2\n";
    }

    // Must stay above `file`, whose initialiser asks it for a path.
    TempFolder folder;
    std::string file = folder.file("letters.fnt");
};

TEST_F(BitmapLabelTest, WritesWithThePicturesOfItsFile) {
    Label* label = add(Label::createWithBMFont(file, "AB"));
    // The advances are 12 and 12, less 2 for the kerning, which gives 22.
    EXPECT_EQ(label->getContentSize(), Size(22, 30));
    EXPECT_EQ(count(kRed), 200);
    EXPECT_EQ(count(kGreen), 200);
    // The letters stand on the base line, 5 above the lower edge.
    EXPECT_EQ(pixel(232, 418), kRed);
    EXPECT_EQ(pixel(232, 416), kBlack);

    // Size 40 doubles the font of 20. "AB" would be 44 wide and breaks at 30 into two lines of one
    // letter, each 24 wide and 60 high.
    label->setBMFontSize(40);
    label->setMaxLineWidth(30);
    EXPECT_EQ(label->getContentSize(), Size(24, 120));

    label->setColor({0, 0, 0});
    label->enableShadow(kBlue, {100, 0});
    frames();
    EXPECT_EQ(count(kRed), 0);
    // Two letters of 20 x 40 make 1600 pixels, and an offset of 100 moves the shadow clear of
    // them.
    EXPECT_GT(count(kBlue), 1200);
}

TEST_F(BitmapLabelTest, RefusesWhatIsNoFont) {
    EXPECT_EQ(Label::createWithBMFont(folder.file("missing.fnt")), nullptr);

    // Holds values that are missing, negative, past the edge of the sheet or so large that adding
    // a width overflows an int. One page is sound, so there must still be a label, and it must
    // survive being drawn.
    std::ofstream(folder.file("broken.fnt"))
        << "info size=\ncommon lineHeight\npage id=-5 file=\"\npage id=99999999\nchar\n"
           "char id=65 x=-9 y=900000 width=99999 height=99999 xadvance=9 page=-1\n"
           "char id=66 x=15 y=0 width=10 height=20 xadvance=9 page=0\n"
           "char id=67 x=2147483647 y=0 width=10 height=20 xadvance=9 page=0\n"
           "page id=0 file=\"letters.png\"\nkerning first=";
    Label* label = Label::createWithBMFont(folder.file("broken.fnt"), "ABC");
    ASSERT_NE(label, nullptr);
    label->enableShadow(kBlue, {1, 1}, 2);
    add(label);

    // A label that cannot change its font keeps the old one.
    label = Label::createWithBMFont(file, "AB");
    EXPECT_FALSE(label->setBMFontFile(folder.file("missing.fnt")));
    EXPECT_EQ(label->getContentSize(), Size(22, 30));

    // A shadow that is too blurred to paint stays sharp.
    label->enableShadow(kBlue, {100, 0}, 1e9f);
    add(label);
    // The two letters cover 400 pixels, so a sharp shadow passes this easily.
    EXPECT_GT(count(kBlue), 300);
}

}  // namespace

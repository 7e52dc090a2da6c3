/*
 * Checks marked-up text from reading to touch. The first tests turn markup into elements and
 * colours without any scene. The later ones let a text build its children from such elements and
 * look at its size, its line breaks, nodes set into a line, and links. Sizes are compared with
 * those of simpler texts instead of fixed numbers, so they hold for whatever font is loaded. What
 * tags mean and how addresses are opened is set by global calls, not on a single text.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/service/Device.h"
#include "engine/text/Label.h"
#include "engine/widget/Box.h"
#include "engine/widget/RichText.h"
#include "tests/support/Finger.h"
#include "tests/support/LiveScene.h"
#include "tests/support/Stage.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// Shows what was read: every text with the signs of its looks.
std::string describe(const std::string& markup) {
    RichStyle outside;
    outside.size = 20;
    std::string result;
    for (const RichElement& element : MyXMLVisitor::read(markup, outside)) {
        const RichStyle& style = element.style;
        result += "[" + element.text + "|" + std::to_string(int(style.size));
        if (style.color != Color4B()) result += toMarkupColor(style.color.rgb());
        if (style.bold) result += "b";
        if (style.italic) result += "i";
        if (style.underline) result += "u";
        if (style.strikethrough) result += "d";
        if (style.outlineWidth > 0) result += "o";
        if (style.glowColor.a > 0) result += "g";
        if (style.shadowColor.a > 0) result += "s";
        result += style.face + style.link + "]";
    }
    return result;
}

TEST(MarkupTest, TagsNestAndInherit) {
    // Sizes multiply what is around them: small makes 32 of 40, big makes 25 of 20. An unknown tag
    // vanishes but its content stays, as an element of its own. One broken tag makes the whole
    // markup plain text.
    const struct {
        const char *markup, *elements;
    } cases[] = {
        {"plain", "[plain|20]"},
        {"a<b>b<i>c</i></b> <u>d</u>", "[a|20][b|20b][c|20bi][ |20][d|20u]"},
        {"<font size='40' color='#f00'><small>a</small><font face='x'>b</font></font>c",
         "[a|32#ff0000][b|40#ff0000x][c|20]"},
        {"<big>a</big><del>b</del>", "[a|25][b|20d]"},
        {"<outline size='2'>a<glow color='#fff'>b</glow></outline><shadow>c</shadow>",
         "[a|20o][b|20og][c|20s]"},
        {"a<br/><a href='http://x'>b</a>", "[a|20][\n|20][b|20http://x]"},
        {"1 &lt; 2 &amp; <unknown>3</unknown>", "[1 < 2 & |20][3|20]"},
        // What is broken is shown as it is.
        {"<b>a", "[<b>a|20]"},
        {"a</i> <", "[a</i> <|20]"},
        {"", ""},
    };
    for (const auto& one : cases) EXPECT_EQ(describe(one.markup), one.elements);
}

TEST(MarkupTest, ColoursHaveThreeSixOrEightDigits) {
    EXPECT_EQ(parseMarkupColor("#1af"), Color4B(0x11, 0xAA, 0xFF, 0xFF));
    // The first character is skipped without being looked at, and capital and small digits may be
    // mixed. With three digits each is doubled, so 1 becomes 11.
    EXPECT_EQ(parseMarkupColor("x01FE7f"), Color4B(0x01, 0xFE, 0x7F, 0xFF));
    EXPECT_EQ(parseMarkupColor("#01fe7f40"), Color4B(0x01, 0xFE, 0x7F, 0x40));
    // A sign must be refused although the length is right, since common number parsers would
    // accept it.
    for (const char* wrong : {"", "#", "#12", "#12345", "#12345g", "#-12345", "#123456789"}) {
        EXPECT_EQ(parseMarkupColor(wrong), std::nullopt) << wrong;
    }
    EXPECT_EQ(toMarkupColor({1, 0xFE, 0x7F}), "#01fe7f");
}

class RichTextTest : public LiveScene {
protected:
    // The texts of the lines from above, as they are broken.
    static std::vector<std::string> linesOf(const RichText& text) {
        std::vector<std::string> lines;
        float baseline = -1;
        for (const RefPtr<Node>& child : text.getChildren()) {
            const auto* label = dynamic_cast<const Label*>(child.get());
            if (!label) continue;
            // Parts of one line may differ in height, so they are compared by their baseline and
            // not by their lower edge. This relies on the children standing in reading order.
            const float y = label->getBoundingBox().minY() + label->getLayout().lines[0].start.y;
            if (lines.empty() || std::abs(y - baseline) > 0.01f) lines.emplace_back();
            baseline = y;
            lines.back() += label->getString();
        }
        return lines;
    }
    // A width of 0 leaves the text unwrapped, broken just where it has line breaks itself.
    static RichText* create(const std::string& markup, float width = 0) {
        RichText* text = RichText::create();
        text->setWrapWidth(width);
        text->initWithXML(markup);
        return text;
    }
};

TEST_F(RichTextTest, IsAsLargeAsItsText) {
    const Size one = create("Hold the line")->getRealSize();
    EXPECT_GT(one.width, 80);
    EXPECT_GE(one.height, 20);
    const Label* label = Label::create("Hold the line", 20);
    EXPECT_NEAR(one.width, label->getContentSize().width, 0.5f);

    RichText* two = create("Hold the line\nHold");
    EXPECT_EQ(two->getRowCount(), 2);
    EXPECT_NEAR(two->getRealSize().width, one.width, 0.01f);
    EXPECT_NEAR(two->getRealSize().height, 2 * one.height, 0.01f);
    two->setVerticalSpace(7);
    EXPECT_NEAR(two->getRealSize().height, 2 * one.height + 7, 0.01f);
    // An empty line has the height of its text.
    EXPECT_NEAR(create("a\n\nb")->getRealSize().height, 3 * one.height, 0.01f);

    two->removeAllElements();
    EXPECT_EQ(two->getRealSize(), Size());
    EXPECT_EQ(two->getRowCount(), 0);
    EXPECT_EQ(two->getChildrenCount(), 0u);
}

TEST_F(RichTextTest, BreaksLinesBetweenWordsWhereverTheirTagsAre) {
    // Three less than the phrase needs, so its last word no longer fits on the first line.
    const float width = create("Hold the line")->getRealSize().width - 3;
    // The tag cuts through a word without a space, and the word must still move to the next line
    // whole.
    RichText* text = create("Hold the li<b>ne</b> and f<i>ly</i> <u>on</u>", width);
    EXPECT_THAT(linesOf(*text), ElementsAre("Hold the", "line and fly", "on"));
    text->setBalance(true);
    // Balancing moves a word down so that the last line is not left with a single short one.
    EXPECT_THAT(linesOf(*text), ElementsAre("Hold the", "line and", "fly on"));
    // These characters may be parted without a space: four of size 20 take 80 of the 85, a fifth
    // does not fit.
    EXPECT_THAT(linesOf(*create("战机<b>升级</b>火力", 85)), ElementsAre("战机升级", "火力"));
}

TEST_F(RichTextTest, NodeStandsInTheLineLikeAPicture) {
    RefPtr<Box> player = Box::create({50, 60});
    // The handler gives either a node to set into the line or a text in place of the tag,
    // depending on its attributes.
    RichText::setTagDescription("player", [&](const RichText::Attributes& attributes) {
        if (attributes.count("name")) return RichElement{"", player};
        return RichElement{"\n"};
    });
    const Size text = create("ab")->getRealSize();
    RichText* rich = create("a<player name='x'></player>b");
    EXPECT_NEAR(rich->getRealSize().width, text.width + 50, 1);
    // The node is higher than the text, so it sets the height of the line and stands at its
    // bottom.
    EXPECT_EQ(rich->getRealSize().height, 60);
    EXPECT_EQ(player->getPositionY(), 0);

    // What the tag gives may also be a break.
    EXPECT_EQ(create("a<player></player>b")->getRowCount(), 2);

    // Its timers go on when the text is formatted again.
    int frameCount = 0;
    player->schedule("run", [&](float) { ++frameCount; });
    scene->addChild(rich);
    frames(2);
    // This formats the text anew, which must not stop the timers of a node that is used again: 2 +
    // 2 frames are counted.
    rich->setVerticalSpace(3);
    frames(2);
    EXPECT_EQ(frameCount, 4);
}

TEST_F(RichTextTest, MissingPictureTakesNoRoom) {
    LogCapture log;
    // The width that was asked for is given up along with the picture; the log is where the loss
    // shows.
    EXPECT_EQ(create("ab<img src='nowhere.png' width='90'/>")->getRealSize(),
              create("ab")->getRealSize());
    EXPECT_GT(log.count("nowhere.png"), 0);
}

TEST_F(RichTextTest, TapOnALinkOpensIt) {
    std::vector<std::string> opened;
    setAddressOpener([&](const std::string& address) { opened.push_back(address); });
    RichText* text = create("No link\n<a href='https://localhost/'>a link</a>");
    text->setAnchorPoint({0, 0});
    scene->addChild(text);
    Finger finger;
    // The origin is the lower left corner, so y = 10 hits the second line, the link, and the other
    // tap hits the first.
    finger.tap({20, 10});
    finger.tap({20, text->getRealSize().height - 10});
    EXPECT_THAT(opened, ElementsAre("https://localhost/"));

    // The finger moves the list in which the text stands.
    finger.press({20, 10});
    finger.moveBy({0, 30});
    // The text follows the finger, which is thus still on the link when it lifts. The way it went
    // on the screen is what rules out a tap.
    text->setPositionY(30);
    finger.lift();
    EXPECT_EQ(opened.size(), 1u);
    // The opener is kept outside this test and refers to its local list, so it has to be taken
    // back before that goes.
    setAddressOpener({});
}

// Uses the stage on which pixels can be read, unlike the tests above.
class RichTextPicture : public Stage {};

// Players write some of the texts.
TEST_F(RichTextPicture, OutlineOfAnyWidthCanBePainted) {
    // Such a width must neither fail nor flood the screen: a pixel 300 away from the letter in
    // both directions stays black.
    RichText* text = RichText::create("<outline size='1e9'>a</outline>");
    text->setPosition(100, 100);
    scene->addChild(text);
    frames();
    EXPECT_EQ(pixel(400, 400), kBlack);
}

}  // namespace

/*
 * Opens a rich text control from a layout and measures how it breaks, scrolls, translates and
 * mixes in animations. Most tests set values on the layout first and then call open(), so whatever
 * is needed from an earlier state, such as a height, is copied before the next open(). Scrolling
 * is read from the place of the inner text in the world, not from the control.
 */
#include "engine/widget/RichText.h"
#include "tests/support/Animations.h"
#include "tests/support/Finger.h"
#include "tests/support/LanguageFiles.h"
#include "tests/zokCore/component/ui/SingleControlTest.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/ui/UIRichTextSimple.h"

using cc::UIRichTextSimple;
using engine::Rect;
using engine::Size;
using engine::Vec2;

namespace {

constexpr const char* kLong = "A <b>long</b> text that tells how to win against the queen";

class UIRichTextSimpleTest : public SingleControlTest<UIRichTextSimple> {
protected:
    UIRichTextSimpleTest() : SingleControlTest("richText") {
        layout.set("text", kLong).set("fontSize", "20");
    }

    // Where the text begins.
    static Vec2 placeOf(const Node* node) {
        // Follows first children only, so the chain below the control has to reach a cc::RichText
        // before it meets a node without children.
        if (const auto* text = dynamic_cast<const cc::RichText*>(node)) {
            // With y pointing up, (0, height) is the top left corner. World space shows a shift of
            // whichever node between the control and the text was moved.
            return text->convertToWorldSpace({0, text->getContentSize().height});
        }
        return placeOf(node->getChildren().front().get());
    }
};

TEST_F(UIRichTextSimpleTest, BreaksLinesAtItsBox) {
    UIRichTextSimple* text = open();
    EXPECT_GE(text->getRenderElementsRowCount(), 3);
    EXPECT_LE(text->getRealSize().width, 200);
    const float height = text->getRealSize().height;
    layout.set("lineSpacing", "10");
    text = open();
    // Spacing lies between rows only: 3 rows gain 2 * 10 = 20. The sum holds because both openings
    // break the text alike.
    EXPECT_NEAR(text->getRealSize().height,
                height + 10 * float(text->getRenderElementsRowCount() - 1), 0.01f);

    layout.set("oneLine", "1");
    text = open();
    EXPECT_EQ(text->getRenderElementsRowCount(), 1);
    // On one line the text may be wider than the 200 that bounded it above.
    EXPECT_GT(text->getRealSize().width, 400);
}

TEST_F(UIRichTextSimpleTest, ScrollsWhatIsLongerThanItsBox) {
    layout.set("scrollable", "1");
    const struct {
        const char* oneLine;
        Vec2 way;
    } cases[] = {{"0", {0, 10}}, {"1", {-30, 0}}};
    // Broken lines are dragged upwards, the single line to the left, each towards its hidden end.
    for (const auto& each : cases) {
        layout.set("oneLine", each.oneLine);
        UIRichTextSimple* text = open();
        const Vec2 start = placeOf(text);
        Finger finger;
        finger.press(text->convertToWorldSpace({}));
        finger.moveBy(each.way);
        // Compared while the finger is still down, so nothing that starts on lifting can blur the
        // distance.
        EXPECT_EQ(placeOf(text), start + each.way);
        finger.lift();
        // Another text begins at its beginning.
        text->setString(std::string(kLong) + " of the night");
        EXPECT_EQ(placeOf(text), start);
    }
}

TEST_F(UIRichTextSimpleTest, TranslatesItsMarkup) {
    const LanguageFiles files;
    auto& languages = cc::MultiLanguageManager::getInstance();
    languages.initWithFile("i18n/i18n.bin");
    languages.changeLanguageByTag("cn");
    auto* text = UIRichTextSimple::create("Start", Rect(40, 100, 300, 80), false, 4.0f);
    EXPECT_EQ(text->getString(), "开始");
    EXPECT_EQ(text->getContentSize(), Size(300, 80));
    // With false as second argument the text stays as given, although the language is still "cn".
    text->setString("Start", false);
    EXPECT_EQ(text->getString(), "Start");
    text->setString(7);
    EXPECT_EQ(text->getString(), "7");
}

TEST_F(UIRichTextSimpleTest, AnimationsStandInTheLine) {
    const AnimationFiles files;
    cc::AnimationData coin = flipBook({{1, 1}});
    // The line reserves the 40 x 50 of this box for the animation.
    coin.collisionBoxes.emplace_back(-10, -15, 40, 50);
    files.addClip("coin", coin);
    layout.set("oneLine", "1");
    UIRichTextSimple* text = open();
    text->setString("ab");
    const Size plain = text->getRealSize();

    text->setString("a<aniplayer name='coin' scaleX='2'/>b");
    // scaleX doubles the 40 to 80, while the height keeps the box's 50, as no scaleY is given.
    EXPECT_NEAR(text->getRealSize().width, plain.width + 80, 1);
    EXPECT_EQ(text->getRealSize().height, 50);
    // An unknown name takes no room: the size is that of "ab".
    text->setString("a<aniplayer name='none'/>b");
    EXPECT_EQ(text->getRealSize(), plain);
    // A tag without a name or with a negative action leaves two rows, even though oneLine is set.
    for (const char* broken :
         {"a<aniplayer action='0'/>b", "a<aniplayer name='coin' action='-1'/>b"}) {
        text->setString(broken);
        EXPECT_EQ(text->getRenderElementsRowCount(), 2) << broken;
    }
}

}  // namespace

/*
 * Checks a text label inside a control: its translation and font, its place by anchor, wrapping
 * and shrinking, and a bare label built from the same record. The tests write settings into
 * layout, call open() and compare the inner engine label with the control's own box. The language
 * manager and the system font switch outlive a single test, so the fixture loads the language data
 * anew for each one and clears the switch afterwards.
 */
#include "engine/text/Label.h"
#include "tests/support/LanguageFiles.h"
#include "tests/zokCore/component/ui/SingleControlTest.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/ui/UILabelTTF.h"

using cc::UILabelTTF;
using engine::Label;
using engine::Rect;
using engine::Size;
using engine::Vec2;

namespace {

// It writes "Start".
class UILabelTest : public SingleControlTest<UILabelTTF> {
protected:
    UILabelTest() : SingleControlTest("label") {
        cc::MultiLanguageManager::getInstance().initWithFile("i18n/i18n.bin");
        layout.set("text", "Start");
    }
    ~UILabelTest() override { UILabelTTF::globalUseSystemFont = false; }

    static void speak(const char* language) {
        cc::MultiLanguageManager::getInstance().changeLanguageByTag(language);
    }

    LanguageFiles files;
};

TEST_F(UILabelTest, WritesInThePlayersLanguage) {
    layout.set("font", "bold.ttf");
    UILabelTTF* label = open();
    // label is captured by reference, so after the second open() this reads the font of the new
    // control.
    const auto font = [&] { return label->getBaseLabel()->getTTFConfig().file; };
    EXPECT_EQ(label->getString(), "Start");
    EXPECT_EQ(font(), "bold.ttf");
    speak("cn");
    // The text is set again after the change of language, and the checks are on the result of that
    // call: "Start" serves as the key of the translation, and the language puts heavy.ttf in the
    // place of the layout's bold.ttf.
    label->setString("Start");
    EXPECT_EQ(label->getString(), "开始");
    EXPECT_EQ(font(), "heavy.ttf");
    UILabelTTF::globalUseSystemFont = true;
    label->setString("Both");
    EXPECT_EQ(label->getString(), "两 1");
    EXPECT_EQ(font(), "");
    UILabelTTF::globalUseSystemFont = false;
    speak("en");
    label->setString(250);
    EXPECT_EQ(label->getString(), "250");
    EXPECT_EQ(font(), "bold.ttf");

    // The shared switch is off again by now, so the layout's own field alone must be enough to
    // drop the font file.
    layout.set("systemFont", "1");
    label = open();
    EXPECT_EQ(font(), "");
}

TEST_F(UILabelTest, StandsInItsBoxByItsAnchor) {
    const Vec2 shares[] = {{0.5f, 0.5f}, {0, 1},    {0, 0},    {1, 1},   {1, 0},
                           {0.5f, 1},    {0.5f, 0}, {0, 0.5f}, {1, 0.5f}};
    for (int anchor = 0; anchor < 9; ++anchor) {
        layout.set("anchor", std::to_string(anchor));
        UILabelTTF* label = open();
        const Label* text = label->getBaseLabel();
        const Rect box(-100, -30, 200, 60);
        EXPECT_EQ(label->getTouchRect(), box);
        const Vec2 share = shares[anchor];
        EXPECT_EQ(text->getAnchorPoint(), share) << anchor;
        // For anchor 1 the share is (0, 1), which gives (-100, -30) + (0, 60) = (-100, 30), the
        // upper left corner of the box.
        EXPECT_EQ(text->getPosition(), box.origin + Vec2(200 * share.x, 60 * share.y)) << anchor;

        label->updateContentSize();
        // The control takes over the size of its text, and its box must then fit the text exactly,
        // whichever anchor holds it.
        EXPECT_EQ(label->getContentSize(), text->getContentSize());
        EXPECT_EQ(text->getBoundingBox(), label->getTouchRect()) << anchor;
    }
}

TEST_F(UILabelTest, BreaksOrShrinksTheTextIntoItsBox) {
    layout.set("fontSize", "26").set("text", "As long as the way to the last of the stars");
    const auto sizeWith = [&](const char* wrap, const char* shrink) {
        layout.set("wrap", wrap).set("shrink", shrink);
        return open()->getInnerLabelContentSize();
    };
    const Size free = sizeWith("0", "0"), broken = sizeWith("1", "0");
    EXPECT_GT(free.width, 300);
    EXPECT_EQ(broken.width, 200);
    EXPECT_GE(broken.height, 2 * free.height);
    EXPECT_EQ(sizeWith("0", "1"), Size(200, 60));
    // The layout still holds wrap "0" and shrink "1" from the last sizeWith call. In one line, a
    // text more than 300 wide would need a scale below 2/3 to fit into 200.
    const UILabelTTF* label = open();
    // Two smaller lines are larger than a single one.
    EXPECT_EQ(label->getBaseLabel()->getLayout().lines.size(), 2u);
    EXPECT_LT(label->getBaseLabel()->getLayout().scale, 1);
}

TEST_F(UILabelTest, LendsItsLooks) {
    layout.set("fontSize", "30").set("colour", "0x80FF4020");
    open();
    // The record is looked up by form and control name, after open() has loaded the layout.
    const auto& record = forms().getUISourceControlData("shop", "control");
    const Label* label = UILabelTTF::CreateLabelTTFWithUISourceControlData(record);
    EXPECT_EQ(label->getString(), "Start");
    EXPECT_EQ(label->getTTFConfig().size, 30);
    // The setting carries alpha in its top byte, while Color4B takes it last: 0x80FF4020 is alpha
    // 0x80, red 0xFF, green 0x40 and blue 0x20.
    EXPECT_EQ(label->getTextColor(), engine::Color4B(0xFF, 0x40, 0x20, 0x80));
    EXPECT_EQ(label->getParent(), nullptr);
}

}  // namespace

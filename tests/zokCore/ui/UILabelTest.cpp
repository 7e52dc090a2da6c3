/*
 * Opens a form with one label and checks its text, font, place and size under different layout
 * settings and languages. Settings go into the layout before open(), which loads it and pops the
 * form up again, so a label obtained earlier keeps the old ones. A change of language or of the
 * global font switch is followed by setString(), after which text and font are compared.
 */
#include "engine/text/Label.h"
#include "tests/support/LanguageFiles.h"
#include "tests/support/Layouts.h"
#include "tests/support/LiveScene.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/ui/UIControlCreators.h"
#include "zokCore/component/ui/UILabelTTF.h"

using cc::UIBase;
using cc::UILabelTTF;
using cc::UIManager;
using engine::Label;
using engine::Rect;
using engine::Size;
using engine::Vec2;

namespace {

// The form "shop" with a label of 200 x 60 that writes "Start".
class UILabelTest : public LiveScene {
protected:
    UILabelTest() {
        cc::registerUIDefaultCreater();
        UIManager::getInstance().initUISystem(scene.get());
        cc::MultiLanguageManager::getInstance().initWithFile("i18n/i18n.bin");
        layouts.form("shop").add("tb1", "label", {100, 400, 200, 60}).set("text", "Start");
    }
    // The switch is static and outlives the fixture, so it is put back for the tests that follow.
    ~UILabelTest() override { UILabelTTF::globalUseSystemFont = false; }

    template <class Control = UILabelTTF*>
    Control open() {
        layouts.load();
        UIBase* form = UIManager::getInstance().popUpFormByName("shop", false);
        return form->findChildByName<Control>("tb1");
    }
    static void speak(const char* language) {
        cc::MultiLanguageManager::getInstance().changeLanguageByTag(language);
    }

    LanguageFiles files;
    Layouts layouts;
};

TEST_F(UILabelTest, WritesInThePlayersLanguage) {
    layouts.set("font", "bold.ttf");
    UILabelTTF* label = open();
    // Captures the variable label by reference, so after the second open() below it asks the new
    // label.
    const auto font = [&] { return label->getBaseLabel()->getTTFConfig().file; };
    EXPECT_EQ(label->getString(), "Start");
    EXPECT_EQ(font(), "bold.ttf");
    speak("cn");
    label->setString("Start");
    EXPECT_EQ(label->getString(), "开始");
    // The language replaces the font that the layout names, and going back to "en" brings
    // "bold.ttf" back.
    EXPECT_EQ(font(), "heavy.ttf");
    UILabelTTF::globalUseSystemFont = true;
    label->setString("Both");
    EXPECT_EQ(label->getString(), "两 1");
    EXPECT_EQ(font(), "");
    UILabelTTF::globalUseSystemFont = false;
    speak("en");
    // A number is written as its digits.
    label->setString(250);
    EXPECT_EQ(label->getString(), "250");
    EXPECT_EQ(font(), "bold.ttf");

    layouts.set("systemFont", "1");
    label = open();
    EXPECT_EQ(font(), "");
}

TEST_F(UILabelTest, StandsInItsBoxByItsAnchor) {
    // The index is the anchor's number in the layout: 0 is the middle, 1 to 4 are the corners, 5
    // to 8 the middles of the sides. Each share counts from the left and from the bottom.
    const Vec2 shares[] = {{0.5f, 0.5f}, {0, 1},    {0, 0},    {1, 1},   {1, 0},
                           {0.5f, 1},    {0.5f, 0}, {0, 0.5f}, {1, 0.5f}};
    for (int anchor = 0; anchor < 9; ++anchor) {
        layouts.set("anchor", std::to_string(anchor));
        UILabelTTF* label = open();
        const Label* text = label->getBaseLabel();
        // The control's origin lies in the middle of its box, hence half of 200 and of 60 below
        // zero.
        const Rect box(-100, -30, 200, 60);
        EXPECT_EQ(label->getTouchRect(), box);
        const Vec2 share = shares[anchor];
        EXPECT_EQ(text->getAnchorPoint(), share) << anchor;
        // Anchor 1 has the share (0, 1), so the text hangs from (-100, -30 + 60) = (-100, 30), the
        // top left corner.
        EXPECT_EQ(text->getPosition(), box.origin + Vec2(200 * share.x, 60 * share.y)) << anchor;

        // From here on the control is as large as its text, and the touch area has to follow the
        // text for each anchor.
        label->updateContentSize();
        EXPECT_EQ(label->getContentSize(), text->getContentSize());
        EXPECT_EQ(text->getBoundingBox(), label->getTouchRect()) << anchor;
    }
}

TEST_F(UILabelTest, BreaksOrShrinksTheTextIntoItsBox) {
    layouts.set("fontSize", "20").set("text", "As long as the way to the last of the stars");
    const auto sizeWith = [&](const char* wrap, const char* shrink) {
        layouts.set("wrap", wrap).set("shrink", shrink);
        return open()->getInnerLabelContentSize();
    };
    // The unbroken size is the measure for the other: at a width of 200 the text needs at least
    // two lines.
    const Size free = sizeWith("0", "0"), broken = sizeWith("1", "0");
    EXPECT_GT(free.width, 300);
    EXPECT_EQ(broken.width, 200);
    EXPECT_GE(broken.height, 2 * free.height);
    // Shrinking reports the whole box as the size. That the text is still one line, only scaled
    // down, shows in the inner layout below.
    EXPECT_EQ(sizeWith("0", "1"), Size(200, 60));
    const UILabelTTF* label = open();
    EXPECT_EQ(label->getBaseLabel()->getLayout().lines.size(), 1u);
    EXPECT_LT(label->getBaseLabel()->getLayout().scale, 1);
}

TEST_F(UILabelTest, LendsItsLooks) {
    layouts.set("fontSize", "30").set("colour", "0x80FF4020");
    // Called only to load the layout, so that the record of "tb1" can be found.
    open();
    const auto& record = UIManager::getInstance().getUISourceControlData("shop", "tb1");
    const Label* label = UILabelTTF::CreateLabelTTFWithUISourceControlData(record);
    EXPECT_EQ(label->getString(), "Start");
    EXPECT_EQ(label->getTTFConfig().size, 30);
    // The layout's colour begins with its alpha, 0x80, while Color4B takes it last.
    EXPECT_EQ(label->getTextColor(), engine::Color4B(0xFF, 0x40, 0x20, 0x80));
    // The new label belongs to no parent yet, so whoever asks for it has to add it.
    EXPECT_EQ(label->getParent(), nullptr);
}

}  // namespace

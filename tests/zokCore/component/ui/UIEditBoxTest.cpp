/*
 * Checks a text field that is built from a layout: how much text it takes, where it lies for
 * different anchors, and when there is no field at all. Each test changes the layout and opens the
 * control again, so a box taken from an earlier control must be fetched anew.
 */
#include "engine/widget/EditBox.h"
#include "tests/support/Finger.h"
#include "tests/zokCore/component/ui/SingleControlTest.h"
#include "zokCore/component/ui/UIEditBox.h"

using cc::UIEditBox;
using engine::EditBox;
using engine::Rect;

namespace {

class UIEditBoxTest : public SingleControlTest<UIEditBox> {
protected:
    UIEditBoxTest() : SingleControlTest("editBox") { layout.set("picture", "slot.png"); }
};

TEST_F(UIEditBoxTest, TakesWhatThePlayerWrites) {
    layout.set("text", "Ace").set("maximumLength", "5").set("inputMode", "1");
    UIEditBox* control = open();
    Finger().tap(control->convertToWorldSpace({}));
    EditBox* box = control->getEditBox();
    box->insertText(" of spades");
    // Three letters are there already, so a limit of 5 lets in two more, the space and the "o". A
    // limit of 0, used below, means no limit.
    EXPECT_EQ(box->getText(), "Ace o");

    layout.set("maximumLength", "0");
    box = open()->getEditBox();
    box->insertText(" of spades");
    EXPECT_EQ(box->getText(), "Ace of spades");
}

TEST_F(UIEditBoxTest, StaysWhereItIsWithAnyAnchor) {
    const Rect place = open()->getTouchRectInWorldTransform();
    for (int anchor = 1; anchor < 9; ++anchor) {
        layout.set("anchor", std::to_string(anchor));
        for (const int adapt : {0, 1}) {
            layout.layout(cc::UIManager::kAdapt, adapt);
            const UIEditBox* control = open();
            EXPECT_EQ(control->getTouchRectInWorldTransform(), place) << anchor;
            const EditBox* box = control->getEditBox();
            EXPECT_EQ(Rect(box->convertToWorldSpace({}), box->getContentSize()), place) << anchor;
        }
    }
}

TEST_F(UIEditBoxTest, HasNoFieldWithoutAPicture) {
    layout.set("picture", "");
    const UIEditBox* control = open();
    EXPECT_EQ(control->getEditBox(), nullptr);
    // The control keeps its touch area even without a field: 200 by 60 round its middle, hence
    // -100 and -30. Code that asks for the field has to expect null.
    EXPECT_EQ(control->getTouchRect(), Rect(-100, -30, 200, 60));
}

}  // namespace

/*
 * Compiles the small sources anew for each test, loads the two compiled form files into the
 * manager that forms() returns, and asks it for places, links and control values of the form
 * "shop". The last test instead reads gameaction.bin field by field, so the order and width of its
 * reads mirror the file's layout. A fatal failure in SetUp keeps the test body from running, so
 * the bodies can rely on data that compiled without a problem.
 */
#include <gmock/gmock.h>

#include "tests/support/SmallSources.h"
#include "zokCore/component/InputStream.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace {

class FormsTest : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_THAT(sources.compile(), testing::IsEmpty());
        data.initUIDataWithFile(sources.output("UI/uiform.bin"));
        data.initUIControlDataWithFile(sources.output("UI/uicontrol.bin"));
    }

    int layout(const std::string& element, int type) const {
        return data.getBlockDataByType("shop", element, type);
    }

    SmallSources sources;
    cc::UIManager& data = forms();
};

TEST_F(FormsTest, PlacesCountFromWhatAnElementStandsIn) {
    // The differences between the rectangles carry the meaning: "bt1" begins 30 and 40 units from
    // the corner of "panel", and "bt2" begins 120 after "bt1", which is its width of 100 and a gap
    // of 20.
    EXPECT_EQ(data.getBlockRect("shop", "panel"), engine::Rect(40, 250, 400, 300));
    EXPECT_EQ(data.getBlockRect("shop", "bt1"), engine::Rect(70, 290, 100, 40));
    EXPECT_EQ(data.getBlockRect("shop", "bt2"), engine::Rect(190, 290, 100, 40));
    EXPECT_EQ(data.getBlockRect("shop", "tb1"), engine::Rect(240, 515, 100, 30));

    EXPECT_EQ(data.getBlockFatherName("shop", "bt2"), "panel");
    EXPECT_GT(layout("bt2", data.kDepth), layout("bt1", data.kDepth));
}

TEST_F(FormsTest, AControlOfTheKitIsAControlOfTheGameWithWhatTheFormTellsIt) {
    const cc::UIControlValues button(data.getUISourceControlData("shop", "bt2"));
    EXPECT_EQ(button.getInt("clickAction"), -1);
    EXPECT_EQ(data.getAniFileNameByUIAniID(layout("bt2", data.kAnimation)), "things");
    // The scale further down is in per cent: 40 / 8 = 5, written as 500.
    EXPECT_EQ(layout("bt2", data.kAnimationAction), 0);
    EXPECT_EQ(layout("bt2", data.kSecondAnimation), -1);
    // A picture of 8 units fills the height of 40.
    EXPECT_EQ(layout("bt2", data.kScaleX), 500);

    const cc::BlockTreeData* tree = data.getBlockTreeDataByName("shop", "bt2");
    // Fatal, because the next line takes the first child, which an empty tree does not have. The
    // label is looked up by its key in the tree.
    ASSERT_EQ(tree->children.size(), 1u);
    const std::string& label = tree->children.begin()->first;
    // The button spans 190 to 290, so the label keeps 10 units free on either side and has the
    // full height of 40.
    EXPECT_EQ(data.getBlockRect("shop", label), engine::Rect(200, 290, 80, 40));
    EXPECT_EQ(cc::UIControlValues(data.getUISourceControlData("shop", label)).getString("text"),
              "Buy 2");

    const cc::UIControlValues price(data.getUISourceControlData("shop", "tb1"));
    EXPECT_EQ(price.getUInt("colour"), 0xFFFFD45A);
    EXPECT_EQ(price.getInt("anchor"), cc::UIBase::kLeftCenter);
}

TEST_F(FormsTest, ButtonsOfTemplatesLetTheListMoveThatTheyComeInto) {
    for (const auto& [button, swallows] : {std::pair("bt1", 1), {"buy", 0}}) {
        const cc::UIControlValues values(data.getUISourceControlData("shop", button));
        EXPECT_EQ(values.getInt("swallowTouches"), swallows) << button;
    }
}

TEST_F(FormsTest, WhatTheGameCallsByNumberHasItsPlace) {
    cc::InputStream actions(sources.output("gameaction.bin"));
    ASSERT_EQ(actions.ReadJInt16(), 65);
    // These records are read to move the stream on to the numbered actions; a wrong count here
    // would shift all the reads below.
    for (int type = 0; type < 65; ++type) {
        actions.ReadStringUTF8();
        actions.ReadArray1Int16();
    }
    ASSERT_EQ(actions.ReadJInt16(), 4);

    // "in": half as large, then a scale-to.
    EXPECT_EQ(actions.ReadInt8(), 1);
    actions.Skip(8);
    EXPECT_EQ(actions.ReadJInt32(), 50);
    actions.Skip(4 + 6 + 4);
    EXPECT_EQ(actions.ReadJInt16(), 1);
    EXPECT_EQ(actions.ReadJInt16(), 6);
    actions.Skip(2 + 12 + 2);
    // "out": a sequence of two.
    actions.Skip(1 + 2);
    EXPECT_EQ(actions.ReadJInt16(), 0);
    actions.Skip(2);
    EXPECT_EQ(actions.ReadJInt16(), 2);
    actions.Skip(2 + 2 + 4 + 2);
    EXPECT_EQ(actions.ReadJInt16(), 47);
    actions.Skip(2 + 2);
    // Nobody has the number 2.
    EXPECT_EQ(actions.ReadInt8(), 0);
    EXPECT_EQ(actions.ReadJInt16(), 0);
    // "fly", upwards in the game's space.
    actions.Skip(1 + 2);
    EXPECT_EQ(actions.ReadJInt16(), 5);
    EXPECT_EQ(actions.ReadJInt16(), 2);
    EXPECT_EQ(actions.ReadJInt32(), 150);
    EXPECT_EQ(actions.ReadJInt32(), 20);
    EXPECT_EQ(actions.ReadJInt32(), 100);
    EXPECT_EQ(actions.ReadJInt16(), 0);
    EXPECT_FALSE(actions.ranOut());
}

}  // namespace

/*
 * Checks a panel that sets its controls in rows, starting a new row when the next control no
 * longer fits. Most tests build the panel by hand with gaps of 10, push controls into it and
 * compare their middles, measured from the middle of the panel. Others look at how the panel
 * grows, at controls that leave, and at a panel made from a layout.
 */
#include <gmock/gmock.h>

#include "tests/support/Layouts.h"
#include "tests/support/LiveScene.h"
#include "tests/zokCore/component/ui/PlainControl.h"
#include "zokCore/component/ui/UIControlCreators.h"
#include "zokCore/component/ui/UIFlowLayoutPanel.h"

using cc::UIBase;
using cc::UIFlowLayoutPanel;
using engine::Size;
using engine::Vec2;
using testing::ElementsAre;
using Rows = UIFlowLayoutPanel::FlowHorizontalLayoutType;
using Lines = UIFlowLayoutPanel::FlowVerticalLayoutType;

namespace {

class UIFlowLayoutPanelTest : public LiveScene {
protected:
    UIFlowLayoutPanel* createPanel(Size size, Rows rows, Lines inRow, Lines block) {
        auto* panel = UIFlowLayoutPanel::create();
        panel->initWith(size, rows, inRow, block, 10, 10);
        scene->addChild(panel);
        return panel;
    }
    static UIBase* push(UIFlowLayoutPanel* panel, Size size) {
        UIBase* control = UIBase::create();
        control->setContentSize(size);
        panel->pushBack(control);
        return control;
    }
    static std::vector<Vec2> places(const UIBase* panel) {
        std::vector<Vec2> found;
        for (const UIBase* control : panel->getElements()) found.push_back(control->getPosition());
        return found;
    }
};

TEST_F(UIFlowLayoutPanelTest, SetsControlsInRows) {
    const struct {
        Rows rows;
        Lines inRow, block;
        Vec2 first, second, third;
    } cases[] = {
        {Rows::Left, Lines::Top, Lines::Top, {-100, 180}, {10, 170}, {-100, 110}},
        {Rows::Center, Lines::Center, Lines::Top, {-55, 170}, {55, 170}, {0, 110}},
        {Rows::Right, Lines::Bottom, Lines::Top, {-10, 160}, {100, 170}, {100, 110}},
        {Rows::Left, Lines::Top, Lines::Center, {-100, 30}, {10, 20}, {-100, -40}},
        {Rows::Left, Lines::Top, Lines::Bottom, {-100, -120}, {10, -130}, {-100, -190}},
    };
    for (const auto& each : cases) {
        auto* panel = createPanel({300, 400}, each.rows, each.inRow, each.block);
        push(panel, {100, 40});
        push(panel, {100, 60});
        push(panel, {100, 40});
        EXPECT_THAT(places(panel), ElementsAre(each.first, each.second, each.third));
    }
}

TEST_F(UIFlowLayoutPanelTest, GrowsFromTheEdgeWhereItsRowsBegin) {
    const struct {
        Lines block;
        float top, bottom;
    } cases[] = {{Lines::Top, 175, 85}, {Lines::Center, 195, 105}, {Lines::Bottom, 215, 125}};
    for (const auto& each : cases) {
        auto* panel = createPanel({300, 50}, Rows::Left, Lines::Top, each.block);
        panel->setPosition(0, 150);
        push(panel, {400, 40});  // stands alone, although it is too wide
        push(panel, {100, 50});
        for (int i = 0; i < 2; ++i) {
            const engine::Rect room = panel->getTouchRectInWorldTransform();
            EXPECT_EQ(room.maxY(), each.top);
            EXPECT_EQ(room.minY(), each.bottom);
            EXPECT_EQ(places(panel)[0].y, 45 - 20);
            // Laying out again must not move or grow the panel a second time, so the same checks
            // run twice.
            panel->doLayout();
        }
        panel->removeAll();
        // An emptied panel keeps the height it has grown to.
        EXPECT_EQ(panel->getContentSize().height, 90);
    }
}

TEST_F(UIFlowLayoutPanelTest, ClosesUpWhenControlsLeave) {
    auto* panel = createPanel({300, 400}, Rows::Left, Lines::Top, Lines::Top);
    UIBase* first = push(panel, {50, 40});
    UIBase* second = push(panel, {50, 40});
    UIBase* third = push(panel, {50, 40});
    panel->remove(first);
    EXPECT_EQ(second->getPosition(), Vec2(-125, 180));
    // The others close up at once, but the control that was removed stays a child until the next
    // frame.
    EXPECT_EQ(first->getParent(), panel);
    frames();
    EXPECT_THAT(panel->getElements(), ElementsAre(second, third));
    // This control leaves without telling the panel, and the index 5 is out of range. The layout
    // must cope with both and give the first place to the third control.
    second->removeFromParent();
    panel->remove(5);
    panel->doLayout();
    EXPECT_EQ(third->getPosition(), Vec2(-125, 180));

    panel->setAutoLayout(false);
    UIBase* last = push(panel, {50, 40});
    const Vec2 place = last->getPosition();
    // With the automatic layout off, neither the push nor this removal moves the controls. The gap
    // closes at the explicit doLayout().
    panel->remove(0);
    EXPECT_EQ(last->getPosition(), place);
    panel->doLayout();
    EXPECT_EQ(last->getPosition(), Vec2(-125, 180));
    panel->removeAll();
    panel->removeFromParent();
    // Controls may still be waiting to leave when the panel itself goes, so one more frame has to
    // pass without trouble.
    frames();
}

TEST_F(UIFlowLayoutPanelTest, TakesTheEditorsControlsByTheirDepth) {
    PlainControl::standForAll();
    cc::registerUIDefaultCreater();
    Layouts layouts;
    layouts.form("chat")
        .add("row", "flowPanel", {0, 0, 300, 60})
        .set("gapX", "10")
        .set("rowAlignment", "1")
        .set("alignmentInRow", "2")
        .add("a", "animationBox", {0, 0, 100, 40}, "row")
        .layout(cc::UIManager::kDepth, 2)
        .add("b", "animationBox", {0, 0, 50, 60}, "row")
        .layout(cc::UIManager::kDepth, 1);
    layouts.load();
    const UIBase* form = forms().createFormByName("chat", false);
    // The lower depth comes first, so "b" is placed before "a", though the list keeps the order of
    // the form. The row of 50 + 10 + 100 = 160 begins at -80, which puts "b" at -55 and "a" at 30.
    // Aligned to the bottom, "a" is at -30 + 20 = -10.
    EXPECT_THAT(places(form->getElements()[0]), ElementsAre(Vec2(30, -10), Vec2(-55, 0)));
}

}  // namespace

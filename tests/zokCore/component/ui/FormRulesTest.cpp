// What holds for controls of many kinds, and for the words in which forms speak about them.

#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/widget/ScrollView.h"
#include "player/GameData.h"
#include "tests/support/Finger.h"
#include "tests/support/Layouts.h"
#include "tests/support/Stage.h"
#include "zokCore/component/ui/ControlManager.h"
#include "zokCore/component/ui/UIButton.h"
#include "zokCore/component/ui/UICheckBox.h"
#include "zokCore/component/ui/UIControlCreators.h"
#include "zokCore/component/ui/UICustomBase.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"
#include "zokCore/component/ui/UIListView.h"
#include "zokCore/component/ui/UIScrollView.h"

using cc::UIBase;
using cc::UIManager;

namespace {

// Each test describes its forms in layouts, opens one as a pop-up and works on the controls that
// come of it.
class FormRulesTest : public Stage {
protected:
    FormRulesTest() {
        cc::registerUIDefaultCreater();
        forms().initUISystem(scene.get());
    }

    // Loads the layouts again with each call, so a loop can describe a form anew and open the
    // changed one.
    UIBase* open(const char* name = "form") {
        layouts.load();
        return popUp(name);
    }
    // Lets no frame pass, so a test can see what happens at once and what is only posted.
    void tap(Vec2 point) {
        finger.press(point);
        finger.lift();
    }
    // The pages are names of forms, separated by '|'. Tests describe those forms before they call
    // this, as the layouts are loaded here.
    cc::UIDynamicCheckBoxGroup* openTabs(const char* pages) {
        layouts.form("menu")
            .add("tabs", "tabGroup", {0, 774, 480, 80})
            .set("tabs", "2")
            .set("selectedWidth", "50")
            .set("pages", pages);
        return open("menu")->findChildByName<cc::UIDynamicCheckBoxGroup*>("tabs");
    }

    Layouts layouts;
    Finger finger;
};

// Layouts count from the top and touch areas from the bottom: 854 - 200 - 40 = 614. The area must
// be the same for each type, with and without adaptation, although an anchor is set.
TEST_F(FormRulesTest, AnAnchorMovesNoControl) {
    for (const char* type : {"checkBox", "skillButton", "list", "button"}) {
        for (const int adapt : {0, 1}) {
            layouts.form("form")
                .add("it", type, {100, 200, 80, 40})
                .set("anchor", "1")
                .layout(UIManager::kAdapt, adapt);
            UIBase* control = open()->findChildByName("it");
            EXPECT_EQ(control->getTouchRectInWorldTransform(), Rect(100, 614, 80, 40))
                << type << adapt;
            // A button inside a control has to grow along, or the edge of the larger control would
            // not react.
            control->setContentSize({120, 60});
            for (const auto& child : control->getChildren()) {
                const auto* inner = dynamic_cast<cc::UIButton*>(child.get());
                if (!inner) continue;
                EXPECT_EQ(inner->getTouchRectInWorldTransform(),
                          control->getTouchRectInWorldTransform());
            }
        }
    }
}

// Looking up a name must not find a control that has left its container, while its neighbour is
// still found.
TEST_F(FormRulesTest, AControlThatLeavesAListOrAClipIsNoElementAnyMore) {
    for (const char* type : {"list", "clipBox"}) {
        layouts.form("form")
            .add("box", type, {0, 0, 400, 400})
            .add("a", "button", {0, 0, 80, 40}, "box")
            .add("b", "button", {0, 50, 80, 40}, "box");
        UIBase* form = open();
        form->findChildByName("a")->removeFromParent();
        EXPECT_EQ(form->findChildByName("a"), nullptr) << type;
        EXPECT_NE(form->findChildByName("b"), nullptr) << type;
        if (auto* list = form->findChildByName<cc::UIListView*>("box")) {
            // The second button still has index 1, although the first one was taken out above. For
            // the clip box the cast gives null, and this part is left out.
            list->removeItem(1);
            EXPECT_EQ(form->findChildByName("b"), nullptr);
        }
    }
}

TEST_F(FormRulesTest, WhatIsAskedForInVainIsNamedOnce) {
    layouts.form("form")
        .add("bt1", "button", {0, 0, 80, 40})
        .add("tb1", "label", {0, 50, 80, 40})
        .add("or1", "animationBox", {0, 100, 80, 40});
    UIBase* form = open();
    // Begins after the form has opened, so that only lines caused by the requests below are
    // counted.
    const engine::LogCapture log;
    for (int time = 0; time < 2; ++time) {
        form->onTap("bt1", [] {});
        form->setText("tb1", "");
        form->setText("bt1", "");   // no label
        form->show("bt11");         // misspelt
        form->onTap("tb1", [] {});  // would hear no finger
        form->onTap("or1", [] {});  // likewise
        forms().createUIControlByName<UIBase*>("form", "or2", true);
    }
    // Sorted by name and not by the order of the calls. The button and the label are listed
    // although they exist, because each was asked for something that its kind cannot do.
    EXPECT_THAT(forms().getMissing(),
                testing::ElementsAre("form/bt1", "form/bt11", "form/or1", "form/or2", "form/tb1"));
    EXPECT_EQ(log.lines().size(), 5u);
}

TEST_F(FormRulesTest, ABoxCatchesTouchesAsFarAsItIsScaled) {
    layouts.form("form").add("box", "animationBox", {200, 407, 80, 40}).set("touchMode", "1");
    UIBase* form = open();
    int taps = 0;
    form->onTap("box", [&] { ++taps; });
    // The box ends at 280, so a tap at 310 misses it. Twice as wide, it reaches that point, and
    // only the second tap counts.
    tap({310, 427});
    form->findChildByName("box")->setScale(2);
    tap({310, 427});
    EXPECT_EQ(taps, 1);
}

TEST_F(FormRulesTest, ASwipeThatBeginsOnAScrollViewTurnsThePage) {
    layouts.form("left")
        .add("bt1", "button", {0, 0, 10, 10})
        .form("right")
        .add("bt1", "button", {0, 0, 10, 10});
    auto* tabs = openTabs("left|right");
    auto* map = engine::ScrollView::create({480, 700});
    map->setAnchorPoint({});
    map->setPosition(0, 100);
    // The scroll view must let touches pass, or the tabs behind it would not hear of the swipe.
    map->setSwallowTouches(false);
    tabs->getFormById<UIBase*>(0)->addChild(map);
    frames();

    finger.press({400, 400});
    // Five moves of 60 add up to 300, more than half of the 480 wide page. The frames between them
    // give the swipe a duration.
    for (int i = 0; i < 5; ++i) {
        finger.moveBy({-60, 0});
        frames();
    }
    finger.lift();
    frames(90);
    EXPECT_EQ(tabs->getCurLayerIndex(), 1);

    // No frame passes before the check: the index has to be right as soon as the call returns.
    tabs->setCurrentLayerByIndex(0, true);
    EXPECT_EQ(tabs->getCurLayerIndex(), 0) << "a page that is shown at once takes its tab along";
}

TEST_F(FormRulesTest, LayersChangeInAPageAndAllGoOutWithTheirForm) {
    layouts.form("page")
        .add("group", "layerGroup", {0, 0, 400, 50})
        .set("boxes", "a|b")
        .set("layers", "first|second")
        .add("a", "checkBox", {0, 0, 80, 40}, "group")
        .set("checked", "1")
        .add("b", "checkBox", {100, 0, 80, 40}, "group")
        .add("first", "animationBox", {0, 100, 400, 400})
        .add("second", "animationBox", {0, 100, 400, 400});
    UIBase* page = openTabs("page")->getFormById<UIBase*>(0);
    std::string heard;
    for (const std::string name : {"first", "second"}) {
        // Takes the name by value, since the callback outlives this round of the loop; heard is
        // shared by all four.
        page->findChildByName(name)->enterActionStarted +=
            [&heard, name](UIBase*) { heard += "+" + name; };
        page->findChildByName(name)->outActionStarted +=
            [&heard, name](UIBase*) { heard += "-" + name; };
    }
    page->findChildByName<cc::UICheckBox*>("b")->setChecked(true);
    // Empties the record as well, so that the next check sees only what the closing page causes.
    EXPECT_EQ(std::exchange(heard, ""), "-first+second");
    page->runOutAction();
    // The hidden first layer gets its exit too, not only the one that is shown.
    EXPECT_EQ(heard, "-first-second");
}

TEST_F(FormRulesTest, ACopyOfALayerGroupBeginsWithItsCheckedLayer) {
    layouts.form("form")
        .add("row", "animationBox", {0, 0, 400, 400})
        .add("group", "layerGroup", {0, 0, 400, 50}, "row")
        .set("boxes", "a")
        .set("layers", "first")
        .add("a", "checkBox", {0, 0, 80, 40}, "group")
        .set("checked", "1")
        .add("first", "animationBox", {0, 100, 400, 300}, "row");
    UIBase* form = open();
    auto* copy = forms().createUIControlByName<UIBase*>("form", "row", true);
    int entrances = 0;
    // Has to be connected before the copy joins the form, because that is when its layer makes its
    // entrance. The original layer is not counted.
    copy->findChildByName("first")->enterActionStarted += [&](UIBase*) { ++entrances; };
    form->addChild(copy);
    EXPECT_EQ(entrances, 1);
}

TEST_F(FormRulesTest, APopUpClosesThoughAHiddenPageHasItsName) {
    for (const char* page : {"left", "right"}) layouts.form(page).add("bt1", "button", {});
    cc::UIDynamicCheckBoxGroup::bTouchScroll = false;
    openTabs("left|right");
    frames();
    UIBase* twin = popUp("right");
    // Makes sure of the situation under test: the hidden page is marked under the very name that
    // the pop-up has. The pop-up must close by its own state and not by this mark.
    ASSERT_TRUE(forms().isElementSkipEnterAction("right", "right"));
    twin->runOutAction();
    EXPECT_TRUE(twin->isClosing());
}

TEST_F(FormRulesTest, ListsCanBeMadeToLetTouchesThrough) {
    layouts.form("form").add("it", "list", {0, 0, 400, 400});
    for (const bool letsThrough : {false, true}) {
        // Set before the form opens, because the list is built then and takes its behaviour from
        // the flag.
        cc::UIListView::bListViewDefaultNotSwallowTouch = letsThrough;
        auto* list = open()->findChildByName<cc::UIListView*>("it");
        EXPECT_EQ(list->getListView()->isSwallowTouches(), !letsThrough);
    }
}

TEST_F(FormRulesTest, AScrollViewSetsItsChildrenInTheOrderOfTheirComing) {
    auto* view = cc::UIScrollView::create(Size(300, 100), cc::UIScrollView::Direction::Horizontal);
    std::vector<Node*> children;
    // The depths differ from the order of adding on purpose. Sorted by depth, the first child
    // would end up at 100 and not at 0.
    for (const int depth : {5, 1, 3}) {
        children.push_back(Node::create());
        children.back()->setContentSize({50, 50});
        view->addChild(children.back(), depth);
    }
    view->doLayout();
    for (int i = 0; i < 3; ++i) EXPECT_EQ(children[i]->getPositionX(), 50 * i);
    view->setSwallowTouches(true);
    EXPECT_TRUE(view->getScrollView()->isSwallowTouches());
}

TEST_F(FormRulesTest, APulseForControlsThatRestIsLost) {
    auto& controls = cc::ControlManager::getInstance();
    controls.initButtonControlCount(1);
    // The press comes while the controls rest. Switching them on again before the queue runs must
    // not bring it back.
    controls.setActivate(false);
    controls.setButtonState(0, cc::ControlManager::kPressed, true);
    controls.setActivate(true);
    engine::runMainThreadQueue();
    EXPECT_FALSE(controls.getButtonState(0, cc::ControlManager::kPressed).active);
}

TEST_F(FormRulesTest, DamagedLayoutsGiveNeutralValues) {
    const engine::LogCapture log;
    // The largest int: the number has to be refused before anything is built or calculated from
    // it, and the form still opens.
    layouts.form("form").add("tabs", "tabGroup", {0, 774, 480, 80}).set("tabs", "2147483647");
    ASSERT_NE(open(), nullptr);
    EXPECT_EQ(log.count("cannot have 2147483647 tabs"), 1);
    // One number below the range of value types and one far above it; both give 0.
    for (const int type : {-1, 9999})
        EXPECT_EQ(forms().getBlockDataByType("form", "tabs", type), 0);
}

TEST_F(FormRulesTest, MissingControlsAreHarmless) {
    layouts.form("form").add("bt1", "button", {100, 200, 80, 40});
    UIBase* form = open();
    // One name that does not exist, and one of a button, which is neither a text nor a bar. For
    // the button, isShown() is false because of the hide() before it.
    for (const char* control : {"missing", "bt1"}) {
        form->setText(control, 5);
        form->setBar(control, 50);
        form->setState(control, 1);
        form->hide(control);
        EXPECT_FALSE(form->isShown(control));
    }
}

TEST_F(FormRulesTest, APostedTapRunsOnceAndNeverOnAFormThatCloses) {
    layouts.form("form").add("bt1", "button", {100, 200, 80, 40});
    UIBase* form = open();
    int taps = 0;
    form->onTapPosted("bt1", [&] { ++taps; });
    // The middle of the button: 854 - 200 - 20 = 634. Both taps come before the next frame, and
    // together they run the callback once.
    tap({140, 634});
    tap({140, 634});
    EXPECT_EQ(taps, 0);
    frames();
    EXPECT_EQ(taps, 1);

    form->runOutAction();
    // The form is still there while it closes and can be touched, but the tap must no longer have
    // an effect.
    tap({140, 634});
    frames();
    EXPECT_EQ(taps, 1);
}

TEST_F(FormRulesTest, WorkBehindTheRemovalOfAFormIsDropped) {
    layouts.form("form").add("bt1", "button", {100, 200, 80, 40});
    UIBase* form = open();
    std::string done;
    form->postTask([&] { done += "before "; });
    // The removal takes its place in the queue between the two tasks: the one before it still
    // runs, the one behind it does not.
    forms().removePopUpForm();
    form->postTask([&] { done += "behind "; });
    // Goes into the queue directly and not through the form, so it comes after the removal with a
    // form that has left. The flag must not stay set then, as no exit would ever finish and clear
    // it.
    engine::postToMainThread([form] { player().executeUIOutAction(form); });
    frames();
    EXPECT_EQ(done, "before ");
    EXPECT_FALSE(player().isUIOutActionRunning);
}

}  // namespace

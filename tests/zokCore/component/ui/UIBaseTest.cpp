/*
 * Exercises what a control has from its base class: place and size, alignment, touch rectangle and
 * blocking, the list of its elements, enter and out actions, and its events. The fixture lets
 * PlainControl stand for the types, so that no control's own behaviour mixes in, then writes a
 * panel with a button on it and hands the scene to the form manager. Tests that change the screen
 * do so before open(), so that the form is laid out with the new scale.
 */
#include <gmock/gmock.h>

#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "tests/support/Finger.h"
#include "tests/support/Layouts.h"
#include "tests/support/Stage.h"
#include "tests/zokCore/component/ui/PlainControl.h"
#include "zokCore/component/ui/UIBase.h"
#include "zokCore/component/ui/UICustomBase.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

using cc::UIBase;
using cc::UIManager;
using engine::Node;
using engine::Rect;
using engine::Size;
using engine::Vec2;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace {

// A panel in the form "shop", with a button on it.
class UIBaseTest : public Stage {
protected:
    UIBaseTest() {
        PlainControl::standForAll();
        layouts.form("shop")
            .add("panel", "animationBox", {40, 100, 400, 300})
            .add("bt1", "button", {60, 120, 100, 50}, "panel");
        manager.initUISystem(scene.get());
    }

    // As the launch does it.
    void setScreen(Size pixels, engine::ResolutionPolicy policy) {
        // The window comes first, since the policy derives the design size from it: 1080 x 2340
        // with a fixed width gives 480 x 1040. That size is read back, so the scale is (1, 1040 /
        // 854).
        setWindowSize(pixels);
        view.setDesignResolution({480, 854}, policy);
        const Size design = view.getDesignResolution();
        manager.setScreenScale({design.width / 480, design.height / 854});
    }
    UIBase* open() {
        layouts.load();
        return manager.popUpFormByName("shop", false);
    }
    // The control's own origin lies at its anchor, which is the middle of its box until a test
    // changes it.
    static Vec2 worldPlace(const UIBase* control) { return control->convertToWorldSpace({}); }

    Layouts layouts;
    UIManager& manager = forms();
};

TEST_F(UIBaseTest, StandsWhereTheEditorPutIt) {
    UIBase* form = open();
    UIBase* button = form->findChildByName("bt1");
    EXPECT_EQ(worldPlace(form->findChildByName("panel")), Vec2(240, 854 - 250));
    EXPECT_EQ(worldPlace(button), Vec2(110, 854 - 145));
    EXPECT_EQ(button->getPosition(), Vec2(110 - 240, 250 - 145));
    EXPECT_EQ(button->getContentSize(), Size(100, 50));
}

TEST_F(UIBaseTest, StretchesWithTheScreen) {
    // The top and the height are scaled and cut one by one: 804 and 50 times 1040 / 854 are 979.1
    // and 60.9, so 979 and 60, and the middle lies 979 + 30 below the top.
    const struct {
        Size screen;
        Rect box;
        int adapt;
        Vec2 place;
        Size size;
    } cases[] = {
        {{480, 854}, {0, 0, 480, 854}, 1, {240, 427}, {480, 854}},
        {{1080, 2340}, {0, 0, 480, 854}, 1, {240, 520}, {480, 1040}},
        {{1080, 2340}, {0, 0, 480, 854}, 0, {240, 1040 - 427}, {480, 854}},
        // The product is a hair below 1024 and is cut.
        {{480, 1024}, {0, 0, 480, 854}, 1, {240, 512.5f}, {480, 1023}},
        {{1080, 2340}, {0, 804, 480, 50}, 1, {240, 1040 - (979 + 30)}, {480, 60}},
    };
    for (const auto& each : cases) {
        setScreen(each.screen, engine::ResolutionPolicy::FixedWidth);
        layouts.form("shop")
            .add("box", "animationBox", each.box)
            .layout(UIManager::kAdapt, each.adapt);
        const UIBase* box = open()->findChildByName("box");
        EXPECT_EQ(worldPlace(box), each.place) << each.screen.height << " " << each.adapt;
        EXPECT_EQ(box->getContentSize(), each.size) << each.screen.height << " " << each.adapt;
    }
}

TEST_F(UIBaseTest, FollowsItsAlignment) {
    constexpr int kLeft = 1, kMiddle = 2, kRight = 4, kNotch = 8, kCenter = 16, kBottom = 32,
                  kTop = 64;
    setScreen({1080, 2340}, engine::ResolutionPolicy::FixedWidth);
    // The box (60, 120, 100, 50) directly in the form, and in the panel (40, 100, 400, 300).
    const struct {
        // Directly in the form, -1 and the three pairs without the notch agree. In the panel,
        // middle and far alignment take off half or all of what the screen has over it: 480 - 400
        // = 80 across and 1040 - 300 = 740 down.
        int alignment;
        const char* father;
        Vec2 place;
    } cases[] = {
        {-1, "", {110, 1040 - 145}},
        {kLeft | kTop, "", {110, 1040 - 145}},
        {kMiddle | kCenter, "", {110, 1040 - 145}},
        {kRight | kBottom, "", {110, 1040 - 145}},
        {kLeft | kNotch, "", {110, 1040 - 145 - 70}},
        {0, "", {0, 1040}},
        {kLeft | kTop, "panel", {110 + 40, 300 - (145 + 100)}},
        {kMiddle | kCenter, "panel", {110 - 40 + 40, 300 - (145 - 370 + 100)}},
        {kRight | kBottom, "panel", {110 - 80 + 40, 300 - (145 - 740 + 100)}},
    };
    // With the notch reported, only the row with kNotch moves, by 70 down; the others show that
    // the flag is needed for it.
    ZokSDK::notchState_ = 1;
    for (const auto& each : cases) {
        layouts.form("shop")
            .add("panel", "animationBox", {40, 100, 400, 300})
            .add("box", "button", {60, 120, 100, 50}, each.father)
            .layout(UIManager::kAlignment, each.alignment);
        UIBase* box = open()->findChildByName("box");
        EXPECT_EQ(worldPlace(box), each.place) << each.alignment << each.father;
        // The design position must follow the alignment, because an enter action returns a control
        // to it.
        EXPECT_EQ(box->getPosition(), box->getDesignPosition());
    }
}

TEST_F(UIBaseTest, IsTouchedWhereItsAnchorSays) {
    // The lower left corner of the 100 x 50 box as seen from the anchor, by type: from the top
    // left corner (1) it is 50 down, from the bottom right one (4) it is 100 to the left.
    const Vec2 corners[] = {{-50, -25}, {0, -50}, {0, 0},   {-100, -50}, {-100, 0},
                            {-50, -50}, {-50, 0}, {0, -25}, {-100, -25}};
    UIBase* button = open()->findChildByName("bt1");
    for (int type = UIBase::kCenter; type <= UIBase::kRightCenter; ++type) {
        button->setAnchorType(type);
        button->setContentSize({100, 50});
        EXPECT_EQ(button->getTouchRect().origin, corners[type]) << type;
        EXPECT_EQ(button->getTouchRectInWorldTransform().origin, Vec2(110, 709) + corners[type]);
    }
}

TEST_F(UIBaseTest, StretchesBetweenTwoOthers) {
    layouts.add("left", "button", {50, 400, 20, 40}).add("right", "button", {300, 500, 60, 60});
    UIBase* form = open();
    UIBase *left = form->findChildByName("left"), *right = form->findChildByName("right"),
           *button = form->findChildByName("bt1");
    // The outer edges of the two are at 50 and 360, which gives the width 310 and the middle 205.
    // Without the flag, height and y stay as they were.
    button->alignWith(false, left, right);
    EXPECT_EQ(worldPlace(button), Vec2(205, 709));
    EXPECT_EQ(button->getContentSize(), Size(310, 50));
    button->alignWith(true, left, right);
    // With the flag the vertical place is taken too: from the lower edge of "left", 440 from the
    // top, to the upper edge of "right" at 500, so 60 high with the middle at 470.
    EXPECT_EQ(worldPlace(button), Vec2(205, 854 - 470));
    EXPECT_EQ(button->getContentSize(), Size(310, 60));
    EXPECT_EQ(button->getDesignPosition(), button->getPosition());
}

TEST_F(UIBaseTest, FindsItsElements) {
    UIBase* form = open();
    EXPECT_EQ(form->findChildByName("shop"), form);
    EXPECT_TRUE(form->findChildByName<PlainControl*>("bt1"));
    // An element of the wrong type counts as not found, as does one sought under another form's
    // name. The search goes downwards, so the button does not find its panel.
    EXPECT_FALSE(form->findChildByName<cc::UICustomBase*>("bt1"));
    EXPECT_FALSE(form->findChildByName("bt2"));
    EXPECT_FALSE(form->findChildByName("battle", "bt1"));
    EXPECT_FALSE(form->findChildByName("bt1")->findChildByName("panel"));
}

// Whichever way an element goes, its holder does not look at it again.
TEST_F(UIBaseTest, LosesElementsThatLeave) {
    UIBase* panel = open()->findChildByName("panel");
    const std::function<void(UIBase*)> ways[] = {
        [](UIBase* element) { element->removeFromParent(); },
        [](UIBase* element) { element->getParent()->removeAllChildren(); },
        [&](UIBase* element) { panel->removeChild(element); },
        [&](UIBase* element) {
            element->runAction(engine::RemoveSelf::create());
            frames(2);
        },
    };
    for (const auto& way : ways) {
        UIBase* element = manager.createUIControlByName<UIBase*>("shop", "bt1", false);
        panel->addElement(element);
        EXPECT_EQ(panel->getElements().back(), element);
        way(element);
        // Only the pointer is compared, since the element itself may be gone by now.
        EXPECT_THAT(panel->getElements(), Not(Contains(element)));
    }

    // One that hangs in another node of the control, as in a list view's cell.
    Node* cell = Node::create();
    panel->addChild(cell);
    UIBase* element = manager.createUIControlByName<UIBase*>("shop", "bt1", false);
    cell->addChild(element);
    panel->recordElement(element);
    // The panel's first "bt1" left with removeAllChildren() above, so this can only be the
    // recorded one.
    EXPECT_EQ(panel->findChildByName("bt1"), element);
    cell->removeFromParent();
    frames();
    EXPECT_FALSE(panel->findChildByName("bt1"));
}

TEST_F(UIBaseTest, TakesNoTouchBehindItsBlocker) {
    UIBase* form = open();
    int touches = 0;
    auto* listener = engine::TouchListener::create();
    listener->onTouchBegan = [&](engine::Touch*, engine::Event*) {
        ++touches;
        return true;
    };
    scene->getEventDispatcher()->addListener(listener, form->findChildByName("bt1"));
    // Taps, then hands out the count and sets it back to 0, so each result covers one tap.
    const auto tap = [&] { return Finger().tap({110, 709}), std::exchange(touches, 0); };
    EXPECT_EQ(tap(), 1);

    // Switching off twice needs only one switching on: the calls are not counted.
    form->setTouchEnable(false);
    form->setTouchEnable(false);
    EXPECT_FALSE(form->isTouchEnable());
    EXPECT_EQ(tap(), 0);

    form->setTouchEnable(true);
    EXPECT_TRUE(form->isTouchEnable());
    frames();
    EXPECT_EQ(tap(), 1);

    form->setTouchEnable(false);
    // Clearing the children ends the blocking as well, and the form can then be blocked anew.
    form->removeAllChildren();
    EXPECT_TRUE(form->isTouchEnable());
    form->setTouchEnable(false);
    form->setTouchEnable(true);
    form->removeFromParent();
    frames(2);
}

TEST_F(UIBaseTest, RunsTheActionsThatAWrapperGives) {
    UIBase* form = open();
    UIBase* panel = form->findChildByName("panel");
    const Vec2 home = panel->getPosition();
    int started = 0;
    panel->enterActionStarted += [&](UIBase*) { ++started; };
    panel->outActionStarted += [&](UIBase*) { started += 10; };

    // The wrapper is given the control's own action, which is null here as the layout names none.
    const auto move = [](engine::FiniteTimeAction* own) {
        EXPECT_FALSE(own);
        return engine::MoveBy::create(1 / 60.0f, {0, 100});
    };
    panel->runOutActionBy(move);
    frames(3);
    EXPECT_EQ(panel->getPosition(), home + Vec2(0, 100));
    panel->runEnterActionBy(nullptr);
    EXPECT_EQ(panel->getPosition(), home);
    // The out action added 10 and the enter action 1. The enter action also put the panel back
    // home without a frame passing.
    EXPECT_EQ(started, 11);

    // Then neither it nor its elements do anything.
    UIBase* button = form->findChildByName("bt1");
    // The button is put off its place first, as its return to the design position shows whether
    // the enter action reached it.
    button->setPosition(1, 2);
    manager.registerSkipEnterActionElement("shop", "panel");
    form->runEnterAction();
    EXPECT_EQ(button->getPosition(), Vec2(1, 2));
    EXPECT_EQ(started, 11);
    manager.unRegisterSkipEnterActionElement("shop", "panel");
    form->runEnterAction();
    EXPECT_EQ(button->getPosition(), button->getDesignPosition());
}

TEST_F(UIBaseTest, TellsWhenItComesAndGoes) {
    std::vector<std::string> events;
    UIBase* form = open();
    UIBase* panel = manager.createUIControlByName<UIBase*>("shop", "panel", false);
    panel->entered += [&](UIBase* node) { events.push_back(node->isRunning() ? "entered" : "?"); };
    panel->exiting += [&](UIBase* node) { events.push_back(node->isRunning() ? "exiting" : "?"); };
    // Posted before the panel is in the form, the task runs only after it has entered.
    panel->postTask([&] { events.push_back("task"); });
    form->addElement(panel);
    frames();
    panel->postTask([&] { events.push_back("task of a dead one"); });
    panel->removeFromParent();
    // The panel has to be released before the next frame, so that the task posted last finds it
    // dead and is dropped.
    engine::drainDeferredReleases();
    frames();
    EXPECT_THAT(events, ElementsAre("entered", "task", "exiting"));
}

}  // namespace

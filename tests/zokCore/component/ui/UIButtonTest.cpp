/*
 * Drives buttons with simulated fingers and compares the callbacks they give, joined into a
 * string, as well as their actions, pictures and reported state. openButton() loads the layout,
 * pops up the form and hooks the callbacks to the new button, so it has to be called again once
 * the layout changes or the form is removed. Time passes only where a test steps frames; taps with
 * no frame between them fall into the same one, which several tests depend on.
 */
#include "tests/zokCore/component/ui/FormTest.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/ControlManager.h"
#include "zokCore/component/ui/UIButton.h"
#include "zokCore/component/ui/UICheckBox.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"

using cc::ControlManager;
using cc::UIButton;
using cc::UIManager;
using engine::Vec2;

namespace {

// The button reaches from 100 to 200 in x, so 220 is 20 beyond its edge and a move by 70 leads off
// it.
constexpr Vec2 kOnIt(150, 729), kBesideIt(220, 729);

// A button of 100 x 50 whose middle is at (150, 729).
class UIButtonTest : public FormTest {
protected:
    UIButtonTest() { layouts.add("bt1", "button", {100, 100, 100, 50}); }

    UIButton* openButton() {
        button = open<UIButton>("bt1");
        button->setTouchEnterCallback([this](cc::UIBase*) { heard += "enter "; });
        button->setTouchEndCallback([this](cc::UIBase*) { heard += "end "; });
        button->setTouchCancelCallback([this](cc::UIBase*) { heard += "cancel "; });
        return button;
    }

    UIButton* button = nullptr;
    std::string heard;
};

TEST_F(UIButtonTest, TellsClicksFromEverythingElse) {
    // A touch that has slid off gets no end, even if it comes back. A button that is hidden itself
    // stays silent, but one in a hidden form still answers.
    const struct {
        const char* what;
        std::function<void()> act;
        const char* heard;
    } cases[] = {
        {"a tap", [&] { finger.tap(kOnIt); }, "enter end "},
        {"beside it", [&] { finger.tap(kBesideIt); }, ""},
        {"out and back",
         [&] {
             finger.press(kOnIt);
             finger.moveBy({70, 0});
             finger.moveBy({-70, 0});
             finger.lift();
         },
         "enter cancel "},
        {"lifted beside it",
         [&] {
             finger.press(kOnIt);
             finger.moveBy({70, 0});
             // The slide off gives the first cancel and the lift outside the second.
             finger.lift();
         },
         "enter cancel cancel "},
        {"taken away", [&] { finger.press(kOnIt), finger.cancel(); }, "enter cancel "},
        {"a second finger", [&] { Finger(1).tap(kOnIt); }, ""},
        {"a little carried along",
         [&] {
             finger.press(kOnIt);
             // A shift of 19 is still a click and 20 no longer. Half the height is 25, so the
             // finger is on the button in both cases and the shift itself decides.
             button->setPosition(button->getPosition() + Vec2(0, 19));
             finger.lift();
         },
         "enter end "},
        {"carried away by its list",
         [&] {
             finger.press(kOnIt);
             button->setPosition(button->getPosition() + Vec2(0, 20));
             finger.lift();
         },
         "enter cancel "},
        {"carried away while lists count as still",
         [&] {
             // This switches the limit of 20 off. It is a setting of the shared manager, so it is
             // put back for the cases that follow.
             manager.setIgnoreScrollCheck(true);
             finger.press(kOnIt);
             button->setPosition(button->getPosition() + Vec2(0, 20));
             finger.lift();
             manager.setIgnoreScrollCheck(false);
         },
         "enter end "},
        {"covered by a pop-up",
         [&] {
             finger.press(kOnIt);
             manager.popUpFormByName("shop", false);
             finger.lift();
             manager.removePopUpForm();
         },
         "enter cancel "},
        {"hidden", [&] { button->setVisible(false), finger.tap(kOnIt); }, ""},
        {"switched off", [&] { button->setEnableUserTouch(false), finger.tap(kOnIt); }, ""},
        {"blocked", [&] { button->setTouchEnable(false), finger.tap(kOnIt); }, ""},
        {"in a hidden form", [&] { button->getParent()->setVisible(false), finger.tap(kOnIt); },
         "enter end "},
    };
    for (const auto& each : cases) {
        openButton();
        heard.clear();
        each.act();
        EXPECT_EQ(heard, each.heard) << each.what;
        manager.removePopUpForm();
        pause();
    }
}

TEST_F(UIButtonTest, OfAllThatIsTappedInAFrameOneAnswers) {
    layouts.add("box", "checkBox", {300, 100, 100, 50})
        .add("tabs", "tabGroup", {0, 300, 480, 100})
        .set("tabs", "2")
        .set("selectedWidth", "50")
        .set("pages", "empty")
        .add("held", "button", {300, 200, 100, 50})
        .set("multiTouch", "1");
    openButton();
    cc::UIBase* form = manager.getTopPopUpForm();
    const auto* box = form->findChildByName<cc::UICheckBox*>("box");
    const auto* tabs = form->findChildByName<cc::UIDynamicCheckBoxGroup*>("tabs");
    form->findChildByName("held")->setTouchEndCallback([this](cc::UIBase*) { heard += "held "; });
    constexpr Vec2 kBox(350, 729), kSecondTab(400, 504), kHeld(350, 629);
    const auto state = [&] {
        return std::exchange(heard, {}) + (box->isChecked() ? "on " : "off ") +
               std::to_string(tabs->getCurLayerIndex());
    };

    // The first tap wins the frame, so the second one on the button, the check box and the tab get
    // nothing; "held" allows several touches and answers besides.
    for (const Vec2& place : {kOnIt, kOnIt, kBox, kSecondTab, kHeld}) finger.tap(place);
    EXPECT_EQ(state(), "enter end held off 0");
    frames();
    // After a frame the turn is free again, and now the check box comes first. The next round goes
    // to the second tab, and the box stays on because its tap is ignored.
    for (const Vec2& place : {kBox, kOnIt, kSecondTab}) finger.tap(place);
    EXPECT_EQ(state(), "on 0");
    frames();
    for (const Vec2& place : {kSecondTab, kBox, kOnIt}) finger.tap(place);
    EXPECT_EQ(state(), "on 1");
}

TEST_F(UIButtonTest, CannotBePressedWhereAListHidesIt) {
    layouts.form("shop")
        .add("list", "list", {0, 200, 480, 200})
        .add("row", "animationBox", {0, 200, 480, 300}, "list")
        .add("bt1", "button", {100, 400, 100, 50}, "row");
    openButton();
    frames();
    const Vec2 place = button->convertToWorldSpace({});
    // The list ends 400 from the top and the button's middle lies below that, so the tap goes
    // where the button stands but the list cuts it off.
    EXPECT_LT(place.y, 854 - 400);
    finger.tap(place);
    EXPECT_EQ(heard, "");
}

TEST_F(UIButtonTest, AnswersTheFinger) {
    ActionRecords records;
    const int press = records.add(step("moveBy", {{"duration", "0"}, {"by", "5 0"}}));
    const int release = records.add(step("moveBy", {{"duration", "0"}, {"by", "0 7"}}));
    const int click = records.add(step("rotateBy", {{"duration", "0"}, {"by", "0 0 30"}}));
    records.load();

    layouts.set("clickAction", std::to_string(click));
    openButton();
    finger.press(kOnIt);
    frames(5);
    // Without a press action from the layout the button shrinks to 0.7 while it is held.
    EXPECT_FLOAT_EQ(button->getScale(), 0.7f);
    finger.lift();
    frames(5);
    EXPECT_FLOAT_EQ(button->getScale(), 1);
    EXPECT_FLOAT_EQ(button->getRotation(), 30);
    // A finger that comes in the same frame does not undo the click.
    finger.tap(kOnIt);
    finger.press(kOnIt);
    finger.cancel();
    frames(5);
    EXPECT_FLOAT_EQ(button->getRotation(), 60);
    pause();

    // With a press action given, the button moves by 5 instead of shrinking. Sliding off is no
    // click, so the click action, which is still set, leaves the rotation at 0.
    layouts.set("pressAction", std::to_string(press)).set("releaseAction", std::to_string(release));
    openButton();
    const Vec2 place = button->getPosition();
    finger.press(kOnIt);
    frames(2);
    EXPECT_EQ(button->getPosition(), place + Vec2(5, 0));
    finger.moveBy({100, 0});
    frames(2);
    EXPECT_NE(button->getPosition(), place + Vec2(5, 0));
    EXPECT_FLOAT_EQ(button->getScale(), 1);
    EXPECT_FLOAT_EQ(button->getRotation(), 0);
}

TEST_F(UIButtonTest, CanChangeItsPicture) {
    const AnimationFiles files;
    files.addClip("button", flipBook({{1}, {1}}));
    files.addClip("lit", flipBook({{1}, {1}, {1}}));
    files.number({"button", "lit"});
    setAnimation(UIManager::kAnimation, "button", 0);
    setAnimation(UIManager::kSecondAnimation, "lit", 2);
    layouts.set("pressLook", "1");
    openButton();
    const cc::BaseAniPlayer* player = button->getAniPlayer()->getInnerPlayer();
    finger.press(kOnIt);
    frames();
    // While pressed it shows its second animation, action 2 of "lit"; the lift brings back action
    // 0 of "button".
    EXPECT_EQ(player->getActionID(), 2);
    finger.lift();
    frames();
    EXPECT_EQ(player->getActionID(), 0);
    // Faster than a frame.
    finger.tap(kOnIt);
    frames(2);
    EXPECT_EQ(player->getActionID(), 0);
}

TEST_F(UIButtonTest, HearsDoubleTapsAndHolding) {
    openButton();
    int doubles = 0, holds = 0, touches = 0;
    button->setTouchDoubleCallback([&](cc::UIBase*) { ++doubles; });
    button->setTouchAndHoldCallback([&](cc::UIBase*) { ++holds; }, 0.5f);
    button->setTouchingCallback([&](cc::UIBase*) { ++touches; });
    // Twelve frames are the four twentieths of a second that may lie between two taps.
    const struct {
        int framesBefore;
        int doubles;
    } taps[] = {{30, 0}, {9, 1}, {9, 1}, {9, 2}, {30, 2}, {18, 2}, {9, 3}};
    // The third tap is no double, because a double uses up both its taps; the fourth pairs with
    // the third. 30 and 18 frames are over the limit of 12, so the taps after them start anew.
    for (const auto& tap : taps) {
        frames(tap.framesBefore);
        finger.tap(kOnIt);
        EXPECT_EQ(doubles, tap.doubles);
    }
    frames();
    finger.press(kOnIt);
    // 24 frames are 0.4 seconds, short of the 0.5 asked for. In them the touching callback comes
    // about every third frame.
    frames(24);
    EXPECT_EQ(holds, 0);
    EXPECT_NEAR(touches, 8, 1);
    // That makes 54 frames, or 0.9 seconds: the hold is told once and not again until the next
    // press.
    frames(30);
    EXPECT_EQ(holds, 1);
    finger.lift();
    frames(3);
    finger.press(kOnIt);
    frames(40);
    EXPECT_EQ(holds, 2);
}

TEST_F(UIButtonTest, SeveralCanBeHeldAtOnce) {
    layouts.set("multiTouch", "1").add("bt2", "button", {300, 100, 100, 50}).set("multiTouch", "1");
    openButton();
    auto* other = button->getParent()->getChildren().back().get();
    int clicks = 0;
    static_cast<UIButton*>(other)->setTouchEndCallback([&](cc::UIBase*) { ++clicks; });
    Finger second(1), third(2);
    finger.press(kOnIt);
    second.press({350, 729});
    // The button already has a finger, so a further one on it is neither taken nor told.
    third.press(kOnIt);
    third.lift();
    EXPECT_EQ(heard, "enter ");
    second.lift();
    finger.lift();
    EXPECT_EQ(heard, "enter end ");
    EXPECT_EQ(clicks, 1);

    // A finger that has slid off makes room for the next one.
    heard.clear();
    finger.press(kOnIt);
    finger.moveBy({70, 0});
    second.tap(kOnIt);
    // The finger that slid off was already told as cancelled, and with several touches allowed its
    // lift adds no second cancel.
    finger.lift();
    EXPECT_EQ(heard, "enter cancel enter end ");

    button->setTouchEnable(false);
    heard.clear();
    finger.tap(kOnIt);
    EXPECT_EQ(heard, "");
}

TEST_F(UIButtonTest, TellsGameCodeThatAsks) {
    auto& controls = ControlManager::getInstance();
    layouts.set("controlState", "1");
    open();
    // No count of states is set yet when this tap comes; it must pass without leaving anything
    // pressed.
    finger.tap(kOnIt);
    frames();
    controls.initButtonControlCount(2);
    controls.setActivate(true);
    const auto held = [&] { return controls.testButtonState(1, ControlManager::kHeld); };
    const auto pressed = [&] { return controls.testButtonState(1, ControlManager::kPressed); };

    finger.press(kOnIt);
    // kPressed holds for the one frame after the touch: not yet at once, and no more a frame
    // later. kHeld goes on until the lift and ends with it, without waiting for a frame.
    EXPECT_FALSE(pressed());
    frames();
    EXPECT_TRUE(pressed());
    frames();
    EXPECT_FALSE(pressed());
    frames(5);
    EXPECT_TRUE(held());
    EXPECT_FALSE(controls.testButtonState(0, ControlManager::kHeld));
    // The count is 2, so 7 is out of range and is answered with false.
    EXPECT_FALSE(controls.testButtonState(7, ControlManager::kHeld));
    finger.lift();
    EXPECT_FALSE(held());

    finger.press(kOnIt);
    frames(5);
    // Switching off forgets the state although the finger is still down, and further frames do not
    // bring it back.
    controls.setActivate(false);
    EXPECT_FALSE(held());
    frames(5);
    EXPECT_FALSE(held());
}

}  // namespace

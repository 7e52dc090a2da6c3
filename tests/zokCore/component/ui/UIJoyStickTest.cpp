/*
 * Checks a stick that turns the place of a finger into an angle and a strength, and the controls
 * close to it. The tests press and move a finger round the middle of the stick, then read the
 * stick itself, the shared ControlManager or the pictures shown. A last test covers a button that
 * asks for the state of its skill. Angles run clockwise from straight up, and many results appear
 * after a frame has passed, so the calls to frames() are part of what is checked.
 */
#include "tests/zokCore/component/ui/FormTest.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/ui/ControlManager.h"
#include "zokCore/component/ui/UIJoyStick.h"
#include "zokCore/component/ui/UISkillButton.h"

using cc::AniPlayer;
using cc::ControlManager;
using cc::UIBase;
using cc::UIJoyStick;
using cc::UIManager;
using cc::UISkillButton;
using engine::Vec2;

namespace {

constexpr Vec2 kMiddle(150, 704);

// A stick with a radius of 50 round (150, 704).
class UIJoyStickTest : public FormTest {
protected:
    UIJoyStickTest() {
        files.addClip("stick", flipBook(std::vector<std::vector<int>>(8, {1})));
        files.number({"stick"});
    }
    UIJoyStick* openStick(const std::string& type = "joystick") {
        layouts.form("shop").add("stick", type, {100, 100, 100, 100}).set("controlState", "0");
        setAnimation(UIManager::kAnimation, "stick", 0);
        setAnimation(UIManager::kSecondAnimation, "stick", 0);
        return open<UIJoyStick>("stick");
    }
    static AniPlayer* player(const UIBase* control, size_t place) {
        // The cast is unchecked, so the place must be that of an AniPlayer. In the plain stick,
        // place 1 is the part that follows the finger; in the button stick, places 0 to 3 are the
        // buttons.
        return static_cast<AniPlayer*>(control->getChildren()[place].get());
    }

    AnimationFiles files;
};

TEST_F(UIJoyStickTest, PointsWhereTheFingerIs) {
    const struct {
        Vec2 way;
        float degree;
        int strength;
    } cases[] = {
        {{0, 25}, 0, 25},         {{50, 0}, 90.05f, 100},      {{0, -300}, 180.09f, 100},
        {{-30, 30}, 314.98f, 72}, {{-400, 400}, 314.98f, 100},
    };
    auto* stick = openStick();
    for (const auto& each : cases) {
        finger.press(kMiddle);
        finger.moveBy(each.way);
        EXPECT_NEAR(stick->getDegree(), each.degree, 0.01f);
        EXPECT_EQ(stick->getStrength(), each.strength);
        finger.lift();
        EXPECT_EQ(stick->getStrength(), 0);
    }
    // A touch has to begin within the radius of 50. A finger that is already down may go farther,
    // as the cases above do.
    finger.press(kMiddle + Vec2(0, 51));
    EXPECT_EQ(stick->getStrength(), 0);

    stick->InActive();
    finger.press(kMiddle + Vec2(0, 50));
    EXPECT_EQ(stick->getStrength(), 0);
    stick->Active();
    finger.press(kMiddle + Vec2(0, 50));
    EXPECT_EQ(stick->getStrength(), 100);
    frames();
    // The picture trails the finger: a frame takes it half of the way that is left, so on its way
    // to 50 it is at 25 and then at 37.5.
    EXPECT_EQ(player(stick, 1)->getPosition(), Vec2(0, 25));
    frames();
    EXPECT_EQ(player(stick, 1)->getPosition(), Vec2(0, 37.5f));
    // Switching the stick off while it is held lets go of it at once.
    stick->InActive();
    EXPECT_EQ(stick->getStrength(), 0);
}

TEST_F(UIJoyStickTest, HearsDoubleTaps) {
    auto* stick = openStick();
    int doubles = 0;
    stick->setTouchDoubleCallback([&](const UIBase*) { ++doubles; });
    const struct {
        int framesBefore;
        int doubles;
    } taps[] = {{1, 0}, {20, 0}, {19, 1}, {1, 1}, {19, 2}};
    // Two taps count as a double when fewer than 20 frames lie between them. The tap that
    // completes a double is used up, so the fourth begins a new pair although it comes one frame
    // later.
    for (const auto& tap : taps) {
        frames(tap.framesBefore);
        finger.tap(kMiddle);
        EXPECT_EQ(doubles, tap.doubles);
    }
}

TEST_F(UIJoyStickTest, TellsGameCodeThatAsks) {
    auto& controls = ControlManager::getInstance();
    // The manager is shared, so it is prepared before the stick opens and switched off again at
    // the end.
    controls.initJoyControlCount(1);
    controls.setActivate(true);
    openStick();
    const auto state = [&](ControlManager::ControlState what) {
        const auto found = controls.getJoyState(0, what);
        return std::make_tuple(found.active, found.angle, found.strength);
    };
    const auto nothing = std::make_tuple(false, 0, 0);

    finger.press(kMiddle + Vec2(50, 0));
    // Held can be read at once, but pressed and released show up with the next frame and last for
    // one frame. The angle arrives as a whole number, 90 for the 90.05 of the stick.
    EXPECT_EQ(state(ControlManager::kHeld), std::make_tuple(true, 90, 100));
    frames();
    EXPECT_EQ(state(ControlManager::kPressed), std::make_tuple(true, 90, 100));
    finger.moveBy({-50, 25});
    frames();
    EXPECT_EQ(state(ControlManager::kPressed), nothing);
    EXPECT_EQ(state(ControlManager::kHeld), std::make_tuple(true, 0, 25));
    finger.lift();
    EXPECT_EQ(state(ControlManager::kHeld), nothing);
    frames();
    EXPECT_EQ(state(ControlManager::kReleased), std::make_tuple(true, 0, 0));
    frames();
    EXPECT_EQ(state(ControlManager::kReleased), nothing);
    controls.setActivate(false);
}

TEST_F(UIJoyStickTest, LightsTheButtonThatItPointsAt) {
    openStick("buttonStick");
    for (const auto& [button, angle] : {std::pair("A", "0"), std::pair("B", "90"),
                                        std::pair("C", "180"), std::pair("D", "270")}) {
        // These settings go to the stick that openStick() has just laid out. That form is already
        // open without them, so the stick is opened a second time below.
        layouts.set(std::string("angle") + button, angle)
            .set(std::string("width") + button, "45")
            .set(std::string("strength") + button, "25");
    }
    const auto* stick = open<UIJoyStick>("stick");
    const auto lit = [&] {
        std::string letters;
        for (size_t i = 0; i < 4; ++i) {
            const int action = player(stick, i)->getInnerPlayer()->getActionID();
            // A button has two actions in a row, 2 * i when dark and 2 * i + 1 when lit, which
            // makes use of the eight actions of the clip.
            EXPECT_EQ(action / 2, int(i));
            if (action % 2 == 1) letters += char('A' + i);
        }
        return letters;
    };
    const struct {
        Vec2 way;
        // The ways of -10 and 10 lie about 11 degrees to either side of 0, so the range of "A" has
        // to reach across 360. The last way points at "B", but 24 * 24 / 2500 is 23 percent and
        // below the 25 it needs.
        const char* lit;
    } cases[] = {{{0, 50}, "A"},  {{-10, 50}, "A"}, {{10, 50}, "A"}, {{50, 0}, "B"},
                 {{0, -50}, "C"}, {{-50, 0}, "D"},  {{24, 0}, ""}};
    for (const auto& each : cases) {
        finger.press(kMiddle);
        finger.moveBy(each.way);
        frames();
        EXPECT_EQ(lit(), each.lit) << each.way.x << ' ' << each.way.y;
        finger.lift();
        frames();
        EXPECT_EQ(lit(), "");
    }
}

TEST_F(UIJoyStickTest, ASkillButtonShowsHowFarItsSkillIs) {
    layouts.form("shop")
        .add("skill", "skillButton", {100, 100, 100, 50})
        .set("skill", "3")
        .set("coolDownFont", "fonts/none.fnt");
    setAnimation(UIManager::kAnimation, "stick", 0);
    setAnimation(UIManager::kSecondAnimation, "stick", 1);
    auto* skill = open<UISkillButton>("skill");
    int clicks = 0;
    skill->setTouchEndCallback([&](const UIBase*) { ++clicks; });
    UISkillButton::SkillState told;
    skill->setStateProvider([&](UISkillButton*, UISkillButton::SkillState& state, int number) {
        // The button asks for its state through this function, so a change to `told` shows once
        // frames have passed.
        EXPECT_EQ(number, 3);
        state = told;
    });
    const auto* button = skill->getChildren()[0].get();
    const auto coolDown = [&] {
        frames(2);
        const auto* shown = dynamic_cast<AniPlayer*>(button->getChildren().back().get());
        // Without a cool-down there may be no second child or just a hidden one, and both give -1.
        // The count is tested first, because the cast may give null for another kind of child.
        return button->getChildrenCount() > 1 && shown->isVisible()
                   ? shown->getInnerPlayer()->getActionID()
                   : -1;
    };
    EXPECT_EQ(coolDown(), -1);
    told.coolDown = {0, 5};
    EXPECT_EQ(coolDown(), 5);
    told.coolDown = {};
    EXPECT_EQ(coolDown(), -1);

    finger.tap({150, 729});
    EXPECT_EQ(clicks, 1);
    // The same tap as before must now go unheard, because a hidden button takes no touches.
    skill->setVisible(false);
    finger.tap({150, 729});
    EXPECT_EQ(clicks, 1);
}

}  // namespace

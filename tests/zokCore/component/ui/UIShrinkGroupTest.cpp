/*
 * Taps a check box and follows three controls as they slide out of it and back, depending on a
 * level that the test supplies. The constructor builds and opens the form, tapToggle() starts a
 * movement, and heights() tells where each control is. A movement lasts 0.1, so the two frames in
 * tapToggle() catch it under way and ten more frames see its end.
 */
#include <gmock/gmock.h>

#include "tests/support/Finger.h"
#include "tests/support/Layouts.h"
#include "tests/support/Stage.h"
#include "tests/zokCore/component/ui/PlainControl.h"
#include "zokCore/component/ui/UIControlCreators.h"
#include "zokCore/component/ui/UIShrinkGroup.h"

using cc::UIBase;
using cc::UIManager;
using cc::UIShrinkGroup;
using testing::ElementsAre;

namespace {

// The controls "a", "b" and "c", with places at the heights 600, 500 and 400, come out of a check
// box at 100. They need the levels 3, 1 and 5.
class UIShrinkGroupTest : public Stage {
protected:
    UIShrinkGroupTest() {
        PlainControl::standForAll();
        cc::registerUIDefaultCreater();
        forms().initUISystem(scene.get());
        // "children" holds triples of name, level and place: "c|5|3" needs level 5 and comes
        // third. The places, not the order of writing, decide the order in getElements(), which
        // heights() follows.
        layouts.form("menu")
            .add("toggle", "checkBox", {210, 724, 60, 60})
            .add("hole", "", {230, 44, 20, 20})
            .add("group", "shrinkGroup", {0, 0, 480, 854})
            .set("toggle", "toggle")
            .set("children", "c|5|3|a|3|1|b|1|2")
            .set("duration", "0.1")
            .set("shrinkPoint", "hole");
        const char* const names[] = {"a", "b", "c"};
        // Layout heights count from the top of 854 and these boxes are 60 high, so "a" has its
        // middle at 854 - 224 - 30 = 600, and the others follow 100 lower each.
        for (int i = 0; i < 3; ++i) {
            layouts.add(names[i], "animationBox", {210, 224 + 100.0f * float(i), 60, 60}, "group");
        }
        layouts.load();
        group = forms().popUpFormByName("menu", false)->findChildByName<UIShrinkGroup*>("group");
    }

    // 0 for those that are hidden.
    std::vector<int> heights() const {
        std::vector<int> found;
        for (const UIBase* each : group->getElements()) {
            const float height = each->convertToWorldSpace({}).y;
            found.push_back(each->isVisible() ? static_cast<int>(height) : 0);
        }
        return found;
    }
    void tapToggle() {
        Finger().tap({240, 100});
        frames(2);
    }

    Layouts layouts;
    UIShrinkGroup* group;
    int level = 2;
};

TEST_F(UIShrinkGroupTest, ComesOutOfItsCheckBox) {
    tapToggle();
    frames(10);
    EXPECT_THAT(heights(), ElementsAre(0, 0, 0));
    tapToggle();
    frames(10);

    // Until a level function is set, taps bring nothing out. The two taps before cancel each
    // other, so setting it shows nothing either.
    group->setLevelFunction([this] { return level; });
    frames(10);
    EXPECT_THAT(heights(), ElementsAre(0, 0, 0));
    tapToggle();
    EXPECT_GT(heights()[1], 100);
    EXPECT_LT(heights()[1], 600);
    // The controls are still moving, so this tap must not turn them back.
    tapToggle();  // too early
    frames(10);
    // Level 2 is enough for "b" alone, which takes the first place at 600 instead of its own at
    // 500.
    EXPECT_THAT(heights(), ElementsAre(0, 600, 0));
    // Entering again when already out must not move anything.
    group->runEnterAction();
    EXPECT_THAT(heights(), ElementsAre(0, 600, 0));
    tapToggle();
    EXPECT_GT(heights()[1], 100);
    frames(10);
    EXPECT_THAT(heights(), ElementsAre(0, 0, 0));
}

TEST_F(UIShrinkGroupTest, MakesRoomForWhatANewLevelBrings) {
    // The function reads the member at each call, so assigning level later is enough to bring out
    // more controls.
    group->setLevelFunction([this] { return level; });
    tapToggle();
    frames(10);
    level = 3;
    frames(2);
    // "a" arrives from above its place, which fits the "hole" at 854 - 54 = 800 and not the check
    // box at 100.
    EXPECT_GT(heights()[0], 600);
    frames(10);
    EXPECT_THAT(heights(), ElementsAre(600, 500, 0));
    level = 5;
    frames(10);
    EXPECT_THAT(heights(), ElementsAre(600, 500, 400));

    // "b" also leaves getElements(), so two heights remain and "c" moves up from 400 to 500.
    group->removeSpecifyChildByName("b");
    level = 6;
    frames(10);
    EXPECT_THAT(heights(), ElementsAre(600, 500));
    group->removeFromParent();
    frames();
    // Nothing is expected but that the tap passes without the group. The test holds no reference,
    // so heights() must not be called any more.
    tapToggle();
}

TEST_F(UIShrinkGroupTest, IgnoresItsCheckBoxWhenItHasLeft) {
    frames(2);
    // Keeps the group alive after it leaves its parent, as heights() still reads it below.
    const engine::RefPtr<UIShrinkGroup> kept(group);
    group->removeFromParentAndCleanup(false);
    tapToggle();
    EXPECT_THAT(heights(), ElementsAre(0, 0, 0));
}

}  // namespace

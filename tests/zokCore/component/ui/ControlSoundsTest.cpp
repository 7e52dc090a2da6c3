// What a finger hears of the controls that it touches.

#include "core/SoundManager.h"
#include "engine/service/SoundRecorder.h"
#include "tests/zokCore/component/ui/FormTest.h"
#include "zokCore/component/ui/UIButton.h"
#include "zokCore/component/ui/UICheckBox.h"

using cc::UIBase;
using engine::Vec2;

namespace {

// Middles of the controls, counted from the bottom: the buttons begin 100 below the top and are 50
// high, so 854 - 125 = 729.
constexpr Vec2 kButton(150, 729), kThumbButton(350, 729), kBox(150, 529), kChoice(350, 529);

class ControlSoundsTest : public FormTest {
protected:
    ControlSoundsTest() {
        files.addSounds({"click"});
        layouts.add("bt1", "button", {100, 100, 100, 50});
        layouts.add("bt2", "button", {300, 100, 100, 50}).set("multiTouch", "1");
        layouts.add("or1", "checkBox", {100, 300, 100, 50});
        layouts.add("or2", "checkBox", {300, 300, 100, 50}).set("checked", "1");
        layouts.add("or3", "tabGroup", {0, 774, 480, 80})
            .set("tabs", "2")
            .set("selectedWidth", "50")
            .set("duration", "0.1");
        form = open();
        frames(2);
    }
    template <class Control>
    Control* find(const char* name) {
        return form->findChildByName<Control*>(name);
    }

    AnimationFiles files;
    UIBase* form = nullptr;
    engine::SoundRecorder recorder;
};

// The cases share one form and build on each other, so their order matters.
TEST_F(ControlSoundsTest, ItClicksWhenAFingerHasDoneSomething) {
    // A radio box that is checked stays so when tapped; nothing changes, and so nothing clicks.
    find<cc::UICheckBox>("or2")->setCheckMode(cc::UICheckBox::kRadio);
    const struct {
        const char* what;
        std::function<void()> act;
        size_t clicks;
    } cases[] = {
        {"a button", [&] { finger.tap(kButton); }, 1},
        {"a button that its list carries away",
         [&] {
             finger.press(kButton);
             // Moved up by 20, the button still lies under the finger, as it reaches 25 to each
             // side of its middle. The movement alone must keep it silent. Afterwards it goes back
             // for the later cases.
             find<UIBase>("bt1")->setPosition(find<UIBase>("bt1")->getPosition() + Vec2(0, 20));
             finger.lift();
             find<UIBase>("bt1")->setPosition(find<UIBase>("bt1")->getPosition() - Vec2(0, 20));
         },
         0},
        {"a button for several fingers, before it is let go", [&] { finger.press(kThumbButton); },
         1},
        {"letting it go", [&] { finger.lift(); }, 0},
        {"a check box", [&] { finger.tap(kBox); }, 1},
        {"a check box that code changes", [&] { find<cc::UICheckBox>("or1")->setChecked(false); },
         0},
        {"a choice that is made already", [&] { finger.tap(kChoice); }, 0},
        {"another tab",
         [&] {
             finger.tap({400, 40});
         },
         1},
        {"the same tab",
         [&] {
             // Silent only because the case before has already chosen this tab.
             finger.tap({400, 40});
         },
         0},
        {"a button that removes its form",
         [&] {
             // Comes last because the form is gone afterwards. The click must be heard although
             // its button is being removed.
             find<UIBase>("bt1")->setTouchEndCallback(
                 [this](UIBase*) { manager.removePopUpForm(); });
             finger.tap(kButton);
         },
         1},
    };
    for (const auto& each : cases) {
        const size_t before = recorder.sounds().size();
        each.act();
        // 12 frames are 0.2 seconds, enough for the tab's movement of 0.1.
        frames(12);
        EXPECT_EQ(recorder.sounds().size() - before, each.clicks) << each.what;
    }
}

TEST_F(ControlSoundsTest, TheBoxThatSwitchesSoundsOnIsHeard) {
    SoundManager::setSoundCanPlay(false);
    auto* box = find<cc::UICheckBox>("or1");
    box->changed += [box](UIBase*) {
        // The sound is switched on by a posted task, after the change has been announced. The
        // click has to wait for that, or the first tap would be silent and the second, which
        // switches it off, would be heard.
        box->postTask([box] { SoundManager::setSoundCanPlay(box->isChecked()); });
    };
    finger.tap(kBox);
    frames();
    EXPECT_EQ(recorder.sounds().size(), 1u);
    finger.tap(kBox);
    frames();
    EXPECT_EQ(recorder.sounds().size(), 1u);
    // The switch is static and would otherwise stay off for the tests that follow.
    SoundManager::setSoundCanPlay(true);
}

}  // namespace

/*
 * Drives a counting number label one frame at a time and compares the text it shows, its finish
 * callback and the sounds it plays. The fixture writes a small font and a tick sound to a
 * temporary folder and puts the settings into layout, which open() turns into a label, so a
 * setting has to be made before open(). The expected numbers come from dividing the distance
 * between the shown number and the target by the five frames of a count.
 */
#include <gmock/gmock.h>

#include "engine/service/Files.h"
#include "engine/service/SoundRecorder.h"
#include "engine/text/Label.h"
#include "tests/support/Sounds.h"
#include "tests/zokCore/component/ui/SingleControlTest.h"
#include "zokCore/component/SoundManager.h"
#include "zokCore/component/ui/UILabelFNT.h"

using cc::UILabelFNT;
using testing::ElementsAre;

namespace {

// It shows 100, counts in 5 frames, and ticks.
class UILabelFNTTest : public SingleControlTest<UILabelFNT> {
protected:
    UILabelFNTTest() : SingleControlTest("bitmapLabel") {
        engine::Files::get().setAssetFolder(folder.file(""));
        folder.write("numbers.fnt", "info size=20\nchar id=48 xadvance=10\n");
        makeSound(folder.file("tick.mp3"), 0.1f);
        layout.set("font", "numbers.fnt").set("text", "100").set("rollingFrames", "5");
        layout.set("rollingSound", "tick.mp3");
    }

    // What the label shows in each of the next frames.
    std::vector<std::string> watch(const UILabelFNT* label, int count) {
        std::vector<std::string> shown;
        for (int i = 0; i < count; ++i) {
            // The frame comes before the reading, so the first entry is the text one frame after
            // the call, not the text at the call.
            frames();
            shown.push_back(label->getString());
        }
        return shown;
    }

    TempFolder folder;
    engine::SoundRecorder recorder;
};

TEST_F(UILabelFNTTest, CountsToItsNumber) {
    UILabelFNT* label = open();
    EXPECT_THAT(watch(label, 1), ElementsAre("100"));
    int finished = 0;
    label->setFinishedCallback([&] { ++finished; }, 2);
    label->setString(250);
    // 150 in 5 frames makes 30 a frame. The two further frames show that the label rests at 250
    // and does not finish twice.
    EXPECT_THAT(watch(label, 7), ElementsAre("130", "160", "190", "220", "250", "250", "250"));
    EXPECT_EQ(finished, 1);
    label->setString(-1);
    // -251 in 5 frames is -50.2 a frame: 199.8, 149.6, 99.4 and 49.2 lose their fractions, and the
    // fifth frame lands on the exact target.
    EXPECT_THAT(watch(label, 7), ElementsAre("199", "149", "99", "49", "-1", "-1", "-1"));

    // Counts begin anew at what is shown.
    label->setString(9);
    EXPECT_THAT(watch(label, 3), ElementsAre("1", "3", "5"));
    label->setString(0);
    // From the 5 on show, not from the 9 it was heading for, the step is 1 a frame.
    EXPECT_THAT(watch(label, 2), ElementsAre("4", "3"));
    label->reset(7);
    EXPECT_THAT(watch(label, 2), ElementsAre("7", "7"));
    label->setString(1000000007);
    label->setString("12 coins");
    EXPECT_THAT(watch(label, 2), ElementsAre("12 coins", "12 coins"));
    label->setString(50, false);
    EXPECT_EQ(label->getString(), "50");
    // The counts to 250 and to -1 reached their end. The later ones were replaced on the way, and
    // neither the reset, the plain text nor the number set without a count adds a call.
    EXPECT_EQ(finished, 2);
}

TEST_F(UILabelFNTTest, ShowsNumbersInTheirForm) {
    UILabelFNT* label = open();
    label->setFormatString("x%d");
    label->setString(110);
    EXPECT_THAT(watch(label, 5), ElementsAre("x102", "x104", "x106", "x108", "x110"));
    label->setString(0, 5000, [](int number) { return std::to_string(number / 1000) + "K"; });
    EXPECT_EQ(label->getString(), "0K");
    EXPECT_THAT(watch(label, 5), ElementsAre("1K", "2K", "3K", "4K", "5K"));
    label->setString(5000);
    // The label already stands at 5000, so there is nothing to count. The function went with the
    // earlier call, and the format string applies again.
    EXPECT_EQ(label->getString(), "x5000");
}

TEST_F(UILabelFNTTest, TicksWhileItCounts) {
    // Each count starts at 100 and takes 5 frames. "-1" sounds once for the whole count, "2" gives
    // 5 / 2 = 2 ticks, "1" ticks in each frame and "0" is silent. A target that is already shown
    // gives no tick either.
    const struct {
        const char* interval;
        int target, ticks;
    } cases[] = {{"-1", 250, 1}, {"2", 250, 2}, {"1", 250, 5}, {"0", 250, 0}, {"1", 100, 0}};
    for (const auto& each : cases) {
        layout.set("rollingSoundInterval", each.interval);
        UILabelFNT* label = open();
        const size_t before = recorder.sounds().size();
        label->setString(each.target);
        frames(8);
        EXPECT_EQ(recorder.sounds().size() - before, each.ticks) << each.interval;
    }
    const size_t before = recorder.sounds().size();
    cc::SoundManager::getInstance().setSoundCanPlay(false);
    layout.set("rollingSoundInterval", "1");
    open()->setString(250);
    frames(8);
    EXPECT_EQ(recorder.sounds().size(), before);
}

TEST_F(UILabelFNTTest, IsEmptyWithoutItsFont) {
    layout.set("font", "none.fnt");
    UILabelFNT* label = open();
    // Text, a count and a measurement must all pass without a font, and the label then reads as
    // empty rather than as 5 or 8.
    label->setString("5");
    label->setString(8);
    label->updateContentSize();
    frames(8);
    EXPECT_EQ(label->getString(), "");
}

}  // namespace

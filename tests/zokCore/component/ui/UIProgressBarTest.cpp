/*
 * Checks progress bars and a slider by what they draw. Each test puts a control on the stage, sets
 * a percentage and compares a coarse sketch of the screen, with one letter a cell: w, r and g for
 * white, red and green, and a dot for nothing. Forms are taken down between cases, so that one
 * bar's picture does not end up in the next sketch. An action that moves the percentage and a
 * slider led by the finger are checked by their numbers.
 */
#include "engine/widget/Slider.h"
#include "tests/zokCore/component/ui/FormTest.h"
#include "zokCore/component/ui/UIProgressBar.h"
#include "zokCore/component/ui/UISlider.h"
#include "zokCore/component/ui/uiProgressFromTo.h"

using cc::UIProgressBar;
using cc::UISlider;
using engine::Rect;
using engine::Size;

namespace {

// Bars of 40 x 40 with their lower left corner at (100, 100).
class UIProgressBarTest : public FormTest {
protected:
    UIProgressBarTest() {
        auto& textures = engine::TextureCache::get();
        textures.addImage(plainPicture(kWhite, 40, 40), "white.png");
        textures.addImage(plainPicture(kWhite, 20, 20), "small.png");
        layouts.add("bar", "bar", {100, 714, 40, 40}).set("picture", "white.png");
    }
    void addTrail() {
        layouts.set("colour", "0xFFFF0000")
            .set("trail", "1")
            .set("trailPicture", "white.png")
            .set("trailColour", "0xFF00FF00")
            .set("trailSpeed", "30");
    }
    std::string drawn() {
        frames();
        // 4 x 4 cells of 10 x 10 each, so a quarter of the bar is one column or one row. The frame
        // before it counts as well when a test adds up frames.
        return sketch({100, 100, 40, 40}, 4, 4);
    }
};

TEST_F(UIProgressBarTest, AnActionLeadsItFromOnePercentageToAnotherAndBack) {
    open();
    auto* bar = manager.getTopPopUpForm()->findChildByName<UIProgressBar*>("bar");
    const RefPtr<uiProgressFromTo> action = uiProgressFromTo::create(2, 90, 10);
    // A clone runs, so the action itself stays unused and can still be reversed below.
    bar->runAction(action->clone());
    frames(31);
    // The first frame starts the action and 30 more make half a second of its two: a quarter of
    // the way from 90 to 10 is 20, which leaves 70.
    EXPECT_NEAR(bar->getPercent(), 70, 0.01f);
    frames(100);
    EXPECT_EQ(bar->getPercent(), 10);
    bar->runAction(action->reverse());
    frames(31);
    EXPECT_NEAR(bar->getPercent(), 30, 0.01f);
}

TEST_F(UIProgressBarTest, GrowsFromEachEdgeAndRound) {
    const struct {
        const char *direction, *radial, *look;
    } cases[] = {
        {"0", "0", "ww.. ww.. ww.. ww.."}, {"1", "0", "..ww ..ww ..ww ..ww"},
        {"2", "0", "wwww wwww .... ...."}, {"3", "0", ".... .... wwww wwww"},
        {"0", "1", "..ww ..ww ..ww ..ww"}, {"1", "1", "ww.. ww.. ww.. ww.."},
    };
    for (const auto& each : cases) {
        layouts.set("direction", each.direction).set("radial", each.radial).set("percent", "50");
        open();
        EXPECT_EQ(drawn(), each.look) << each.direction << each.radial;
        manager.removePopUpForm();
        frames();
    }
}

TEST_F(UIProgressBarTest, ATrailShowsWhatWasLost) {
    for (const char* radial : {"0", "1"}) {
        addTrail();
        layouts.set("percent", "100").set("radial", radial);
        auto* bar = open<UIProgressBar>("bar");
        bar->setPercent(25, false);
        frames(10);
        // On the way from 100 to 25 in thirty frames.
        EXPECT_EQ(drawn(), *radial == '0' ? "rgg. rgg. rgg. rgg." : "..rr ..rr gggg gggg")
            << radial;
        // Setting the same percentage again must not begin the trail anew: after 11 + 21 = 32
        // frames the thirty are over and the green is gone.
        bar->setPercent(25, false);
        frames(20);
        EXPECT_EQ(drawn(), *radial == '0' ? "r... r... r... r..." : "..rr ..rr .... ....")
            << radial;
        bar->setPercent(50, true);
        // A rise leaves no trail, and the bar shows its new length after one frame.
        EXPECT_EQ(drawn(), *radial == '0' ? "rr.. rr.. rr.. rr.." : "..rr ..rr ..rr ..rr")
            << radial;
        manager.removePopUpForm();
        frames();
    }
}

TEST_F(UIProgressBarTest, CapInsetsLetThePictureFillTheControl) {
    const struct {
        const char *insets, *look;
    } cases[] = {
        {"2|2|4|04", "wwww wwww wwww wwww"},
        {"2|2|4|4", ".... .ww. .ww. ...."},
        {"2|2|40000", ".... .ww. .ww. ...."},
    };
    for (const auto& each : cases) {
        layouts.set("picture", "small.png").set("capInsets", each.insets).set("percent", "100");
        open();
        frames();
        EXPECT_EQ(sketch({100, 100, 40, 40}, 4, 4), each.look) << each.insets;
        manager.removePopUpForm();
        frames();
    }
}

TEST_F(UIProgressBarTest, CodeCanMakeOne) {
    auto* bar = UIProgressBar::create("white.png", 30, 100.0f, engine::Color3B(255, 0, 0),
                                      engine::Color3B(0, 255, 0), UIProgressBar::Direction::Bottom);
    // The position is the bar's middle, so a picture of 40 x 40 covers 100 to 140 both ways.
    bar->setPosition(120, 120);
    scene->addChild(bar);
    // 1 of 4 is 25 percent, a single red row. The trail has lost just 2.5 percent after the first
    // frame, so the other three rows are still green.
    bar->setPercent(1, 4, false);
    EXPECT_EQ(drawn(), "gggg gggg gggg rrrr");
    bar->resetBarSize({20, 40});
    // At 20 wide the bar stays centred on 120 and covers 110 to 130, the two middle columns.
    EXPECT_EQ(drawn(), ".gg. .gg. .gg. .rr.");
}

TEST_F(UIProgressBarTest, ASliderFollowsTheFinger) {
    engine::TextureCache::get().addImage(plainPicture(kWhite, 200, 20), "long.png");
    layouts.add("slider", "slider", {100, 417, 200, 20})
        .set("picture", "long.png")
        .set("colour", "0")
        .set("progressPicture", "long.png")
        .set("ballPicture", "white.png")
        .set("percent", "25");
    auto* slider = open<UISlider>("slider");
    frames();
    // 25 percent of 200 is 50, which lies in the third column of 20. The colour 0 keeps the track
    // itself out of the picture.
    EXPECT_EQ(sketch({100, 417, 200, 20}, 10, 1), "www.......");
    // (200 - 100) / 200 is 50 percent. The tap at 100 further down would lead to 0 if touches were
    // still accepted.
    finger.tap({200, 427});
    EXPECT_NEAR(slider->getSlider()->getPercent(), 50, 0.5f);
    slider->setEnableUserTouch(false);
    finger.tap({100, 427});
    EXPECT_NEAR(slider->getSlider()->getPercent(), 50, 0.5f);
}

}  // namespace

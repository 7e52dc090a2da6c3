/*
 * Plays videos in boxes opened from a layout and lets frames pass to see when they stop, loop, run
 * an action or report their end. The boxes are also paused and resumed together through the cache,
 * which is shared by the process and reached through one instance.
 */
#include "engine/widget/VideoPlayer.h"
#include "tests/support/ActionRecords.h"
#include "tests/zokCore/component/ui/SingleControlTest.h"
#include "zokCore/component/ui/UIVideoPlayBox.h"
#include "zokCore/component/ui/UIVideoPlayBoxCache.h"

using cc::UIVideoPlayBox;
using cc::UIVideoPlayBoxCache;

namespace {

constexpr int kSecond = 61;  // frames, in which a video comes to its end

class UIVideoPlayBoxTest : public SingleControlTest<UIVideoPlayBox> {
protected:
    UIVideoPlayBoxTest() : SingleControlTest("videoBox") { layout.set("source", "intro.mp4"); }

    UIVideoPlayBoxCache& videos = UIVideoPlayBoxCache::getInstance();
};

TEST_F(UIVideoPlayBoxTest, PlaysOnceOrAgainAndAgain) {
    const UIVideoPlayBox* once = open();
    // The comma sets the loop before open() runs, so only this second box repeats.
    const UIVideoPlayBox* loop = (layout.set("loop", "1"), open());
    EXPECT_EQ(once->getPlayer()->getContentSize(), engine::Size(200, 60));
    frames(kSecond);
    EXPECT_FALSE(once->getPlayer()->isPlaying());
    EXPECT_TRUE(loop->getPlayer()->isPlaying());
    frames(kSecond);
    EXPECT_TRUE(loop->getPlayer()->isPlaying());
}

TEST_F(UIVideoPlayBoxTest, RunsItsActionAtTheFirstEndOnly) {
    ActionRecords records;
    const int up = records.add(step("moveBy", {{"duration", "0.1"}, {"by", "0 100"}}));
    records.load();
    for (const char* loop : {"0", "1"}) {
        layout.set("loop", loop).set("finishAction", std::to_string(up));
        const UIVideoPlayBox* video = open();
        const float height = video->getPositionY();
        // Four lengths bring the looping video to its end several times. A rise of 100 and not 200
        // or more shows that the action ran once.
        frames(4 * kSecond);
        EXPECT_FLOAT_EQ(video->getPositionY(), height + 100) << loop;
    }
}

TEST_F(UIVideoPlayBoxTest, StopsWithAllOthers) {
    UIVideoPlayBox* video = open();
    UIVideoPlayBox* pausedByForm = open();
    // A box that has gone must not disturb the cache when it later goes through its boxes.
    open()->removeFromParent();
    pausedByForm->getPlayer()->pause();
    // About half of the video, so it is stopped in the middle and not at its end.
    frames(30);
    videos.pauseAllVideoBoxPlayingStatus();
    // Long enough for a running video to end. That it plays after resuming shows that it really
    // stood still.
    frames(2 * kSecond);
    EXPECT_FALSE(video->getPlayer()->isPlaying());
    videos.resumeAllVideoBoxStatus();
    EXPECT_TRUE(video->getPlayer()->isPlaying());
    // Resuming wakes only what the common pause had stopped, not a player paused before by itself.
    EXPECT_FALSE(pausedByForm->getPlayer()->isPlaying());

    // The next scene has its own.
    forms().forgetScene();
    videos.pauseAllVideoBoxPlayingStatus();
    // Once the scene is forgotten, the common pause no longer reaches boxes of the old one.
    EXPECT_TRUE(video->getPlayer()->isPlaying());
}

TEST_F(UIVideoPlayBoxTest, TellsTheEndOfAnotherVideo) {
    UIVideoPlayBox* video = (layout.set("loop", "1"), open());
    int ends = 0;
    // Replaces the video from the layout. The callback counts one end, though three lengths pass.
    video->playVideo(UIVideoPlayBox::SourceType::Url, "https://localhost/win.mp4", [&] { ++ends; });
    frames(3 * kSecond);
    EXPECT_EQ(ends, 1);
}

}  // namespace

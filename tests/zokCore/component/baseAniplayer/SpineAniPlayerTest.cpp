/*
 * Drives a skeleton player frame by frame in a live scene and checks its callbacks, sizes, pausing
 * and change of skeletons. The fixture writes the animation files, makes the facade from them,
 * puts it in the scene and keeps a plain pointer to the inner player. Tests give their commands to
 * the inner player but hide, remove or draw the facade around it. The root bone's position serves
 * as the clock: it moves only while the walk goes on.
 */
#include <gmock/gmock.h>

#include "engine/skeleton/TrackEntry.h"
#include "tests/support/Animations.h"
#include "tests/support/LiveScene.h"
#include "tests/support/Skeletons.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/baseAniplayer/SkeletonAnimation.h"
#include "zokCore/component/baseAniplayer/SpineAniPlayer.h"
#include "zokCore/component/editorData/EditorDataManager.h"
#include "zokCore/component/editorData/SpineAnimationData.h"

using namespace cc;

namespace {

// Action 0 takes 6 frames, action 1 moves the root by 60 a second.
class SpineAniPlayerTest : public LiveScene {
protected:
    SpineAniPlayerTest() {
        files.addSkeleton("walker", smallSkeleton(R"(
            "hop": {"bones": {"root": {"translate": [{}, {"time": 0.1, "x": 0}]}},
                    "events": [{"time": 0.05, "name": "step"}]},
            "walk": {"bones": {"root": {"translate": [{}, {"time": 10, "x": 600}]}}})"),
                          {"hop", "walk"});
        facade = AniPlayer::create("walker", 0);
        scene->addChild(facade.get());
        player = static_cast<SpineAniPlayer*>(facade->getInnerPlayer());
    }
    // At 60 frames a second a running walk adds 1 to this with each frame, a paused one nothing.
    float x() const { return player->getSkeleton()->getSkeleton()->getBones()[0].world.tx; }

    AnimationFiles files;
    RefPtr<AniPlayer> facade;
    // Holds no reference, so it must not be used after the facade is gone.
    SpineAniPlayer* player = nullptr;
};

TEST_F(SpineAniPlayerTest, TellsTheEndOfEveryPassOfALoop) {
    std::vector<std::string> ended;
    player->setPlayOverFunction([&](void* entry) {
        ended.push_back(static_cast<engine::skeleton::TrackEntry*>(entry)->getAnimation()->name);
    });
    // Passes of 6 frames end at about frames 6, 12 and 18; a fourth end would need 24 frames.
    frames(20);
    EXPECT_THAT(ended, testing::ElementsAre("hop", "hop", "hop"));
}

TEST_F(SpineAniPlayerTest, TheStateOfPlayingOnceTakesTheFunctionForTheEndAway) {
    int ends = 0;
    const auto count = [&](void*) { ++ends; };
    player->setPlayOverFunction(count);
    player->setPlayState(AniPlayState::Once, true);
    frames(20);
    EXPECT_EQ(ends, 0);
    // The order matters: setting the state drops a function given before it, so the function has
    // to be set afterwards. One end in 20 frames also shows that the action does not start again.
    player->setPlayState(AniPlayState::Once, true);
    player->setPlayOverFunction(count);
    frames(20);
    EXPECT_EQ(ends, 1);
}

TEST_F(SpineAniPlayerTest, ItsDataKnowActionsByNameAndHowLongTheyTake) {
    files.number({"walker"});
    auto& data = the<EditorDataManager>();
    EXPECT_EQ(data.getSpineAnimationDataBy(0)->getActionIndexByName("walk"), 1);
    EXPECT_EQ(data.getSpineAnimationDataBy(0)->getActionIndexByName("fly"), -1);
    EXPECT_EQ(data.getSpineAnimationDurationBy(0, 1), 10);
    // The walker has the actions 0 and 1 only, and 5 is no known animation number; both give -1
    // instead of a duration.
    EXPECT_EQ(data.getSpineAnimationDurationBy(0, 2), -1);
    EXPECT_EQ(data.getSpineAnimationDurationBy(5, 0), -1);
}

TEST_F(SpineAniPlayerTest, AnActionSetsTheSizeAndBoxes) {
    player->setActionID(1, false);
    EXPECT_EQ(player->getContentSize(), Size(31, 41));
    EXPECT_EQ(player->getAttackBox(), Rect(1, 2, 11, 21));
    // There is no action 7, so the size falls back to an empty one instead of keeping that of
    // action 1.
    player->setActionID(7, false);
    EXPECT_EQ(player->getContentSize(), Size());
}

TEST_F(SpineAniPlayerTest, HoldsItsPoseForTwiceAsManyFrames) {
    const auto drawnFrames = [this](int count) {
        for (; count > 0; --count) {
            frames();
            facade->visit(engine::Director::get().getRenderer(), {}, 0);
        }
    };
    player->setActionID(1, false);
    player->setExDuration(3);
    drawnFrames(1);
    const float held = x();
    // With 3 set, the pose seen after the first drawn frame stays for 2 * 3 = 6 more and changes
    // in the one after them.
    drawnFrames(6);
    EXPECT_EQ(x(), held);
    drawnFrames(1);
    EXPECT_GT(x(), held);
}

TEST_F(SpineAniPlayerTest, StandsStillBehindAHiddenParentWhenItShall) {
    player->setActionID(1, false);
    facade->setVisible(false);
    frames();
    const float before = x();
    frames();
    EXPECT_GT(x(), before);

    player->pauseWhenParentHidden = true;
    // One frame passes before the position is read, so that the pause has taken effect; 3 unpaused
    // frames would then add 3.
    frames();
    const float paused = x();
    frames(3);
    EXPECT_EQ(x(), paused);
    // Leaving and entering starts what stands still; it is hidden all the same.
    facade->removeFromParent();
    scene->addChild(facade.get());
    frames();
    const float entered = x();
    frames(3);
    EXPECT_EQ(x(), entered);
    facade->setVisible(true);
    frames(2);
    EXPECT_GT(x(), entered);
}

TEST_F(SpineAniPlayerTest, AnotherSkeletonReplacesTheOldOneInTheNextFrame) {
    files.addSkeleton("other", smallSkeleton(R"("rest": {})"), {"rest"});
    files.number({"walker", "other"});
    player->resetAnimation({0, 1});
    EXPECT_EQ(player->getActionID(), 1);

    // This reference keeps the old skeleton alive, so it can still be asked after the player has
    // let go of it: it is hidden at once but leaves its parent only in the next frame.
    const RefPtr<SkeletonAnimation> old = player->getSkeleton();
    player->resetAnimation({1, 0});
    EXPECT_NE(player->getSkeleton(), old.get());
    EXPECT_FALSE(old->isVisible());
    frames();
    EXPECT_FALSE(old->getParent());
    EXPECT_EQ(player->getChildrenCount(), 1u);
}

TEST_F(SpineAniPlayerTest, ANewSkeletonBehindAHiddenParentStandsStillToo) {
    files.addSkeleton("other", smallSkeleton(R"("rest": {})"), {"rest"});
    files.number({"walker", "other"});
    player->pauseWhenParentHidden = true;
    facade->setVisible(false);
    player->resetAnimation({1, 0});
    frames(2);
    // The walk comes back on a newly made skeleton while the facade is already hidden, so the
    // pause cannot depend on seeing the facade change from visible to hidden.
    player->resetAnimation({0, 1});
    frames();
    const float paused = x();
    frames(3);
    EXPECT_EQ(x(), paused);
}

}  // namespace

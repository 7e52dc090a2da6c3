/*
 * Plays small skeletons in a live scene and checks what listeners, sounds, reversed tracks and
 * slots do as frames pass. The fixture writes the skeleton "figure", creates a node from it and
 * adds it to the scene, without which no frame would move it on. Listeners append to one shared
 * string, so its content shows both who was called and in which order.
 */
#include <gmock/gmock.h>

#include "engine/service/SoundRecorder.h"
#include "tests/support/Animations.h"
#include "tests/support/LiveScene.h"
#include "tests/support/Skeletons.h"
#include "zokCore/component/baseAniplayer/Spine.h"

using namespace cc;

namespace {

class SpineTest : public LiveScene {
protected:
    SpineTest() {
        // At 60 frames a second the hop takes 6 frames, with its event after 3; the frame counts
        // below rest on this.
        files.addSkeleton("figure", smallSkeleton(R"(
            "hop": {"bones": {"root": {"translate": [{}, {"time": 0.1, "x": 10}]}},
                    "events": [{"time": 0.05, "name": "step"}]})"),
                          {});
        spine = Spine::create("figure");
        scene->addChild(spine.get());
    }

    AnimationFiles files;
    RefPtr<Spine> spine;
    std::string told;
};

TEST_F(SpineTest, ListenersHearOfThingsInTheNextFrame) {
    // The first function is called a frame after the end, the second right at the end.
    spine->setCompleteListener(
        [this](Spine::TrackEntry* entry) { told += "later " + Spine::getAnimationName(entry); },
        [this](Spine::TrackEntry*) { told += "at once,"; });
    spine->setEventNameListener([this](const char* name) { told += std::string(name) + ","; });
    // Nobody but the listener's task holds this playback when the task runs.
    spine->setAnimation(0, "hop", false);
    frames(6);
    EXPECT_EQ(told, "step,at once,");
    // Clearing the track takes away its hold on the playback before the delayed listener asks for
    // the animation's name.
    spine->clearTrack(0);
    frames();
    EXPECT_EQ(told, "step,at once,later hop");
}

TEST_F(SpineTest, ListenersHearNothingWhenTheNodeHasGone) {
    spine->setCompleteListener([this](Spine::TrackEntry*) { told += "later"; },
                               [this](Spine::TrackEntry*) { spine->removeFromParent(); });
    spine->setAnimation(0, "hop", false);
    frames(5);
    // Taken a frame before the hop ends, so that the skeleton lives on when the listener removes
    // the node. The delayed call must still not come, even with 20 more frames to do so.
    const RefPtr<SkeletonAnimation> outlivesIt = spine->getSkeleton();
    frames();
    EXPECT_FALSE(spine->getParent());
    frames(20);
    EXPECT_EQ(told, "");
}

TEST_F(SpineTest, EventsPlayAndStopSoundsInsteadOfCallingListeners) {
    files.addSounds({"hum"});
    files.addSkeleton("engine", R"({"bones": [{"name": "root"}],
        "events": {"on": {"audio": "sounds/hum.mp3", "volume": 0.5},
                   "off": {"audio": "sounds/hum.mp3", "volume": 0}},
        "animations": {"run": {"events": [{"time": 0.05, "name": "on"},
                                          {"time": 0.15, "name": "off"}]}}})",
                      {});
    const engine::SoundRecorder recorder;
    spine = Spine::create("engine");
    scene->addChild(spine.get());
    spine->setEventNameListener([this](const char* name) { told += name; });
    spine->setAnimation(0, "run", false);
    // The sound starts at 0.05 s, about frame 3, and the event with volume 0 stops it at 0.15 s,
    // about frame 9. Looking after 6 and 12 frames falls on either side of the stop.
    frames(6);
    ASSERT_EQ(recorder.sounds().size(), 1u);
    EXPECT_TRUE(recorder.sounds()[0].playing);
    frames(6);
    EXPECT_FALSE(recorder.sounds()[0].playing);
    EXPECT_EQ(told, "");
}

TEST_F(SpineTest, PlaysATrackBackwardsFromItsEnd) {
    const auto x = [this] { return spine->findBone("root")->getWorldPosition().x; };
    spine->setAnimation(0, "hop", false);
    frames();
    spine->reverseAnimation(0);
    frames(3);
    EXPECT_NEAR(x(), 5, 0.01f);
    // Three frames are half of the hop, so going back from 10 gives 5. The second call starts
    // over; carrying on from 5 would end at 0 or 10.
    spine->reverseAnimation(0);
    frames(3);
    EXPECT_NEAR(x(), 5, 0.01f);
}

TEST_F(SpineTest, UnknownNamesGiveNothing) {
    EXPECT_FALSE(Spine::create("nobody"));
    EXPECT_EQ(spine->getAnimationDuration("fly"), 0);
    // What comes back for an unknown animation may be passed straight on; its duration is 0.
    EXPECT_EQ(Spine::getAnimationDuration(spine->setAnimation(0, "fly", true)), 0);
    EXPECT_FALSE(spine->addSlotChild("x", Node::create()));
    // The slot "s" exists, unlike "x", but nothing has been put into it yet.
    EXPECT_FALSE(spine->getSlotChild("s"));
}

TEST_F(SpineTest, SlotsCarryNodesThroughTheirLife) {
    const RefPtr<Node> first = Node::create(), second = Node::create();
    EXPECT_TRUE(spine->addSlotChild("s", first.get()));
    EXPECT_TRUE(spine->addSlotChild("s", second.get()));
    EXPECT_TRUE(first->isRunning());
    spine->removeFromParent();
    EXPECT_FALSE(first->isRunning());

    // Nodes in a slot queue up: the one added first is taken out first, and the second stays. The
    // test's own references keep both nodes alive for the comparisons.
    EXPECT_EQ(spine->shiftSlotChild("s", true), first.get());
    EXPECT_FALSE(first->getParent());
    EXPECT_EQ(spine->getSlotChild("s"), second.get());
    spine->removeSlotAllChildren("s", true);
    EXPECT_TRUE(spine->getSlotChildren("s").empty());
}

}  // namespace

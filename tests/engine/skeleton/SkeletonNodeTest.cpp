/*
 * Plays two small animations on a skeleton node in a running scene and checks which listeners are
 * called, in what order, and what is still alive when they are. Tests that call `listen` gather
 * the callbacks in `told`, so one string shows both the calls and their order. The others set
 * listeners of their own or read the pose, the track time or the reference count. Time moves by
 * `frames`, a sixtieth of a second each, so ten of them carry "short" past its end.
 */
#include <gmock/gmock.h>

#include "engine/base/MainThread.h"
#include "engine/scene/Scheduler.h"
#include "engine/skeleton/SkeletonNode.h"
#include "tests/support/LiveScene.h"
#include "tests/support/Skeletons.h"

using namespace engine;
using namespace engine::skeleton;

namespace {

class SkeletonNodeTest : public LiveScene {
protected:
    // The initialiser of `node` runs before this body, so there is a node to add.
    SkeletonNodeTest() { scene->addChild(node.get()); }

    // "short" takes a tenth of a second, with a sound in the middle; "long" takes ten.
    RefPtr<SkeletonNode> node = SkeletonNode::createWithData(readSkeleton(smallSkeleton(R"(
        "short": {"bones": {"root": {"translate": [{}, {"time": 0.1, "x": 10}]}},
                  "events": [{"time": 0.05, "name": "bang"}]},
        "long": {"bones": {"root": {"rotate": [{}, {"time": 10, "angle": 90}]}}})")));
    std::string told;

    void listen() {
        node->setStartListener(
            [this](TrackEntry* e) { told += "start " + e->getAnimation()->name + ";"; });
        node->setEndListener(
            [this](TrackEntry* e) { told += "end " + e->getAnimation()->name + ";"; });
        node->setCompleteListener(
            [this](TrackEntry* e) { told += "complete " + e->getAnimation()->name + ";"; });
        node->setEventListener([this](TrackEntry*, Event* e) { told += e->name + ";"; });
    }
    float rootX() const { return node->getSkeleton()->findBone("root")->getWorldPosition().x; }
};

TEST_F(SkeletonNodeTest, CompletesWhileItIsHiddenAndTheNodesAboveStandStill) {
    listen();
    node->setAnimation(0, "short", false);
    // This test never updates the new scheduler itself, and both scene and node are hidden, yet
    // the playback must run through to its end.
    const auto battleClock = RefPtr<Scheduler>::adopt(new Scheduler);
    scene->setScheduler(battleClock.get());
    scene->setVisible(false);
    node->setVisible(false);
    frames(10);
    EXPECT_EQ(told, "start short;bang;complete short;");
}

TEST_F(SkeletonNodeTest, TellsTheListenerOfOnePlaybackBeforeItsOwn) {
    listen();
    // This listener belongs to the one entry that `setAnimation` returns. It is called before the
    // node's own, hence "mine;" ahead of "complete short;".
    node->setAnimation(0, "short", false)->setCompleteListener([this](TrackEntry*) {
        told += "mine;";
    });
    frames(10);
    // The second playback replaces the first, which gives "end short;" before the new start. It is
    // a new entry without a listener of its own, so "mine;" does not come again.
    node->setAnimation(0, "short", false);
    frames(10);
    EXPECT_EQ(told,
              "start short;bang;mine;complete short;end short;start short;bang;complete short;");
}

TEST_F(SkeletonNodeTest, ListenersHearOfAPoseThatIsThere) {
    float x = 0;
    // The value 10 is the last key of "short", so the pose must be applied, world positions
    // included, before the listener is called.
    node->setCompleteListener([&](TrackEntry*) { x = rootX(); });
    node->setAnimation(0, "short", false);
    frames(10);
    EXPECT_FLOAT_EQ(x, 10);
}

TEST_F(SkeletonNodeTest, AListenerMayRemoveAndReleaseTheNode) {
    // Both tracks finish in the same frame, but the first call clears the listener and drops the
    // node, so there must be no second one. The entry is read after that and has to outlive the
    // node for the length of the call.
    node->setCompleteListener([this](TrackEntry* entry) {
        node->setCompleteListener(nullptr);
        node->removeFromParent();
        drainDeferredReleases();
        node = nullptr;
        told = entry->getAnimation()->name;
    });
    node->setAnimation(0, "short", false);
    node->setAnimation(1, "short", false);
    frames(10);
    EXPECT_EQ(told, "short");
    EXPECT_EQ(scene->getChildrenCount(), 0u);
}

TEST_F(SkeletonNodeTest, AListenerMayPlayAgainAndUpdateTheNode) {
    int completions = 0;
    node->setCompleteListener([&](TrackEntry*) {
        ++completions;
        node->setAnimation(0, "short", false);
        // A whole second is ten times the length of "short", yet this nested update must not call
        // the listener from within itself. The count is 1 after the sixth frame and 2 only after
        // the seventh.
        node->update(1);
    });
    node->setAnimation(0, "short", false);
    frames(6);
    EXPECT_EQ(completions, 1);
    frames(1);
    EXPECT_EQ(completions, 2);
}

TEST_F(SkeletonNodeTest, WhatIsPostedFindsTheEntryAndTheEvent) {
    const auto post = [this](TrackEntry* entry, Event* event) {
        // The task copies the bare pointers, so the entry and the event must still exist when it
        // runs later.
        postToMainThread(
            [=] { told += entry->getAnimation()->name + " " + (event ? event->name : "-") + ";"; });
    };
    node->setEndListener([=](TrackEntry* entry) { post(entry, nullptr); });
    node->setEventListener(post);
    node->setAnimation(0, "short", false);
    // Four frames are 0.067 s, past the event at 0.05 but short of the end at 0.1, so it is the
    // next animation that ends "short".
    frames(4);
    node->setAnimation(0, "long", false);
    frames(1);
    // The node goes while "long" is playing, and that adds no end notice to the expected text.
    node->removeFromParent();
    node = nullptr;
    frames(1);
    EXPECT_EQ(told, "short bang;short -;");
}

TEST_F(SkeletonNodeTest, ASubclassMayKeepEventsForItself) {
    struct Quiet : SkeletonNode {
        void onNotice(Notice::Type type, TrackEntry* entry, Event* event) override {
            // An event counts as a sound only if it has a path and can be heard; everything else
            // goes on to the base class, which calls the listeners.
            const bool sounds = event && !event->audioPath.empty() && event->volume > 0;
            sounds ? void(heard = event->audioPath) : SkeletonNode::onNotice(type, entry, event);
        }
        std::string heard;
    };
    auto quiet = RefPtr<Quiet>::adopt(new Quiet);
    ASSERT_TRUE(quiet->initWithData(node->getData(), false));
    scene->addChild(quiet.get());
    // From here `listen` and the test work on the subclass, while the fixture's first node stays
    // in the scene with nothing to play.
    node = quiet;
    listen();
    node->setAnimation(0, "short", false);
    frames(10);
    EXPECT_EQ(told, "start short;complete short;");
    EXPECT_EQ(quiet->heard, "bang.mp3");
}

TEST_F(SkeletonNodeTest, StandsStillAtTimeScaleZero) {
    listen();
    node->setAnimation(0, "short", true);
    frames(2);
    const float x = rootX();
    const std::string before = told;
    node->setTimeScale(0);
    frames(60);
    EXPECT_EQ(rootX(), x);
    EXPECT_EQ(told, before);
    EXPECT_FLOAT_EQ(node->getSkeleton()->getTime(), 2 / 60.0f);

    // Two frames at normal speed and one at double speed make 4/60 s, still before the end at 0.1,
    // so x has gone from 3.33 to 6.67.
    node->setTimeScale(2);
    frames(1);
    EXPECT_FLOAT_EQ(rootX(), x * 2);
}

TEST_F(SkeletonNodeTest, WaitsOutsideTheSceneAndGoesOnAfterwards) {
    node->setAnimation(0, "long", false);
    frames(6);
    node->removeFromParent();
    frames(6);
    scene->addChild(node.get());
    frames(6);
    // Twelve of the eighteen frames were spent in the scene, which makes 0.2 s and not 0.3.
    EXPECT_NEAR(node->getState()->getCurrent(0)->getTrackTime(), 0.2f, 0.001f);
}

TEST_F(SkeletonNodeTest, OwnedDataGoesWithTheNode) {
    auto data = RefPtr<SkeletonData>(readSkeleton(smallSkeleton("")));
    drainDeferredReleases();
    // This extra reference is the one that `owner` takes over and gives back when it goes. `guest`
    // must leave the count as it was, so only the reference of `data` itself remains.
    data->retain();
    RefPtr<SkeletonNode> owner = SkeletonNode::createWithData(data.get(), true);
    RefPtr<SkeletonNode> guest = SkeletonNode::createWithData(data.get());
    owner = guest = nullptr;
    drainDeferredReleases();
    EXPECT_EQ(data->getReferenceCount(), 1u);
    EXPECT_EQ(SkeletonNode::createWithData(nullptr), nullptr);
}

}  // namespace

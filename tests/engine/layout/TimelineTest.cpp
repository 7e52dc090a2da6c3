/*
 * Plays timelines frame by frame and compares the pose of the nodes with the frame number. The
 * ball stands at x = n in frame n, so its position tells which frame is shown. A timeline is run
 * on the root once and then played by range as often as wanted; it moves on only while that root
 * is in a running scene. The other cases cover the callback at the last frame, the kinds of tracks
 * and tracks that are damaged.
 */
#include <fstream>

#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/Timeline.h"
#include "tests/support/LiveScene.h"
#include "tests/support/TempFolder.h"

using namespace engine;

namespace {

// A root with a child "Ball" that flies to the right, one unit a frame.
class TimelineTest : public LiveScene {
protected:
    // The root stays out of the scene here; a test adds it when time is to pass.
    TimelineTest() {
        ball->setName("Ball");
        root->addChild(ball.get());
        timeline =
            load(R"({"node": "Ball", "key": "position", "frames": [[0, [0, 0]], [99, [99, 0]]]})");
        root->runAction(timeline.get());
    }

    Timeline* load(const std::string& tracks) {
        // The stream is a temporary that is closed at the end of this statement, so the file is
        // complete before it is read below.
        std::ofstream(folder.file("layout.csb"))
            << R"({"timeline": {"fps": 60, "end": 99, "animations": {
                   "in": [0, 10], "hold": [20, 30], "still": [40, 40]}, "tracks": [)"
            << tracks << "]}}";
        return Timeline::create(folder.file("layout.csb"));
    }
    float x() const { return ball->getPositionX(); }

    TempFolder folder;
    RefPtr<Node> root = Node::create();
    RefPtr<Node> ball = Node::create();
    RefPtr<Timeline> timeline;
};

TEST_F(TimelineTest, PlaysARangeFromItsFirstPoseOn) {
    timeline->play("hold", false);
    EXPECT_EQ(x(), 20);
    frames(5);
    EXPECT_EQ(x(), 20) << "layers start it before they are in a scene";

    scene->addChild(root.get());
    frames(4);
    EXPECT_NEAR(x(), 24, 0.01f);
    frames(20);
    // 24 frames from 20 would lead to 44, but without looping the range holds its last pose.
    EXPECT_EQ(x(), 30);

    // It stays on the node, where its tag finds it, and plays again.
    timeline->setTag(999999999);
    EXPECT_EQ(root->getActionByTag(999999999), timeline.get());
    timeline->playAll(true);
    EXPECT_EQ(x(), 0);
    // A round takes 99 frames, as the last pose and the first share one step, so 102 frames end at
    // 3.
    frames(99 + 3);
    EXPECT_NEAR(x(), 3, 0.01f);

    LogCapture log;
    timeline->play("no such", false);
    EXPECT_EQ(log.count("no such"), 1);
    frames(120);
    // An unknown name leads to the whole timeline being played once. Had the earlier loop gone on
    // from 3, 120 frames would end at 24.
    EXPECT_EQ(x(), 99);
}

TEST_F(TimelineTest, TellsEachTimeTheLastFrameWasShown) {
    scene->addChild(root.get());
    std::vector<float> places;
    timeline->setLastFrameCallback([&] { places.push_back(x()); });
    timeline->play("in", true);
    frames(35);
    // The callback comes in frames 10, 20 and 30. It reads 10 each time because the last pose is
    // shown before the loop wraps round.
    EXPECT_EQ(places, (std::vector<float>{10, 10, 10}));

    places.clear();
    timeline->play("hold", false);
    frames(35);
    EXPECT_EQ(places, (std::vector<float>{30}));

    places.clear();
    timeline->play("still", true);
    frames(3);
    // A range of a single frame is at its end in every frame, so a loop calls each time.
    EXPECT_EQ(places, (std::vector<float>{40, 40, 40}));
}

TEST_F(TimelineTest, TheCallbackMayDoAnything) {
    scene->addChild(root.get());
    int calls = 0;
    timeline->setLastFrameCallback([&] {
        ++calls;
        timeline->play("hold", true);
        // Replaces the callback that is running at this moment, so nothing captured by it is used
        // after this statement.
        timeline->setLastFrameCallback([&] {
            ++calls;
            timeline->setLastFrameCallback(nullptr);
        });
    });
    timeline->play("in", true);
    frames(10);
    EXPECT_EQ(x(), 20) << "the loop that was replaced does not wrap round";
    frames(10 + 5);
    // The second callback ran when the range reached 30 and removed itself. The loop then went on
    // for 5 frames, to 25.
    EXPECT_EQ(calls, 2);
    EXPECT_NEAR(x(), 25, 0.01f);

    // The last one to hold the node and its timeline.
    timeline->setLastFrameCallback([this] {
        root->removeFromParent();
        root = nullptr;
        timeline = nullptr;
        Director::get().replaceScene(Scene::create());
    });
    frames(20);
    EXPECT_FALSE(timeline);
}

TEST_F(TimelineTest, MovesEveryPropertyOfANode) {
    scene->addChild(root.get());
    auto* sprite = Sprite::create();
    sprite->setName("Star");
    ball->addChild(sprite);
    // 4 by 4 pixels of four bytes make the 64.
    Texture* texture = Texture::create(std::vector<uint8_t>(64, 255).data(), 4, 4, true);
    SpriteFrame* first = SpriteFrame::create(texture, {0, 0, 1, 1});
    SpriteFrameCache::get().addSpriteFrame(first, "first");
    SpriteFrameCache::get().addSpriteFrame(SpriteFrame::create(texture, {0, 0, 2, 2}), "second");

    Timeline* all = load(R"(
        {"node": "", "key": "opacity", "frames": [[0, 0], [10, 200]]},
        {"node": "Ball/Star", "key": "scale", "frames": [[10, [3, 1]], [0, 1]]},
        {"node": "Ball/Star", "key": "rotation", "frames": [[0, 0], [10, 90, "quadraticIn"]]},
        {"node": "Ball/Star", "key": "color", "frames": [[0, "#000000"], [10, "#ff6400"]]},
        {"node": "Ball/Star", "key": "visible", "frames": [[0, true], [6, false]]},
        {"node": "Ball/Star", "key": "picture", "frames": [[3, "first"], [6, "second"]]})");
    root->runAction(all);
    all->play("in", false);
    frames(5);
    EXPECT_EQ(root->getOpacity(), 100);
    // The frames of this track are listed in the wrong order and still run from 1 to 3, halfway 2.
    // A single number stands for both axes, so y stays 1.
    EXPECT_NEAR(sprite->getScaleX(), 2, 0.01f);
    EXPECT_EQ(sprite->getScaleY(), 1);
    // The curve named in a frame shapes the way towards it: half the time squared is a quarter,
    // and 90 / 4 = 22.5.
    EXPECT_NEAR(sprite->getRotation(), 22.5f, 0.1f);
    EXPECT_EQ(sprite->getColor(), Color3B(128, 50, 0));
    EXPECT_TRUE(sprite->isVisible());
    // Pictures and visibility do not blend. In frame 5 the value of frame 3 holds, and that of
    // frame 6 comes in one step.
    EXPECT_EQ(sprite->getContentSize(), Size(1, 1));
    frames(5);
    EXPECT_FALSE(sprite->isVisible());
    EXPECT_EQ(sprite->getContentSize(), Size(2, 2));
}

// The background of a screen is taken out of the layout's root.
TEST_F(TimelineTest, GoesOnWithANodeThatChangedItsParent) {
    scene->addChild(root.get());
    timeline->play("in", false);
    // No cleanup, and the ball is held by the test. The timeline has to keep the node that it
    // found and not look for the name below the root again.
    ball->removeFromParentAndCleanup(false);
    scene->addChild(ball.get());
    frames(5);
    EXPECT_NEAR(x(), 5, 0.01f);
}

TEST_F(TimelineTest, DamagedTracksAreLeftOut) {
    LogCapture log;
    Timeline* damaged = load(R"(
        {"node": "Ball", "key": "temperature", "frames": [[0, 0]]},
        {"node": "Ball", "key": "position", "frames": []},
        {"node": "Gone", "key": "position", "frames": [[0, [1, 1]]]},
        {"node": "Ball", "key": "rotation", "frames": [[0, 40, "sideways"], ["x"], 7]}, 5)");
    ASSERT_TRUE(damaged);
    root->runAction(damaged);
    damaged->playAll(true);
    scene->addChild(root.get());
    frames(3);
    // The count is exact, so a line repeated in each of the three frames would show as well.
    EXPECT_EQ(log.lines().size(), 5u);
}

}  // namespace

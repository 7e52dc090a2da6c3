/*
 * Tests the actions that move, fade or follow by frames, by stepping a scene and comparing
 * positions with numbers worked out by hand. The fixture puts nodes into the scene, and pathOf()
 * runs one action and notes the node's x after each frame. Many of these actions spend their first
 * frame at the starting value, so one of n frames is often over after n + 1. Steered nodes offer
 * the property interface that the easings need.
 */
#include <gmock/gmock.h>

#include "actions/FrameMoves.h"
#include "actions/Movements.h"
#include "actions/PropEasing.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/base/Log.h"
#include "engine/draw/ProgressTimer.h"
#include "engine/draw/Sprite.h"
#include "tests/support/Stage.h"

using namespace zok;
using testing::ElementsAre;
using testing::FloatNear;
using testing::Pointwise;

namespace {

// Its number is its x, its point its position.
struct Steered : Node, PropEasingDelegate {
    float getProp(int, short) override { return getPositionX(); }
    Vec2 getPropVec(int, short) override { return getPosition(); }
    void setProp(int, short prop, float value, Vec2 point) override {
        // The easings below name property 1 to move x alone, and the curve names 8, which lands
        // here as a whole point.
        prop == 1 ? setPositionX(value) : setPosition(point);
    }
};

class FrameActionsTest : public Stage {
protected:
    template <class Kind>
    Kind* add(Kind* node, Vec2 position) {
        node->setPosition(position);
        scene->addChild(node);
        return node;
    }
    Steered* addSteered(Vec2 position) { return add(engine::autoreleased(new Steered), position); }

    // The node's x after each frame, until the action is over.
    std::vector<float> pathOf(Node* node, Action* action, size_t limit = 20) {
        // The x is noted after the frame, so the start shows up in the path only if the action's
        // first frame leaves the node there. The limit ends the loop for actions that never
        // finish.
        node->runAction(action);
        std::vector<float> path;
        while (node->getNumberOfRunningActions() > 0 && path.size() < limit) {
            frames();
            path.push_back(node->getPositionX());
        }
        return path;
    }
};

TEST_F(FrameActionsTest, EachGoesItsWayFrameByFrame) {
    // All start at x = 20. "to" covers 40 in 4 steps of 10 after a frame at rest. "one beyond"
    // moves 20 a frame from the first on and takes a third step, to 80. "in and out" is quadratic:
    // a quarter of the way in time gives 2 * 0.25 * 0.25 = 0.125 of 80, so 30. "bouncing" would
    // reach 30, but is stopped at the right edge, 12 + 15 = 27, and turns.
    const struct {
        const char* name;
        // Held by reference, since the earlier cases step frames before the later actions are run.
        RefPtr<Action> action;
        std::vector<float> path;
    } kCases[] = {
        {"to", FBMoveTo::create(4, {60, 0}), {20, 30, 40, 50, 60}},
        {"by", FBMoveBy::create(4, {60, 0}), {20, 35, 50, 65, 80}},
        {"velocity", DynamicMoveBy::create(2, {3, 0}), {23, 26, 29}},
        {"endless", DynamicMoveBy::create(-1, {3, 0}), {23, 26, 29, 32, 35, 38, 41, 44}},
        {"one beyond", DynamicMoveTo::create(2, {60, 0}), {40, 60, 80}},
        {"shake", ShakeScreen::create(7, 2, 5), {0, 0, 5, 5, 0, 0, -5, 0}},
        {"linear", PropEasing::create(4, 0, 1, 100, 0), {20, 40, 60, 80, 100}},
        {"in and out", PropEasing::create(4, 0, 1, 100, 2), {20, 30, 60, 90, 100}},
        {"no frames", PropEasing::create(0, 0, 1, 100, 0), {20}},
        {"bouncing",
         MoveInRectAction::create(0, 5, {12, -9, 15, 50}),
         {25, 27, 22, 17, 12, 17, 22, 27}},
    };
    for (const auto& [name, action, path] : kCases) {
        EXPECT_THAT(pathOf(addSteered({20, 0}), action.get(), 8),
                    Pointwise(FloatNear(0.001f), path))
            << name;
    }
}

TEST_F(FrameActionsTest, ADelayInASequenceLastsItsFrames) {
    int calls = 0;
    scene->runAction(
        Sequence::create({FrameDelay::create(30), CallFunc::create([&] { ++calls; })}));
    // The call comes in frame 31, one after the delay's 30.
    frames(30);
    EXPECT_EQ(calls, 0);
    frames();
    EXPECT_EQ(calls, 1);
}

TEST_F(FrameActionsTest, ACurveMovesWithWhoeverElseMovesItsPoint) {
    Steered* node = addSteered({10, 10});
    // The list holds the end and then the two control points. Halfway, x is (10 + 3 * 10 + 3 * 90
    // + 90) / 8 = 50 and y is (10 + 3 * 90 + 3 * 90 + 10) / 8 = 70.
    node->runAction(BezierEasing::create(2, 0, 8, 0, {{90, 10}, {10, 90}, {90, 90}}));
    frames(2);
    EXPECT_EQ(node->getPosition(), Vec2(50, 70));
    // This shifts the point by 5, and the curve keeps the shift: it ends at 95 and not at 90.
    node->setPositionX(55);
    frames();
    EXPECT_EQ(node->getPosition(), Vec2(95, 10));
}

TEST_F(FrameActionsTest, AnEasingLeavesAPlainNodeAlone) {
    engine::LogCapture log;
    EXPECT_THAT(pathOf(add(Node::create(), {20, 0}), PropEasing::create(1, 0, 1, 100, 0)),
                ElementsAre(20, 20));
    EXPECT_GT(log.count("can only run with PropEasingDelegate"), 0);
}

TEST_F(FrameActionsTest, ABarReportsOnceWhenItIsThrough) {
    auto* bar = add(ProgressTimer::create(Sprite::create()), {});
    int calls = 0;
    bar->runAction(FBProgressFromTo::create(4, 100, 20, CallFunc::create([&] { ++calls; })));
    // The first frame shows 100, so after four frames three quarters of the way are done: 100 - 60
    // = 40.
    frames(4);
    EXPECT_EQ(bar->getPercentage(), 40);
    EXPECT_EQ(calls, 0);
    frames(5);
    EXPECT_EQ(bar->getPercentage(), 20);
    EXPECT_EQ(calls, 1);
}

TEST_F(FrameActionsTest, CirclingAndChasingArriveWhenTheTimeIsUp) {
    Node* aim = add(Node::create(), {130, 100});
    Node* hunter = add(Node::create(), {400, 300});
    aim->runAction(CircleBy::create(0.5f, {100, 100}, 10, 90));
    hunter->runAction(MoveToTarget::create(0.5f, aim));
    // The first frame counts no time, so 16 frames are 0.25 s, half the way. The circle of radius
    // 10 is then at 45 degrees, x = 100 + 7.07, and the hunter is midway between 400 and that
    // moving aim.
    frames(16);
    EXPECT_NEAR(aim->getPositionX(), 107.07, 0.01);
    EXPECT_NEAR(hunter->getPositionX(), 254, 2);
    frames(15);
    EXPECT_NEAR(aim->getPositionY(), 110, 0.01);
    EXPECT_NEAR(hunter->getPositionX(), 100, 0.01);
}

TEST_F(FrameActionsTest, AFollowerGoesWithWhatItFollows) {
    Node* followed = Node::create();
    add(Node::create(), {100, 200})->addChild(followed);
    // The mark is taken off the scene below, so the test needs its own reference to ask for the
    // parent afterwards.
    const RefPtr<Node> mark = add(Node::create(), {});
    mark->runAction(FollowThis::create(followed, {3, 4}));
    frames();
    EXPECT_EQ(mark->getPosition(), Vec2(103, 204));
    followed->removeFromParent();
    frames();
    EXPECT_FALSE(mark->getParent());
}

TEST_F(FrameActionsTest, ARollingSpriteGoesRoundBehindItsTwin) {
    const auto roll = [&](float speed) {
        Sprite* sprite = add(Sprite::createWithTexture(Texture::createEmpty(100, 10)), {50, 0});
        return pathOf(sprite, RollAction::create(speed), 4);
    };
    // The sprite is 100 wide and moves 40 a frame. From -30 it would go to -70, so it jumps ahead
    // by two widths, to 130.
    EXPECT_THAT(roll(40), ElementsAre(10, -30, 130, 90));
    EXPECT_THAT(roll(-40), ElementsAre(90, 130, -30, 10));
}

}  // namespace

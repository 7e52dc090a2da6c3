/*
 * Runs actions that write their life into a string and compares it with the expected course: < for
 * a start, a dot for a step and > for a stop. A frame of the live scene steps the director's
 * manager, while managers made by a test move only when it ticks them. Most cases change the list
 * of actions from within a step, where an action must still be stopped exactly once.
 */
#include "engine/action/Action.h"
#include "engine/action/ActionManager.h"
#include "tests/support/LiveScene.h"

using namespace engine;

namespace {

// Lasts some steps, the first one included, and tells what happens to it.
class Probe : public Action {
public:
    Probe(std::string& log, int steps, std::function<void()> atEnd = {})
        : log_(log), stepsLeft_(steps), atEnd_(std::move(atEnd)) {
        // Leaves ownership to the pool and the manager, so a test can pass a new probe straight to
        // runAction.
        autorelease();
    }
    void startWithTarget(Node* target) override {
        Action::startWithTarget(target);
        log_ += '<';
    }
    void step(float) override {
        log_ += '.';
        // The callback runs inside the last step, when isDone is already true but stop has not
        // come yet.
        if (--stepsLeft_ == 0 && atEnd_) atEnd_();
    }
    bool isDone() const override { return stepsLeft_ <= 0; }
    void stop() override {
        Action::stop();
        log_ += '>';
    }

private:
    std::string& log_;
    int stepsLeft_;
    std::function<void()> atEnd_;
};

class ActionManagerTest : public LiveScene {
protected:
    // What still runs writes into the log when it is stopped.
    ~ActionManagerTest() override { scene->stopAllActions(); }

    Probe* probe(int steps, std::function<void()> atEnd = {}) {
        return new Probe(log, steps, std::move(atEnd));
    }
    std::string log;
};

TEST_F(ActionManagerTest, StartsStepsAndStopsOnce) {
    scene->runAction(probe(2));
    EXPECT_EQ(log, "<");
    frames(4);
    // Two steps in four frames: the stop follows in the frame of the last step.
    EXPECT_EQ(log, "<..>");
    EXPECT_EQ(scene->getNumberOfRunningActions(), 0u);
    EXPECT_EQ(scene->runAction(nullptr), nullptr);
}

// A gun that waits, fires and starts again must keep its period.
TEST_F(ActionManagerTest, WhatAnActionStartsAtItsEndHasItsFirstStepInTheSamePass) {
    std::vector<unsigned> shots;
    const unsigned begin = Director::get().getTotalFrames();
    std::function<void()> load = [&] {
        scene->runAction(probe(11, [&] {  // waits 10 frames from its first step on
            shots.push_back(Director::get().getTotalFrames() - begin);
            load();
        }));
    };
    load();
    frames(35);
    // The first probe takes its steps in frames 1 to 11. The next one has its first step in frame
    // 11 too and so ends in 21; waiting for the next pass would give 22.
    EXPECT_EQ(shots, (std::vector<unsigned>{11, 21, 31}));
}

TEST_F(ActionManagerTest, AChainOfActionsWithoutLengthGoesOnceAFrame) {
    int rounds = 0;
    std::function<void()> again = [&] {
        ++rounds;
        scene->runAction(probe(1, again));
    };
    again();
    frames(5);
    // One round from the direct call and one from each of five frames. Here the follower must wait
    // for the next pass, or the chain would never let the frame end.
    EXPECT_EQ(rounds, 6);
}

TEST_F(ActionManagerTest, StopsByAnyTagAndAllOfThatTag) {
    for (int tag : {-1, -2, -2, 0}) scene->runAction(probe(9))->setTag(tag);
    scene->stopActionByTag(-2);
    EXPECT_EQ(log, "<<<<>>");
    EXPECT_EQ(scene->getActionByTag(-2), nullptr);
    // The tag -1 can be looked up like others.
    EXPECT_EQ(scene->getActionByTag(-1)->getTarget(), scene.get());
    scene->stopAction(scene->getActionByTag(0));
    scene->stopAllActions();
    EXPECT_EQ(log, "<<<<>>>>");
}

TEST_F(ActionManagerTest, AnActionMayEndItselfOrItsNodeInItsStep) {
    Node* child = Node::create();
    scene->addChild(child);
    child->runAction(probe(1, [=] { child->stopAllActions(); }));
    frames();
    EXPECT_EQ(log, "<.>");
    child->runAction(probe(1, [=] { child->removeFromParent(); }));
    child->runAction(probe(5));
    frames(3);
    // The second probe is stopped without a step, because the first has already removed the node.
    EXPECT_EQ(log, "<.><<.>>");
}

TEST_F(ActionManagerTest, AnActionThatMovesItsNodeToAnotherManagerEndsOnce) {
    ActionManager battle;
    scene->runAction(probe(1, [&] { scene->setActionManager(&battle); }));
    frames();
    battle.tick(1 / 60.0f);
    // Neither the old manager nor the new one may step or stop the probe again.
    EXPECT_EQ(log, "<.>");

    scene->runAction(probe(2));
    frames();
    // The frame drives the director's manager, so the new probe has started but not stepped.
    EXPECT_EQ(log, "<.><");
    battle.tick(1 / 60.0f);
    EXPECT_EQ(log, "<.><.");
    // The local manager is destroyed before the fixture, whose destructor still stops the scene's
    // actions, so the scene must let go of it here.
    scene->setActionManager(Director::get().getActionManager());
}

// Somebody else's clock may step a node's action, whatever becomes of the node.
TEST_F(ActionManagerTest, AManagerHoldsTheNodesOfOthersUntilTheirActionsEnd) {
    ActionManager other;
    auto node = RefPtr<Node>(Node::create());
    other.addAction(probe(2), node.get());
    // The test gives up its own reference, and the node was never in the scene; the manager has to
    // keep it for the steps to come.
    node = nullptr;
    frames();
    for (int i = 0; i < 3; ++i) other.tick(1 / 60.0f);
    EXPECT_EQ(log, "<..>");
}

}  // namespace

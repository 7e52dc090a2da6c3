/*
 * Checks when the updates, timers, actions and listeners of a node run, depending on whether it is
 * in the running tree, paused, cleaned up or moved to another clock. Busy starts one of each kind
 * in its constructor, and each writes one letter to the fixture's log. frame() sends the event,
 * runs one frame and returns the letters, so a string such as "eaut" tells both what ran and in
 * which order. Repeated letters mean that several nodes or actions of that kind ran.
 */
#include "engine/action/Action.h"
#include "engine/action/ActionManager.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Scheduler.h"
#include "tests/support/LiveScene.h"

using namespace engine;

namespace {

// An action that never ends and writes in every frame.
class Writing : public Action {
public:
    explicit Writing(std::string& log) : log_(log) { autorelease(); }
    void step(float) override { log_ += 'a'; }
    bool isDone() const override { return false; }

private:
    std::string& log_;
};

// Starts everything at once in its constructor: u update, t timer, a action, e event listener.
class Busy : public Node {
public:
    explicit Busy(std::string& log) : log_(log) {
        start();
        // The listener is tied to this node, which decides whether it hears events and how long it
        // lasts.
        getEventDispatcher()->addListener(
            CustomListener::create("event", [&log](CustomEvent*) { log += 'e'; }), this);
        autorelease();
    }
    void start() {
        scheduleUpdate();
        schedule("timer", [this](float) { log_ += 't'; });
        runAction(new Writing(log_));
    }
    void update(float) override { log_ += 'u'; }

    // Some kinds of node answer these in their own way.
    bool isRunning() const override { return false; }
    // Actions and updates are still expected to run, so the engine must not depend on the answers
    // of these two overrides.
    ActionManager* getActionManager() override { return nullptr; }

private:
    std::string& log_;
};

class NodeTimeTest : public LiveScene {
protected:
    std::string frame() {
        log.clear();
        // Sent before the frame, so 'e' comes first; in the frame, actions run before updates and
        // updates before timers.
        Director::get().getEventDispatcher()->sendCustomEvent("event");
        frames();
        return log;
    }
    std::string log;
    RefPtr<Busy> node = new Busy(log);
};

TEST_F(NodeTimeTest, NothingRunsOutsideTheTree) {
    EXPECT_EQ(frame(), "");
    scene->addChild(node.get());
    EXPECT_EQ(frame(), "eaut");

    // Without clean-up everything is kept and merely waits, so it goes on below without being
    // started again.
    node->removeFromParentAndCleanup(false);
    EXPECT_EQ(frame(), "");
    scene->addChild(node.get());
    EXPECT_EQ(frame(), "eaut");

    // With clean-up all ends but the listeners, which wait for the node to come back.
    node->removeFromParent();
    scene->addChild(node.get());
    EXPECT_EQ(frame(), "e");
    node = nullptr;
    // The test's reference is gone too, so the node dies in the next frame and its listener with
    // it.
    scene->removeAllChildren();
    frames();
    EXPECT_EQ(frame(), "");
}

TEST_F(NodeTimeTest, WaitingNodesKeepThePlaceOfTheirScheduleCall) {
    // Made before the marker but added to the scene after it. "um" shows that the order comes from
    // the scheduleUpdate() calls, not from entering.
    const auto late = RefPtr<Busy>(new Busy(log));
    struct Marker : Node {
        explicit Marker(std::string& log) : log(log) { scheduleUpdate(), autorelease(); }
        void update(float) override { log += 'm'; }
        std::string& log;
    };
    auto* marker = new Marker(log);
    scene->addChild(marker);
    node->unscheduleAllCallbacks();
    node->stopAllActions();
    late->stopAllActions();
    late->unschedule("timer");
    scene->addChild(late.get());
    // No event is sent here, so the listeners stay silent; the lines above leave late with nothing
    // but its update.
    frames();
    EXPECT_EQ(log, "um");
}

// A dying boss is paused first, and then starts what finishes its death.
TEST_F(NodeTimeTest, PausingHoldsForWhatTheNodeHasAtThatMoment) {
    auto* child = new Busy(log);
    node->addChild(child);
    scene->addChild(node.get());
    // Leaves the child its action and its listener, so its letters differ from the parent's.
    child->unscheduleAllCallbacks();
    // Reaches neither the child nor what the node starts later, such as the 'a' and 'l' below.
    node->pause();
    EXPECT_EQ(frame(), "ea");  // the child's
    node->runAction(new Writing(log));
    node->schedule("later", [this](float) { log += 'l'; });
    EXPECT_EQ(frame(), "eaal");

    // Leaving the tree and coming back does not resume it.
    node->removeFromParentAndCleanup(false);
    scene->addChild(node.get());
    EXPECT_EQ(frame(), "eaal");
    node->resume();
    // Two listeners, three actions (the node's two and the child's), then the node's update, its
    // old timer and the later one.
    EXPECT_EQ(frame(), "eeaaautl");
}

TEST_F(NodeTimeTest, HiddenNodesGoOn) {
    node->setVisible(false);
    scene->addChild(node.get());
    EXPECT_EQ(frame(), "eaut");
}

TEST_F(NodeTimeTest, WhatRunsMovesToTheNodesNewClock) {
    const auto scheduler = RefPtr<Scheduler>::adopt(new Scheduler);
    const auto actions = RefPtr<ActionManager>::adopt(new ActionManager);
    auto* child = new Busy(log);
    node->addChild(child);
    scene->addChild(node.get());
    child->unscheduleAllCallbacks();
    // These two are ticked by the test alone, so frames() no longer moves the node's updates,
    // timers and actions.
    node->setScheduler(scheduler.get());
    node->setActionManager(actions.get());
    // Both nodes hear the event, which does not depend on the clock, but the one 'a' is the
    // child's.
    EXPECT_EQ(frame(), "eea");  // the child does not follow

    node->runAction(new Writing(log));
    log.clear();
    actions->tick(1 / 60.0f);
    scheduler->tick(1 / 60.0f);
    // The action from the constructor has moved along, and the new one started on the new manager
    // directly.
    EXPECT_EQ(log, "aaut");
    node->removeFromParent();
    actions->tick(1 / 60.0f);
    scheduler->tick(1 / 60.0f);
    // The log was not cleared: an unchanged string shows that removal also ended what ran on the
    // node's own clocks.
    EXPECT_EQ(log, "aaut");
}

TEST_F(NodeTimeTest, ANodeOutlivesTheOwnerOfItsClock) {
    auto scheduler = RefPtr<Scheduler>::adopt(new Scheduler);
    node->setScheduler(scheduler.get());
    // Drops the test's reference. Unscheduling and destroying the node must still work afterwards;
    // the test passes if nothing crashes.
    scheduler = nullptr;
    node->unscheduleAllCallbacks();
    node = nullptr;
    frames();
}

TEST_F(NodeTimeTest, ANodeThatLosesItsLastHolderInItsUpdateFinishesIt) {
    struct Loner : Node {
        Loner(RefPtr<Node>& holder, std::string& log) : holder(holder), log(log) {
            scheduleUpdate();
        }
        void update(float) override {
            // Gives up the last reference to this node, yet the next line still uses a member.
            // Whoever calls update must keep the node alive until it returns.
            holder = nullptr;
            log += 'u';
        }
        RefPtr<Node>& holder;
        std::string& log;
    };
    RefPtr<Node> holder;
    // The holder is declared first because the node keeps a reference to it, and adopt takes over
    // the one count from new, so nobody else holds the node.
    holder = RefPtr<Node>::adopt(new Loner(holder, log));
    holder->onEnter();  // by hand, so that no parent holds it
    frames(2);
    // One letter from two frames: the first call was finished and the second frame found no node.
    EXPECT_EQ(log, "u");
}

}  // namespace

/*
 * Runs callbacks and actions of nodes registered with the battle clock, frame by frame, to pin
 * down how pausing, resuming and clearing that clock affect nodes added before and after.
 */
#include "engine/action/Moves.h"
#include "game/layer/GameManager.h"
#include "tests/support/LiveScene.h"

using zok::battleClock;

namespace {

class GameManagerTest : public LiveScene {
protected:
    GameManagerTest() { battleClock().init(); }

    // It moves one point in each frame of the battle.
    Node* addRunner() {
        Node* node = Node::create();
        battleClock().registerNodeUseCustomSchedulerAndActionManager(node);
        scene->addChild(node);
        node->schedule("run", [node](float) { node->setPositionX(node->getPositionX() + 1); });
        return node;
    }
};

TEST_F(GameManagerTest, PausesDoNotNestAndTheSecondsGoOn) {
    Node* early = addRunner();
    battleClock().resumeAllGameAction();
    frames(10);
    EXPECT_EQ(early->getPositionX(), 10);

    // Two pauses need just the one resume below. The seconds include paused frames: 10 + 115 = 125
    // frames at 60 a second make 2, which the 115 alone would not reach.
    battleClock().pauseAllGameAction();
    battleClock().pauseAllGameAction();
    Node* late = addRunner();
    late->runAction(MoveBy::create(0.05f, Vec2(0, 30)));
    frames(115);
    EXPECT_EQ(early->getPositionX(), 10);
    EXPECT_EQ(late->getPosition(), Vec2());
    EXPECT_EQ(battleClock().battleSeconds, 2);

    battleClock().resumeAllGameAction();
    frames(7);
    EXPECT_EQ(early->getPositionX(), 17);
    EXPECT_EQ(late->getPosition(), Vec2(7, 30));
}

TEST_F(GameManagerTest, AfterAClearanceOnlyNewThingsRun) {
    Node* node = addRunner();
    // The clearance drops the runner's callback, so x stays 0, while the action started afterwards
    // runs.
    battleClock().clearWhenQuitGameScene();
    node->runAction(MoveBy::create(0.05f, Vec2(0, 30)));
    frames(7);
    EXPECT_EQ(node->getPosition(), Vec2(0, 30));
}

}  // namespace

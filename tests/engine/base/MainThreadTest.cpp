/*
 * Posts tasks from update callbacks, from other threads and round the close of the queue, and
 * tells from a log or a count when they ran.
 */
#include <thread>

#include "engine/base/MainThread.h"
#include "engine/scene/Scheduler.h"
#include "tests/support/LiveScene.h"

using namespace engine;

namespace {

class MainThreadTest : public LiveScene {
protected:
    std::string log;
};

TEST_F(MainThreadTest, TasksRunInOrderBeforeTheNextUpdates) {
    const auto post = [this](float) {
        log += 'u';
        postToMainThread([this] {
            log += 'a';
            postToMainThread([this] { log += 'c'; });
        });
        postToMainThread([this] { log += 'b'; });
    };
    scene->schedule("timer", post, 0, 2);
    frames();
    EXPECT_EQ(log, "u");
    frames();
    EXPECT_EQ(log, "uabu");
    frames(2);
    // The timer fires twice. Its first a posts c during the second frame, so c waits for the third
    // and comes before the second a and b, whose own c takes the fourth.
    EXPECT_EQ(log, "uabucabc");
}

TEST_F(MainThreadTest, TasksRunWhileAllTargetsArePaused) {
    Director::get().getScheduler()->pauseAllTargets();
    postToMainThread([this] { log += 'a'; });
    frames();
    EXPECT_EQ(log, "a");
}

TEST_F(MainThreadTest, OtherThreadsLoseNothing) {
    int count = 0;
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i) {
        threads.emplace_back([&] {
            for (int task = 0; task < 1000; ++task) postToMainThread([&] { ++count; });
        });
    }
    // These frames may run while the threads still post. Only the frame after the join is sure to
    // see every task.
    frames(3);
    for (std::thread& thread : threads) thread.join();
    frames();
    EXPECT_EQ(count, 4000);
}

// In a process of its own, because a closed queue stays closed.
TEST_F(MainThreadTest, NothingRunsAfterTheClose) {
    const auto closeAndCount = [this] {
        const auto held = std::make_shared<int>();
        postToMainThread([this, held] { log += 'a'; });
        closeMainThreadQueue();
        postToMainThread([this, held] { log += 'b'; });
        frames(2);
        // One owner left means that both tasks, the waiting one and the late one, were destroyed.
        exit(log.empty() && held.use_count() == 1 ? 0 : 1);
    };
    EXPECT_EXIT(closeAndCount(), testing::ExitedWithCode(0), "");
}

}  // namespace

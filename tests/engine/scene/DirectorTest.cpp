/*
 * Checks which life-cycle calls the director sends to scenes, and in which order, when they are
 * replaced directly, through a transition or at shutdown. Recorders append a sign and their letter
 * to one shared log: + for entering, ! for having arrived, ? for being about to leave, - for
 * leaving, x for clean-up and ~ for destruction. A request to replace the scene takes effect while
 * frames() runs, so a test asks, runs frames and compares what take() returns, which also empties
 * the log.
 */
#include "engine/base/MainThread.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Transition.h"
#include "tests/support/LiveScene.h"

using namespace engine;

namespace {

// Writes its letter and what happens to it.
class Recorder : public Scene {
public:
    Recorder(std::string& log, char letter) : log_(log), letter_(letter) {
        scheduleUpdate();
        // Gives the reference from new to the pool, so a test that wants to keep the scene holds
        // it in a RefPtr.
        autorelease();
    }
    ~Recorder() override { write('~'); }

    void onEnter() override {
        write('+');
        Scene::onEnter();
    }
    void onEnterTransitionDidFinish() override {
        write('!');
        Scene::onEnterTransitionDidFinish();
        // Runs after the base call, when the scene has fully arrived, so the hook may already ask
        // for the next scene.
        if (arrived) arrived();
    }
    void onExitTransitionDidStart() override {
        write('?');
        Scene::onExitTransitionDidStart();
    }
    void onExit() override {
        write('-');
        Scene::onExit();
    }
    void cleanup() override {
        write('x');
        Scene::cleanup();
    }
    void update(float) override { ++updates; }

    int updates = 0;
    std::function<void()> arrived;

private:
    void write(char what) {
        log_ += what;
        log_ += letter_;
        log_ += ' ';
    }
    std::string& log_;
    char letter_;
};

class DirectorTest : public LiveScene {
protected:
    Recorder* recorder(char letter) { return new Recorder(log, letter); }
    std::string take() { return std::exchange(log, {}); }
    // Runs a scene `a` and asks for a fade of half a second to `b`.
    void startFade() {
        director.replaceScene(a.get());
        frames();
        director.replaceScene(Transition::create(17, 0.5f, b.get()));
        // Drops "+a !a ", so the log begins with the transition.
        log.clear();
    }

    Director& director = Director::get();
    std::string log;
    // Declared after the log and so destroyed before it: a scene that goes with its RefPtr here
    // can still write its '~'.
    RefPtr<Recorder> a = recorder('a'), b = recorder('b');
};

TEST_F(DirectorTest, AFrameRunsTheQueueThenUpdatesThenTheSceneChange) {
    postToMainThread([this] { log += "task "; });
    scene->schedule("timer", [this](float) { log += "timer "; });
    director.replaceScene(b.get());
    // A null request is ignored and does not cancel the one for b.
    director.replaceScene(nullptr);
    frames();
    EXPECT_EQ(take(), "task timer +b !b ");
}

TEST_F(DirectorTest, ABareReplacementLeavesBeforeItEnters) {
    director.replaceScene(b.get());
    director.replaceScene(a.get());  // the last request counts
    // Until the next frame the old scene is still the running one.
    EXPECT_EQ(director.getRunningScene(), scene.get());
    frames();
    EXPECT_EQ(take(), "+a !a ");

    director.replaceScene(b.get());
    // The director holds the running scene itself, so ~a comes last, after b has arrived.
    a = nullptr;
    frames();
    EXPECT_EQ(take(), "?a -a xa +b !b ~a ");
    EXPECT_EQ(director.getRunningScene(), b.get());
}

TEST_F(DirectorTest, DuringATransitionBothScenesAct) {
    startFade();
    frames();
    EXPECT_EQ(take(), "?a +b ");
    EXPECT_TRUE(director.isInTransition());
    EXPECT_EQ(director.getRunningScene(), b.get());

    frames(29);
    EXPECT_EQ(take(), "");
    // The frame that starts the fade updates a before b enters, hence 30 against 29. Half a second
    // is 30 frames, so the next one ends the fade.
    EXPECT_EQ(a->updates, 30);
    EXPECT_EQ(b->updates, 29);
    frames();
    EXPECT_EQ(take(), "-a xa !b ");
    EXPECT_FALSE(director.isInTransition());
}

TEST_F(DirectorTest, AReplacementEndsARunningTransitionAtOnce) {
    const auto c = RefPtr<Recorder>(recorder('c'));
    startFade();
    frames(17);
    take();
    // About half of the first fade is still to come. It is closed first, with -a xa !b, so that b
    // has arrived before it is told to leave.
    director.replaceScene(Transition::create(17, 0.5f, c.get()));
    frames();
    EXPECT_EQ(take(), "-a xa !b ?b +c ");
    frames(30);
    EXPECT_EQ(take(), "-b xb !c ");
}

TEST_F(DirectorTest, ASceneMayLeaveAsSoonAsItHasArrived) {
    b->arrived = [this] { director.replaceScene(scene.get()); };
    startFade();
    // One frame to start the fade, 30 for its half second and one more for the request made on
    // arrival.
    frames(32);
    EXPECT_EQ(take(), "?a +b -a xa !b ?b -b xb ");
    EXPECT_EQ(director.getRunningScene(), scene.get());
}

TEST_F(DirectorTest, ShuttingDownEndsBothScenesOfATransition) {
    startFade();
    frames(3);
    take();
    // Without these references the director's are what keeps the scenes alive, so both '~' show
    // that it lets go.
    a = b = nullptr;
    director.shutDown();
    EXPECT_EQ(take(), "-a xa !b ?b -b xb ~a ~b ");
    EXPECT_EQ(director.getRunningScene(), nullptr);
}

TEST_F(DirectorTest, OnlyNumbersFrom0To40AreTransitions) {
    for (int number : {-1, 41}) EXPECT_EQ(Transition::create(number, 1, a.get()), nullptr);
    EXPECT_EQ(Transition::create(17, 1, nullptr), nullptr);
    // The highest number works with the same scene, so the nulls above come from the numbers
    // alone.
    EXPECT_NE(Transition::create(40, 1, a.get()), nullptr);
}

// The game's managers live as long as the process, and nodes with them.
TEST_F(DirectorTest, NodesMayGoWhileTheProcessEnds) {
    const auto leave = [this] {
        static RefPtr<Recorder> last;
        last = b;
        last->getEventDispatcher()->addListener(KeyListener::create(), last.get());
        exit(0);
    };
    // The lambda runs in a child process, whose exit destroys static objects but not the fixture.
    // A crash on the way out would give another exit code than 0.
    EXPECT_EXIT(leave(), testing::ExitedWithCode(0), "");
}

TEST_F(DirectorTest, NothingRunsWhileItIsStopped) {
    postToMainThread([this] { log += "task "; });
    director.stopAnimation();
    // The queued task is kept, not dropped, and runs in the first frame after the restart.
    frames(3);
    EXPECT_EQ(take(), "");
    director.startAnimation();
    frames();
    EXPECT_EQ(take(), "task ");
}

}  // namespace

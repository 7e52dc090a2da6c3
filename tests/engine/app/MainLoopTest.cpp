/*
 * Plays the main loop against a small application that logs what reaches it: launch, touches,
 * keys, background and its end. Tests write a script file, run a MainLoop on it and compare the
 * captured log lines; others call start, runFrame and the background calls themselves, or push SDL
 * events. The Application has to be installed before a MainLoop starts, and the Director is shut
 * down before it is removed. Tests that end the process run in a child, whose results come back as
 * exit code, output or files.
 */
#include <SDL.h>
#include <gmock/gmock.h>
#include <sqlite3.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/app/Application.h"
#include "engine/app/MainLoop.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/draw/Image.h"
#include "engine/draw/Texture.h"
#include "engine/draw/View.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/service/Files.h"
#include "engine/service/KeyValueStore.h"
#include "tests/support/TempFolder.h"

using namespace engine;
using testing::ElementsAre;

namespace {

constexpr const char* kTag = "sample";

template <class... Arguments>
void say(const char* format, Arguments... arguments) {
    deviceLog(LogPriority::Debug, kTag, format, arguments...);
}

class SampleScene : public Scene {
public:
    ~SampleScene() override {
        say("the scene goes");
        // This can be kept only while the store is still open, so finding the value later shows
        // that the scene went first.
        KeyValueStore::get().setInt("set by the scene's end", 1);
    }
};

// Says what happens to it.
class Sample : public Application {
public:
    ~Sample() override { say("the application goes"); }
    std::string getName() const override { return "Sample"; }
    std::string getTitle() const override { return "A sample"; }

    bool launch() override {
        Director& director = Director::get();
        // Read before the design resolution is set, so the size logged is that of the frame.
        const Size size = director.getVisibleSize();
        say("launch with %g x %g", size.width, size.height);
        director.getView()->setDesignResolution({480, 854}, ResolutionPolicy::FixedWidth);
        director.runScene(create<SampleScene>());

        TouchListener* touches = TouchListener::create();
        // The comma gives true, which claims the touch; otherwise no move, end or cancel would
        // follow.
        touches->onTouchBegan = [](Touch* touch, Event*) { return sayPlace("down", *touch), true; };
        touches->onTouchMoved = [](Touch* touch, Event*) { sayPlace("move", *touch); };
        touches->onTouchEnded = [](Touch* touch, Event*) { sayPlace("up", *touch); };
        touches->onTouchCancelled = [](Touch* touch, Event*) { sayPlace("cancel", *touch); };
        director.getEventDispatcher()->addListener(touches, 1);
        KeyListener* keys = KeyListener::create();
        keys->onKeyReleased = [](int key, Event*) {
            say("key %d", key);
            if (key == key::kDigit0 + 9) Director::get().end();
        };
        director.getEventDispatcher()->addListener(keys, 1);
        return true;
    }

    void enterBackground() override {
        say("background");
        Application::enterBackground();
    }
    void enterForeground() override {
        say("foreground");
        Application::enterForeground();
    }

private:
    static void sayPlace(const char* what, const Touch& touch) {
        say("%s %d at %g, %g", what, touch.getID(), touch.getLocation().x, touch.getLocation().y);
    }
};

class MainLoopTest : public testing::Test {
protected:
    MainLoopTest() {
        Application::install(std::make_unique<Sample>());
        options.script = folder.file("script.txt");
    }
    ~MainLoopTest() override {
        Director::get().shutDown();
        Application::install(nullptr);
    }

    void write(const std::string& steps) { std::ofstream(options.script) << steps; }

    bool play(const std::string& steps) {
        write(steps);
        MainLoop loop(options);
        return loop.start() && loop.run();
    }

    std::vector<std::string> said() const {
        std::vector<std::string> texts;
        for (const LogCapture::Line& line : capture.lines()) {
            if (line.tag == kTag) texts.push_back(line.text);
        }
        return texts;
    }

    TempFolder folder;
    LogCapture capture;
    LaunchOptions options;
};

TEST_F(MainLoopTest, AScriptTouchesAndPressesInDesignUnitsOfItsFrame) {
    // The first size already holds at launch. A width of 1080 shown as 480 makes the height 2340 *
    // 480 / 1080 = 1040, and a script counts y from the top: 260 becomes 1040 - 260 = 780. The
    // drag goes from x 10 to 30 in two moves of 10. After the second size the same tap still lands
    // at 780, so the units remain those set at launch.
    EXPECT_TRUE(
        play("size 1080 2340  # a tall phone\n"
             "\n"
             "tap 240 260\n"
             "drag 10 40 30 40 2\n"
             "key back\n"
             "key 1\n"
             "size 480 854\n"
             "tap 240 260\n"));
    EXPECT_THAT(said(), ElementsAre("launch with 1080 x 2340", "down 0 at 240, 780",
                                    "up 0 at 240, 780", "down 0 at 10, 1000", "move 0 at 20, 1000",
                                    "move 0 at 30, 1000", "up 0 at 30, 1000", "key 6", "key 77",
                                    "down 0 at 240, 780", "up 0 at 240, 780"));
}

TEST_F(MainLoopTest, AScriptThatCannotGoOnSaysWhere) {
    // The number in front is the line of the script. The capture keeps the lines of all rounds, so
    // a fault must differ from the others to be counted once.
    const struct {
        const char* steps;
        const char* fault;
    } examples[] = {
        {"wait 1\njump 3", ":2: expected a known step"},
        {"tap 10", ":1: expected tap X Y"},
        {"wait soon", ":1: wait: soon is no number"},
        {"key enter", ":1: key: there is no key \"enter\""},
        {"shot nowhere", ":1: shot: no folder"},
    };
    for (const auto& example : examples) {
        EXPECT_FALSE(play(example.steps)) << example.steps;
        EXPECT_EQ(capture.count(example.fault), 1) << example.steps;
    }
    options.script = folder.file("missing.txt");
    EXPECT_FALSE(MainLoop(options).start());
}

TEST_F(MainLoopTest, APictureShowsTheLastFrameInTheFrameOfThatMoment) {
    options.shotFolder = folder.file("shots");
    EXPECT_TRUE(play("wait 1\nshot small\nsize 720 1280\nshot large\n"));
    const Image small = Image::load(folder.file("shots/small.png"));
    const Image large = Image::load(folder.file("shots/large.png"));
    EXPECT_EQ(Size(small.width, small.height), Size(480, 854));
    EXPECT_EQ(Size(large.width, large.height), Size(720, 1280));
}

TEST_F(MainLoopTest, TheDesktopShowsTheTitleAndNotTheProcess) {
    write("");
    MainLoop loop(options);
    ASSERT_TRUE(loop.start());
    EXPECT_STREQ(SDL_GetWindowTitle(SDL_GL_GetCurrentWindow()), "A sample");
    // SDL reads these two variables for the window class on X11 and Wayland, from which a desktop
    // can take the name it shows.
    EXPECT_STREQ(SDL_getenv("SDL_VIDEO_X11_WMCLASS"), "A sample");
    EXPECT_STREQ(SDL_getenv("SDL_VIDEO_WAYLAND_WMCLASS"), "A sample");
    EXPECT_EQ(Director::get().getView()->getName(), "Sample");
}

TEST_F(MainLoopTest, InTheBackgroundNoFrameRunsAndNoPostIsLost) {
    write("wait 1");
    MainLoop loop(options);
    ASSERT_TRUE(loop.start());
    loop.runFrame(0);

    loop.enterBackground();
    loop.enterBackground();
    bool reported = false;
    // This has to wait in the queue over the frame in the background and run in the first one
    // after it.
    postToMainThread([&] { reported = true; });
    loop.runFrame(0);
    EXPECT_FALSE(reported);

    loop.enterForeground();
    loop.runFrame(0);
    EXPECT_TRUE(reported);
    EXPECT_THAT(said(), ElementsAre("launch with 480 x 854", "background", "foreground"));
}

TEST_F(MainLoopTest, WhatCouldNotBeStoredIsTriedAgainSoon) {
    options.writableFolder = folder.file("");
    write("wait 1");
    MainLoop loop(options);
    ASSERT_TRUE(loop.start());
    KeyValueStore& store = KeyValueStore::get();
    const std::string path = folder.file("progress.db");
    {
        sqlite3* other = nullptr;
        sqlite3_open(path.c_str(), &other);
        // The other connection takes the write lock, so flush cannot store the coins; closing it
        // ends the transaction and frees the lock.
        sqlite3_exec(other, "BEGIN IMMEDIATE", nullptr, nullptr, nullptr);
        store.setInt("coins", 7);
        store.flush();
        sqlite3_close(other);
    }
    EXPECT_EQ(KeyValueStore(path).getInt("coins", 0), 0);
    for (int frame = 0; frame < 600; ++frame) loop.runFrame(0);
    EXPECT_EQ(KeyValueStore(path).getInt("coins", 0), 7);
}

// --- the window's events

SDL_Event mouse(Uint32 type, int x, int y, Uint32 device = 0) {
    SDL_Event event{};
    event.type = type;
    // SDL_Event is a union: motion and button lay out x and y differently, so the member has to
    // fit the type.
    if (type == SDL_MOUSEMOTION) {
        event.motion.which = device;
        event.motion.x = x;
        event.motion.y = y;
    } else {
        event.button.which = device;
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x;
        event.button.y = y;
    }
    return event;
}

SDL_Event finger(Uint32 type, SDL_FingerID id, float x) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = id;
    // A share of the window's width from 0 to 1: 0.25 of 480 gives 120. y stays 0, the top edge,
    // which is 854 in design units.
    event.tfinger.x = x;
    return event;
}

SDL_Event key(SDL_Keycode code) {
    SDL_Event event{};
    event.type = SDL_KEYUP;
    event.key.keysym.sym = code;
    return event;
}

SDL_Event window(SDL_WindowEventID change) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = Uint8(change);
    return event;
}

TEST_F(MainLoopTest, TheWindowsEventsReachTheGame) {
    write("wait 1");
    MainLoop loop(options);
    ASSERT_TRUE(loop.start());
    loop.runFrame(0);
    // SDL's finger ids become small numbers that are used again: 7003 gets the 0 that 7001 gave
    // back. Mouse events that SDL makes from touches are skipped, or a finger would count twice.
    // Losing the focus cancels touches, and their later moves and ends say nothing. The key 1,
    // which a script can press, does nothing here.
    const struct {
        SDL_Event event;
        const char* seen;
    } examples[] = {
        {mouse(SDL_MOUSEMOTION, 9, 9), ""},
        {mouse(SDL_MOUSEBUTTONDOWN, 10, 54), "down 0 at 10, 800"},
        {mouse(SDL_MOUSEMOTION, 30, 54), "move 0 at 30, 800"},
        {mouse(SDL_MOUSEBUTTONUP, 30, 54), "up 0 at 30, 800"},
        {mouse(SDL_MOUSEBUTTONDOWN, 10, 54, SDL_TOUCH_MOUSEID), ""},
        {finger(SDL_FINGERDOWN, 7001, 0.25f), "down 0 at 120, 854"},
        {finger(SDL_FINGERDOWN, 7002, 0.5f), "down 1 at 240, 854"},
        {finger(SDL_FINGERUP, 7001, 0.25f), "up 0 at 120, 854"},
        {finger(SDL_FINGERMOTION, 7002, 0.75f), "move 1 at 360, 854"},
        {finger(SDL_FINGERDOWN, 7003, 0.25f), "down 0 at 120, 854"},
        {window(SDL_WINDOWEVENT_FOCUS_LOST), "cancel 1 at 360, 854"},
        {finger(SDL_FINGERMOTION, 7003, 0.3f), ""},
        {finger(SDL_FINGERDOWN, 7004, 0.5f), "down 0 at 240, 854"},
        {finger(SDL_FINGERUP, 7002, 0.5f), ""},
        {window(SDL_WINDOWEVENT_FOCUS_GAINED), ""},
        {finger(SDL_FINGERUP, 7004, 0.5f), "up 0 at 240, 854"},
        {key(SDLK_ESCAPE), "key 6"},
        {key(SDLK_1), ""},
        {window(SDL_WINDOWEVENT_MINIMIZED), "background"},
        {window(SDL_WINDOWEVENT_RESTORED), "foreground"},
        {window(SDL_WINDOWEVENT_MINIMIZED), "background"},
        {window(SDL_WINDOWEVENT_MAXIMIZED), "foreground"},
    };
    for (size_t i = 0; i < std::size(examples); ++i) {
        // An event may log several lines or none; the last new one is compared, and an empty text
        // means that nothing was said.
        const size_t before = said().size();
        SDL_Event event = examples[i].event;
        SDL_PushEvent(&event);
        // Events are still taken in the background, or the one that restores the window would go
        // unnoticed.
        loop.runFrame(0);
        const std::vector<std::string> all = said();
        EXPECT_EQ(all.size() > before ? all.back() : "", examples[i].seen) << "example " << i;
    }
    EXPECT_TRUE(Director::get().getView()->hasFocus()) << "again";
}

TEST(FramePaceTest, KeepsTheIntervalAndLeavesOutLongLoadsAndStandingStill) {
    using std::this_thread::sleep_for;
    using namespace std::chrono_literals;
    constexpr float kOrdinary = 1 / 60.0f;
    FramePace pace;
    // There is no frame before the first, so it counts as an ordinary one. The 0.05 asked for here
    // shows in the next result, though that call asks for only 0.001.
    EXPECT_EQ(pace.waitForFrame(0.05), kOrdinary);
    EXPECT_GE(pace.waitForFrame(0.001), 0.049f);
    sleep_for(210ms);
    // A gap of 210 ms is left out and gives 1/60 instead. The 50 ms below would count, as the 0.05
    // did, had restart not dropped them.
    EXPECT_EQ(pace.waitForFrame(0.001), kOrdinary);
    sleep_for(50ms);
    pace.restart();
    EXPECT_EQ(pace.waitForFrame(0.001), kOrdinary);
}

// What these do holds for the rest of the process, so they have one of their own.
using MainLoopDeathTest = MainLoopTest;

TEST_F(MainLoopDeathTest, AScriptFailsWhenTheGameEndsBeforeIt) {
    EXPECT_EXIT(std::exit(play("key 9\nwait 1")), testing::ExitedWithCode(0),
                ":2: wait: the game has ended");
}

TEST_F(MainLoopDeathTest, TheHostEndsTheLoopFromItsThreadEvenInTheBackground) {
    options.script.clear();
    options.writableFolder = folder.file("saved");
    const auto playUntilAsked = [&] {
        MainLoop loop(options);
        if (!loop.start()) std::exit(1);
        loop.enterBackground();
        // Joined before run begins, so the request has to be remembered until the loop looks for
        // it.
        std::thread(MainLoop::askToEnd).join();
        std::exit(loop.run() ? 0 : 1);
    };
    EXPECT_EXIT(playUntilAsked(), testing::ExitedWithCode(0), "");
}

// As a manager of the game that lives until the process has gone.
void keepTexture() {
    // Static, so it is released only during std::exit, after finish has taken the rest down.
    static RefPtr<Texture> kept;
    const uint8_t white[4] = {255, 255, 255, 255};
    kept = Texture::create(white, 1, 1, true);
}

TEST_F(MainLoopDeathTest, TheEndTakesThingsDownWhileWhatTheyNeedIsThere) {
    write("wait 1");
    options.writableFolder = folder.file("saved");
    const auto playToTheEnd = [&] {
        MainLoop loop(options);
        if (!loop.start() || !loop.run()) std::exit(1);
        keepTexture();
        // The loop has stopped running, so finish itself has to carry this out, before the
        // background call and the end of the scene.
        postToMainThread([] { say("a purchase is paid"); });
        loop.finish();
        postToMainThread([] { say("too late"); });
        std::exit(0);
    };
    EXPECT_EXIT(playToTheEnd(), testing::ExitedWithCode(0),
                "a purchase is paid.*background.*the scene goes.*the application goes");
    // The child left its store behind as a file. Reading the value that the scene's destructor set
    // shows that the store outlived the scene.
    Files::get().setWritablePath(options.writableFolder);
    EXPECT_EQ(KeyValueStore::get().getInt("set by the scene's end", 0), 1);
}

TEST_F(MainLoopDeathTest, InTheBackgroundAndAtTheEndTheProgressLiesInItsMainFileAlone) {
    write("wait 1");
    options.writableFolder = folder.file("saved");
    const auto play = [&] {
        MainLoop loop(options);
        if (!loop.start() || !loop.run()) std::exit(1);
        // Copies the main file without any journal or log that SQLite keeps beside it, so whatever
        // still lies there would be missing from the copy.
        const auto keepMainFileAs = [&](const char* name) {
            std::filesystem::copy(folder.file("saved/progress.db"), folder.file(name));
        };
        KeyValueStore::get().setInt("level", 13);
        loop.enterBackground();
        // No frame comes between, so enterBackground must have written everything before it
        // returned.
        keepMainFileAs("background.db");
        loop.finish();
        keepMainFileAs("end.db");
        std::exit(0);
    };
    EXPECT_EXIT(play(), testing::ExitedWithCode(0), "");
    EXPECT_EQ(KeyValueStore(folder.file("background.db")).getInt("level", 0), 13);
    EXPECT_EQ(KeyValueStore(folder.file("end.db")).getInt("set by the scene's end", 0), 1);
}

}  // namespace

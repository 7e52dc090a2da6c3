#pragma once

#include <memory>

#include "engine/app/FramePace.h"
#include "engine/app/LaunchOptions.h"
#include "engine/app/WindowEvents.h"

namespace engine {

class Script;
class Window;

// The desktop as a platform: runs the installed application in a window, and does around its frames
// what any platform has to. A program, or a launcher inside a virtual machine, calls `start`, `run`
// and `finish`, in this order and on the main thread.
class MainLoop {
public:
    // Chooses the folders for assets and for what is saved.
    explicit MainLoop(LaunchOptions options);
    ~MainLoop();
    MainLoop(const MainLoop&) = delete;
    MainLoop& operator=(const MainLoop&) = delete;

    // Makes window and view and launches the application. False when one of them fails.
    bool start();
    // Returns when the director ends, which closing the window asks for too, or after the last
    // step of the script. False when the script failed.
    bool run();
    // The orderly end. Hold back the host's further reports before; stop its threads afterwards.
    void finish();

    // From any thread, also while no frame runs.
    static void askToEnd();

    // --- for the window's events and for scripts

    void runFrame(float dt);
    void enterBackground();
    void enterForeground();
    void loseFocus();
    void regainFocus();
    void fitViewToWindow();

    const LaunchOptions& getOptions() const { return options_; }
    // Whether the folder of the options was made for this run alone.
    bool hasFreshFolder() const { return !freshFolder_.empty(); }
    Window& getWindow() { return *window_; }

private:
    bool prepareScript();

    LaunchOptions options_;
    std::unique_ptr<Window> window_;
    WindowEvents events_;
    FramePace pace_;
    std::unique_ptr<Script> script_;
    std::string freshFolder_;  // of a script that saves nothing; goes with the loop
    bool inBackground_ = false;
};

}  // namespace engine

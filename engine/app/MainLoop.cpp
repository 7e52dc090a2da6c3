#include "engine/app/MainLoop.h"

#include <SDL.h>

#include <clocale>
#include <cstdlib>
#include <filesystem>

#include "engine/app/Application.h"
#include "engine/app/Script.h"
#include "engine/app/Window.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/Random.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/service/Device.h"
#include "engine/service/Files.h"
#include "engine/service/HttpClient.h"
#include "engine/service/KeyValueStore.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// Five seconds.
constexpr unsigned kFramesPerFlush = 300;

}  // namespace

MainLoop::MainLoop(LaunchOptions options)
    : options_(std::move(options)), events_(*this, options_.digitKeys) {
    if (!options_.script.empty() && options_.writableFolder.empty()) {
        std::string folder = (fs::temp_directory_path() / "quorva-XXXXXX").string();
        if (!mkdtemp(folder.data())) log("cannot make %s", folder.c_str());
        options_.writableFolder = freshFolder_ = folder;
    }
    if (!options_.assetFolder.empty()) Files::get().setAssetFolder(options_.assetFolder);
    if (!options_.writableFolder.empty()) Files::get().setWritablePath(options_.writableFolder);
}

MainLoop::~MainLoop() {
    std::error_code ignored;
    if (!freshFolder_.empty()) fs::remove_all(freshFolder_, ignored);
}

bool MainLoop::start() {
    // The host may have chosen the player's locale; a decimal comma would spoil every number that
    // is read from a file or sent to a server.
    std::setlocale(LC_NUMERIC, "C");
    if (!options_.script.empty() && !prepareScript()) return false;

    Application& application = *Application::get();
    window_ = std::make_unique<Window>(application.getTitle(), options_.frameSize,
                                       application.getContextAttributes());
    if (!window_->isOpen()) return false;
    if (!options_.hasFrameSize) window_->growWithDisplay();
    // Never destroyed: the game's managers ask for it until the process has gone.
    Director::get().setView(new View(application.getName(), window_->getSize()));
    return application.launch();
}

bool MainLoop::prepareScript() {
    script_ = std::make_unique<Script>();
    if (!script_->load(options_.script)) return false;
    options_.frameSize = script_->getFrameSize(options_.frameSize);
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    Clock::set(Script::kFirstMoment + options_.scriptDelay);
    HttpClient::get().waitForAnswers();
    // A script may tap thousands of links, and somebody else is working on this screen.
    setAddressOpener([](const std::string& address) { log("opens %s", address.c_str()); });
    seedRandom(1);
    std::srand(1);

    if (!options_.shotFolder.empty()) {
        std::error_code reported;  // by the first picture that cannot be written
        fs::create_directories(options_.shotFolder, reported);
    }
    return true;
}

bool MainLoop::run() {
    if (script_) return script_->play(*this);

    Director& director = Director::get();
    while (!director.isEnding()) {
        if (director.isAnimationStopped()) {
            events_.waitForNext();
            events_.dispatch();
            pace_.restart();
        } else {
            runFrame(pace_.waitForFrame(director.getAnimationInterval()));
        }
    }
    return true;
}

void MainLoop::runFrame(float dt) {
    events_.dispatch();
    Director::get().step(dt);
    // Whatever could not be stored when it changed, as on a full disk, must not wait for the next
    // change.
    if (Director::get().getTotalFrames() % kFramesPerFlush == 0) KeyValueStore::get().flush();
    // A script looks at the picture before it would be shown.
    if (!script_) window_->swap();
}

void MainLoop::finish() {
    if (!window_ || !window_->isOpen()) return;

    // Reports of the host that are still waiting may be paid purchases.
    runMainThreadQueue();
    enterBackground();
    // Everything that goes here may still draw, play, save and call the host.
    Director::get().shutDown();
    closeMainThreadQueue();
    HttpClient::get().shutDown();
    KeyValueStore::get().settle();
    Application::install(nullptr);
    window_.reset();
}

void MainLoop::askToEnd() {
    SDL_Event event{};
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);
}

void MainLoop::enterBackground() {
    if (inBackground_) return;
    inBackground_ = true;
    Application::get()->enterBackground();
    // A phone may end the process from here on.
    KeyValueStore::get().settle();
}

void MainLoop::enterForeground() {
    if (!inBackground_) return;
    inBackground_ = false;
    Application::get()->enterForeground();
}

void MainLoop::loseFocus() {
    Director::get().getView()->loseFocus();
    Application::get()->loseFocus();
}

void MainLoop::regainFocus() {
    Director::get().getView()->regainFocus();
}

void MainLoop::fitViewToWindow() {
    Director::get().getView()->setFrameSize(window_->getSize());
}

}  // namespace engine

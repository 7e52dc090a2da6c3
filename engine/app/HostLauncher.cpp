// The natives of the host's launcher, which starts the game inside a virtual machine. Which game it
// is, the library with the launcher's `createApplication` decides.

#include <cmath>
#include <cstdio>
#include <memory>
#include <thread>

#include "engine/app/Application.h"
#include "engine/app/MainLoop.h"
#include "engine/app/Memory.h"
#include "engine/app/Script.h"
#include "engine/base/Clock.h"
#include "engine/base/LogFile.h"
#include "engine/base/MainThread.h"
#include "engine/service/Files.h"
#include "engine/service/Java.h"
#include "engine/service/JavaMachine.h"
#include "engine/service/Settings.h"

using namespace engine;

namespace {

constexpr const char* kHost = "quorva/host/Host";

std::unique_ptr<MainLoop>& loop() {
    static auto* const instance = new std::unique_ptr<MainLoop>;
    return *instance;
}

std::vector<std::string> textsOf(JNIEnv* environment, jobjectArray array) {
    std::vector<std::string> texts;
    for (jsize i = 0; i < environment->GetArrayLength(array); ++i) {
        const auto text = static_cast<jstring>(environment->GetObjectArrayElement(array, i));
        texts.push_back(fromJava(environment, text));
        environment->DeleteLocalRef(text);
    }
    return texts;
}

// In two numbers, because one does not hold a whole date.
void setHostClock(double secondsSince1970) {
    constexpr int64_t kMinute = 60'000'000;  // microseconds
    const int64_t time = std::llround(secondsSince1970 * 1e6);
    JavaMethod(kHost, "setClock").call({time / kMinute, time % kMinute});
}

void changeHost(Script& script) {
    const bool known = JavaMethod(kHost, "command").askBool({script.getText(0), script.getText(1)});
    if (!known) script.fail("the host has no such setting");
}

// Side by side, since each takes about a quarter of the whole start.
bool startHostAndWindow() {
    // A script's frames follow each other faster than time, and the host's answers with them.
    const bool isScript = !loop()->getOptions().script.empty();
    const std::string folder = Files::get().writablePath();
    const std::string assets = Files::get().searchPaths().front();
    std::thread host([&] { JavaMethod(kHost, "start").call({folder, assets, isScript}); });
    const bool isOpen = loop()->openWindow();
    host.join();

    takeSettingsOfHost();
    if (isScript) {
        setHostClock(Clock::secondsWithFraction());
        Clock::setFollower(setHostClock);
    }
    return isOpen;
}

}  // namespace

#define LAUNCHER(result, name) extern "C" JNIEXPORT result JNICALL Java_quorva_host_Launcher_##name

LAUNCHER(jboolean, open)(JNIEnv* environment, jclass, jobjectArray arguments) {
    const auto options = LaunchOptions::parse(textsOf(environment, arguments));
    if (!options) return false;

    fetchMemoryAhead();
    loop() = std::make_unique<MainLoop>(*options);
    if (!Files::get().claimWritablePath()) {
        std::fputs("The game is already running with this saved progress.\n", stderr);
        return false;
    }
    if (options->script.empty()) logIntoFile(Files::get().writablePath() + "game.log");
    Script::addStep({"host", "NAME VALUE", changeHost});
    return true;
}

LAUNCHER(jboolean, run)(JNIEnv*, jclass) {
    return startHostAndWindow() && Application::get()->launch() && loop()->run();
}

LAUNCHER(void, finish)(JNIEnv*, jclass) {
    loop()->finish();
    loop() = nullptr;
}

LAUNCHER(void, askToEnd)(JNIEnv*, jclass) {
    MainLoop::askToEnd();
}

LAUNCHER(void, forgetBehindReport)(JNIEnv*, jclass, jint bill) {
    postToMainThread([bill] { JavaMethod(kHost, "forgetBill").call({bill}); });
}

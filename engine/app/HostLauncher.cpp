// The natives of the host's launcher, which starts the game inside a virtual machine. Which game it
// is, the library with the launcher's `createApplication` decides.

#include <cmath>
#include <cstdio>
#include <memory>

#include "engine/app/MainLoop.h"
#include "engine/app/Script.h"
#include "engine/base/Clock.h"
#include "engine/base/LogFile.h"
#include "engine/base/MainThread.h"
#include "engine/service/Device.h"
#include "engine/service/Files.h"
#include "engine/service/Java.h"
#include "engine/service/JavaMachine.h"
#include "engine/service/KeyValueStore.h"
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

}  // namespace

#define LAUNCHER(result, name) extern "C" JNIEXPORT result JNICALL Java_quorva_host_Launcher_##name

LAUNCHER(jint, open)(JNIEnv* environment, jclass, jobjectArray arguments) {
    constexpr int kGoOn = -1, kExplained = 0, kRefused = 2;
    const auto options = LaunchOptions::parse(textsOf(environment, arguments));
    if (!options) return kRefused;
    if (options->help) {
        LaunchOptions::printHelp(stdout);
        return kExplained;
    }

    loop() = std::make_unique<MainLoop>(*options);
    if (!Files::get().claimWritablePath()) {
        std::fputs("The game is already running with this saved progress.\n", stderr);
        return kRefused;
    }
    // A script's frames follow each other faster than time, and the host's answers with them.
    const bool isScript = !options->script.empty();
    if (!isScript) logIntoFile(Files::get().writablePath() + "game.log");
    JavaMethod(kHost, "start")
        .call({Files::get().writablePath(), Files::get().searchPaths().front(), isScript});
    takeSettingsOfHost();
    Script::addStep({"host", "NAME VALUE", changeHost});
    return kGoOn;
}

LAUNCHER(jboolean, run)(JNIEnv*, jclass) {
    if (!loop()->start()) return false;
    // Only from the first frame on, which leaves the host time to start.
    if (!loop()->getOptions().script.empty()) Clock::setFollower(setHostClock);
    return loop()->run();
}

LAUNCHER(void, finish)(JNIEnv*, jclass) {
    loop()->finish();
    loop() = nullptr;
}

LAUNCHER(void, askToEnd)(JNIEnv*, jclass) {
    MainLoop::askToEnd();
}

LAUNCHER(void, openAddress)(JNIEnv* environment, jclass, jstring address) {
    postToMainThread([address = fromJava(environment, address)] { openAddress(address); });
}

LAUNCHER(void, forgetBehindReport)(JNIEnv*, jclass, jint bill) {
    const auto forget = [bill] { JavaMethod(kHost, "forgetBill").call({bill}); };
    postToMainThread([forget] { KeyValueStore::get().whenOnDisk(forget); });
}

/*
 * Runs a Java virtual machine inside the test's process and steers the test host in it. The
 * machine is started once and kept, while the host starts and stops with each test. Commands go to
 * the host as static Java calls, and its answers come back through files in the test's folder or
 * through the main thread queue. The time is the test's own: pass() moves it on, tells the host
 * and then runs what has been queued. All that the machine prints is gathered, so that complaints
 * about the native interface can fail a test.
 */
#include "tests/support/JavaHost.h"

#include <dlfcn.h>
#include <jni.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <mutex>

#include "engine/base/Format.h"
#include "engine/base/MainThread.h"
#include "engine/service/Java.h"
#include "engine/service/JavaMachine.h"
#include "engine/service/Settings.h"

using engine::JavaMethod;

namespace {

constexpr const char* kHost = "quorva/host/Host";

// Never destroyed, because the machine's threads print to the end of the process.
std::mutex& printedMutex = *new std::mutex;
std::string& printed = *new std::string;

// The machine calls this in place of vfprintf, from whichever of its threads prints, hence the
// lock.
int print(FILE*, const char* format, va_list arguments) {
    const std::lock_guard<std::mutex> lock(printedMutex);
    printed += engine::formatTextList(format, arguments);
    return 0;
}

JNIEnv* startMachine() {
    void* library = dlopen(JAVA_LIBRARY, RTLD_NOW | RTLD_GLOBAL);
    const auto create =
        reinterpret_cast<decltype(&JNI_CreateJavaVM)>(dlsym(library, "JNI_CreateJavaVM"));

    std::string texts[] = {"-Djava.class.path=" HOST_CLASSES, "-Xcheck:jni", "-Xrs",
                           // So nothing stays behind in the temporary folder.
                           "-XX:+DisableAttachMechanism", "-XX:-UsePerfData",
                           // And so it starts quickly.
                           "-XX:+UseSerialGC", "-XX:TieredStopAtLevel=1"};
    std::vector<JavaVMOption> options;
    // The options only point into these strings, so the strings must live until the machine is
    // created.
    for (std::string& text : texts) options.push_back({text.data(), nullptr});
    std::string printer = "vfprintf";
    options.push_back({printer.data(), reinterpret_cast<void*>(print)});
    JavaVMInitArgs arguments{JNI_VERSION_1_6, jint(options.size()), options.data(), JNI_FALSE};
    JavaVM* machine = nullptr;
    JNIEnv* environment = nullptr;
    create(&machine, reinterpret_cast<void**>(&environment), &arguments);

    // It finds natives only in a library that one of its classes has loaded.
    const jclass launcher = environment->FindClass("quorva/host/Launcher");
    const jmethodID load =
        environment->GetStaticMethodID(launcher, "load", "(Ljava/lang/String;)V");
    environment->CallStaticVoidMethod(launcher, load, environment->NewStringUTF(GAME_LIBRARY));
    if (environment->ExceptionCheck()) environment->ExceptionDescribe();
    return environment;
}

void addNumber(std::string& bytes, size_t value) {
    // Class files put the high byte first: 300 becomes the bytes 1 and 44.
    bytes += char(value >> 8);
    bytes += char(value);
}

// A constant of a class file: its name, then the class of that name.
void addClassName(std::string& bytes, const std::string& name, size_t index) {
    // Tag 1 starts a text with its length, and tag 7 a class that refers to a text by its number.
    bytes += '\1';
    addNumber(bytes, name.size());
    bytes += name + '\7';
    addNumber(bytes, index);
}

}  // namespace

JavaMachine::JavaMachine() {
    // Being static, it starts the machine for the first test only. Later tests must run on the
    // same thread, since an environment belongs to one thread.
    static JNIEnv* const environment = startMachine();
    EXPECT_EQ(environment, engine::javaEnvironment());
}

JavaMachine::~JavaMachine() {
    const std::lock_guard<std::mutex> lock(printedMutex);
    // The checks of -Xcheck:jni word their complaints this way. The text is never emptied, so a
    // complaint also fails the later tests of this process.
    EXPECT_EQ(printed.find("in native method"), std::string::npos) << printed;
}

void JavaMachine::emptyClass(const std::string& classPath) {
    std::string bytes("\xCA\xFE\xBA\xBE\0\0\0\x34", 8);
    addNumber(bytes, 5);  // constants and one
    // Constants are numbered from 1: the name is 1 and its class 2, the base's name 3 and its
    // class 4.
    addClassName(bytes, classPath, 1);
    addClassName(bytes, "java/lang/Object", 3);
    // Public; the class, its base; no interfaces, fields, methods, attributes.
    for (const size_t value : {0x21, 2, 4, 0, 0, 0, 0}) addNumber(bytes, value);

    JNIEnv* environment = engine::javaEnvironment();
    // The null loader is the machine's bootstrap loader, which is asked before the class path.
    // This has to come before the host's own class of that name is loaded.
    environment->DeleteLocalRef(environment->DefineClass(
        classPath.c_str(), nullptr, reinterpret_cast<const jbyte*>(bytes.data()),
        jsize(bytes.size())));
}

void JavaHost::start() {
    JavaMethod(kHost, "start").call({folder.file(""), ASSETS, true});
    engine::takeSettingsOfHost();
    // The time is not reset by a stop, so a new run goes on where the last one ended.
    setClock();
}

void JavaHost::stop() {
    JavaMethod(kHost, "stop").call();
}

void JavaHost::startLoggedIn(const std::string& account) {
    stop();
    // Written between two runs, so that the next start finds it.
    folder.write("host-state.json",
                 R"({"client":"c1","loggedIn":true,"installation":")" + account + R"("})");
    start();
}

void JavaHost::pass(double seconds) {
    time_ += seconds;
    setClock();
    engine::runMainThreadQueue();
}

// In minutes since 1970, and microseconds.
void JavaHost::setClock() const {
    // pass(1.5) from 0 gives 1,500,000 microseconds. An int holds about 2147 seconds of them,
    // which limits the time of one test.
    JavaMethod(kHost, "setClock").call({28'000'000, int(std::lround(time_ * 1e6))});
}

void JavaHost::set(const std::string& setting, const std::string& value) {
    EXPECT_TRUE(JavaMethod(kHost, "command").askBool({setting, value})) << setting;
}

std::vector<std::string> JavaHost::calls() const {
    std::ifstream file(folder.file("host-calls.txt"));
    std::vector<std::string> lines;
    for (std::string line; std::getline(file, line);) lines.push_back(line);
    return lines;
}

// A folder stands where the host makes its new file.
void JavaHost::letSave(const std::string& file, bool can) const {
    const std::string obstacle = folder.file(file + ".new");
    // The inner folder keeps the obstacle from being empty, so a plain delete cannot clear it
    // away.
    can ? void(std::filesystem::remove_all(obstacle))
        : void(std::filesystem::create_directories(obstacle + "/x"));
}

/*
 * Calls the Java methods behind the SDK classes, once where the classes lack them and once with
 * the real host. Two functions make all the calls: one for methods that return nothing here, one
 * that gathers immediate results as text. Without the methods each call must log one line and give
 * a neutral value; with the host each must show up in its list of calls. The last test follows a
 * web view from opening to closing.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "core/Tools.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/service/Device.h"
#include "engine/service/Java.h"
#include "qxadscpi/JniQxAdsCpi.h"
#include "tests/support/JavaHost.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/zoksdk/ChatSDK.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

using testing::AllOf;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

namespace {

// One for each call in the two functions below, 27 that answer later and 14 that answer at once. A
// call added there raises this number and the counts per file in the log.
constexpr int kMethods = 41;

void callWhatAnswersLater() {
    ZokSDK::trackEvent("level_start");
    ZokSDK::setUserProperty("kind", "default");
    ZokSDK::pay(7);
    ZokSDK::login();
    ZokSDK::logout();
    ZokSDK::showRewardAd("freevideo", nullptr);
    ZokSDK::showFullAd("passlevel");
    ZokSDK::showBanner("default", 4);
    ZokSDK::closeBanner();
    ZokSDK::closeNativeBanner("native");
    ZokSDK::closeDeliciousIconAd();
    ZokSDK::rate();
    ZokSDK::onQuit();
    ZokSDK::showWebView("https://quorva.example", 48, 85, 384, 683);
    ZokSDK::closeWebView();

    ChatSDK::joinRoom("room", 2);
    ChatSDK::joinAutoAddRoom("chat_room", 50);
    ChatSDK::findRoomIdByPrefix("1000coin_*", 2);
    ChatSDK::getUserList("room");
    ChatSDK::getUserCount("room");
    ChatSDK::getTalkHistories("room", 10);
    ChatSDK::talkTo("room", "text");
    ChatSDK::setCloudData("key", "value", 86400000);
    ChatSDK::getCloudData("key");
    ChatSDK::getSimpleId("client");

    zok::Tools::vibrate(100);
    zok::Tools::cancelVibrate();
}

// Numbers and flags become text, so one list can hold and compare all results. The order is that
// of the expected lists in both tests.
std::vector<std::string> callWhatAnswersAtOnce() {
    const auto text = [](auto value) { return cc::Tools::toString(value); };
    return {ZokSDK::getConfig(1),
            ZokSDK::getRemoteConfigString("inter_interval"),
            text(ZokSDK::getRemoteConfigBoolean("front_3")),
            text(ZokSDK::getRemoteConfigInt("inter_interval")),
            ZokSDK::getPaymentDatas().substr(0, 2),
            text(ZokSDK::isNetworkConnected()),
            text(ZokSDK::isLogin()),
            ZokSDK::me(),
            text(ZokSDK::hasRewardAd("freevideo")),
            text(ZokSDK::hasRewardAd()),
            text(ZokSDK::hasFull("passlevel")),
            text(ZokSDK::hasNotch()),
            text(!ChatSDK::getClientId().empty()),
            text(JniQxAdsCpi::isInstalledPackage("com.example.game"))};
}

using MissingMethodsTest = JavaMachine;

TEST_F(MissingMethodsTest, GiveTheirNeutralValueAndOneLineEach) {
    for (const char* name :
         {"com/android/client/Kodo", "com/p2p/chat/core/ChatRoomKodo", "com/zok/pvp/core/PVPKodo",
          "com/qx/adscpi/QXAdsCpi", "quorva/host/MainActivity"}) {
        emptyClass(name);
    }
    const engine::LogCapture log;
    callWhatAnswersLater();
    EXPECT_THAT(callWhatAnswersAtOnce(), ElementsAre("{}", "", "0", "0", "{}", "0", "0", "{}", "0",
                                                     "0", "0", "0", "0", "0"));
    EXPECT_EQ(log.count(": error to get methodInfo"), kMethods);
    // 15 of the calls that answer later and 12 of those that answer at once go through ZokSDK; the
    // two about vibration are logged from Tools.cpp.
    EXPECT_EQ(log.count("ZokSDK.h"), 27);
    EXPECT_EQ(log.count("methodInfo###################"), 1);
    EXPECT_EQ(log.count("Tools.cpp "), 2);

    // The answer about the display is kept, also this one.
    EXPECT_FALSE(ZokSDK::hasNotch());
    // The count stays the same, so the second question did not reach Java again.
    EXPECT_EQ(log.count(": error to get methodInfo"), kMethods);
}

using MethodsTest = JavaHost;

TEST_F(MethodsTest, AreAllThereAndAnswer) {
    const engine::LogCapture log;
    callWhatAnswersLater();
    // Payment data is cut to two characters, which is enough to tell the empty "{}" from a filled
    // object that starts with a line break. Of the client id only its presence is compared, since
    // its value is not fixed.
    EXPECT_THAT(callWhatAnswersAtOnce(), ElementsAre("7222", "60", "1", "60", "{\n", "1", "0", "{}",
                                                     "1", "1", "1", "0", "1", "0"));
    EXPECT_EQ(log.count("error to get methodInfo"), 0);
    // As many entries as methods: each call arrives once, with none lost or doubled.
    EXPECT_THAT(calls(), SizeIs(kMethods));
    EXPECT_THAT(calls(), Contains(R"(trackEvent("level_start", "default,default"))"));
    EXPECT_THAT(calls(), Contains(R"(showRewardAd("freevideo", 1))"));
    EXPECT_THAT(calls(), Contains("cancelVibrate(0)"));
}

// A desktop has none. Only a host that follows a script leaves the view open.
TEST_F(MethodsTest, TheWebViewIsTheBrowser) {
    std::string opened;
    bool closed = false;
    // Takes the place of the real browser. It appends, so an address opened by the first host
    // would also show up in the comparison at the end.
    engine::setAddressOpener([&](const std::string& address) { opened += address; });
    ZokSDK::isInit_ = true;
    ZokSDK::onWebViewCloseResult_ = [&] { closed = true; };
    ZokSDK::showWebView("https://a.example", 0, 0, 1, 1);
    pass(5);
    EXPECT_FALSE(closed);

    stop();
    // The last argument is false: this host does not follow a script.
    engine::JavaMethod("quorva/host/Host", "start").call({folder.file(""), folder.file(""), false});
    ZokSDK::showWebView("https://b.example", 0, 0, 1, 1);
    // Here real time has to pass, so the loop sleeps and runs the queue itself, for at most 500
    // times 10 milliseconds, and ends as soon as the view is closed.
    for (int wait = 0; wait < 500 && !closed; ++wait) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        engine::runMainThreadQueue();
    }
    EXPECT_TRUE(closed);
    EXPECT_EQ(opened, "https://b.example");
    // The opener refers to local variables and must be gone before they are.
    engine::setAddressOpener({});
}

}  // namespace
